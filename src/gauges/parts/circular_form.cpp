/*
 * Reads and writes track colours as gradient entries, and registers the rules that pass inspector
 * edits of "CircularForm2" properties to the gauge's own properties.
 */
#include "gauges/parts/circular_form.h"

#include "inspector/processor/property_rules.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

// Gives 0 without a track or when the position holds no gradient entry.
uint32_t CircularForm::trackColor(const Gauge& gauge, size_t index) {
  const Value item = itemAt(gauge.track() ? gauge.track()->gradientEntries().get() : nullptr, int(index));
  const auto* entry = item.as<GradientEntry>();
  return entry ? entry->color() : 0;
}

void CircularForm::setTrackColor(Gauge& gauge, size_t index, uint32_t color) {
  TrackRenderer* track = gauge.track();
  if (!track) return;
  std::vector<Value> entries = itemsOf(track->gradientEntries());
  // Only grows: colour 2 written to a single entry makes three, the middle one empty.
  entries.resize(std::max(entries.size(), index + 1));
  // Positions 0, 1 and 2 come to lie at 0, 0.5 and 1.
  entries[index] = make<GradientEntry>(color, double(index) / 2);
  track->setGradientEntries(make<List>(std::move(entries)));
}

namespace {

const PropertyMatch formProperties = startingWith("CircularForm2");
const auto formCommit =
    commitRule<Object>(CommitStep::CircularForm, formProperties, [](Object& gauge, const Edit& edit) {
      if (!gauge.set(edit.property, edit.value))
        throw Error(QStringLiteral("%1 has no property '%2'").arg(gauge.describe(), edit.property.text()));
    });
const auto formRead =
    readRule<Object>(ReadStep::CircularForm, formProperties,
                     [](Object& gauge, const Edit& edit) { return gauge.get(edit.property); });

}  // namespace

}  // namespace sarvik
