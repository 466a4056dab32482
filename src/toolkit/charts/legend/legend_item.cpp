/*
 * Draws one entry of a legend as a marker with a label to its right. setLegendData() takes the
 * entry apart, passes its parts to label, source and fill, and replaces the marker. measure() and
 * updateDisplay() use the same styles and margins, so at its measured width the label is shown in
 * full, and it is cut when there is less room.
 */
#include "toolkit/charts/legend/legend_item.h"

#include "core/class_info.h"
#include "toolkit/charts/renderers/shape_renderers.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(LegendData, Object, "mx.charts.chartClasses");
KV_REGISTER(LegendMouseEvent, PointerEvent, "mx.charts.events").property("item", &LegendMouseEvent::item);

KV_REGISTER(LegendItem, Component, "mx.charts")
    .element("mx", "LegendItem")
    .member("source")
    .transient()
    .property("legendData", &LegendItem::legendData, &LegendItem::setLegendData)
    .transient()
    .style("fill", StyleType::Object)
    .style("markerWidth", StyleType::Number, 12)
    .style("markerHeight", StyleType::Number, 12)
    .style("horizontalGap", StyleType::Number, 4);

LegendItem::LegendItem() : marker_(addChrome(make<BoxItemRenderer>())), field_(addChrome(make<TextField>())) {
  // Legend listens on the item itself, so marker and label take no mouse events of their own.
  setMouseChildren(false);
  marker_->setStyleName(this);
}

void LegendItem::setLegendData(const Value& entry) {
  const Value old = std::exchange(legendData_, entry);
  const auto member = [&](Name name) { return entry.object() ? entry.object()->get(name) : Value(); };
  // An entry that is no object serves as the label itself: the text "Sales" gives that label, a
  // box as marker and no source.
  setLabel(fromValue<QString>(entry.isObject() ? member("label"_n) : entry));
  setSource(member("element"_n).as<Component>());
  setDefaultStyle("fill"_n, member("fill"_n));

  const Ref<IFactory> factory = toFactory(member("marker"_n));
  const Ref<Object> made = factory ? factory->newInstance() : nullptr;
  Ref<Component> marker = dynamic_cast<Component*>(made.get());
  // No factory, a product that is no component, or one that cannot be held here all lead to the
  // box. Only the box takes its styles from this item; a marker from a factory is left as it came.
  if (!marker || !canHold(*marker)) {
    marker = make<BoxItemRenderer>();
    marker->setStyleName(this);
  }
  // The old marker goes first, so that a factory that returns the same component again still ends
  // up with it in place.
  removeChrome(std::exchange(marker_, marker));
  addChrome(marker);
  invalidateLayout();
  announce("legendData"_n, old, entry);
}

// A finger is wider than a line of small text.
bool LegendItem::containsPoint(QPointF local) const {
  // An item of 80 by 20 thus answers from -6 to 86 across and from -2 to 22 down.
  return QRectF(QPointF(), ownSize()).adjusted(-6, -2, 6, 2).contains(local);
}

void LegendItem::measure() {
  Component::measure();
  const LineMetrics line = measureLine(label_, TextFormat::of(*this));
  constexpr double air = 8;
  setMeasured(
      number("markerWidth"_n) + number("horizontalGap"_n) + std::ceil(line.width) + 2 * TextField::margin,
      std::max(number("markerHeight"_n), line.height) + air);
}

void LegendItem::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const QSizeF marker(number("markerWidth"_n), number("markerHeight"_n));
  marker_->move(0, std::round((size.height() - marker.height()) / 2));
  marker_->setActualSize(marker.width(), marker.height());

  const TextFormat format = TextFormat::of(*this);
  // The label begins after the room for the marker, whatever size a marker from a factory would
  // like to have.
  const double left = marker.width() + number("horizontalGap"_n);
  field_->setFormat(format);
  field_->setText(cutToWidth(label_, format, size.width() - left - 2 * TextField::margin));
  field_->setWidth(size.width() - left);
  // The height is read from the field, so format, text and width have to be set before, and the
  // centring below needs the height in turn.
  field_->setHeight(field_->textHeight() + 2 * TextField::margin);
  field_->setX(left);
  field_->setY(std::round((size.height() - field_->height()) / 2));
}

}  // namespace sarvik
