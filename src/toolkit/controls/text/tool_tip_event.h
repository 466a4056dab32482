#pragma once

#include "toolkit/controls/text/tool_tip.h"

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

}  // namespace sarvik
