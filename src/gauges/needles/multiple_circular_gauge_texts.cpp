/*
 * Turns the items of the list into needle values, tool tips, the value label and legend entries,
 * and answers the pointer on them. updateData() and updateLegendData() pair items with needles by
 * position. The pointer handlers go the other way, from the object that heard an event to a
 * position and then to the item. `hovered_` joins the two: pointerEntered() sets it, pointerLeft()
 * clears it, and updateData() uses it to keep an open tip up to date.
 */
#include "gauges/needles/multiple_circular_gauge.h"
#include "live/values/value.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

// What the dial says of its items: values, the label, tips and the legend.

static Value fieldOf(const Value& item, const QString& field) {
  const Object* object = item.object();
  return object && !field.isEmpty() && object->hasMember(Name(field)) ? object->get(Name(field)) : Value();
}

// Before its first reading a live value holds a 0 that nobody measured: its needle rests where the scale
// begins.
static bool awaitsReading(const Value& item) {
  const auto* live = item.as<SarvikValue>();
  return live && live->awaitsReading();
}

// The copied Ref keeps the function alive during the call, even if the call replaces the member it
// came from.
QString MultipleCircularGauge::textOf(const Value& item, const Ref<Function>& function) const {
  return fromValue<QString>(function ? Ref(function)->invoke({item}) : fieldOf(item, datatipField_));
}

// The function gets the item, not the value, and is asked even when the value is null or NaN.
QString MultipleCircularGauge::valueText(const Value& item, const Value& value) const {
  if (indicatorLabelFunction_) return textOf(item, indicatorLabelFunction_);
  return value.isNone() || std::isnan(value.toNumber()) ? QString() : value.toText();
}

void MultipleCircularGauge::showLabelText(const QString& text) {
  QStringList lines{labelPrefixText_, text, labelPostfixText_};
  // Empty parts go, so a prefix and a postfix without a value give two lines, not three.
  lines.removeIf([](const QString& line) { return line.isEmpty(); });
  valueLabel()->setText(showLabel_ ? lines.join(u'\n') : QStringLiteral(""));
}

void MultipleCircularGauge::updateData() {
  if (count() == 0) return showLabelText({});
  const std::vector<Value> items = items_->toArray();
  const auto needles = needles_;
  // Positions pair up only when both lists are equally long, so until then nothing is written.
  if (items.size() != needles.size()) return;
  const bool hasTipRenderer = !getStyle("dataTipRenderer"_n).isNone();
  const auto labelled = size_t(labelPosition());
  for (size_t i = 0; i < items.size(); ++i) {
    const Value field = awaitsReading(items[i]) ? Value(nullptr) : fieldOf(items[i], valueField_);
    // Null from a waiting value passes through to the needle; only an undefined field counts as 0.
    const Value value = field.isUndefined() ? Value(0) : field;
    needles[i]->setValue(value);
    // With a tip renderer in the style the needle's own tip is emptied, as pointerEntered() shows
    // one instead.
    needles[i]->setToolTip(hasTipRenderer ? QString() : textOf(items[i], datatipFunction_));
    if (tip_.popUp() && hovered_ == needles[i].get()) tip_.setText(textOf(items[i], datatipFunction_));
    if (i == labelled) showLabelText(valueText(items[i], value));
  }
}

// --- legend ---

void MultipleCircularGauge::invalidateLegendData() {
  pending_.legend = true;
  invalidateProperties();
}

void MultipleCircularGauge::setLegendData(const Ref<List>& entries) {
  assign(legendData_, entries, "legendData"_n);
}

void MultipleCircularGauge::updateLegendData() {
  const std::vector<Value> items = items_ ? items_->toArray() : std::vector<Value>();
  const auto needles = needles_;
  const auto entries = make<List>();
  // Three items and two needles give two entries.
  for (size_t i = 0; i < std::min(items.size(), needles.size()); ++i) {
    const auto entry = Record::of({{"legendData"_n, items[i]},
                                   {"fill"_n, needles[i]->fill("fill"_n)},
                                   {"aspectRatio"_n, unset},
                                   {"renderer"_n, needles[i]}});
    // A null label leaves the member out, while an empty one is still set.
    if (const QString label = textOf(items[i], legendLabelFunction_); !label.isNull())
      entry->set("label"_n, label);
    entries->add(entry);
  }
  setLegendData(entries);
}

// --- pointer ---

// The value label stands for the needle whose value it shows.
int MultipleCircularGauge::positionUnder(const Event& event) const {
  const auto* heard = dynamic_cast<const Node*>(event.currentTarget());
  const int position = heard == valueLabel() ? labelPosition() : positionOf(heard);
  // With an empty list the label's position 0 is not below 0, so the result is -1 and getItemAt()
  // is not reached.
  return position < std::min(count(), int(needles_.size())) ? position : -1;
}

void MultipleCircularGauge::pointerEntered(PointerEvent& event) {
  const int position = positionUnder(event);
  if (position < 0 || hovered_ == needles_[size_t(position)].get()) return;
  hovered_ = needles_[size_t(position)].get();
  if (const ClassInfo* type = getStyle("dataTipRenderer"_n).classInfo())
    tip_.show(*type, textOf(items_->getItemAt(position), datatipFunction_), event.stagePoint);
}

void MultipleCircularGauge::pointerLeft() {
  hovered_ = nullptr;
  tip_.remove();
}

void MultipleCircularGauge::clicked(Event& event) {
  if (const int position = positionUnder(event); position >= 0) setSelectedItem(items_->getItemAt(position));
}

}  // namespace sarvik
