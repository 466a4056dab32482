/*
 * Makes both default factories of SarvikAPI build a new RazorudSarvikAPI for the host they are
 * given.
 */
#include "connectors/connectors.h"

#include "connectors/station/razorud_api.h"
#include "live/contracts/api.h"

namespace sarvik {

void registerConnectors() {
  SarvikAPI::firstDefaultAPI() =
      SarvikAPI::secondDefaultAPI() = [](const QString& host) { return make<RazorudSarvikAPI>(host); };
}

}  // namespace sarvik
