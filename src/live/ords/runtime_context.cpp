/*
 * Holds what the relative ords of a dashboard are resolved against and tells listeners when it
 * changes. An empty data host falls back to the document's host, and the station and slot ord is
 * derived anew from each full ord that is assigned.
 */
#include "live/ords/runtime_context.h"

#include "core/class_info.h"
#include "core/error.h"
#include "live/ords/ord_utils.h"

namespace sarvik {

KV_REGISTER(SarvikRuntimeContext, Object, "com.tolvane.sarvik.razorud.kvml.stage")
    .property("dataHost", &SarvikRuntimeContext::dataHost, &SarvikRuntimeContext::setDataHost)
    .property("currentFullNavOrd", &SarvikRuntimeContext::currentFullNavOrd,
              &SarvikRuntimeContext::setCurrentFullNavOrd)
    .changes("currentOrdNavChange")
    .property("currentNavOrd", &SarvikRuntimeContext::currentNavOrd)
    .changes("currentOrdNavChange")
    .event("currentOrdNavChange")
    .implements<IKVMLRuntimeContext>();

const QString& SarvikRuntimeContext::dataHost() const {
  return dataHost_.isEmpty() ? host() : dataHost_;
}

void SarvikRuntimeContext::setDataHost(const QString& host) {
  // Compared as readers see it, fallback included: with host "a" and no data host, assigning "a"
  // stores nothing, so the data host goes on following the host.
  const QString old = dataHost();
  if (same(old, host)) return;
  dataHost_ = host;
  announce("dataHost"_n, old, host);
}

void SarvikRuntimeContext::setCurrentFullNavOrd(const QString& ord) {
  currentFullNavOrd_ = ord;
  try {
    currentNavOrd_ = OrdUtils::getStationAndSlotOrdOnly(ord);
  } catch (const Error&) {
    // An ord that cannot be taken apart clears the derived one, so that a part of the previous ord
    // does not linger beside the new full ord.
    currentNavOrd_ = "";
  }
  // Sent last, so that listeners read two ords that belong together.
  dispatch("currentOrdNavChange"_n);
}

}  // namespace sarvik
