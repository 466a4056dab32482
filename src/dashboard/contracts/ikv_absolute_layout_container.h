#pragma once

#include "core/object.h"

namespace sarvik {

class Container;

// The root canvas of a dashboard.
class IKvAbsoluteLayoutContainer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IKvAbsoluteLayoutContainer() = default;

  virtual Container* rootPanel() const = 0;  // holds the dashboard's components; the rest is the canvas's own
  virtual void clearSelection() = 0;         // of the editor
  virtual void selectComponent(Object& component) = 0;
};

}  // namespace sarvik
