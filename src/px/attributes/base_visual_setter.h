#pragma once

#include "kvml/markup/kvml_component_descriptor.h"

namespace sarvik {

// Decodes one kind of attribute of station graphics. Setters hold no state: one instance serves all classes.
class IPxComponentAttributeSetter {
 public:
  virtual ~IPxComponentAttributeSetter() = default;

  virtual void setPxAttributeForComponent(Object& component, Name attribute, const Value& value) const = 0;
  virtual void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                           const QString& text) const = 0;
};

// By itself it accepts an attribute and ignores it.
class BaseVisualSetter : public IPxComponentAttributeSetter {
 public:
  void setPxAttributeForComponent(Object&, Name, const Value&) const override {}
  void setPxAttributeForDescriptor(KVMLComponentDescriptor&, Name, const QString&) const override {}
};

}  // namespace sarvik
