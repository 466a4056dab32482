#pragma once

#include "docking/contracts/idock_layer.h"
#include "toolkit/container.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

// Components that are dragged out of a canvas together; empty for a single one.
struct DraggedGroup {
  std::vector<Ref<Component>> components;  // the first is the one that is handed over
  std::vector<Ref<Object>> models;         // their editing models
};

// A dock layer whose children are placed by coordinates.
class IAbsoluteCanvas : public IDockLayer {
 public:
  static const ClassInfo& staticClass();

  // Returns a copy that is fit to be docked into `target`.
  virtual Ref<Component> cloneComponent(Component& component, Container* target,
                                        const DraggedGroup& group) = 0;
  virtual void removeComponent(Component& component) = 0;
  // Takes the component off this canvas and returns what is to be docked into `target`: it, or a new wrapper.
  virtual Ref<Component> moveComponent(Component& component, Container* target,
                                       const DraggedGroup& group) = 0;
  // `parent` names the container on the canvas to place into, and `index` the place among its children.
  virtual void placeComponent(QPointF stagePoint, Component& component, PointerEvent* event = nullptr,
                              const DraggedGroup& group = {}, Container* parent = nullptr,
                              int index = -1) = 0;
};

}  // namespace sarvik
