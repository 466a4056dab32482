/*
 * Makes a stage's context known to two managers under the same runtime, and brings host names and
 * ords into one form.
 */
#include "stage/loading/stage_common_context.h"

#include "core/class_info.h"
#include "live/ords/runtime_context_manager.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

KV_REGISTER(SarvikStageCommonContext, SarvikRuntimeContext, "com.tolvane.sarvik.components")
    .implements<IPxContext>()
    .property("currentOrd", &SarvikStageCommonContext::currentOrd,
              &SarvikStageCommonContext::setCurrentFullNavOrd)
    .changes("currentOrdNavChange");

void SarvikStageCommonContext::registerFor(IKVMLRuntime* runtime) {
  SarvikRuntimeContextManager::instance().registerContextForRuntime(this, runtime);
  PxContextManager::instance().registerContextForRuntime(this, runtime);
}

// Both managers must let go, as registerFor() entered the context in both.
void SarvikStageCommonContext::clearFor(const IKVMLRuntime* runtime) {
  SarvikRuntimeContextManager::instance().clearContextForRuntime(runtime);
  PxContextManager::instance().clearContextForRuntime(runtime);
}

// Both tests must pass, so a bare host called "httpserver" comes back unchanged.
QString trimmedHost(const QString& host) {
  return host.startsWith(u"http") && host.contains(u"://") ? URLUtil::getServerNameWithPort(host) : host;
}

// Applying it twice changes nothing more: "slot:/a" becomes "station:|slot:/a", which no longer
// starts with "slot:/".
QString withStation(const QString& ord) {
  return ord.startsWith(u"slot:/") ? QStringLiteral("station:|") + ord : ord;
}

}  // namespace sarvik
