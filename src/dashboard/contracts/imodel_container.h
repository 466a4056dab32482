#pragma once

#include "core/observable_list.h"

namespace sarvik {

class IDynamicProperty;

// An object that carries dynamic properties: values that the author of a dashboard named and typed. Scripts,
// triggers and bindings inside it find them by name in the nearest such object above them.
class IModelContainer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IModelContainer() = default;

  // Of IDynamicProperty. The container is the `parent` of its list, and no longer of one that it held before.
  virtual Ref<ObservableList> dynamicProperties() const = 0;
  virtual void setDynamicProperties(const Ref<ObservableList>& properties) = 0;

  // One of its properties that is not shared has a new value, which goes on to the renderers inside.
  virtual void handDown(IDynamicProperty&) {}
  // The shared properties of an included document mirror those of the container around it.
  virtual bool isIncludedDocument() const { return false; }
};

}  // namespace sarvik
