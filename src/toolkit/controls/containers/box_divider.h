#pragma once

#include "toolkit/controls/skin.h"
#include "toolkit/controls/styled_node.h"

namespace sarvik {

class DividedBox;
class PointerEvent;

enum class DividerState : uint8_t { Up, Over, Down };
KV_ENUM(DividerState, "up", "over", "down");

// The handle between two children of a divided box, which is its parent and gives it its styles.
class BoxDivider : public Component {
  KV_OBJECT(BoxDivider)

 public:
  BoxDivider();

  // Along the box's axis these move it as a drag would.
  void setX(double x) override;
  void setY(double y) override;
  bool containsPoint(QPointF local) const override;
  void styleChanged(Name name) override;

  KV_MEMBER_THEN(DividerState, state, setState, invalidateDisplay, DividerState::Up)

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  DividedBox* box() const;
  void rolledOver(PointerEvent& event);
  void rolledOut();
  void pressed(PointerEvent& event);
  void released(PointerEvent& event);
  void placeKnob(QSizeF size, bool isTurned);

  StyledNode knob_{Layer::Above};
  bool isMouseOver_ = false;
};

// The grip in the middle of a divider, lying.
class DividerKnob : public Skin {
  KV_OBJECT(DividerKnob)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
