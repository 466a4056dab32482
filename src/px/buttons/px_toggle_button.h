#pragma once

#include "px/buttons/px_button.h"

namespace sarvik {

// Selected, it is darker and framed.
class PxToggleButton : public PxButton {
  KV_OBJECT(PxToggleButton)

 public:
  PxToggleButton() { setToggle(true); }
  void registerSetters() override;

 protected:
  bool isFramed() const override { return selected(); }
  void updateButtonView() override;
};

// A mark before its text, and no ground unless it is given one.
class PxCheckBox : public PxToggleButton {
  KV_OBJECT(PxCheckBox)

 public:
  PxCheckBox();

 protected:
  Ref<Component> defaultBackground() const override { return nullptr; }
  void updateButtonView() override {}
  void drawState(Drawing& drawing, const QRectF& face) const override;
  QRectF calculateClientRect(const QRectF& rect) const override;
  void measure() override;
};

}  // namespace sarvik
