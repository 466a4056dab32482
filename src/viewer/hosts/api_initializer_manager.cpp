/*
 * Keeps a table of what probes found out about hosts, and turns a host's type into connectors and
 * settings. A probe's answer is judged, stored under the host and, if it was sent on to HTTPS,
 * under that address too; only then is the caller told. prepareLogin comes afterwards: it reads
 * the stored type, registers the connectors and runs the initializer of that type.
 */
#include "viewer/hosts/api_initializer_manager.h"

#include "connectors/server_types.h"
#include "core/xml.h"
#include "live/contracts/base_address.h"
#include "runtime/settings/settings.h"
#include "runtime/texts/string_util.h"
#include "viewer/hosts/api_initializers.h"
#include "viewer/hosts/host_probe.h"

namespace sarvik {

namespace {

// The parameters are set for PHP_DATA only. hasAnswered stays false after a probe that ran out of
// time and for a host that registerApiType settled, so whenProbed asks such hosts again.
struct KnownHost {
  QString type;
  std::optional<ApiInitializerManager::Parameters> parameters;
  QString securedHost;
  bool hasAnswered = false;
};

// The table is allocated once and not destroyed at exit, so it stays usable while other static
// objects are torn down.
QHash<QString, KnownHost>& knownHosts() {
  static auto& hosts = *new QHash<QString, KnownHost>;
  return hosts;
}

std::optional<QString> pendingHost;  // of the probe started last, until any probe ends

// Looks anywhere in the text, so "localhost:8080" is local too.
bool isLocal(const QString& host) {
  return host.contains(u"localhost");
}

// Without a marker the host gets the default type of this moment. A marker whose Type is not "php"
// means PHP_DATA, and its child elements become the parameters: a Path element containing
// "login.php" is stored as "Path" with that value. Of elements with the same name the last one
// wins.
KnownHost judge(const HostProbe::Result& result) {
  using Types = ApiInitializerManager;
  KnownHost known{Types::defaultApiType, {}, result.securedHost, result.hasAnswered};
  const Xml* marker = result.marker;
  if (!marker) return known;
  known.type = marker->childText("Type") == Types::PHP ? Types::PHP : Types::PHP_DATA;
  if (known.type == Types::PHP) return known;
  // Creates the table even when the marker has no children, so that a data service is told apart
  // from a host without parameters.
  known.parameters.emplace();
  for (const Xml* child : marker->elements()) known.parameters->insert(child->name(), child->content());
  return known;
}

// The result is stored even if the receiver is gone by then; only the callback is dropped.
void probe(const QString& host, Object* receiver, ApiInitializerManager::Probed probed) {
  pendingHost = host;
  HostProbe::start(host, [host, receiver = WeakRef<Object>(receiver),
                          probed = std::move(probed)](const HostProbe::Result& result) {
    pendingHost.reset();
    KnownHost known = judge(result);
    // A later probe that is not sent to HTTPS must not erase an address found earlier, so this
    // comes before the entry is overwritten.
    if (known.securedHost.isNull()) known.securedHost = knownHosts().value(host).securedHost;
    knownHosts()[host] = known;
    if (!known.securedHost.isNull()) knownHosts()[known.securedHost] = known;
    if (probed && !receiver.expired()) probed(host);
  });
}

void registerConnectorPair(const QString& host, const ConnectorMaker& makeConnector) {
  const Ref<ISarvikAPI> connector = makeConnector(host);
  connector->setSecondaryApi(makeConnector(host));
  ISarvikAPI& second = *connector->secondaryApi();
  second.setSynchronous(true);
  second.setDestination(host);
  second.enableSecurity();
  SarvikAPI::registerAPIInstance(host, connector);
}

QString afterFirst(const QString& text, QStringView mark) {
  const qsizetype place = text.indexOf(mark);
  return place < 0 ? text : text.mid(place + mark.size());
}

}  // namespace

// --- types of hosts ---

QString ApiInitializerManager::testApiTypeByHost(const QString& host, Object* receiver, Probed probed) {
  // A type that is settled already is returned at once, and then `probed` is not called.
  if (isLocal(host) || knownHosts().contains(host)) return getApiTypeByHost(host);
  probe(host, receiver, std::move(probed));
  return PENDING;
}

void ApiInitializerManager::registerApiType(const QString& host) {
  if (knownHosts().contains(host)) return;
  // The entry made here is provisional: the running probe replaces it when it ends.
  if (host == pendingHost)
    knownHosts()[host].type = defaultApiType;
  else
    testApiTypeByHost(host);
}

QString ApiInitializerManager::getApiTypeByHost(const QString& host) {
  if (isLocal(host)) return AIR;
  if (knownHosts().contains(host)) return knownHosts()[host].type;
  return host == pendingHost ? PENDING : RAZORUD;
}

// For an unknown host, value() yields a default entry, hence no parameters, and adds nothing to
// the table.
auto ApiInitializerManager::getApiParamsByHost(const QString& host) -> std::optional<Parameters> {
  return knownHosts().value(host).parameters;
}

void ApiInitializerManager::whenProbed(const QString& host, Object* receiver, Probed probed) {
  // This call happens before whenProbed returns, and `probed` must not be empty.
  if (isLocal(host) || knownHosts().value(host).hasAnswered) return probed(host);
  probe(host, receiver, std::move(probed));
}

QString ApiInitializerManager::securedHost(const QString& host) {
  const QString secured = knownHosts().value(host).securedHost;
  return secured.isNull() ? host : secured;
}

// --- what serves a type ---

ConnectorMaker ApiInitializerManager::getApiClass(const QString& type) {
  lastApiNotTested = pendingHost.has_value();
  return connectorMaker(type);
}

std::unique_ptr<RazorudApiInitializer> ApiInitializerManager::getItitializer(const QString& type) {
  if (type == SKYSPARK) return std::make_unique<SkysparkApiInitializer>();
  if (type == EEM) return std::make_unique<EEMMultApiInitializer>();
  if (type == SALESFORCE) return std::make_unique<SalesforceApiInitializer>();
  if (type == WEBCTRL) return std::make_unique<WebCtrlApiInitializer>();
  if (QStringList{PHP, PHP_DATA, MANGO, COBBREL, FENNIK}.contains(type))
    return std::make_unique<PhpApiInitializer>();
  return std::make_unique<RazorudApiInitializer>();
}

void ApiInitializerManager::prepareLogin(const QString& host, ISarvikStageContainer& stage) {
  // The type is looked up by the full text, which is the table's key, while connectors are
  // registered without the scheme. Host and connectors are set before the initializer runs,
  // because it may replace apiHost and register another connector.
  const QString server = withoutScheme(host), type = getApiTypeByHost(host);
  SarvikSettings::apiHost = server;
  registerConnectorPair(server, getApiClass(type));
  const auto initializer = getItitializer(type);
  initializer->initSarvikSettings(server);
  initializer->initHost(stage, *make<Record>());
}

QString ApiInitializerManager::validateHost(const QString& text) {
  const QString typed = text.trimmed();
  // "https://" stays whatever is cut behind it.
  const QString scheme = withoutScheme(typed) == typed ? "" : "https://";
  QString host = afterFirst(afterFirst(withoutScheme(typed), u"http://"), u"www.");
  // When the mark is missing, indexOf gives -1 and left(-1) keeps the whole text.
  host = host.left(host.indexOf(u"/IONEEM"));
  if (defaultApiType == SKYSPARK) host = StringUtil::replaceFirst(host, u"/proj/", "/api/");
  if (host.endsWith(u'/')) host.chop(1);
  return scheme + host;
}

}  // namespace sarvik
