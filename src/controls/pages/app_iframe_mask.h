#pragma once

#include <QPainterPath>

#include "toolkit/component.h"

namespace sarvik {

// Cuts its target away wherever a page is shown, so that pages behind the application can be seen. It works
// once it is placed over the target, at the same size; the viewer places none.
class AppIFrameMask : public Component {
 public:
  static AppIFrameMask& instance();  // the one made last
  AppIFrameMask();

  Component* target() const { return target_; }
  void setTarget(Component* target);
  void addTransparentComponent(Component& hole);  // only web pages are cut out
  void removeTransparentComponent(Component& hole);

  QRectF drawnBounds() const override { return opaque_.boundingRect(); }
  void paint(QPainter& painter) const override;

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  bool cutHoles();  // whether there was one

  WeakRef<Component> target_;
  std::vector<WeakRef<Component>> holes_;
  QPainterPath opaque_;
};

}  // namespace sarvik
