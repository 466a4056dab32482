#pragma once

#include "toolkit/charts/base/chart_base.h"
#include "toolkit/charts/space/view_3d.h"

namespace sarvik {

// Dragging a chart in space turns and tilts it, a degree for five pixels; the wheel zooms.
class Chart3DInteraction : public Object {
  KV_OBJECT(Chart3DInteraction)

 public:
  ChartBase* targetChart() const { return chart_; }
  void setTargetObject(ChartBase* chart);

 private:
  IChart3D* view() const { return dynamic_cast<IChart3D*>(chart_.get()); }
  void pressed(PointerEvent& event);
  void moved(PointerEvent& event);
  void released();
  void wheelTurned(PointerEvent& event);

  WeakRef<ChartBase> chart_;
  std::optional<QPointF> press_;         // while it is dragged
  double elevation_ = 0, rotation_ = 0;  // at the press
};

}  // namespace sarvik
