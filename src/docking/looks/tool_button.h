#pragma once

#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/skin.h"

namespace sarvik {

// A small button of a panel. It takes the pointer well beyond its edges, so that a finger hits it.
class ToolButton : public Button {
  KV_OBJECT(ToolButton)

 public:
  static constexpr double side = 16;
  static constexpr double reach = 8;

  ToolButton();
  bool containsPoint(QPointF local) const override;
};

// Its ground and its sign, which the style "sign" names: "close", "collapse", "expand", "float", "maximize",
// "menu", "restore".
class ToolButtonSkin : public Skin {
  KV_OBJECT(ToolButtonSkin)

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void drawSign(const QString& sign);
};

}  // namespace sarvik
