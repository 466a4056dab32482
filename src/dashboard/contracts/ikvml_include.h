#pragma once

namespace sarvik {

class ClassInfo;
class IDynamicProperty;
class IModelContainer;

// A component that shows another document. Walks end there: what lies inside belongs to that document.
class IKVMLInclude {
 public:
  static const ClassInfo& staticClass();
  virtual ~IKVMLInclude() = default;

  virtual IModelContainer* modelContainer() const { return nullptr; }  // holds that document's own properties
  // False for a property of the wrapper whose value belongs to the included document.
  virtual bool testNotInternalScope(const IDynamicProperty*) const { return true; }
};

}  // namespace sarvik
