#pragma once

#include "canvas/binders/logic_binder_base.h"
#include "dashboard/contracts/igauge_binder.h"

namespace sarvik {

class ISarvikComponentContainer;
class MultipleCircularGauge;

// Makes a needle of each value. The values stand in the wrapper's list, to which the dial is bound.
class MultipleGaugeBinder : public LogicBinderBase, public IGaugeBinder {
  KV_OBJECT(MultipleGaugeBinder)

 public:
  explicit MultipleGaugeBinder(ISarvikComponentContainer& wrapper);

  MultipleCircularGauge* gauge() const;  // none when the widget is another

  bool isAcceptableDataDefinition(const SarvikDataDefinition* definition, uint32_t count) override;
  bool bindToData(SarvikValue& value) override;
  void unbindFromData(const Value& item) override;  // a value, an object with its `index`, or "ALL"
  void resetSeriesDisplayNames(const Values& values = {}) override;
  QString bindingState() const override { return QStringLiteral("gaugeBindingState"); }

 private:
  Ref<ObservableList> providers() const;
  void unbindAll(ObservableList& providers);
};

// For the registration of a dial that can be placed.
inline constexpr auto takesNeedles = [](auto& builder) {
  builder
      .feature(DataBinder{.makeBinder = binderOf<MultipleGaugeBinder>(),
                          .acceptedDataType = DataType::RealTime,
                          .replaceable = true})
      .feature(InspectableClass{});
};

}  // namespace sarvik
