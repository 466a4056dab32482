#pragma once

#include "core/function.h"
#include "toolkit/charts/base/chart_item.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

// An item that was found at or near a point.
class HitData : public Object {
  KV_OBJECT(HitData)
  KV_MEMBER(Ref<ChartItem>, chartItem, setChartItem)
  KV_MEMBER(double, distance, setDistance, 0)
  KV_MEMBER(double, x, setX, 0)  // where its tip points, in the series' coordinates
  KV_MEMBER(double, y, setY, 0)
  KV_MEMBER(Value, contextColor, setContextColor)                // undefined without one
  KV_MEMBER(Ref<Function>, dataTipFunction, setDataTipFunction)  // (hit); in place of the series' own text

 public:
  int id() const { return chartItem_ ? chartItem_->index() : -1; }
  Value item() const { return chartItem_ ? chartItem_->item() : Value(); }
  Series* element() const { return chartItem_ ? chartItem_->element() : nullptr; }
  QString displayText() const;  // markup
};

// "itemClick", "itemDoubleClick", "itemRollOver" and "itemRollOut" of a chart.
class ChartItemEvent : public PointerEvent {
  KV_OBJECT(ChartItemEvent)

 public:
  ChartItemEvent() = default;
  ChartItemEvent(Name type, Ref<HitData> hit, const PointerEvent& cause);

  HitData* hitData() const { return hit_; }
  bool altKey() const { return modifiers.alt; }
  Ref<Event> clone() const override;

 private:
  Ref<HitData> hit_;
};

}  // namespace sarvik
