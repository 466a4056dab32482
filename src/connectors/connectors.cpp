#include "connectors/connectors.h"

#include "connectors/station/razorud_sarvik_api.h"
#include "live/sarvik_api.h"

namespace sarvik {

void registerConnectors() {
  SarvikAPI::firstDefaultAPI() =
      SarvikAPI::secondDefaultAPI() = [](const QString& host) { return make<RazorudSarvikAPI>(host); };
}

}  // namespace sarvik
