/*
 * Puts an editable text field in a drawn frame, with a second field for the prompt. The text lives
 * in the field: setText only writes there, and the field's propertyChange leads through
 * fieldChanged to textChanged, which announces edits by the user and writes by code alike. Style
 * changes wait for commitProperties, which gives both fields their format. updateDisplay then
 * draws the frame and places the fields inside insets. Subclasses change the layout through insets
 * and lineOffset.
 */
#include "toolkit/controls/text/text_control.h"

#include "core/class_info.h"
#include "toolkit/controls/border.h"
#include "toolkit/layout/paddings.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(TextControl, Component, "")
    .abstract()
    .property("text", &TextControl::text, &TextControl::setText)
    .property("editable", &TextControl::editable, &TextControl::setEditable)
    .property("maxChars", &TextControl::maxChars, &TextControl::setMaxChars)
    .property("restrict", &TextControl::restrict, &TextControl::setRestrict)
    .property("prompt", &TextControl::prompt, &TextControl::setPrompt)
    .property("selectionBegin", &TextControl::selectionBegin)
    .silent()
    .property("selectionEnd", &TextControl::selectionEnd)
    .silent()
    .method("setSelection", &TextControl::setSelection)
    .method("selectAll", &TextControl::selectAll)
    .style("backgroundColor", StyleType::Color, 0xFFFFFF)
    .style("backgroundAlpha", StyleType::Number, 1)
    .style("borderStyle", StyleType::Text, "solid")
    .style("borderThickness", StyleType::Number, 1)
    .style("borderColor", StyleType::Color)
    .style("cornerRadius", StyleType::Number, 0)
    .style("focusThickness", StyleType::Number, 2)
    .style("selectionRectColor", StyleType::Color, 0x3399FF)
    .style("selectedTextColor", StyleType::Color, 0xFFFFFF)
    .style("paddingLeft", StyleType::Number, 1)
    .style("paddingRight", StyleType::Number, 1)
    .style("paddingTop", StyleType::Number, 1)
    .style("paddingBottom", StyleType::Number, 1)
    .event("textInput")
    .event("change")
    .event("enter")
    .event("valueCommit");

TextControl::TextControl() : textField_(make<TextField>()) {
  textField_->setSelectable(true);
  textField_->setEditable(true);
  textField_->addEventListener("propertyChange"_n, Listener(this, &TextControl::fieldChanged));
  // The field's own events are sent on from the control, so that listeners needn't know the field.
  textField_->addEventListener("change"_n, Listener(this, [this](Event&) { dispatch("change"_n); }));
  textField_->addEventListener("enter"_n, Listener(this, [this](Event&) { dispatch("enter"_n); }));
  addChrome(textField_);
  setTabEnabled(true);
}

void TextControl::setText(const QString& text) {
  textField_->setText(text);
}

void TextControl::textChanged() {
  const QString text = this->text();
  // The field may report text and htmlText for one change; the second report finds the text
  // already announced and ends here.
  if (same(announced_, text)) return;
  // Stored before anyone is told, so a listener that sets the text again is compared with the new
  // text.
  const QString old = std::exchange(announced_, text);
  invalidateSize();
  invalidateDisplay();
  announce("text"_n, old, text);
  dispatch("valueCommit"_n);
}

void TextControl::fieldChanged(PropertyChangeEvent& event) {
  if (event.property() == "text"_n || event.property() == "htmlText"_n) textChanged();
}

void TextControl::setEditable(bool editable) {
  // editable_ keeps what was asked for even while the control is disabled, and setEnabled applies
  // it again later.
  assign(editable_, editable, "editable"_n, [this] { textField_->setEditable(editable_ && enabled()); });
}

void TextControl::setEnabled(bool enabled) {
  Component::setEnabled(enabled);
  textField_->setEditable(editable_ && enabled);
  // A disabled control doesn't let its text be selected either.
  textField_->setSelectable(enabled);
}

void TextControl::setMaxChars(int count) {
  // Read before the write, since the editor holds the only copy.
  const int old = maxChars();
  editor().setMaxChars(count);
  announce("maxChars"_n, old, count);
}

