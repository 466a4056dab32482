#include "core/listening.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "px/labels/px_label.h"
#include "runtime/timing/timer.h"
#include "toolkit/visibility.h"

namespace sarvik {

namespace {

constexpr int firstDelay = 500, secondDelay = 1000, lastDelay = 3000;

QString withoutEmptyLines(QString text) {
  text.replace(QLatin1String("&#xA;"), QLatin1String("\n"));
  if (text.contains(u'\n')) text = text.split(u'\n', Qt::SkipEmptyParts).join(u'\n');
  return text.isEmpty() ? QString() : text;
}

// One that takes its size from its content would wait for the text that waits for it.
bool isCollapsed(const Component& component) {
  const bool hasNoWidth =
      component.width() == 0 && (component.explicitWidth() == 0 || !std::isnan(component.percentWidth()));
  const bool hasNoHeight =
      component.height() == 0 && (component.explicitHeight() == 0 || !std::isnan(component.percentHeight()));
  if (!hasNoWidth && !hasNoHeight) return false;
  const auto* container = dynamic_cast<const Container*>(&component);
  return container && container->clipContent();
}

}  // namespace

void PxLabel::applyText(const QString& text) {
  const QString shown = withoutEmptyLines(text);
  if (same(appliedText_, shown)) return;
  appliedText_ = shown;
  textField_->setText(shown);
  invalidateLayout();
  dispatch("textChanged"_n);
}

// Writing none keeps the text, but a binding that has nothing to show must not leave an old state behind.
void PxLabel::setText(const QString& text) {
  const bool clears = text.isNull() && KVMLBindingUtils::getBindingDescriptor(this, "text"_n);
  const QString before = this->text(), shownBefore = appliedText_;
  pendingTextDelay_ = firstDelay;
  const bool wasWaiting = !std::exchange(pendingText_, clears ? "" : text).isNull();
  if (wasCommitted_ && !wasWaiting && !applyPendingText(true)) startRetrying();
  // What reads the text of a label that nobody sees may itself be in view.
  if (appliedText_ == shownBefore && this->text() != before) dispatch("textWaits"_n);
}

void PxLabel::setVisible(bool visible) {
  PxWidget::setVisible(visible);
  if (visible) updatePendingText();
}

// What keeps the label from being seen: itself, or a component around it.
Component* PxLabel::obstacle(bool sizesCount) {
  if (!stage() || !visible()) return this;
  for (Component* around = parent(); around; around = around->parent())
    if (!around->visible() || (sizesCount && isCollapsed(*around))) return around;
  return nullptr;
}

// Returns whether nothing waits any more. An obstacle that goes away ends the waiting at once.
bool PxLabel::applyPendingText(bool sizesCount) {
  if (pendingText_.isNull()) return true;
  Component* hiding = obstacle(sizesCount);
  if (!hiding) {
    applyText(std::exchange(pendingText_, {}));
    return true;
  }
  if (hiding == obstacle_.get()) return false;
  const Listener listener(this, &PxLabel::updatePendingText);
  moveListeners(obstacle_, hiding,
                {{"show"_n, listener}, {"resize"_n, listener}, {"addedToStage"_n, listener}});
  obstacle_ = hiding;
  return false;
}

void PxLabel::updatePendingText() {
  if (wasCommitted_) applyPendingText(true);
}

void PxLabel::startRetrying() {
  if (!isOnView(*this))
    return whenOnView(*this, [this] {
      if (!applyPendingText(true)) startRetrying();
    });
  SarvikTimer::getTimerMs(pendingTextDelay_).addCallback(this, &PxLabel::retry);
}

// Ever more rarely; returns whether the timer that called is done with.
bool PxLabel::retry() {
  if (applyPendingText(true)) return true;
  if (pendingTextDelay_ == lastDelay && isOnView(*this)) return false;
  pendingTextDelay_ = pendingTextDelay_ == firstDelay ? secondDelay : lastDelay;
  startRetrying();
  return true;
}

}  // namespace sarvik
