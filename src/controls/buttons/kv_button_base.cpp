/*
 * Brings the style cornerRadius and the four corner members together: layout fills the members
 * from the style, and the skin reads them back when it needs its radii.
 */
#include "controls/buttons/kv_button_base.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvButtonBase, Button, "com.tolvane.sarvik.components")
    .style("skin", StyleType::Class, KvButtonSkin::staticClass());

KV_REGISTER(KvButtonSkin, ButtonSkin, "com.tolvane.sarvik.components");

void KvButtonBase::radiusChanged() {
  if (auto* ground = dynamic_cast<Component*>(skin())) ground->invalidateDisplay();
}

void KvButtonBase::updateDisplay(QSizeF size) {
  // Only the top left corner is tested. With style 4 and just the top right set to 8, all four
  // become 4.
  if (std::isnan(tlCornerRadius_)) {
    const double radius = number("cornerRadius"_n);
    setTlCornerRadius(radius);
    setTrCornerRadius(radius);
    setBlCornerRadius(radius);
    setBrCornerRadius(radius);
  }
  Button::updateDisplay(size);
}

ButtonSkin::Radii KvButtonSkin::radii() const {
  const auto* button = dynamic_cast<const KvButtonBase*>(parent());
  if (!button) return {};
  // The order runs clockwise from the top left, unlike the setters above.
  Radii radii = {button->tlCornerRadius(), button->trCornerRadius(), button->brCornerRadius(),
                 button->blCornerRadius()};
  // An unset corner takes the style before the clamp, as std::max(0.0, NaN) would give 0. A radius
  // of -3 becomes 0.
  for (double& radius : radii) radius = std::max(0.0, std::isnan(radius) ? number("cornerRadius"_n) : radius);
  return radii;
}

}  // namespace sarvik