void TextControl::setRestrict(const QString& characters) {
  const QString old = restrict();
  editor().setRestrict(characters);
  announce("restrict"_n, old, characters);
}

const QString& TextControl::prompt() const {
  // The return type is a reference, so the empty string has to outlive the call.
  static const QString none = QStringLiteral("");
  return prompt_ ? prompt_->text() : none;
}

void TextControl::setPrompt(const QString& prompt) {
  if (prompt == this->prompt()) return;
  const QString old = this->prompt();
  // The prompt field is made for the first prompt that isn't empty, and it stays when the prompt
  // is emptied later.
  if (!prompt_) {
    prompt_ = addChrome(make<TextField>());
    // Presses on the prompt are meant for the text field in the same place.
    prompt_->setMouseEnabled(false);
    formatIsStale_ = true;
  }
  prompt_->setText(prompt);
  invalidateDisplay();
  announce("prompt"_n, old, prompt);
}

double TextControl::baselinePosition() const {
  return textField_->y() + textField_->baseline();
}

// --- passes ---

void TextControl::createChildren() {
  Component::createChildren();
  textFieldCreated();
}

void TextControl::styleChanged(Name name) {
  Component::styleChanged(name);
  formatIsStale_ = true;
  // Several style changes before the next commit build the format only once.
  invalidateProperties();
}

void TextControl::commitProperties() {
  Component::commitProperties();
  if (!std::exchange(formatIsStale_, false)) return;
  const TextFormat format = TextFormat::of(*this);
  textField_->setFormat(format);
  if (prompt_) prompt_->setFormat(format);
  invalidateLayout();  // one that was added in a commit pass has been laid out before this
}

void TextControl::updateColors() {
  textField_->setColor(enabled() ? color("color"_n) : color("disabledColor"_n));
  textField_->setSelectionColors(color("selectionRectColor"_n), color("selectedTextColor"_n));
  if (prompt_) prompt_->setColor(color("disabledColor"_n));
}

Edges TextControl::insets() const {
  const double border = frameThickness(*this);
  return Edges{border, border, border, border} + paddingsOf(*this);
}

double TextControl::lineOffset(double freeHeight) const {
  // Rounded down to keep the line on whole units: 7 free gives 3 above the line.
  return std::floor(freeHeight / 2);
}

QSizeF TextControl::textInsets() const {
  const Edges edges = insets();
  // Insets of 2 on each side make 4 in both directions, plus the field's margin twice.
  return {edges.left + edges.right + 2 * TextField::margin, edges.top + edges.bottom + 2 * TextField::margin};
}

void TextControl::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  updateColors();
  // The drawing keeps its content between layouts, so the old frame has to go first.
  drawing().clear();
  drawFrame(drawing(), QRectF(QPointF(), size), *this);
  // The veil follows the rounded corners of the frame and goes over it at 15 percent.
  if (!enabled()) {
    constexpr double veil = 0.15;
    drawing().beginFill(color("borderColor"_n), veil);
    drawing().roundRect(QRectF(QPointF(), size), number("cornerRadius"_n));
    drawing().endFill();
  }
  Edges edges = insets();
  if (!textField_->multiline()) {
    const double line = measureLine({}, textField_->format()).height;
    // Only the top inset grows. At a height of 30, with 8 of text insets and a line of 14, 8 are
    // free and the line moves down by 4. In a control that is too low nothing is added.
    edges.top += lineOffset(std::max(0.0, size.height() - textInsets().height() - line));
  }
  // The prompt gets the same rectangle as the text, so it stands where typing will begin.
  for (TextField* field : {textField_.get(), prompt_.get()}) {
    if (!field) continue;
    field->setX(edges.left);
    field->setY(edges.top);
    field->setWidth(std::max(0.0, size.width() - edges.left - edges.right));
    field->setHeight(std::max(0.0, size.height() - edges.top - edges.bottom));
  }
  // Decided here only, which is one reason why textChanged has to make the display stale.
  if (prompt_) prompt_->setVisible(textField_->length() == 0);
}

}  // namespace sarvik
