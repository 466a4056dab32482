#include "dashboard/sample_ords.h"
#include "dashboard/section.h"
#include "dashboard/started.h"
#include "measure.h"
#include "rig/building_rig.h"
#include "runtime/timing/time_tracer.h"
#include "toolkit/passes.h"

namespace sarvik {
namespace {

// Processor time until the whole document stands and is painted, with what it fetches meanwhile.
double timeToFirstPicture(Rig& rig, const QString& markup) {
  rig.clear();
  rig.picture();
  const double start = measure::threadTime();
  rig.stage().setMxml(markup);
  rig.frame();
  rig.waitUntil([&] { return !rig.stage().loadingIndicator() && !Passes::instance().isSpreading(); });
  rig.picture();
  const double time = measure::threadTime() - start;
  if (rig.stage().numChildren() == 0) throw Error("A sample shows nothing. " + rig.stage().renderError());
  return time;
}

// Each is opened once, as a user would: the first ones also pay for fonts and artwork.
const Section samples("samples", [] {
  TimeTracer::instance().enabled = false;
  BuildingRig rig;
  finishStart(rig);
  for (const QString& ord : sampleOrds(rig.host.file("kvml/demo.nav"))) {
    const QString file = ord.section(u'!', 1);
    measure::print(qPrintable("from markup to first picture: " + file),
                   timeToFirstPicture(rig, QString::fromUtf8(rig.host.file(file))), "ms", "60");
  }
});

}  // namespace
}  // namespace sarvik
