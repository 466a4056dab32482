#pragma once

#include "core/clock.h"
#include "toolkit/component.h"

namespace sarvik {

class Button;

// Says and sets which part of something long is in view. Its parts are children: "track", "upArrow",
// "downArrow" and "thumb", each with skins by the styles "thumbSkin", "thumbDownSkin" and so on; an empty
// skin still takes the pointer.
class ScrollBar : public Component {
  KV_OBJECT(ScrollBar)

 public:
  ScrollBar();

  const QString& direction() const { return direction_; }  // "vertical", "horizontal"
  void setDirection(const QString& direction);
  double scrollPosition() const { return position_; }
  void setScrollPosition(double position);  // within minimum and maximum
  double minScrollPosition() const { return minimum_; }
  double maxScrollPosition() const { return maximum_; }
  double pageSize() const { return pageSize_; }  // how much is in view
  void setRange(double minimum, double maximum, double pageSize);
  KV_MEMBER(double, lineScrollSize, setLineScrollSize, 20)

 public:
  double thickness() const { return number("thickness"_n); }
  Button& track() const { return *track_; }
  Button& thumb() const { return *thumb_; }

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  bool isVertical() const { return direction_ != QLatin1String("horizontal"); }
  Button* addPart(const char* name);
  void scrollByUser(double position);
  void repeat(std::function<double()> step, double delay);
  void arrowPressed(int way);
  void trackPressed();
  void thumbPressed();
  double pointerAlong() const;
  double trackLength() const;
  double thumbLength() const;

  Ref<Button> track_, upArrow_, downArrow_, thumb_;
  QString direction_ = QStringLiteral("vertical");
  double position_ = 0, minimum_ = 0, maximum_ = 0, pageSize_ = 0;
  PendingCall nextStep_;
};

}  // namespace sarvik
