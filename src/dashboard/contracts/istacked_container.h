#pragma once

namespace sarvik {

class ClassInfo;
class Container;

// Shows one of its children at a time.
class IStackedContainer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IStackedContainer() = default;

  virtual Container* selectedChild() const = 0;
  virtual void setSelectedChild(Container* child) = 0;
  virtual int selectedIndex() const = 0;  // below 0 for none
  virtual void setSelectedIndex(int index) = 0;
};

}  // namespace sarvik
