/*
 * Measures and paints single lines by looking up one glyph for each character, without shaping.
 * of() hands out one shared face for each combination of family, pixel size, bold and italic; its
 * glyph table is filled a page of 256 characters at a time, on first use. Callers are to ask
 * width() first: only a text for which it returns a number may go to paint(), which does not check
 * again.
 */
#include "toolkit/text/font_face.h"

#include <QHash>
#include <QPainter>
#include <QVarLengthArray>

#include "toolkit/painting/within_view.h"
#include "toolkit/text/fonts.h"

namespace sarvik {

const FontFace& FontFace::of(const TextFormat& format) {
  static auto& faces = *new QHash<TextFormat, FontFace*>;
  // The key leaves out colour, spacing and underline, so formats that differ only in these share a
  // face.
  const TextFormat font{.face = format.face,
                        .size = double(pixelSize(format.size)),
                        .bold = format.bold,
                        .italic = format.italic};
  FontFace*& face = faces[font];
  if (!face) face = new FontFace(font);
  return *face;
}

FontFace::FontFace(const TextFormat& format) : font_(installedFamily(format.face)) {
  font_.setPixelSize(int(format.size));
  font_.setBold(format.bold);
  font_.setItalic(format.italic);
  // Widths are plain sums of advances, which pair kerning would make wrong.
  font_.setKerning(false);
  // Glyphs are snapped to the pixels' rows only: widths stay in proportion at every size and scale.
  font_.setHintingPreference(QFont::PreferVerticalHinting);
  font_.setStyleStrategy(QFont::StyleStrategy(QFont::NoSubpixelAntialias | QFont::PreferNoShaping));
  rawFont_ = QRawFont::fromFont(font_);
  ascent_ = qRound(rawFont_.ascent());
  height_ = ascent_ + qRound(rawFont_.descent());
  lineThickness_ = std::max(1, qRound(rawFont_.lineThickness()));
  underline_ = std::max(1, qRound(rawFont_.underlinePosition() - lineThickness_ / 2.0));
  run_.setRawFont(rawFont_);
}

// Characters that are one glyph each, set from left to right.
static bool isPlain(char16_t character) {
  const QChar::Script script = QChar::script(character);
  if (script != QChar::Script_Common && script != QChar::Script_Latin && script != QChar::Script_Greek &&
      script != QChar::Script_Cyrillic)
    return false;
  const QChar::Direction direction = QChar::direction(character);
  if (direction == QChar::DirR || direction == QChar::DirAL || direction == QChar::DirAN) return false;
  return QChar::isPrint(character) && !QChar::isMark(character) && !QChar::isSurrogate(character);
}

const FontFace::Page& FontFace::makePage(int number) const {
  auto page = std::make_unique<Page>();
  for (int i = 0; i < 256; ++i) {
    // Page 3 and i = 0x91 give U+0391.
    const char16_t character = char16_t(number << 8 | i);
    if (!isPlain(character)) continue;
    const QList<quint32> glyphs = rawFont_.glyphIndexesForString(QString(QChar(character)));
    // Glyph 0 is the font's sign for a missing character; the entry then keeps index 0, which
    // makes width() give up.
    if (glyphs.size() != 1 || glyphs[0] == 0) continue;
    (*page)[i] = {glyphs[0], float(rawFont_.advancesForGlyphIndexes(glyphs)[0].x())};
  }
  return *(pages_[number] = std::move(page));
}

std::optional<double> FontFace::width(QStringView text, const TextFormat& format) const {
  if (format.kerning) return std::nullopt;
  // Spacing follows every character, the last one too: three characters at 2 add 6. paint()
  // advances in the same way.
  double width = format.letterSpacing * double(text.size());
  for (QChar character : text) {
    const Glyph& glyph = this->glyph(character);
    if (glyph.index == 0) return std::nullopt;
    width += glyph.advance;
  }
  return width;
}

void FontFace::paint(QPainter& painter, QPointF baseline, QStringView text, const TextFormat& format) const {
  QVarLengthArray<quint32, 64> indexes;
  QVarLengthArray<QPointF, 64> positions;
  const bool isLong = text.size() > indexes.capacity();
  // Only a text longer than the arrays' inline room is cut to the visible part; the view is moved
  // so that it counts from the baseline's start, as x does.
  const QRectF view = isLong ? visibleRect(painter).translated(-baseline) : QRectF();
  double x = 0;
  for (QChar character : text) {
    const Glyph& glyph = this->glyph(character);
    // The wider margin on the left keeps glyphs that start before the view but reach into it.
    if (!isLong || (x > view.left() - 2 * height_ && x < view.right() + height_)) {
      indexes.append(glyph.index);
      positions.append({x, 0});
    }
    // Skipped glyphs advance too, so later ones stay in place and the underline gets its full
    // length.
    x += glyph.advance + format.letterSpacing;
  }
  // The run only points at the local arrays, so it must be set anew before each drawing.
  run_.setRawData(indexes.constData(), positions.constData(), int(indexes.size()));
  painter.drawGlyphRun(baseline, run_);
  if (format.underline)
    painter.fillRect(QRectF(baseline + QPointF(0, underline_), QSizeF(x, lineThickness_)),
                     painter.pen().brush());
}

}  // namespace sarvik
