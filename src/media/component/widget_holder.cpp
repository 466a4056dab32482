/*
 * Fits a widget into the media component, either by stretching its drawing through childrenToOwn
 * or by resizing the widget itself.
 */
#include "media/component/widget_holder.h"

namespace sarvik {

WidgetHolder::WidgetHolder(const Ref<Object>& widget) : widget_(widget) {
  // A widget that is no Node is still kept, but shown() then gives none.
  if (auto* node = dynamic_cast<Node*>(widget.get())) insertChild(children_.content, node, -1);
}

void WidgetHolder::setScaling(bool scaling) {
  if (std::exchange(isScaling_, scaling) != scaling) invalidateDisplay();
}

void WidgetHolder::measure() {
  if (const auto* component = dynamic_cast<Component*>(shown()))
    return setMeasured(component->preferredWidth(), component->preferredHeight());
  if (shown()) setMeasured(shown()->width(), shown()->height());
}

void WidgetHolder::updateDisplay(QSizeF size) {
  damageTree();
  if (auto* component = dynamic_cast<Component*>(shown())) {
    // Measured 200 by 100 and given 100 by 100, a scaled component is still laid out at 200 by
    // 100, and childrenToOwn shrinks it by 0.5 across.
    const QSizeF given = isScaling_ ? QSizeF(measuredWidth(), measuredHeight()) : size;
    component->setActualSize(given.width(), given.height());
  } else if (shown() && !isScaling_) {
    shown()->setWidth(size.width());
    shown()->setHeight(size.height());
  }
}

QTransform WidgetHolder::childrenToOwn() const {
  // Also avoids dividing by a zero measurement.
  if (!isScaling_ || !(measuredWidth() > 0 && measuredHeight() > 0)) return {};
  return QTransform::fromScale(width() / measuredWidth(), height() / measuredHeight());
}

}  // namespace sarvik
