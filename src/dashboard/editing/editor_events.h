#pragma once

#include <QPointF>

#include "core/event.h"
#include "dashboard/editing/iquillet_model.h"

namespace sarvik {

// What the parts of the editor tell and ask each other.
class EditorEvent : public Event {
  KV_OBJECT(EditorEvent)
  KV_MEMBER(Ref<Event>, mouseEvent, setMouseEvent)
  KV_MEMBER(Value, handle, setHandle)  // what it is about; of a request, the answer

 public:
  static inline const Name MODEL_DRAGGED_OUT = "editor_modelDraggedOut";
  static inline const Name REMOVE_MODEL = "editor_removeModel";
  static inline const Name ADD_MODEL = "editor_addModel";
  static inline const Name GET_EDITOR = "editor_getEditor";
  static inline const Name CONTEXT_MENU = "editor_contextMenu";
  static inline const Name FEEDBACK_BUTTON_CLICK = "editor_feedbackButtonClick";
  static inline const Name EDITOR_CLICK = "editor_editorclick";
  static inline const Name TOOL_USE_END = "editor_toolUseEnd";
  static inline const Name DISPLAY_SCALE_CHANGE = "editor_displayScaleChanged";
  static inline const Name HIGHLIGHT_TARGET_CONTAINER = "editor_highlightTargetContainer";
  static inline const Name UPDATE_QUILLET_VIEW_EVENT = "updateQuilletModel";
  static inline const Name GET_VIEW = "editor_getView";

  using Event::Event;
};

// The selection of a canvas has changed.
class EditorAPIEvent : public Event {
  KV_OBJECT(EditorAPIEvent)
  KV_MEMBER(Ref<List>, selectedModels, setSelectedModels)  // none when it was cleared

 public:
  static inline const Name SELECTION_CHANGE = "selectionChange";

  explicit EditorAPIEvent(Name type = SELECTION_CHANGE, Ref<List> selectedModels = {})
      : Event(type, true), selectedModels_(std::move(selectedModels)) {}
};

class SnappingEvent : public Event {
  KV_OBJECT(SnappingEvent)

 public:
  static inline const Name CLEAR_SNAPPING_LINES = "SnappingEvent.CLEAR_SNAPPING_LINES";

  explicit SnappingEvent(Name type = CLEAR_SNAPPING_LINES) : Event(type, true) {}
};

// Components were moved.
class PositionChangeEvent : public Event {
  KV_OBJECT(PositionChangeEvent)

 public:
  static inline const Name MOVE = "move";

  using Event::Event;

  std::vector<Ref<Component>> components;
  std::vector<QPointF> oldPositions;  // one for each
  bool triggedByKeyBoard = false;
};

class SizeChangeEvent : public Event {
  KV_OBJECT(SizeChangeEvent)

 public:
  static inline const Name RESIZE = "resize";

  using Event::Event;

  Ref<Component> component;
  double oldX = unset, oldY = unset, oldWidth = unset, oldHeight = unset;
};

// Components went into another container.
class ParentChangeEvent : public Event {
  KV_OBJECT(ParentChangeEvent)

 public:
  static inline const Name CHANGE_PARENT = "changeParent";

  struct Moved {
    Ref<IQuilletModel> item;
    Ref<IQuilletModel> parent;  // the former one
    int index = -1;             // there
  };

  using Event::Event;

  std::vector<Moved> componentModels;
  Ref<IQuilletModel> newParent;
  int newIndex = -1;
  Ref<PositionChangeEvent> positionChangeEvent;  // the move that goes with it, or none
};

}  // namespace sarvik
