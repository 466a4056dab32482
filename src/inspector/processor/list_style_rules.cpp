// The rules about styles that hold lists of colours and fills, whichever component has them.

#include "core/list.h"
#include "inspector/processor/property_rules.h"
#include "runtime/objects/list_items.h"
#include "toolkit/component.h"

namespace sarvik {

namespace {

// --- one slot of a list ---

// The list is a new one, so that the component notices. It may grow by one slot, which leaves no gap.
void setSlot(IStyleClient& client, Name style, int index, const Value& value) {
  std::vector<Value> items = client.list(style);
  if (index < 0 || index > std::ssize(items))
    throw Refusal{QStringLiteral("The style '%1' has no such slot").arg(style.text())};
  if (index == std::ssize(items)) items.emplace_back();
  items[size_t(index)] = value;
  client.setStyle(style, make<List>(std::move(items)));
}

Value slotOf(const IStyleClient& client, Name style, int index) {
  const std::vector<Value> items = client.list(style);
  return index >= 0 && index < std::ssize(items) ? items[size_t(index)] : Value();
}

// A series without presets of its own is offered those of its chart.
Value presetFills(const IStyleClient& client) {
  Value presets = client.getStyle("predefinedFill"_n);
  for (auto* place = dynamic_cast<const Component*>(&client); place && presets.isNone();
       place = place->parent())
    presets = place->getStyle("predefinedFill"_n);
  return presets;
}

const PropertyMatch headerColorSlots = startingWith("KvValueList_headerColors_");  // they count from 1
const auto headerColors = commitRule<IStyleClient>(
    CommitStep::HeaderColorSlot, headerColorSlots, [](IStyleClient& list, const Edit& edit) {
      setSlot(list, "headerColors"_n, edit.slot(2) - 1, edit.value);
    });
const auto shownHeaderColors = readRule<IStyleClient>(
    ReadStep::HeaderColorSlot, headerColorSlots,
    [](IStyleClient& list, const Edit& edit) { return slotOf(list, "headerColors"_n, edit.slot(2) - 1); });

const PropertyMatch fillSlots = startingWith("fills_color_");
const auto fills = commitRule<IStyleClient>(
    CommitStep::FillSlot, fillSlots,
    [](IStyleClient& series, const Edit& edit) { setSlot(series, "fills"_n, edit.slot(2), edit.value); });
const auto shownFills =
    readRule<IStyleClient>(ReadStep::FillSlot, fillSlots, [](IStyleClient& series, const Edit& edit) {
      return fillValue(slotOf(series, "fills"_n, edit.slot(2)), presetFills(series));
    });

// --- the alert colours of a gauge, edited as a gradient ---

void commitAlertColors(IStyleClient& gauge, const Edit& edit) {
  const auto colors = make<List>();
  const auto alphas = make<List>();
  for (const Value& item : itemsOf(edit.value.object()))
    if (const auto* entry = item.as<GradientEntry>()) {
      colors->add(entry->color());
      alphas->add(entry->alpha());
    }
  gauge.setStyle("alertColors"_n, colors);
  gauge.setStyle("alertAlphas"_n, alphas);
}

Value readAlertColors(const IStyleClient& gauge, const Edit&) {
  const std::vector<uint32_t> colors = gauge.colors("alertColors"_n);
  const std::vector<double> alphas = gauge.numbers("alertAlphas"_n);
  if (colors.size() < 2) return nullptr;
  const auto entries = make<List>();
  for (size_t i = 0; i < colors.size(); ++i)
    entries->add(make<GradientEntry>(colors[i], double(i) / double(colors.size() - 1),
                                     i < alphas.size() ? alphas[i] : 1));
  return entries;
}

const PropertyMatch alertGradient = startingWith("PelmetGauge_alertColors");
const auto alertColors = commitRule<IStyleClient>(CommitStep::AlertColors, alertGradient, commitAlertColors);
const auto shownAlertColors = readRule<IStyleClient>(ReadStep::AlertColors, alertGradient, readAlertColors);

}  // namespace

}  // namespace sarvik
