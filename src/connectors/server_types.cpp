#include "connectors/server_types.h"

#include "connectors/station/razorud_api.h"

namespace sarvik {

static QHash<QString, ConnectorMaker>& serverTypes() {
  static auto& types = *new QHash<QString, ConnectorMaker>;
  return types;
}

bool enterServerType(const char* type, ConnectorMaker maker) {
  serverTypes().insert(QString::fromLatin1(type), std::move(maker));
  return true;
}

ConnectorMaker connectorMaker(const QString& type) {
  return serverTypes().value(type, [](const QString& host) { return make<RazorudSarvikAPI>(host); });
}

}  // namespace sarvik
