#pragma once

#include "core/clock.h"
#include "toolkit/controls/text/tool_tip_event.h"

namespace sarvik {

class Container;

// Shows the `toolTip` of the component under the pointer when the pointer rests there, or a finger is held
// there. One tip is shown at a time, above everything else.
class ToolTips : public Object {
 public:
  static ToolTips& instance();  // works from the first question on
  static Container& layer();    // of the stage, which holds all tips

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
