#pragma once

namespace sarvik {

class ClassInfo;

// A feature of a class: the element of station graphics that stands for it.
struct PxElement {
  const char* name;
};

// A component that station graphics can set attributes on.
class IPxComponent {
 public:
  static const ClassInfo& staticClass();
  virtual ~IPxComponent() = default;

  // Registers, for the object's own class, the setters of the attributes that this class adds. An override
  // does not call its base: the registry looks along the base classes by itself.
  virtual void registerSetters() = 0;
};

}  // namespace sarvik
