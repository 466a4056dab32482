/*
 * Keeps the table of connectors by host and makes missing ones on demand. A default connector
 * comes as a pair, the primary one holding a synchronous secondary. Registered connectors are also
 * entered under the destination they report, and unregistering takes both entries into account.
 * The base class answers requests with nothing, so that callers still get a reply.
 */
#include "live/contracts/api.h"

#include "core/class_info.h"
#include "core/clock.h"
#include "live/contracts/isecurable_connector.h"
#include "live/nodes/tree_node.h"

namespace sarvik {

KV_REGISTER(ISarvikAPI, Object, "").abstract();

namespace {

using Destinations = QHash<QString, Ref<ISarvikAPI>>;
// Allocated once and not destroyed, so the table can still be used while the program exits.
Destinations& destinations() {
  static auto& table = *new Destinations;
  return table;
}

// Ten minutes in milliseconds, for which an unregistered connector is kept alive.
constexpr double longestRequest = 600'000;

Ref<ISarvikAPI> makePair(const QString& host) {
  Ref<ISarvikAPI> first = makeDefaultConnector(host);
  first->setDestination(host);
  first->enableSecurity();
  Ref<ISarvikAPI> second = makeDefaultConnector(host);
  second->setSynchronous(true);
  second->setDestination(host);
  second->enableSecurity();
  first->setSecondaryApi(second);
  return first;
}

bool wasLoadedSecurelyFrom(const QString& host) {
  const QString& address = SarvikAPI::applicationAddress();
  return address.contains(QLatin1String("https://")) && address.contains(host);
}

Ref<ISarvikAPI> choose(const Ref<ISarvikAPI>& connector, bool secondary) {
  return secondary ? connector->secondaryApi() : connector.get();
}

}  // namespace

QString& SarvikAPI::applicationAddress() {
  static auto& address = *new QString;
  return address;
}

void ISarvikAPI::getNode(NodeReply reply, const QString&) {
  if (reply) reply(nullptr);
}

void ISarvikAPI::getChildNodes(ListReply reply, SarvikTreeNode&, const QString&) {
  if (reply) reply(nullptr);
}

void ISarvikAPI::getFirstChildByData(NodeReply reply, SarvikDataDefinition&) {
  if (reply) reply(nullptr);
}

void ISarvikAPI::getDrillDownData(ListReply reply, SarvikValue&) {
  if (reply) reply(nullptr);
}

// At most one of the two is called: the failure when there is one, otherwise an empty reply.
void ISarvikAPI::getTrendData(TrendReply reply, SarvikDataDefinition&, const IRazorudTrendOption&,
                              Done failed) {
  if (failed)
    failed();
  else if (reply)
    reply({}, {});
}

Ref<ISarvikAPI> SarvikAPI::getInstance(const QString& host, bool secondary) {
  // Callers without a host share one connector of the base class, which stays out of the table. It
  // is given for secondary requests too.
  if (host.isEmpty()) {
    static const auto& nowhere = *new Ref<ISarvikAPI>(make<ISarvikAPI>(""));
    return nowhere;
  }
  if (const Ref<ISarvikAPI> connector = destinations().value(host)) return choose(connector, secondary);
  const Ref<ISarvikAPI> connector = makePair(host);
  if (auto* securable = dynamic_cast<ISecurableConnector*>(connector.get()))
    securable->setHttps(wasLoadedSecurelyFrom(host));
  destinations().insert(host, connector);
  return choose(connector, secondary);
}

// A registered host gets its registered connector; for others each call makes a new pair.
Ref<ISarvikAPI> SarvikAPI::getUnregisteredInstance(const QString& host, bool secondary) {
  if (host.isEmpty() || destinations().contains(host)) return getInstance(host, secondary);
  return choose(makePair(host), secondary);
}

bool SarvikAPI::registerAPIInstance(const QString& host, ISarvikAPI* connector) {
  // Held here because unregistering the host may drop the table's references to this same
  // connector.
  const Ref<ISarvikAPI> kept = connector;
  const bool isNew = !destinations().contains(host);
  unregisterAPIInstance(host);
  connector->setDestination(host);
  connector->enableSecurity();
  destinations().insert(host, connector);
  // Read back, since setDestination() may have settled on a longer name. When it has not, this
  // writes the same entry again.
  destinations().insert(connector->destination(), connector);
  return isNew;
}

void SarvikAPI::unregisterAPIInstance(const QString& host) {
  const Ref<ISarvikAPI> connector = destinations().take(host);
  if (!connector) return;
  const QString alias = connector->destination();
  // Another connector may have been registered under this name since, and its entry must stay.
  if (destinations().value(alias) == connector) destinations().remove(alias);
  // Requests under way are still answered; none of them waits longer.
  after(longestRequest, nullptr, [connector] {});
}

}  // namespace sarvik
