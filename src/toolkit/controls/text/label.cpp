/*
 * Shows plain text or markup in a text field that is the label's chrome. The setters store the
 * content and make size and display stale; measure and updateDisplay then bring the field up to
 * date. A non-empty htmlText_ means markup, and text_ is then read back from the field. For plain
 * text text_ is the source, because the field may hold only the cut form.
 */
#include "toolkit/controls/text/label.h"

#include "core/class_info.h"
#include "core/stored_unless.h"
#include "toolkit/layout/paddings.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

// Of text and htmlText only the one in use is stored, and a tooltip that merely repeats the text
// isn't stored at all.
KV_REGISTER(Label, Component, "")
    .element("mx", "Label")
    .property("text", &Label::text, &Label::setText)
    .with(storedUnless<Label>([](const Label& label) { return !label.htmlText().isEmpty(); }))
    .property("htmlText", &Label::htmlText, &Label::setHtmlText)
    .with(storedUnless<Label>([](const Label& label) { return label.htmlText().isEmpty(); }))
    .property("toolTip", &Label::toolTip, &Label::setToolTip)
    .with(storedUnless<Label>(&Label::toolTipIsText))
    .property("truncateToFit", &Label::truncateToFit, &Label::setTruncateToFit)
    .property("selectable", &Label::selectable, &Label::setSelectable)
    .style("paddingLeft", StyleType::Number, 0)
    .style("paddingRight", StyleType::Number, 0)
    .style("paddingTop", StyleType::Number, 0)
    .style("paddingBottom", StyleType::Number, 0)
    .event("valueCommit");

Label::Label() : textField_(make<TextField>()) {
  addChrome(textField_);
}

void Label::setText(const QString& text) {
  // The same text still goes through while markup is shown, since it has to replace the markup.
  if (same(text_, text) && htmlText_.isEmpty()) return;
  const QString old = std::exchange(text_, text);
  htmlText_ = QStringLiteral("");
  contentChanged();
  announce("text"_n, old, text_);
  dispatch("valueCommit"_n);
}

void Label::setHtmlText(const QString& markup) {
  // Empty markup is never skipped: htmlText_ is also empty while plain text is shown, and that
  // text has to give way too.
  if (htmlText_ == markup && !markup.isEmpty()) return;
  const QString old = std::exchange(htmlText_, markup.isNull() ? QStringLiteral("") : markup);
  textField_->setHtmlText(htmlText_);
  text_ = textField_->text();
  contentChanged();
  announce("htmlText"_n, old, htmlText_);
  dispatch("valueCommit"_n);
}

void Label::contentChanged() {
  invalidateSize();
  invalidateDisplay();
}

void Label::setTruncateToFit(bool truncate) {
  assign(truncateToFit_, truncate, "truncateToFit"_n, [this] { invalidateDisplay(); });
}

void Label::setSelectable(bool selectable) {
  textField_->setSelectable(selectable);
  setTabEnabled(selectable);  // keys that copy reach only what has the focus
}

double Label::baselinePosition() const {
  return textField_->y() + textField_->baseline();
}

// --- passes ---

void Label::styleChanged(Name name) {
  Component::styleChanged(name);
  formatIsStale_ = true;
}

const TextFormat& Label::format() {
  // Clearing the flag here lets measure and updateDisplay both ask for the format while it is
  // built once per style change.
  if (std::exchange(formatIsStale_, false)) textField_->setFormat(TextFormat::of(*this));
  return textField_->format();
}

QSizeF Label::measureText() {
  // Plain text is measured from text_ and not from the field, or a label once cut would keep
  // asking for its cut width.
  if (!htmlText_.isEmpty()) return textField_->textSize();
  const LineMetrics line = measureLine(text_, format());
  return {line.width, line.height};
}

void Label::measure() {
  Component::measure();
  // Called for its effect: markup is measured by the field, which needs the current format first.
  format();
  const QSizeF text = measureText();
  const Edges edges = paddingsOf(*this);
  // The width is rounded up so that the text isn't cut for a fraction: 50.3 asks for 51, and the
  // margins and paddings come on top.
  setMeasured(std::ceil(text.width()) + 2 * TextField::margin + edges.left + edges.right,
              text.height() + 2 * TextField::margin + edges.top + edges.bottom);
}

void Label::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  format();
  const Edges edges = paddingsOf(*this);
  textField_->setX(edges.left);
  textField_->setY(edges.top);
  textField_->setWidth(std::max(0.0, size.width() - edges.left - edges.right));
  textField_->setHeight(std::max(0.0, size.height() - edges.top - edges.bottom));
  textField_->setColor(enabled() ? color("color"_n) : color("disabledColor"_n));
  // Markup is already in the field; it is neither cut nor given a tooltip.
  if (!htmlText_.isEmpty()) return;
  const QString shown =
      truncateToFit_ ? cutToWidth(text_, format(), textField_->width() - 2 * TextField::margin) : text_;
  textField_->setText(shown);
  showWholeTextAsToolTip(shown != text_);
}

void Label::showWholeTextAsToolTip(bool isCut) {
  // The flag marks a tooltip made from the text. Such a one is renewed while the text is cut and
  // removed once it fits; without the flag a non-empty tooltip is left alone.
  if (isCut && (toolTipIsText_ || toolTip().isEmpty())) {
    setToolTip(text_);
    toolTipIsText_ = true;
  } else if (!isCut && std::exchange(toolTipIsText_, false)) {
    setToolTip({});
  }
}

}  // namespace sarvik
