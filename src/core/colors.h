#pragma once

#include <QStringView>
#include <cstdint>
#include <optional>

namespace sarvik {

struct ColorValue {
  uint32_t rgb = 0;
  double alpha = 1;
  friend bool operator==(const ColorValue&, const ColorValue&) = default;
};

// The standard colour names, spelled as documents spell them: "red", "darkBlue". "Red" is none.
std::optional<uint32_t> namedColor(QStringView name);

// Reads "#RGB", "#RRGGBB", "#AARRGGBB", a colour name, or a number such as "0xFF0000" or "255". No text is
// transparent, and what cannot be read is black.
ColorValue parseColor(QStringView text);

}  // namespace sarvik
