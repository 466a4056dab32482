/*
 * Lets a replacement text wait until the area can be seen, and shifts the shown text down as
 * verticalAlign asks. The setters park a value in pendingText_ or pendingMarkup_, the getters read
 * that value first, and showPending() hands it to the base class once canBeSeen() agrees.
 * Resizing, setVisible(), the timer and whenOnView() lead back to showPending().
 */
#include "controls/text/kv_text_area.h"

#include <QScopedValueRollback>

#include "controls/text/text_widgets.h"
#include "core/class_info.h"
#include "dashboard/documents/binding_utils.h"
#include "px/labels/px_label.h"
#include "runtime/timing/timer.h"
#include "toolkit/container.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(KvTextArea, TextArea, "com.tolvane.sarvik.components")
    .element("components", "KvTextArea")
    .feature(PxLabel::textBinder())
    .feature(InspectableClass{})
    .feature(MxLabel{"Text Area"})
    .feature(KvComponentEvents{{"change"}})
    .style("verticalAlign", StyleType::Text);

KvTextArea::KvTextArea() {
  setMinHeight(0);
  addEventListener("resize"_n, {this, &KvTextArea::resized});
}

void KvTextArea::modeChanged() {
  const Name from = useHtmlText_ ? "text"_n : "htmlText"_n, to = useHtmlText_ ? "htmlText"_n : "text"_n;
  SarvikBindingUtils::changeBindingTargetProperty(this, from, to);
  textChanged();
}

// --- text that waits ---

QString KvTextArea::text() const {
  return useHtmlText_ ? QStringLiteral("") : pendingText_.value_or(TextArea::text());
}

QString KvTextArea::htmlText() const {
  return useHtmlText_ ? pendingMarkup_.value_or(TextArea::htmlText()) : QStringLiteral("");
}

void KvTextArea::setText(const QString& text) {
  pendingText_.reset();
  // With nothing shown yet there is nothing to replace, so the text goes in at once, seen or not.
  if (TextArea::text().isEmpty()) return TextArea::setText(text);
  pendingText_ = text;
  showOrWait();
}

void KvTextArea::setHtmlText(const QString& markup) {
  pendingMarkup_.reset();
  if (TextArea::htmlText().isEmpty()) return TextArea::setHtmlText(markup);
  pendingMarkup_ = markup;
  showOrWait();
}

void KvTextArea::showOrWait() {
  if (showPending()) return;
  constexpr int retrySeconds = 3;
  if (isOnView(*this))
    SarvikTimer::getTimer(retrySeconds).addCallback(this, &KvTextArea::showPending);
  else
    whenOnView(*this, [this] { showOrWait(); });
  textChanged();
}

void KvTextArea::setVisible(bool visible) {
  TextArea::setVisible(visible);
  showPending();
}

bool KvTextArea::canBeSeen() const {
  auto isEmpty = [](const Node& node) { return node.width() == 0 || node.height() == 0; };
  if (!stage() || isEmpty(*this)) return false;
  for (const Component* part = this; part; part = part->parent()) {
    const auto* container = dynamic_cast<const Container*>(part);
    // An ancestor without size hides the area only if it clips; otherwise its children still show
    // outside it.
    if (!part->visible() || (container && container->clipContent() && isEmpty(*container))) return false;
  }
  return true;
}

bool KvTextArea::showPending() {
  if (!pendingText_ && !pendingMarkup_) return true;
  if (!canBeSeen()) return false;
  const Ref<KvTextArea> kept = this;
  // Both are emptied before the base setters run, so a nested call of showPending() finds nothing
  // left to write.
  const auto text = std::exchange(pendingText_, std::nullopt),
             markup = std::exchange(pendingMarkup_, std::nullopt);
  // If both wait, only the one that useHtmlText_ selects is written and the other is dropped; one
  // that waits alone is written in either mode.
  if (text && !(markup && useHtmlText_)) TextArea::setText(*text);
  if (markup && !(text && !useHtmlText_)) TextArea::setHtmlText(*markup);
  invalidateLayout();  // no change is announced: it has read back since it was written
  return true;
}

// --- passes ---

void KvTextArea::measure() {
  // insets() adds shift_ to the top, so an old shift would count as content and reduce the free
  // height found in updateDisplay().
  const QScopedValueRollback unshifted(shift_, 0.0);
  TextArea::measure();
}

void KvTextArea::updateDisplay(QSizeF size) {
  // With a height of 100, a measured height of 40 and a scaleY of 2, 100 - 40 / 2 = 80 is free,
  // and "middle" shifts by 40.
  shift_ = verticalShift(*this, size.height() - measuredHeight() / std::abs(scaleY()));
  TextArea::updateDisplay(size);
}

}  // namespace sarvik
