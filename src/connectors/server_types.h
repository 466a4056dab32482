#pragma once

#include "live/contracts/api.h"

namespace sarvik {

using ConnectorMaker = std::function<Ref<ISarvikAPI>(const QString& host)>;

// Which connector serves which type of server. Each folder of connectors enters its own, before main():
//
//   static const bool entered = enterServerType<PhpSarvikApi>("php");
bool enterServerType(const char* type, ConnectorMaker maker);

template <class Connector>
bool enterServerType(const char* type) {
  return enterServerType(type, [](const QString& host) { return make<Connector>(host); });
}

// That of stations for a type that nobody has entered.
ConnectorMaker connectorMaker(const QString& type);

}  // namespace sarvik
