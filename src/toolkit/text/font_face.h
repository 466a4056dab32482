#pragma once

#include <QFont>
#include <QGlyphRun>
#include <array>
#include <memory>
#include <optional>

#include "toolkit/text/text_format.h"

class QPainter;

namespace sarvik {

// One font at one size with a table from character to glyph: the short path for plain lines, which most texts
// of a dashboard are. Faces live as long as the process.
class FontFace {
 public:
  static const FontFace& of(const TextFormat& format);

  const QFont& font() const { return font_; }
  int ascent() const { return ascent_; }  // whole pixels, so that baselines are crisp
  int height() const { return height_; }

  // Of a text in one line; nothing when it needs more than one glyph after the other.
  std::optional<double> width(QStringView text, const TextFormat& format) const;
  // Only such a text. The painter's pen colours it.
  void paint(QPainter& painter, QPointF baseline, QStringView text, const TextFormat& format) const;

 private:
  struct Glyph {
    uint32_t index = 0;  // 0: the character needs shaping or another font
    float advance = 0;
  };
  using Page = std::array<Glyph, 256>;

  explicit FontFace(const TextFormat& format);
  const Glyph& glyph(QChar character) const {
    const int page = character.unicode() >> 8;
    return (pages_[page] ? *pages_[page] : makePage(page))[character.unicode() & 0xFF];
  }
  const Page& makePage(int number) const;

  QFont font_;
  QRawFont rawFont_;
  int ascent_ = 0;
  int height_ = 0;
  int underline_ = 0;  // its top, from the baseline
  int lineThickness_ = 1;
  mutable QGlyphRun run_;
  mutable std::array<std::unique_ptr<Page>, 256> pages_;
};

}  // namespace sarvik
