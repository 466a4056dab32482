#pragma once

#include "toolkit/component.h"

namespace sarvik {

// The translucent frame that marks a target. It is decoration of a canvas and never takes the pointer.
class BaseHint : public Component {
  KV_OBJECT(BaseHint)

 public:
  BaseHint();

  // It shows while it has one, and forgets one that is resized or leaves the stage.
  Node* target() const { return target_; }
  void setTarget(Node* target);
  void clean();
  void cover(const QRectF& area);  // in its parent's coordinates

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  WeakRef<Node> target_;
};

// Where something would dock.
class DockHint : public BaseHint {
  KV_OBJECT(DockHint)
};

// Around a divider that is dragged.
class DividerHint : public BaseHint {
  KV_OBJECT(DividerHint)
};

}  // namespace sarvik
