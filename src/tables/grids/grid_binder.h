#pragma once

#include "canvas/binders/logic_binder_base.h"
#include "dashboard/contracts/icomponent_container.h"
#include "live/values/value_collection.h"

namespace sarvik {

// What the binders of point lists and history tables share: they take points of every kind, and keep them in
// the wrapper's data providers, which the widget's `dataProvider` is bound to.
class GridBinder : public LogicBinderBase {
  KV_OBJECT(GridBinder)

 public:
  using LogicBinderBase::LogicBinderBase;

  bool isAcceptableDataDefinition(const SarvikDataDefinition* definition, uint32_t) override {
    return definition != nullptr;
  }

 protected:
  static void nameAfterPoint(SarvikValue& value, const QString& tokens);  // unless it has a name

  Ref<ObservableList> providers() const;
  void feedWidget();
};

}  // namespace sarvik
