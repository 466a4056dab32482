#pragma once

#include "core/event.h"

namespace sarvik {

// Lists the components of a dashboard canvas, to select them there: it sends HierarchyNavigatorControlEvents,
// which a canvas follows once the control is registered with it.
class IHierarchyNavigatorControl : public Object {
  KV_OBJECT(IHierarchyNavigatorControl)

 public:
  virtual Ref<Object> absoluteLayoutContainer() const = 0;  // the canvas
  virtual void setAbsoluteLayoutContainer(Object* canvas) = 0;
  virtual bool thereIsSelection() const = 0;  // on the canvas, which writes it
  virtual void setThereIsSelection(bool selection) = 0;
};

class HierarchyNavigatorControlEvent : public Event {
  KV_OBJECT(HierarchyNavigatorControlEvent)
  KV_MEMBER(Ref<Object>, data, setData)  // the component to select

 public:
  static inline const Name SELECT_ITEM = "HierarchyNavigatorControlEvent.SELECT_ITEM";

  explicit HierarchyNavigatorControlEvent(Ref<Object> component = {})
      : Event(SELECT_ITEM, true), data_(std::move(component)) {}
  Ref<Event> clone() const override { return make<HierarchyNavigatorControlEvent>(data_); }
};

}  // namespace sarvik
