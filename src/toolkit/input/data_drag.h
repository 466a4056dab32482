#pragma once

#include "core/record.h"
#include "toolkit/component.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

// What a data drag carries: payloads by the name of their format, such as "items" or "treeItems".
class DragSource : public Object {
  KV_OBJECT(DragSource)

 public:
  void addData(const Value& data, Name format) { payloads_[format] = data; }
  bool hasFormat(Name format) const { return payloads_.find(format); }
  Value dataForFormat(Name format) const;

 private:
  MemberMap payloads_;
};

// "dragEnter", "dragOver", "dragExit" and "dragDrop" go to the components under the pointer, "dragComplete"
// to the initiator, with the component that took the drop as `relatedObject`. None of them bubbles.
class DragEvent : public PointerEvent {
  KV_OBJECT(DragEvent)

 public:
  DragEvent() = default;
  DragEvent(Name type, Component* initiator, Ref<DragSource> source)
      : PointerEvent(type, false, true), initiator_(initiator), source_(std::move(source)) {}

  Component* dragInitiator() const { return initiator_; }
  DragSource* dragSource() const { return source_; }
  Ref<Event> clone() const override;

 private:
  Ref<Component> initiator_;
  Ref<DragSource> source_;
};

// Data on their way from one component to another; one drag at a time. It ends without a drop on Escape, when
// the pointer is lost and when the initiator leaves the stage.
namespace DataDrag {

// `image` follows the pointer from `offset` in the initiator's coordinates. Returns false while a drag runs.
bool doDrag(Component& initiator, Ref<DragSource> source, const PointerEvent& press, Ref<Node> image = {},
            QPointF offset = {}, double alpha = 0.5);
bool isDragging();
// A listener of "dragEnter" makes its component the target; one of "dragOver" may take that back with null.
void acceptDragDrop(Component* target);

}  // namespace DataDrag

}  // namespace sarvik
