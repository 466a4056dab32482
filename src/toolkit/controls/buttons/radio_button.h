#pragma once

#include "toolkit/controls/buttons/button.h"

namespace sarvik {

// One of several choices: selecting it takes the selection off the others of its group.
class RadioButton : public Button {
  KV_OBJECT(RadioButton)
  KV_MEMBER(QString, groupName, setGroupName, "")
  KV_MEMBER(Value, value, setValue)

 public:
  RadioButton() { setToggle(true); }
  // All of it takes a finger, not only what is drawn.
  bool containsPoint(QPointF local) const override { return QRectF(QPointF(), ownSize()).contains(local); }

 protected:
  void clicked(Event& event) override;
  void turnOver() override;
};

}  // namespace sarvik
