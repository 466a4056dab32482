#pragma once

#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/skin.h"

namespace sarvik {

// On or off: `selected`. A tap turns it over; a swipe to the right turns it on, one to the left off. It shows
// the style "downSkin" while it is on, else "upSkin".
class Switch : public Button {
  KV_OBJECT(Switch)

 public:
  Switch();

 protected:
  void clicked(Event& event) override;
  void showSkin(const QString& state) override;

 private:
  void followSwipe(Event& event);

  bool wasSwiped_ = false;  // during this press
};

// A knob on its track.
class SwitchSkin : public Skin {
  KV_OBJECT(SwitchSkin)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
