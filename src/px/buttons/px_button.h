#pragma once

#include "px/buttons/px_abstract_button.h"

namespace sarvik {

// Bold text on a grey ground. Pressed, it is framed and its content gives way.
class PxButton : public PxAbstractButton {
  KV_OBJECT(PxButton)

 public:
  PxButton();
  void registerSetters() override;

  void setBackground(const Ref<Component>& skin) override;  // none: the default one

 protected:
  virtual Ref<Component> defaultBackground() const;
  virtual bool isFramed() const { return phase() == PxButtonPhase::DOWN; }
  virtual void drawState(Drawing& drawing, const QRectF& face) const;  // over the background, under the text

  void updateButtonView() override;
  QRectF calculateBorderRect(const QRectF& rect) const override { return rect.adjusted(1, 1, -1, -1); }
  QRectF calculateClientRect(const QRectF& rect) const override;
  void updateDisplay(QSizeF size) override;

 private:
  bool blinksAway() const { return !blinkVisibleState() && backgroundBlinkEnabled(); }

  Ref<Shape> state_ = make<Shape>();
  int lastOffset_ = 0;
};

}  // namespace sarvik
