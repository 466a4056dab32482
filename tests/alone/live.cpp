#include "live/contracts/api.h"

namespace sarvik {

// Where a room is tested alone, a host that the test has given no connector never answers.
static const auto none =
    makeDefaultConnector.install([](const QString& host) { return make<ISarvikAPI>(host); });

}  // namespace sarvik
