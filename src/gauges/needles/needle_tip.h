#pragma once

#include "toolkit/controls/text/tool_tip.h"

namespace sarvik {

// The tip of the needle under the pointer. It stands above everything, and is seen after a short rest.
class NeedleTip {
 public:
  NeedleTip() = default;
  NeedleTip(const NeedleTip&) = delete;
  ~NeedleTip() { remove(); }

  // In place of the one before. An empty text, and a class that is no tool tip, show nothing.
  void show(const ClassInfo& type, const QString& text, QPointF pointer);
  void setText(const QString& text);
  void remove();
  ToolTip* popUp() const { return popUp_; }

 private:
  Ref<ToolTip> popUp_;
  QPointF place_;
};

}  // namespace sarvik
