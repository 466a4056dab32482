#pragma once

#include "toolkit/container.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

// A tab child into which dragged components can be docked.
class IDockInto {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDockInto() = default;

  virtual bool allowDockIn(Component* child) const = 0;
  // Continues the gesture inside, after the child was docked in without a drop.
  virtual void liveDockIn(Component* child, PointerEvent* event) = 0;
  virtual Container* createDockCanvas() = 0;  // where docked components go; may be none
  virtual bool instantDockin() const = 0;     // false: a live dock-in waits until the pointer has rested
  virtual QRectF getDockRect() const = 0;     // of the hint, in stage coordinates
  virtual bool allowLiveDockin(Component* child) const = 0;
};

// Becomes the target of a drag that may copy; the dragged component stays on its canvas.
class ISpecialDockObject : public IDockInto {
 public:
  static const ClassInfo& staticClass();
};

// A container that becomes the dock canvas of a drag that may not copy; a drop only calls liveDockIn().
class IOutlineDockObject : public IDockInto {
 public:
  static const ClassInfo& staticClass();
};

}  // namespace sarvik
