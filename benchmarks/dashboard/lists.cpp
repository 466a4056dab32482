/*
 * Measures a list view of 100,000 items, of which only a small part fits its height of 1080.
 * Refilling sets the same list of items again and paints, and scrolling moves on by 37 in each
 * run. Refilling has to come first, since it gives the view the items to scroll through.
 */
#include "dashboard/section.h"
#include "measure.h"
#include "rig/building_rig.h"
#include "rig/documents.h"
#include "toolkit/lists/list_view.h"

namespace sarvik {
namespace {

const Section lists("lists", [] {
  BuildingRig rig({1920, 1080});
  rig.show(document(R"(<mx:Canvas><mx:List id="list" width="600" height="1080"/></mx:Canvas>)"));
  auto& list = rig.find<ListView>("list");
  auto items = make<List>();
  for (int number = 0; number < 100'000; ++number) items->add(Record::of({{"label"_n, number}}));
  const auto paint = [&] {
    rig.frame();
    rig.picture();
  };
  const auto refill = [&] {
    list.setDataProvider(items);
    paint();
  };
  const auto scroll = [&] {
    list.scrollBy({0, 37});
    paint();
  };
  measure::print("a list of 100,000 items: refilled and painted",
                 measure::best(5, refill, measure::processorTime), "ms", "50");
  measure::print("a list of 100,000 items: scrolled and painted",
                 measure::best(20, scroll, measure::processorTime), "ms", "8");
});

}  // namespace
}  // namespace sarvik
