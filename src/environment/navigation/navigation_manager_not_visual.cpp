/*
 * Opens dashboards, and other targets in the browser, and fetches the navigation file for a
 * program without an editor's surface. loadResource() first sorts out what belongs in the browser,
 * then reuses an open stage with the same ord or has getResourceUIC() empty one and point it at
 * the dashboard. In viewer mode the stage goes straight into the application; otherwise the
 * document navigator selects it. Stages load a little later than they are told to, so properties
 * can still be set after the ord. Answers for navigation files are matched with a running number.
 */
#include "environment/navigation/navigation_manager_not_visual.h"

#include "core/class_info.h"
#include "environment/navigation/navigation_file.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "platform/addresses.h"
#include "platform/system.h"
#include "runtime/application_mode.h"
#include "runtime/pictures/icon_utility.h"
#include "runtime/settings/settings.h"
#include "runtime/texts/url_util.h"
#include "toolkit/application.h"

namespace sarvik {

KV_REGISTER(NavigationManagerNotVisual, INavigationManager, "");

namespace {

// An ord such as "slot:/A|kvml:Main"; the old "|view:" form is not known here, which is why
// loadResource() calls fixOldFormat() first.
bool isView(const QString& ord) {
  return ord.contains(u"|kvml:") || ord.contains(u"|sarvikView:");
}

bool isDashboardFile(const QString& ord) {
  return (ord.contains(u"file:") || ord.contains(u"sarvikHome:")) && ord.contains(u".kvml");
}

}  // namespace

void NavigationManagerNotVisual::registerKVMLContexts() {
  // The flag is set before the call, so a nested or later call does nothing.
  if (!std::exchange(hasRegistered_, true)) registerContexts();
}

void NavigationManagerNotVisual::setApplicationMode(const QString&) {
  // The mode asked for is not looked at: whichever it is, editing and design are switched off.
  setEditMode(false);
  setDesignEnabled(false);
}

Ref<Object> NavigationManagerNotVisual::defaultAbsoluteContainer() const {
  return makeCanvas();
}

// --- the navigation file ---

void NavigationManagerNotVisual::getNavFile(const QString& ord) {
  // Counted even when the ord is empty, so that an answer still under way cannot replace the new
  // file. If request 1 is answered after request 2 was made, 1 is not 2 and the text is dropped.
  const int request = ++lastRequest_;
  if (ord.isEmpty() || ord == u"null") return newNavFile();
  setLastNavOrd(ord);
  SarvikAPI::getInstance(UserManager::instance().host())
      ->getNavFile(whileAlive(this,
                              [this, request](const QString& text) {
                                if (request == lastRequest_) navFileArrived(text);
                              }),
                   ord);
}

void NavigationManagerNotVisual::navFileArrived(const QString& text) {
  if (const Ref<Xml> file = readNavigationFile(text))
    setNavigationXml(file);
  else
    newNavFile();
  registerKVMLContexts();
}

void NavigationManagerNotVisual::newNavFile() {
  // A copy, so that changes to this tree do not reach the default in the settings.
  setNavigationXml(SarvikSettings::defaultNavFile()->copy());
  setLastNavOrd({});
}

QString NavigationManagerNotVisual::getNodeIconPath(const QString& iconOrd) const {
  return host().isEmpty() ? ""
                          : SarvikAPI::getInstance(host())->getResourceUrl(
                                iconOrd.isEmpty() ? "module://icons/x16/folder.png" : iconOrd);
}

// --- opening ---

Ref<Container> NavigationManagerNotVisual::loadResource(const QString& target, const QString& name,
                                                        const Xml* options, const Parameters& parameters) {
  if (options && options->attribute("inNewTab") == u"true") {
    openInNewTab(target);
    return nullptr;
  }
  if (isWebAddress(target)) {
    System::instance().openInBrowser(target);
    return nullptr;
  }
  // Compared with the target as it was given, before fixOldFormat(), because the file may hold the
  // old form too. A node found replaces the caller's options; it points into navigationXml(),
  // which must stay in place until name and icon are read.
  if (const Xml* node =
          findNavigationNode(navigationXml(), [&](const QString& ord) { return ord == target; }))
    options = node;
  const QString ord = NavigationManagerAdapter::fixOldFormat(target);
  Ref<ISarvikStageContainer> stage = openDocument(ord);
  // Without parameters an open stage is used as it is. A new record needs a fresh load to be
  // written into the texts; an empty one needs it only if the stage still has properties from
  // before.
  if (stage && parameters && (*parameters || stage->pendingProperties())) stage = nullptr;
  if (!stage) stage = getResourceUIC(ord);
  if (!stage) return {};
  // After getResourceUIC(), but before the load that it asked for. An empty record takes the
  // former properties away.
  if (parameters) stage->setPendingProperties(*parameters);
  stage->setLabel(name);
  if (editMode()) return {};
  if (isViewerMode()) {
    fillApplication(*stage);
    return nullptr;
  }
  if (!sarvikDocumentNavigator()) return {};
  if (options) {
    stage->setLabel(options->attribute("name"));
    constexpr double iconSide = 16;
    const QString icon = SarvikAPI::getInstance(host())->getResourceUrl(options->attribute("icon"));
    stage->setIcon(IconUtility::getClass(icon, iconSide, iconSide));
  }
  sarvikDocumentNavigator()->setSelectedChild(stage);  // it stays where it is: on the screen
  return stage;
}

void NavigationManagerNotVisual::openInNewTab(const QString& target) const {
  if (URLUtil::isHttpURL(target)) {
    System::instance().openInBrowser(target);
    return;
  }
  // A view goes into the second argument of getViewerUrl(), a file into the first. Any other
  // target leaves the address empty and so falls through to getResourceUrl().
  const Ref<ISarvikAPI> connector = SarvikAPI::getInstance(host());
  QString address;
  if (isView(target))
    address = connector->getViewerUrl({}, target);
  else if (isDashboardFile(target))
    address = connector->getViewerUrl(target, {});
  // A server without a viewer page of its own says so in words.
  if (!URLUtil::isHttpURL(address)) address = connector->getResourceUrl(target);
  // What is still no web address now is not opened at all.
  if (URLUtil::isHttpURL(address)) System::instance().openInBrowser(address);
}

Ref<ISarvikStageContainer> NavigationManagerNotVisual::openDocument(const QString& ord) const {
  if (!sarvikDocumentNavigator() || ord.isEmpty()) return {};
  // The ord must be equal, so callers pass it in its new form; a stage that the navigator no
  // longer counts as existing is passed over.
  for (Node* document : sarvikDocumentNavigator()->getChildren())
    if (auto* stage = dynamic_cast<ISarvikStageContainer*>(document))
      if (stage->ord() == ord && sarvikDocumentNavigator()->exists(stage)) return stage;
  return {};
}

Ref<ISarvikStageContainer> NavigationManagerNotVisual::getResourceUIC(const QString& ord) {
  // Checked before a stage is looked for, because findStageContainer() empties it: a target that
  // is no dashboard leaves the shown one alone.
  if (ord.startsWith(u"http") || !(isView(ord) || isDashboardFile(ord))) return {};
  const Ref<ISarvikStageContainer> stage = findStageContainer();
  if (!stage) return {};
  if (isView(ord)) {
    stage->setHost("http://" + host());
    stage->setOrd(ord);
  } else {
    stage->setHost(host());
    stage->setFile(ord);
    // setOrd() asks for the load by itself; for a file it is asked for here, once host and file
    // are set.
    stage->invalidateFile();
  }
  stage->setPercentWidth(100);
  stage->setPercentHeight(100);
  return stage;
}

Ref<ISarvikStageContainer> NavigationManagerNotVisual::findStageContainer() {
  const Ref<ISarvikDocumentNavigator> navigator = sarvikDocumentNavigator();
  Ref<ISarvikStageContainer> stage =
      navigator ? navigator->sarvikStageContainer()
                : dynamic_cast<ISarvikStageContainer*>(Application::instance().getChildAt(0));
  if (stage) stage->clearStageContainer();
  // Reads as (stage || navigator) ? stage : makeStage(). A navigator without a stage gives none; a
  // new stage is made only when there is no navigator and the application's first child is no
  // stage.
  return stage || navigator ? stage : makeStage();
}

void NavigationManagerNotVisual::fillApplication(ISarvikStageContainer& stage) const {
  // The stage may itself be a child of the application and is then removed below; this reference
  // keeps it alive until it is added again.
  const Ref<ISarvikStageContainer> kept = &stage;
  Application& application = Application::instance();
  // Backwards, so that a removal does not shift the children still to be visited.
  for (int i = application.numChildren() - 1; i >= 0; --i)
    if (const Ref<ISarvikStageContainer> other =
            dynamic_cast<ISarvikStageContainer*>(application.getChildAt(i))) {
      application.removeChild(other);
      other->clearStageContainer();
    }
  stage.setPercentWidth(100);
  stage.setPercentHeight(100);
  stage.setHost(UserManager::instance().host());
  // Index 0 is where findStageContainer() looks for the stage next time.
  application.addChildAt(&stage, 0);
}

}  // namespace sarvik
