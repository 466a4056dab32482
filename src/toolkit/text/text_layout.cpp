/*
 * Sets text in lines with one QTextLayout for each paragraph, or for each piece of a long one,
 * then answers questions about positions and paints. The constructor cuts the text, breakIntoLines
 * stacks the lines and finds the size, and align moves lines sideways last, because it may need
 * that size. Searches by position and height rely on lines_ staying in order from top to bottom.
 * Each line refers to a layout that paragraphs_ owns, so the two lists must live and change
 * together.
 */
#include "toolkit/text/text_layout.h"

#include "toolkit/lengths.h"
#include "toolkit/painting/drawing.h"
#include "toolkit/painting/within_view.h"
#include "toolkit/text/fonts.h"

namespace sarvik {

static QFont layoutFont(const TextFormat& format, bool joinsLetters) {
  QFont font = fontOf(format);
  // This replaces the whole strategy that fontOf chose, including a request for no shaping, which
  // would leave the letters apart.
  if (joinsLetters) font.setStyleStrategy(QFont::NoSubpixelAntialias);
  return font;
}

static QTextCharFormat charFormat(const TextFormat& format, bool joinsLetters) {
  QTextCharFormat result;
  result.setFont(layoutFont(format, joinsLetters));
  result.setForeground(toColor(format.color));
  return result;
}

constexpr double endlessLine = 1 << 22;

// Breaking leaves room for letters that lean out beyond their advance, of which measuring knows nothing: a
// text must not break in a field of its own width.
static double breakingWidth(double width, const TextFormat& format) {
  // A pixel size of 40 gives 1 + 2 = 3 pixels of room.
  return width + 1 + pixelSize(format.size) / 20;
}

// Breaks a piece of text only to learn how much of it fills whole lines. The last line may have
// been cut off by the end of the piece, so its start is where the next piece has to begin. The
// result is 0 when everything fits in one line.
static int startOfLastLine(QTextLayout& layout, double width, double indent) {
  int start = 0;
  layout.beginLayout();
  for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
    // The indent narrows the first line only, as the exchange leaves 0 for the others.
    line.setLineWidth(std::max(1.0, width - std::exchange(indent, 0)));
    start = line.textStart();
  }
  layout.endLayout();
  return start;
}

