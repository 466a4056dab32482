#pragma once

#include "live/values/expression.h"
#include "live/values/value.h"
#include "px/bindings/px_child_binding.h"
#include "px/labels/px_label.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

// Icon, temperature and condition of a weather report on the station. It polls until it has a report, and
// again after a quarter of an hour.
class PxCurrentWeatherView : public PxWidget {
  KV_OBJECT(PxCurrentWeatherView)
  KV_MEMBER_THEN(QString, ord, setOrd, ordChanged)
  KV_MEMBER_THEN(QString, iconSize, setIconSize, invalidateProperties)  // "x32"; all else is 64 pixels
  KV_MEMBER_THEN(Ref<Record>, tempFont, setTempFont, invalidateProperties)
  KV_MEMBER_THEN(Ref<PxBackgroundSkin>, tempBrush, setTempBrush, invalidateProperties)
  KV_MEMBER_THEN(Ref<Record>, stateFont, setStateFont, invalidateProperties)
  KV_MEMBER_THEN(Ref<PxBackgroundSkin>, stateBrush, setStateBrush, invalidateProperties)

 public:
  PxCurrentWeatherView();
  void registerSetters() override;

  PictureLoader* weatehrIcon() const { return icon_; }
  PxLabel* tempLabel() const { return tempLabel_; }
  PxLabel* stateLabel() const { return stateLabel_; }
  SarvikValue* weatherAccessor() const { return accessor_; }

 protected:
  void commitProperties() override;
  void measure() override { setMeasured(row_->measuredWidth(), row_->measuredHeight()); }
  void updateDisplay(QSizeF size) override;

 private:
  void ordChanged();
  void valueChangedHandler();
  void askAgain();
  void updateWeatherInfo();
  void clearWeatherInfo();
  void loadIcon();

  Ref<HBox> row_ = make<HBox>();
  Ref<PictureLoader> icon_ = make<PictureLoader>();
  Ref<PxLabel> tempLabel_ = make<PxLabel>();
  Ref<PxLabel> stateLabel_ = make<PxLabel>();
  Ref<SarvikValue> accessor_ = make<SarvikValue>();
  Ref<SarvikExpression> currentWeather_ = make<SarvikExpression>();  // "status#temperature#condition#night"
  QString iconName_;
  PendingCall renewal_;
  bool ordChanged_ = false;
  bool weatherChanged_ = false;
};

// Names the report of the weather view that it stands in.
class PxWbViewBinding : public PxChildBinding {
  KV_OBJECT(PxWbViewBinding)

 protected:
  void handOver(const QString& absoluteOrd) override;
};

}  // namespace sarvik
