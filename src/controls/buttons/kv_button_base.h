#pragma once

#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/buttons/button_skin.h"

namespace sarvik {

// A button whose four corners have a radius each. While the top left one is unset at a layout, all four take
// the style cornerRadius.
class KvButtonBase : public Button {
  KV_OBJECT(KvButtonBase)
  KV_MEMBER_THEN(double, tlCornerRadius, setTlCornerRadius, radiusChanged, unset)
  KV_MEMBER_THEN(double, trCornerRadius, setTrCornerRadius, radiusChanged, unset)
  KV_MEMBER_THEN(double, blCornerRadius, setBlCornerRadius, radiusChanged, unset)
  KV_MEMBER_THEN(double, brCornerRadius, setBrCornerRadius, radiusChanged, unset)

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void radiusChanged();
};

// The ground of such a button. A corner without a radius of its own has that of the style.
class KvButtonSkin : public ButtonSkin {
  KV_OBJECT(KvButtonSkin)

 protected:
  Radii radii() const override;
};

}  // namespace sarvik
