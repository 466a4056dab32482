/*
 * Fills the static SarvikSettings for one type of server and then prepares the stage. The types
 * with plain files start from writeFileSettings and afterwards overwrite what differs, so the
 * order of the assignments matters. apiHost may come from the address the program was loaded from;
 * where a connector is registered here, apiHost has to be set first, and initHost later relies on
 * the same value.
 */
#include "viewer/hosts/api_initializers.h"

#include <QRegularExpression>

#include "connectors/server_types.h"
#include "core/xml.h"
#include "environment/navigation/istage_container.h"
#include "live/contracts/ilogin_connector.h"
#include "runtime/settings/settings.h"
#include "viewer/hosts/api_initializer_manager.h"
#include "viewer/looks/loading_animations.h"

namespace sarvik {

namespace {

using Settings = SarvikSettings;

// Each call of descend moves `node` to the element just added, so the three entries are nested,
// not siblings. The last one reads Settings::defaultIconPath, which is why writeCommonSettings has
// to run first.
Ref<Xml> makeHomeFile(const QString& rootOrd, const QString& rootIcon, const QString& homeIcon) {
  const auto file = make<Xml>("nav");
  file->setAttribute("version", "1.0");
  Xml* node = file;
  auto descend = [&](const QString& name, const QString& ord, const QString& icon) {
    node = &node->add("node")->setAttribute("name", name).setAttribute("ord", ord).setAttribute("icon", icon);
  };
  descend("Home", rootOrd, rootIcon);
  descend("Home", "", homeIcon);
  descend("Tolvane", Settings::makerAddress, Settings::defaultIconPath);
  return file;
}

void writeCommonSettings(const QString& defaultIconPath) {
  Settings::defaultIconPath = defaultIconPath;
  Settings::updatePath = Settings::updateServer + "/builds/";
  Settings::updateTestingUrl = Settings::updateServer;
  Settings::copyrightStr = QStringLiteral("Copyright © Tolvane");
  Settings::defaultHelpPage = "";
}

// The base for the types whose dashboards are files. A login of another type that needs a
// different value must write it itself, as RazorudApiInitializer does with allowFilesOnly.
void writeFileSettings(bool showLogout) {
  const QString globe = "file:!packs/icons/d/document-globe.png";
  writeCommonSettings(globe);
  Settings::defaultNavFile() = makeHomeFile("", globe, globe);
  Settings::pwmRoot = "file:!modules/";
  Settings::iconRoot = "file:!packs/icons/";
  Settings::showFugueIcons = Settings::allowFilesOnly = true;
  Settings::isRazorud = Settings::showView = Settings::showUserManager = false;
  Settings::showUpdate = Settings::allowChangeDateRange = false;
  Settings::showLogout = showLogout;
}

// The edition "Skyspark" gives "/builds/orvaltSkysparkBuildsManifest.xml" behind the update
// server.
void writeManifest(const QString& edition) {
  Settings::updateUrl = Settings::updateServer + "/builds/orvalt" + edition + "BuildsManifest.xml";
}

// The host that the program itself was loaded from, where the pattern finds one.
QString loadedFrom(const char* pattern, const QString& otherwise) {
  const auto match = QRegularExpression(pattern).match(SarvikAPI::applicationAddress());
  return match.hasMatch() ? match.captured(1) : otherwise;
}

QString coreHost(const QString& host) {
  return loadedFrom(R"(^http://(.*)/core/orvalt(Viewer)?\.wmod)", host);
}

// Reads apiHost both as the name to register under and as the connector's host, so callers assign
// it beforehand.
void registerUnderApiHost(const QString& type) {
  SarvikAPI::registerAPIInstance(Settings::apiHost, connectorMaker(type)(Settings::apiHost));
}

}  // namespace

void RazorudApiInitializer::initSarvikSettings(const QString&) {
  writeCommonSettings("module://orvalt/rsc/kvlogo.png");
  writeManifest("Razorud");
  Settings::sarvikName = "Orvalt";
  Settings::loadingAnimationClass = &OrvaltLoadingAnimation::staticClass();
  Settings::defaultNavFile() = makeHomeFile("orvalt:", "", "module://icons/x16/home.png");
  Settings::allowFilesOnly = false;  // also after a login to a host that has no nodes
}

void SalesforceApiInitializer::initSarvikSettings(const QString& host) {
  writeFileSettings(false);
  writeManifest("Salesforce");
  Settings::sarvikName = "Orvalt";
  Settings::apiHost = coreHost(host);
  registerUnderApiHost(ApiInitializerManager::SALESFORCE);
}

// Also serves the Skyspark, Php and WebCtrl types, which inherit it. A "kvml" parameter
// "demo.kvml" opens "file:!demo.kvml"; without one the ord is left alone.
void SalesforceApiInitializer::initHost(ISarvikStageContainer& stage, Record& parameters) {
  stage.setHost(Settings::apiHost);
  if (const Value file = parameters.get("kvml"_n); file.toBoolean()) stage.setOrd("file:!" + file.toText());
  stage.setPendingProperties(&parameters);
  stage.setStyle("backgroundColor"_n, 0);
}

void SkysparkApiInitializer::initSarvikSettings(const QString&) {
  writeFileSettings(false);
  writeManifest("Skyspark");
  Settings::apiHost = loadedFrom("^http://([^/]+/api/[^/]+)/", Settings::apiHost);
  registerUnderApiHost(ApiInitializerManager::SKYSPARK);
}

// Writes no manifest address and registers no connector; the pair from prepareLogin was registered
// before this runs.
void PhpApiInitializer::initSarvikSettings(const QString& host) {
  writeFileSettings(true);
  Settings::loadingAnimationClass = &OrvaltLoadingAnimation::staticClass();
  Settings::useCanvasAsDefault = true;
  Settings::apiHost = coreHost(host);
}

void WebCtrlApiInitializer::initSarvikSettings(const QString& host) {
  if (QSysInfo::prettyProductName().contains(u"Mac"))
    for (const char* selector : {"TextInput", ".noEmbedFont"})
      StyleSheet::instance().declaration(selector).setStyle("fontFamily"_n, "Lucida Grande");
  // The base writes apiHost and the file settings, so the values of this type have to follow it;
  // the other way round, apiHost would end as the core host.
  PhpApiInitializer::initSarvikSettings(host);
  writeManifest("Php");
  Settings::sarvikName = "Orvalt";
  Settings::sarvikMXML = "PhpOrvalt.mxml";
  Settings::apiHost = Settings::webCtrlServer;
}

void EEMMultApiInitializer::initSarvikSettings(const QString& host) {
  writeFileSettings(true);
  writeManifest("Eem");
  Settings::sarvikName = "Orvalt";
  registerApi(coreHost(host));
}

// Can also be called without initSarvikSettings, to switch to another host while the remaining
// settings stay.
void EEMMultApiInitializer::registerApi(const QString& host) {
  Settings::apiHost = host;
  registerUnderApiHost(ApiInitializerManager::EEM);
}

// Does not call the inherited version, so neither the stage's host nor its ord or pending
// properties are set here. A connector that is not an ILoginConnector is passed over.
void EEMMultApiInitializer::initHost(ISarvikStageContainer& stage, Record&) {
  if (auto* connector = dynamic_cast<ILoginConnector*>(SarvikAPI::getInstance(Settings::apiHost).get()))
    connector->setViewerMode(true);
  stage.setStyle("backgroundColor"_n, 0x89898A);
}

}  // namespace sarvik
