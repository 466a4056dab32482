#pragma once

#include "canvas/binders/logic_binder_base.h"
#include "canvas/wrapper/component_container.h"

namespace sarvik {

// The base of the binders of charts. What they manage lives in the chart and in the wrapper's providers.
class ChartBinderBase : public LogicBinderBase {
  KV_OBJECT(ChartBinderBase)

 public:
  static constexpr QLatin1String CATEGORY_AXIS_NAME{"CategoryAxis"};
  static constexpr QLatin1String LINEAR_AXIS_NAME{"LinearAxis"};
  static constexpr QLatin1String DATETIME_AXIS_NAME{"DateTimeAxis"};
  static constexpr QLatin1String NEW_AXIS{"new"};
  static constexpr QLatin1String EXISTING_AXIS{"exist"};

  explicit ChartBinderBase(ISarvikComponentContainer& wrapper) : LogicBinderBase(wrapper) {}

  Ref<List> series() override;
  Ref<List> availableChartXAxis() const override;
  Ref<List> availableChartYAxis() const override { return ChartBinderBase::availableChartXAxis(); }
  QString bindingState() const override { return QStringLiteral("chartBindingState"); }

 protected:
  SarvikComponentContainer* wrapper() const { return dynamic_cast<SarvikComponentContainer*>(container()); }
  Node* widget() const { return container() ? container()->chart() : nullptr; }
  Ref<ObservableList> sarvikDataProviders() const;
  void setSarvikDataProviders(const Ref<ObservableList>& providers);
  void addProvider(Object& provider);

  static Ref<List> axisKinds(std::initializer_list<QLatin1String> kinds);
  static bool hasOwnName(const SarvikValue& value);
  static bool isAmong(const Values& changed, const Object* value);  // none there means all
  // Copies a member of the value into the target's `displayName`, and again when its definition has come.
  void copyName(SarvikValue& value, Name member, Object& target, ObservableList* listOfTarget = nullptr);
};

}  // namespace sarvik
