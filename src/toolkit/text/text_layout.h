#pragma once

#include <QBrush>
#include <QTextLayout>
#include <memory>
#include <vector>

#include "toolkit/text/text_markup.h"

class QPainter;

namespace sarvik {

// Text that was set in lines: everything that the short path for plain lines leaves out, such as wrapping,
// markup, other scripts, carets and selections. Coordinates are relative to its top-left corner, positions
// count 16-bit units of the whole text.
class TextLayout {
 public:
  // Lines are aligned within `width`; `wrap` breaks them there. Runs, in order, override the format for their
  // characters.
  TextLayout(const QString& text, const TextFormat& format, const std::vector<TextRun>& runs = {},
             double width = 0, bool wrap = false);

  int lineCount() const { return int(lines_.size()); }
  QSizeF size() const { return size_; }
  double baseline() const;  // of the first line

  int positionAt(QPointF point) const;  // the place between two characters that is nearest
  int positionInLine(int line, double x) const;
  int characterAt(QPointF point) const;  // under the point; -1 beside the text
  QRectF caretRect(int position) const;
  int lineAt(int position) const;
  int lineStart(int line) const;
  int lineEnd(int line) const;  // before its line break

  struct Selection {
    int begin = 0;
    int end = 0;
    uint32_t background = 0;
    uint32_t color = 0;
  };
  // `brush`, when there is one, takes the place of the runs' colours.
  void paint(QPainter& painter, QPointF origin, const Selection& selection, const QBrush& brush) const;

 private:
  struct Paragraph {
    int start;
    std::unique_ptr<QTextLayout> layout;
    bool continues = false;  // the one before, which was too long
    TextAlign align = TextAlign::Left;
  };
  struct Line {
    int paragraph;
    QTextLine text;
    double top;
    double height;
  };

  void breakIntoLines(const TextFormat& format, double width, bool wrap);
  void align(double width);
  int lineAtHeight(double y) const;
  const Paragraph& paragraphOf(const Line& line) const { return paragraphs_[line.paragraph]; }

  std::vector<Paragraph> paragraphs_;
  std::vector<Line> lines_;
  QSizeF size_;
};

}  // namespace sarvik
