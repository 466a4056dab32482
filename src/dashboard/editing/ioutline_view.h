#pragma once

#include "core/event.h"
#include "dashboard/editing/iquillet_model.h"

namespace sarvik {

// The tree of a dashboard's components in the editor. It sends OutlineViewEvents, which a canvas follows once
// the outline is registered with it.
class ISarvikOutlineView : public Object {
  KV_OBJECT(ISarvikOutlineView)
  KV_MEMBER(WeakRef<Object>, absoluteLayoutContainer, setAbsoluteLayoutContainer)
  KV_MEMBER(Ref<IQuilletModel>, visualComponentsTree, setVisualComponentsTree)  // the canvas writes it
  KV_MEMBER(bool, insideEditedGroup, setInsideEditedGroup, false)  // the tree is that of one group

 public:
  virtual void selectComponent(Component*) {}
  virtual void updateComponent(Component*) {}
  virtual Component* getObjectUnderMousePosition(bool = false) { return nullptr; }  // a row
  virtual void changeDockableSelection(Object* /*canvas*/) {}
};

// A request of the outline to its canvas.
class OutlineViewEvent : public Event {
  KV_OBJECT(OutlineViewEvent)
  KV_MEMBER(Ref<Object>, parent, setParent)

 public:
  static inline const Name SELECT_ITEM = "selectItem";
  static inline const Name REMOVE_ITEM = "removeItem";
  static inline const Name DUBLICATE_ITEM = "dublicateItem";
  static inline const Name ADD_ITEM = "addItem";  // to `parent`
  static inline const Name ADD_BINDING = "addBinding";
  static inline const Name SEND_BACKWARD = "sendBackward";
  static inline const Name BRING_FORWARD = "bringForward";
  static inline const Name REPARENT = "reparent";        // the handle has `newParent`, `position` and `items`
  static inline const Name MOVE_ITEM_TO = "moveItemTo";  // `index`

  explicit OutlineViewEvent(Name type = {}, Ref<Object> handle = {}, Ref<Object> parent = {}, int index = 0)
      : Event(type), parent_(std::move(parent)), handle_(std::move(handle)), index_(index) {}

  Object* handle() const { return handle_; }  // mostly a model node
  int index() const { return index_; }

 private:
  Ref<Object> handle_;
  int index_;
};

}  // namespace sarvik
