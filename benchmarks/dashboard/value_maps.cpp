/*
 * Times how fast 10,000 value maps pass a change of their source on to a bound shape. The same
 * bank of maps is fed in two ways, from live values that are polled and from the x of plain nodes.
 * Each round changes all sources, and after the last one the opacity of each shape is checked.
 */
#include "behaviours/maps/map_condition.h"
#include "behaviours/maps/property_value.h"
#include "behaviours/maps/typed_maps.h"
#include "dashboard/section.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/value.h"
#include "measure.h"
#include "rig/building_rig.h"

namespace sarvik {
namespace {

// Maps with five ranges each, and for each a shape whose opacity follows its output.
class MapBank {
 public:
  static constexpr int size = 10'000;

  // The source is attached after the conditions, and the shape's alpha is then bound to the map's
  // value. The five ranges run from 0 to 100 in steps of 20, with outputs from 0.125 to 0.625.
  void add(IMapValue* source) {
    const auto map = make<NumberMap>();
    const auto rows = make<ObservableList>();
    for (int row = 0; row < 5; ++row)
      rows->addItem(MapCondition::createForMinMax(row * 20, row * 20 + 20, (row + 1) / 8.0));
    map->setConditions(rows);
    map->setSarvikValue(source);
    const auto follower = make<Shape>();
    KVMLBindingUtils::bindProperty(follower, "alpha"_n, map, "value"_n);
    pairs_.emplace_back(follower, map);
  }

  // Every round moves every source into another range, the last two of the table.
  void time(const char* name, const std::function<void(int index, double number)>& change) {
    double number = 90.5;
    const auto round = [&] {
      // Alternates between 70.5 and 90.5, so the output changes between 0.5 and 0.625 in each
      // round.
      number = 161 - number;
      for (int index = 0; index < size; ++index) change(index, number);
    };
    // The number of rounds must be odd: the first sets 70.5 and so does the 21st, which is why the
    // check below expects 0.5.
    const double milliseconds = measure::best(21, round, measure::processorTime);
    for (const auto& [follower, map] : pairs_)
      if (follower->alpha() != 0.5) throw Error(QStringLiteral("A map did not follow its source"));
    measure::print(name, milliseconds, "ms", "10");
  }

 private:
  std::vector<std::pair<Ref<Node>, Ref<BaseDataMap>>> pairs_;
};

void measureMapsOfPoints() {
  MapBank bank;
  std::vector<Ref<SarvikValue>> points;
  for (int index = 0; index < MapBank::size; ++index) {
    points.push_back(make<SarvikValue>());
    // Each point has its numeric definition before a map is attached to it and before the first
    // number arrives.
    points.back()->setDataDefinition(make<SarvikNumericDataDefinition>());
    bank.add(points.back());
  }
  bank.time("10,000 value maps of five conditions follow live values",
            [&](int index, double number) { points[size_t(index)]->pollValueReturn(number); });
}

void measureMapsOfProperties() {
  MapBank bank;
  std::vector<Ref<Node>> nodes;
  for (int index = 0; index < MapBank::size; ++index) {
    nodes.push_back(make<Node>());
    // The map sees only the PropertyValue. The node is kept in the list so that the timed rounds
    // can set its x directly.
    bank.add(make<PropertyValue>(nodes.back(), "x"_n));
  }
  bank.time("10,000 value maps of five conditions follow properties",
            [&](int index, double number) { nodes[size_t(index)]->setX(number); });
}

const Section valueMaps("value maps", [] {
  const BuildingRig rig;
  measureMapsOfPoints();
  measureMapsOfProperties();
});

}  // namespace
}  // namespace sarvik
