#pragma once

#include "core/clock.h"
#include "toolkit/controls/tool_tip.h"

namespace sarvik {

// About the tip of a component, and sent by it: "toolTipCreate", where a listener may put another tip in
// place, and "toolTipShown", where it may move it.
class ToolTipEvent : public Event {
  KV_OBJECT(ToolTipEvent)
  KV_MEMBER(Ref<ToolTip>, toolTip, setToolTip)

 public:
  ToolTipEvent() = default;
  ToolTipEvent(Name type, ToolTip* toolTip) : Event(type), toolTip_(toolTip) {}
};

// Shows the `toolTip` of the component under the pointer when the pointer rests there, or a finger is held
// there. One tip is shown at a time, above everything else.
class ToolTips : public Object {
 public:
  static ToolTips& instance();  // works from the first question on

  ToolTip* create(const QString& text, double x, double y);  // at a place of the stage
  void destroy();
  ToolTip* shown() const { return shown_; }

 private:
  ToolTips();
  void pointerMoved(Event& event);
  void dismiss();
  void showFor(Component& component);
  void put(Ref<ToolTip> tip, QPointF place);

  WeakRef<Component> component_;  // whose tip is shown, or will be
  Ref<ToolTip> shown_;
  PendingCall pending_;
};

}  // namespace sarvik