TextLayout::TextLayout(const QString& text, const TextFormat& format, const std::vector<TextRun>& runs,
                       double width, bool wrap) {
  // Arabic letters are unreadable unless they are joined, and fonts without kerning ask for no shaping.
  const bool joinsLetters =
      std::ranges::any_of(text, [](QChar letter) { return letter.script() == QChar::Script_Arabic; });
  const QFont font = layoutFont(format, joinsLetters);
  QTextOption option;
  option.setWrapMode(wrap ? QTextOption::WrapAtWordBoundaryOrAnywhere : QTextOption::NoWrap);
  option.setTabStopDistance(4 * pixelSize(format.size));

  const auto makeLayout = [&](int start, int end) {
    auto layout = std::make_unique<QTextLayout>(text.mid(start, end - start), font);
    layout->setTextOption(option);
    layout->setCacheEnabled(true);
    QList<QTextLayout::FormatRange> ranges{{0, end - start, charFormat(format, joinsLetters)}};
    // Finds the first run that ends after the start by halving, which needs runs that are in order
    // and do not overlap.
    auto run = std::ranges::partition_point(runs, [&](auto& run) { return run.start + run.length <= start; });
    for (; run != runs.end() && run->start < end; ++run) {
      // Cuts the run to this piece and counts from the piece's start: a run from 5 to 15 in a
      // piece from 10 to 30 becomes 0 with length 5. It comes after the range for the whole piece,
      // so its format prevails.
      const int from = std::max(run->start, start), to = std::min(run->start + run->length, end);
      ranges.append({from - start, to - from, charFormat(run->format, joinsLetters)});
    }
    layout->setFormats(ranges);
    return layout;
  };

  width = lengthOrZero(width, endlessLine);
  // Going on while start equals the size gives an empty text one paragraph, and "a\n" a second,
  // empty one at 2. So there is a first line for baseline() to use.
  for (int start = 0; start <= text.size();) {
    int end = int(text.indexOf(QLatin1Char('\n'), start));
    if (end < 0) end = int(text.size());
    const auto run =
        std::ranges::partition_point(runs, [&](auto& run) { return run.start + run.length <= start; });
    // The first character decides for the whole paragraph, and in an empty one that is its line
    // feed. A run that begins later in the paragraph has no say.
    const TextAlign align = run != runs.end() && run->start <= start ? run->format.align : format.align;
    // makeLayout reads this option by reference, so it has to be set first. Only justifying is
    // left to Qt; centred and right-aligned lines start at the left until align() moves them.
    option.setAlignment(align == TextAlign::Justify ? Qt::Alignment(Qt::AlignJustify)
                                                    : Qt::AlignLeft | Qt::AlignAbsolute);
    // Breaking takes time by the square of a paragraph's length, so a long one is set in pieces of whole
    // lines.
    constexpr int longestPiece = 2000;
    bool continues = false;
    while (wrap && end - start > longestPiece) {
      const double indent = continues ? 0 : format.indent;
      // If the last line of the piece from 0 to 2000 starts at 1960, the piece kept is 0 to 1960
      // and the next one begins at 1960.
      const int length =
          startOfLastLine(*makeLayout(start, start + longestPiece), breakingWidth(width, format), indent);
      // Not even one line was filled, so there is no place to cut and the rest is set as a whole.
      if (length == 0) break;
      // The exchange stores false for the first piece and true for later ones, which therefore get
      // no indent.
      paragraphs_.push_back(
          {start, makeLayout(start, start + length), std::exchange(continues, true), align});
      start += length;
    }
    paragraphs_.push_back({start, makeLayout(start, end), continues, align});
    start = end + 1;
  }
  breakIntoLines(format, width, wrap);
  // Without wrapping a line may be wider than the width given, so the widest one then sets the
  // room for aligning.
  align(wrap ? width : std::max(width, size_.width()));
}

void TextLayout::breakIntoLines(const TextFormat& format, double width, bool wrap) {
  double top = 0, widest = 0;
  for (size_t i = 0; i < paragraphs_.size(); ++i) {
    QTextLayout& layout = *paragraphs_[i].layout;
    layout.beginLayout();
    double indent = paragraphs_[i].continues ? 0 : format.indent;
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
      line.setLineWidth(wrap ? std::max(1.0, breakingWidth(width, format) - indent) : endlessLine);
      const double ascent = std::round(line.ascent());
      const double height = ascent + std::round(line.descent());
      // Puts the baseline at top plus the rounded ascent. With an ascent of 11.4 the line is
      // placed 0.4 above top, and its baseline lies at top + 11.
      line.setPosition({indent, limitedLength(top, endlessLine) + ascent - line.ascent()});
      widest = std::max(widest, indent + line.horizontalAdvance());
      lines_.push_back({int(i), line, top, height});
      top += height + format.leading;
      indent = 0;
    }
    layout.endLayout();
  }
  // Lines may reach into the extra room for breaking. The size then still reports the width asked
  // for: lines of 101.5 in a width of 100 that breaks at 102 count as 100.
  const bool fits = wrap && widest <= breakingWidth(width, format);
  // Leading was added after the last line too and is taken off here.
  size_ = {fits ? std::min(widest, width) : widest, top - format.leading};
}

// By whole pixels, so that centred text is as crisp as any other.
void TextLayout::align(double width) {
  for (Line& line : lines_) {
    const TextAlign align = paragraphOf(line).align;
    if (align != TextAlign::Center && align != TextAlign::Right) continue;
    const QPointF position = line.text.position();
    // A line of 61 in a width of 100 leaves 39, so centring moves it by 19.
    const double free = std::max(0.0, width - position.x() - line.text.horizontalAdvance());
    line.text.setPosition(
        {position.x() + std::floor(align == TextAlign::Center ? free / 2 : free), position.y()});
  }
}

