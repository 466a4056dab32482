#pragma once

#include "toolkit/node.h"
#include "toolkit/text/rich_text.h"

namespace sarvik {

class FontFace;
class IFill;
class PointerEvent;
class TextEditor;
class TextLayout;

// The one node that draws text. Values that tick are set, measured and painted through a short path of their
// own; whatever is more than a plain line is set by a TextLayout.
//
// The text stands 2 px inside the field's edges; textWidth and textHeight are without that margin. Positions
// count 16-bit units. The field has no passes: whoever holds it gives it its format and its size. Scaling it
// keeps its own size, so that the text grows like a picture.
class TextField : public Node {
  KV_OBJECT(TextField)

 public:
  static constexpr double margin = 2;

  TextField();
  explicit TextField(const QString& text, const TextFormat& format = {});
  ~TextField() override;

  // --- content: plain text or small markup, whichever was written last; never guessed ---
  const QString& text() const { return text_; }  // of markup: its characters
  void setText(const QString& given);
  const QString& htmlText() const { return markup_; }  // "" while plain text is shown
  void setHtmlText(const QString& markup);
  int length() const { return int(text_.size()); }

  // --- rich text: markup is read as that, and edits keep the looks of the characters ---
  void setRich(bool rich) { isRich_ = rich; }
  TextLook lookAt(int position) const;
  TextLook lookAtSelection() const;  // of its first character; without one, of what is typed next
  // An empty range changes the look of what is typed there next.
  void changeLooks(int begin, int end, const std::function<void(TextLook&)>& change);

  // --- look ---
  const TextFormat& format() const { return format_; }
  void setFormat(const TextFormat& format);
  void setColor(uint32_t color);
  void setSelectionColors(uint32_t background, uint32_t text);
  void setFill(Ref<IFill> fill);  // paints the characters in place of their colours; none takes it off
  bool multiline() const { return multiline_; }  // off: line breaks are shown as blanks
  void setMultiline(bool multiline);
  bool wordWrap() const { return wordWrap_; }
  void setWordWrap(bool wrap);
  bool displayAsPassword() const { return displayAsPassword_; }
  void setDisplayAsPassword(bool masked);

  // --- size ---
  // Which edge stays when the field takes the size of its text: "left", "center", "right"; "none" keeps the
  // size. With wordWrap only the height follows.
  QString autoSize() const;
  void setAutoSize(const QString& edge);
  void setWidth(double width) override;
  void setScaleX(double scale) override;
  void setScaleY(double scale) override;
  double textWidth() const { return textSize().width(); }
  double textHeight() const { return textSize().height(); }
  QSizeF textSize() const;
  int numLines() const;
  double baseline() const;  // of the first line, from the field's top

  // --- selection, caret and scrolling ---
  bool selectable() const { return selectable_; }
  void setSelectable(bool selectable);
  bool editable() const { return editable_; }
  void setEditable(bool editable);
  int selectionBegin() const { return std::min(anchor_, caret_); }
  int selectionEnd() const { return std::max(anchor_, caret_); }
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

  // What keys, pointer and input method act on; made at first use.
  TextEditor& editor();

  void paint(QPainter& painter) const override;
  QRectF drawnBounds() const override;
  bool containsPoint(QPointF local) const override;

 private:
  friend class TextEditor;
  enum class AutoSize : uint8_t { None, Left, Center, Right };

  void pointerPressed(PointerEvent& event);
  void pointerDragged(PointerEvent& event);
  void pointerReleased();
  void pointerMoved(PointerEvent& event);
  void clicked(PointerEvent& event);
  void replace(int begin, int end, const QString& text);
  void setComposition(const QString& text, int caret);  // of the input method, shown at the caret
  void textReplaced();
  void followLinks();
  MarkedText readOwnMarkup() const;
  void replaceKeepingLooks(int begin, int end, const QString& text);
  void takeLooks(const std::vector<TextLook>& looks);
  void contentChanged();  // other characters or another look: sizes are unknown
  void widthChanged();
  void fit();

  const FontFace& face() const;
  QString shownText() const;
  bool isPlainLine() const;
  const TextLayout& layout() const;
  int toShown(int position) const;
  int fromShown(int position) const;
  QSizeF room() const;     // inside the margin
  QPointF origin() const;  // of the text, in own coordinates
  void paintText(QPainter& painter) const;
  QBrush fillBrush() const;

  TextFormat format_;
  QString text_;
  QString markup_ = QStringLiteral("");
  std::vector<TextRun> runs_;
  std::unique_ptr<TextLook> typingLook_;
  QString composition_;
  Ref<IFill> fill_;
  QPointF scroll_;
  std::unique_ptr<TextEditor> editor_;
  mutable const FontFace* face_ = nullptr;
  mutable std::unique_ptr<TextLayout> layout_;
  mutable double plainWidth_ = 0;  // of a plain line; negative: it is none; NaN: not measured yet
  int anchor_ = 0;
  int caret_ = 0;
  int compositionCaret_ = 0;
  int typingAt_ = 0;
  uint32_t selectionBackground_ = 0x3399FF;
  uint32_t selectedColor_ = 0xFFFFFF;
  AutoSize autoSize_ = AutoSize::None;
  bool isRich_ = false;
  bool isMarked_ = false;  // markup was written last, if only an empty one
  bool multiline_ = false;
  bool wordWrap_ = false;
  bool selectable_ = false;
  bool editable_ = false;
  bool displayAsPassword_ = false;
};

}  // namespace sarvik
