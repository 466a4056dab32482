#pragma once

#include <QHashFunctions>
#include <QString>
#include <cstdint>

#include "core/declarations.h"

namespace sarvik {

class IStyleClient;

enum class TextAlign : uint8_t { Left, Center, Right, Justify };
KV_ENUM(TextAlign, "left", "center", "right", "justify");

// How characters look and how their lines are set; lengths are pixels.
struct TextFormat {
  QString face = QStringLiteral("Arial");
  double size = 12;
  uint32_t color = 0;
  bool bold = false;
  bool italic = false;
  bool underline = false;
  bool kerning = false;
  TextAlign align = TextAlign::Left;
  double letterSpacing = 0;  // after each character
  double leading = 0;        // between lines
  double indent = 0;         // before the first line of each paragraph

  // From the styles fontFamily, fontSize, fontWeight, color and so on.
  static TextFormat of(const IStyleClient& host);

  friend bool operator==(const TextFormat&, const TextFormat&) = default;
  friend size_t qHash(const TextFormat& format, size_t seed) noexcept {
    return qHashMulti(seed, format.face, format.size, format.color, format.bold, format.italic);
  }
};

}  // namespace sarvik
