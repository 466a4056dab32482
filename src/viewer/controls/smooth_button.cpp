#include "viewer/controls/smooth_button.h"

#include "core/class_builder.h"
#include "core/list.h"
#include "toolkit/design/design.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

KV_REGISTER(SmoothButton, Button, "");

SmoothButton::SmoothButton(const QString& label, const QString& styleName) : fitIcon_(false) {
  setLabel(label);
  setStyleName(styleName);
  setMinHeight(Design::fingerSize);
}

void SmoothButton::updateDisplay(QSizeF size) {
  if (fitIcon()) fitIconTo(std::max(0.0, size.height() - 2 * paddings().top - 2 * paddings().bottom));
  Button::updateDisplay(size);
  if (textField() && textFilters()) textField()->setFilterList(textFilters());
}

void SmoothButton::fitIconTo(double height) {
  Node* icon = iconNode();
  if (!icon) return;
  const auto* component = dynamic_cast<const Component*>(icon);
  const bool isMeasured = component && component->measuredHeight() > 0;
  const double ratio =
      isMeasured ? component->measuredWidth() / component->measuredHeight() : icon->width() / icon->height();
  if (!std::isfinite(ratio)) return;
  icon->setWidth(height * ratio);
  icon->setHeight(height);
}

}  // namespace sarvik
