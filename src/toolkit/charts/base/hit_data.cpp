/*
 * Carries a found item to tips and listeners. A hit's text comes from its own function if it has
 * one, else from the series, and is empty without a series.
 */
#include "toolkit/charts/base/hit_data.h"

#include "core/class_info.h"
#include "toolkit/charts/base/series.h"

namespace sarvik {

KV_REGISTER(HitData, Object, "mx.charts")
    .property("id", &HitData::id)
    .property("item", &HitData::item)
    .property("element", &HitData::element)
    .property("displayText", &HitData::displayText);

KV_REGISTER(ChartItemEvent, PointerEvent, "mx.charts.events").property("hitData", &ChartItemEvent::hitData);

QString HitData::displayText() const {
  if (const Ref<Function> function = dataTipFunction_)
    return fromValue<QString>(function->invoke({const_cast<HitData*>(this)}));
  return element() ? element()->dataTipText(*this) : QStringLiteral("");
}

// Takes over just the stage point, button and modifiers of the cause. clone() relies on this by
// passing the event itself as the cause.
ChartItemEvent::ChartItemEvent(Name type, Ref<HitData> hit, const PointerEvent& cause)
    : PointerEvent(type), hit_(std::move(hit)) {
  stagePoint = cause.stagePoint;
  buttonDown = cause.buttonDown;
  modifiers = cause.modifiers;
}

Ref<Event> ChartItemEvent::clone() const {
  return make<ChartItemEvent>(type(), hit_, *this);
}

}  // namespace sarvik
