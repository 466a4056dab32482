#pragma once

#include "core/observable_list.h"

namespace sarvik {

// An object that carries dynamic properties: values that the author of a dashboard named and typed. Scripts,
// triggers and bindings inside it find them by name in the nearest such object above them.
class IModelContainer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IModelContainer() = default;

  // Of IDynamicProperty. The container is the `parent` of its list, and no longer of one that it held before.
  virtual Ref<ObservableList> dynamicProperties() const = 0;
  virtual void setDynamicProperties(const Ref<ObservableList>& properties) = 0;
};

}  // namespace sarvik