double TextLayout::baseline() const {
  return lines_.front().text.position().y() + lines_.front().text.ascent();
}

// --- positions ---

int TextLayout::lineStart(int line) const {
  return paragraphOf(lines_[line]).start + lines_[line].text.textStart();
}

int TextLayout::lineEnd(int line) const {
  const int end = lineStart(line) + lines_[line].text.textLength();
  // Within a broken paragraph the next line starts exactly where this one ends, while a line feed
  // leaves a gap of one. If "ab cd" breaks after the space, the first line ends at 2 and the
  // second starts at 3.
  const bool isBroken = line + 1 < lineCount() && lineStart(line + 1) == end;
  return isBroken ? end - 1 : end;  // the end itself is the start of the next line
}

int TextLayout::lineAt(int position) const {
  auto next =
      std::upper_bound(lines_.begin(), lines_.end(), position, [this](int position, const Line& line) {
        return position < paragraphOf(line).start + line.text.textStart();
      });
  return std::max(0, int(next - lines_.begin()) - 1);
}

int TextLayout::lineAtHeight(double y) const {
  auto below = std::upper_bound(lines_.begin(), lines_.end(), y,
                                [](double y, const Line& line) { return y < line.top; });
  // Heights above the text give the first line, and those below it the last.
  return std::max(0, int(below - lines_.begin()) - 1);
}

int TextLayout::positionAt(QPointF point) const {
  return positionInLine(lineAtHeight(point.y()), point.x());
}

int TextLayout::positionInLine(int line, double x) const {
  const int position =
      paragraphOf(lines_[line]).start + lines_[line].text.xToCursor(lengthOrZero(x, endlessLine));
  // Keeps a point to the right of a broken line on that line, since the place after its last
  // character counts as the next line.
  return std::min(position, lineEnd(line));
}

int TextLayout::characterAt(QPointF point) const {
  const Line& line = lines_[lineAtHeight(point.y())];
  const double left = line.text.position().x();
  const bool isInside = point.y() >= line.top && point.y() < line.top + line.height && point.x() >= left &&
                        point.x() < left + line.text.horizontalAdvance();
  return isInside ? paragraphOf(line).start + line.text.xToCursor(point.x(), QTextLine::CursorOnCharacter)
                  : -1;
}

QRectF TextLayout::caretRect(int position) const {
  const Line& line = lines_[lineAt(position)];
  const double x = line.text.cursorToX(position - paragraphOf(line).start);
  return {std::floor(x), line.top, 1, line.height};
}

// --- painting ---

void TextLayout::paint(QPainter& painter, QPointF origin, const Selection& selection,
                       const QBrush& brush) const {
  // Without a clip the layout cuts a selection out of an endless area, which takes seconds when it is turned.
  const QRectF view =
      visibleRect(painter) & QRectF(origin, QSizeF(endlessLine, endlessLine)).adjusted(-1000, -1000, 0, 0);
  if (view.isEmpty()) return;
  for (const Paragraph& paragraph : paragraphs_) {
    const int length = int(paragraph.layout->text().size());
    QList<QTextLayout::FormatRange> ranges;
    if (brush.style() != Qt::NoBrush) {
      ranges.append({0, length, {}});
      ranges.back().format.setForeground(brush);
    }
    const int from = std::max(0, selection.begin - paragraph.start);
    // The extra place stands for the line feed, so a selection that runs on past the paragraph
    // includes it. The selection is added after the brush, so its colour prevails.
    const int to = std::min(length + 1, selection.end - paragraph.start);
    if (from < to) {
      ranges.append({from, to - from, {}});
      ranges.back().format.setForeground(toColor(selection.color));
      ranges.back().format.setBackground(toColor(selection.background));
    }
    paragraph.layout->draw(&painter, origin, ranges, view);
  }
}

}  // namespace sarvik
