#pragma once

namespace sarvik {

class ClassInfo;

// A component that can take its size from its content.
class IAutoSize {
 public:
  static const ClassInfo& staticClass();
  virtual ~IAutoSize() = default;

  virtual void doAutoSize() = 0;
  virtual bool resizeEnabled() const = 0;  // whether the content gives a size now
};

}  // namespace sarvik
