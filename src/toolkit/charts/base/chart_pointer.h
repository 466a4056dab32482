#pragma once

#include "core/clock.h"
#include "toolkit/charts/base/hit_data.h"
#include "toolkit/controls/text/tool_tip.h"

namespace sarvik {

class ChartBase;

// What the pointer does on a chart: item events, selection, drags and the data tip. The tip of a tap stays
// until the next press, or for half a minute.
class ChartPointer : public Object {
 public:
  explicit ChartPointer(ChartBase& chart);
  ~ChartPointer() override;

  void chartChanged();  // a tip follows its data
  void hideTip();

 private:
  Ref<HitData> hitAt(QPointF stagePoint) const;
  void moved(PointerEvent& event);
  void pressed(PointerEvent& event);
  void clicked(PointerEvent& event);
  void left(PointerEvent& event);
  void roll(const Ref<HitData>& hit, const PointerEvent& event);
  void startDrag(const PointerEvent& event);
  void showTip(const Ref<HitData>& hit);
  void placeTip(QPointF anchor);
  void watchPinnedTip(int checksLeft);

  WeakRef<ChartBase> chart_;
  Ref<HitData> over_;
  Ref<ToolTip> tip_;
  Ref<Shape> dot_;
  QString tipText_;
  QPointF point_;  // on the stage, where the tip was asked for
  std::optional<QPointF> dragStart_;
  PendingCall watch_;
  bool isPinned_ = false;
};

}  // namespace sarvik
