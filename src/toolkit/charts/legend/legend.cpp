/*
 * Shows a row or column of items for the entries of a chart or a list, and keeps them up to date.
 * A new source or an event from it only marks the entries as stale; commitProperties() then
 * collects them and fits the number of items to them. measure() and updateDisplay() share
 * arrange(), so the size asked for matches the places given. Mouse events of the items are sent on
 * as events of the legend.
 */
#include "toolkit/charts/legend/legend.h"

#include "core/class_info.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(Legend, Component, "mx.charts")
    .element("mx", "Legend")
    .property("dataProvider", &Legend::dataProvider, &Legend::setDataProvider)
    .everyWrite()
    .style("horizontalGap", StyleType::Number, 14)
    .style("verticalGap", StyleType::Number, 0)
    .style("paddingLeft", StyleType::Number, 4)
    .style("paddingRight", StyleType::Number, 4)
    .style("paddingTop", StyleType::Number, 0)
    .style("paddingBottom", StyleType::Number, 0)
    .event("itemClick")
    .event("itemMouseOver")
    .event("itemMouseOut");

static void collectEntries(std::vector<Value>& entries, const Value& source, int depth = 0) {
  constexpr size_t most = 200;  // nobody reads more
  // The depth also ends a list that contains itself. Entries are taken from lists nested up to
  // three deep.
  if (source.isNone() || entries.size() == most || depth > 3) return;
  if (source.as<List>() || source.as<ObservableList>())
    for (const Value& entry : toObservableList(source)->toArray()) collectEntries(entries, entry, depth + 1);
  else if (!source.as<Node>())  // its item would keep it, and it may hold the legend
    entries.push_back(source);
}

void Legend::setDataProvider(const Value& source) {
  const Listener listener(this, &Legend::entriesChanged);
  const Value old = std::exchange(dataProvider_, source);
  for (const Name event : {"legendDataChanged"_n, "collectionChange"_n}) {
    // Removing before adding matters when the same object is set again: the other way round, the
    // legend would stop listening to it.
    if (old.object()) old.object()->removeEventListener(event, listener);
    if (source.object()) source.object()->addEventListener(event, listener);
  }
  // Done even for the same source, whose contents may have changed without an event.
  entriesChanged();
  if (!same(old, source)) announce("dataProvider"_n, old, source);
}

void Legend::entriesChanged() {
  // However many changes come before commitProperties() runs, the entries are collected once.
  entriesAreStale_ = true;
  invalidateProperties();
}

void Legend::addItem() {
  const Ref<LegendItem> item = createItem();
  for (const auto& names : {std::pair{"click"_n, "itemClick"_n}, std::pair{"rollOver"_n, "itemMouseOver"_n},
                            std::pair{"rollOut"_n, "itemMouseOut"_n}})
    item->addEventListener(names.first, {this, [this, raw = item.get(), type = names.second](Event& cause) {
                                           const auto event = make<LegendMouseEvent>(type, raw);
                                           event->setRelatedObject(cause.relatedObject());
                                           dispatchEvent(*event);
                                         }});
  items_.push_back(item);
  addChrome(item);
}

void Legend::commitProperties() {
  Component::commitProperties();
  if (!std::exchange(entriesAreStale_, false)) return;
  const auto* chart = dataProvider_.as<ChartBase>();
  std::vector<Value> entries;
  // A chart is asked for its legend data anew each time, while any other source is itself the list
  // or the single entry.
  collectEntries(entries, chart ? Value(chart->legendData()) : dataProvider_);
  while (items_.size() > entries.size()) {
    // The Ref keeps the item alive between leaving items_ and being removed as a child.
    const Ref<LegendItem> spare = std::move(items_.back());
    items_.pop_back();
    removeChrome(spare);
  }
  while (items_.size() < entries.size()) addItem();
  // Items are reused by position, so each one gets its entry again, even where the number has not
  // changed.
  for (size_t i = 0; i < entries.size(); ++i) items_[i]->setLegendData(entries[i]);
  invalidateLayout();
}

std::vector<QRectF> Legend::arrange(double width) const {
  const double left = number("paddingLeft"_n), right = width - number("paddingRight"_n);
  std::vector<QRectF> places;
  QPointF next(left, number("paddingTop"_n));
  for (const Ref<LegendItem>& item : items_) {
    // An item wider than the room is narrowed to it and so fits on a row of its own; paddings that
    // exceed the width give 0 rather than a negative size.
    const QSizeF size(std::max(std::min(item->preferredWidth(), right - left), 0.0), item->preferredHeight());
    // At a width of 200 with the default styles, a row runs from 4 to 196. A first item of 90 puts
    // the next at 108, which would end at 198, so it breaks. The first item of all never does.
    if (!places.empty() && (direction_ != u"horizontal" || next.x() + size.width() > right))
      next = {left, places.back().bottom() + number("verticalGap"_n)};
    places.emplace_back(next, size);
    next.rx() += size.width() + number("horizontalGap"_n);
  }
  return places;
}

// Its height goes by the width that it was last given, unless it is free to choose that.
void Legend::measure() {
  Component::measure();
  const bool isBound = !std::isnan(explicitWidth()) || !std::isnan(percentWidth());
  // Until a width has been given, arrangedWidth_ fails the comparison and the items are laid out
  // as if there were no limit.
  QRectF all;
  for (const QRectF& place : arrange(isBound && arrangedWidth_ > 0 ? arrangedWidth_ : largestLength))
    all |= place;
  const double height = all.bottom() + number("paddingBottom"_n);
  setMeasured(all.right() + number("paddingRight"_n), height, 0, height);
}

void Legend::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  // Another width may break the rows elsewhere and so change the height, which measure() works out
  // from arrangedWidth_. Asking only on a change keeps measuring and layout from setting each
  // other off again and again.
  if (!same(std::exchange(arrangedWidth_, size.width()), size.width())) invalidateSize();
  const std::vector<QRectF> places = arrange(size.width());
  for (size_t i = 0; i < places.size(); ++i) {
    items_[i]->move(places[i].x(), places[i].y());
    items_[i]->setActualSize(places[i].width(), places[i].height());
  }
}

}  // namespace sarvik
