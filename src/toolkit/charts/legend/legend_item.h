#pragma once

#include "toolkit/charts/legend/legend_data.h"
#include "toolkit/input/input_events.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// A marker and a label.
class LegendItem : public Component {
  KV_OBJECT(LegendItem)
  KV_MEMBER_THEN(QString, label, setLabel, invalidateLayout, "")
  KV_MEMBER(WeakRef<Component>, source, setSource)  // the series that it stands for

 public:
  LegendItem();
  const Value& legendData() const { return legendData_; }  // the entry that it was made from
  virtual void setLegendData(const Value& entry);
  bool containsPoint(QPointF local) const override;

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  Value legendData_;
  Ref<Component> marker_;
  TextField* field_;
};

// "itemClick", "itemMouseOver" and "itemMouseOut" of a legend.
class LegendMouseEvent : public PointerEvent {
  KV_OBJECT(LegendMouseEvent)

 public:
  LegendMouseEvent() = default;
  LegendMouseEvent(Name type, LegendItem* item) : PointerEvent(type), item_(item) {}
  LegendItem* item() const { return item_; }
  Ref<Event> clone() const override { return make<LegendMouseEvent>(type(), item_); }

 private:
  Ref<LegendItem> item_;
};

}  // namespace sarvik
