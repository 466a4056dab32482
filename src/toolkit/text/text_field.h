#pragma once

#include "toolkit/node.h"
#include "toolkit/text/text_format.h"

namespace sarvik {

class IFill;
class TextEditor;
class TextLayout;

// The one node that draws text. A cheap node: values that tick are set, measured and painted through a short
// path of their own.
//
// The text stands 2 px inside the field's edges; textWidth and textHeight are without that margin. Positions
// count 16-bit units. The field has no passes: whoever holds it gives it its format and its size.
class TextField : public Node {
  KV_OBJECT(TextField)

 public:
  static constexpr double margin = 2;

  TextField();
  explicit TextField(const QString& text, const TextFormat& format = {});
  ~TextField() override;

  // --- content: plain text or small markup, whichever was written last; never guessed ---
  QString text() const;  // of markup: its characters
  void setText(const QString& text);
  const QString& htmlText() const;  // "" while plain text is shown
  void setHtmlText(const QString& markup);
  int length() const;

  // --- look ---
  const TextFormat& format() const { return format_; }
  void setFormat(const TextFormat& format);
  void setColor(uint32_t color);
  void setSelectionColors(uint32_t background, uint32_t text);
  void setFill(Ref<IFill> fill);  // paints the characters in place of the colour; none takes it off
  bool multiline() const { return multiline_; }  // off: line breaks are shown as blanks
  void setMultiline(bool multiline);
  bool wordWrap() const { return wordWrap_; }
  void setWordWrap(bool wrap);
  bool displayAsPassword() const { return displayAsPassword_; }
  void setDisplayAsPassword(bool masked);

  // Which edge stays when the field takes the size of its text: "left", "center", "right"; "none" keeps the
  // size. With wordWrap only the height follows.
  const QString& autoSize() const { return autoSize_; }
  void setAutoSize(const QString& edge);
  void setWidth(double width) override;
  void setHeight(double height) override;

  // --- measures; the text need not be on the display ---
  double textWidth() const;
  double textHeight() const;
  int numLines() const;
  double baseline() const;  // of the first line, from the field's top

  // --- selection, caret and scrolling ---
  bool selectable() const { return selectable_; }
  void setSelectable(bool selectable);
  bool editable() const { return editable_; }
  void setEditable(bool editable);
  int selectionBegin() const;
  int selectionEnd() const;
  int caret() const { return caret_; }
  void setSelection(int anchor, int caret);
  void insertAtCaret(const QString& text);  // in place of the selection; by code, so without "change"
  QPointF scrollPosition() const { return scroll_; }
  void setScrollPosition(QPointF position);
  QPointF maxScrollPosition() const;
  void scrollToCaret();
  int positionAt(QPointF point) const;  // the place between two characters that is nearest
  QRectF caretRect(int position) const;
  QString linkAt(QPointF point) const;  // the address of a link; null outside links

  // What keys, pointer and input method act on; made at the first question.
  TextEditor& editor();

  void paint(QPainter& painter) const override;
  QRectF drawnBounds() const override;
  bool containsPoint(QPointF local) const override;

 private:
  friend class TextEditor;

  TextFormat format_;
  QString text_;
  QString markup_;
  QString autoSize_ = QStringLiteral("none");
  QPointF scroll_;
  int anchor_ = 0;
  int caret_ = 0;
  bool multiline_ = false;
  bool wordWrap_ = false;
  bool selectable_ = false;
  bool editable_ = false;
  bool displayAsPassword_ = false;
};

}  // namespace sarvik
