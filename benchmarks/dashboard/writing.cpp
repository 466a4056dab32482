/*
 * Times saving a wall of 2,000 widgets and, separately, the garbage collection of its runtime.
 * Both work on the same standing document, so the second figure helps to tell how much of the
 * first is collection.
 */
#include "dashboard/section.h"
#include "measure.h"
#include "rig/building_rig.h"
#include "rig/documents.h"

namespace sarvik {
namespace {

const Section writing("writing", [] {
  BuildingRig rig({1920, 1080});
  rig.show(wallOfValues(2000));
  const auto save = [&] { rig.save(); };
  const auto sweep = [&] { rig.stage().runtime()->gc(); };
  measure::print("2,000 placed widgets: written, with the sweep before it",
                 measure::best(5, save, measure::processorTime), "ms", "150");
  measure::print("2,000 placed widgets: swept", measure::best(5, sweep, measure::processorTime), "ms", "30");
});

}  // namespace
}  // namespace sarvik
