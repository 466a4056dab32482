#pragma once

#include "dashboard/documents/asset_utils.h"
#include "live/ords/runtime_context.h"

namespace sarvik {

// The context of one stage, for live values and station graphics alike.
class SarvikStageCommonContext : public SarvikRuntimeContext, public virtual IPxContext {
  KV_OBJECT(SarvikStageCommonContext)

 public:
  const QString& host() const override { return SarvikRuntimeContext::host(); }
  QString currentOrd() const override { return currentNavOrd(); }

  // The objects of that runtime find it from then on, or no longer.
  void registerFor(IKVMLRuntime* runtime);
  static void clearFor(const IKVMLRuntime* runtime);
};

// Server and port of a web address; any other text as it is.
QString trimmedHost(const QString& host);
// "slot:/" is short for "station:|slot:/".
QString withStation(const QString& ord);

}  // namespace sarvik
