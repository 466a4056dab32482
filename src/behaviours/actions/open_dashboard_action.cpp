/*
 * Leads to another dashboard in one of two ways, chosen by self_: through the nearest navigator
 * above the action, or as a resource that the navigation manager loads and the document navigator
 * then selects. Both ways resolve the ord with absoluteOrd and hand over the decoded parameters.
 * If the target or the navigator is missing, nothing is opened.
 */
#include "behaviours/actions/open_dashboard_action.h"

#include "core/class_info.h"
#include "core/known_words.h"
#include "dashboard/contracts/istage_navigator.h"
#include "dashboard/walks/parent_search.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "live/contracts/api.h"
#include "platform/addresses.h"
#include "runtime/texts/type_util.h"

namespace sarvik {

KV_REGISTER(OpenDashboardAction, ActionWithOrd, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "OpenDashboardAction")
    .feature(knownWords("type", OpenDashboardAction::NAV_ORD, OpenDashboardAction::NAV_BACK,
                        OpenDashboardAction::NAV_FORWARD))
    .feature(ActionName{"Open Dashboard"});

// A pair without a name, without "=" or with a malformed escape is left out.
Ref<Record> OpenDashboardAction::decodedParameters() const {
  if (parameters_.isEmpty()) return nullptr;
  auto decoded = make<Record>();
  for (QString pair : parameters_.split('&')) {
    // Pluses become spaces before the escapes are resolved, so that an escaped plus survives:
    // "a=1%2B2+x" gives "1+2 x". Only the first "=" divides, so "a=b=c" gives "b=c".
    const qsizetype equals = pair.replace('+', ' ').indexOf('=');
    if (equals <= 0) continue;
    const QString name = unescapeComponent(pair.first(equals));
    const QString value = pair.size() == equals + 1 ? "" : unescapeComponent(pair.mid(equals + 1));
    if (!name.isNull() && !value.isNull()) decoded->set(Name(name), value);
  }
  return decoded;
}

void OpenDashboardAction::execute(Event*, bool) {
  if (self_) return navigateInPlace();
  QString target = absoluteOrd();
  if (target.isEmpty()) return;
  if (SarvikTypeUtil::getExtensionName(ord_) == u"pdf") {
    // The address of a PDF file is asked from the connector of the host, so even an absolute ord
    // needs a context here.
    if (!ctx()) return;
    target = SarvikAPI::getInstance(ctx()->host())->getResourceUrl(target);
  }
  auto& navigation = NavigationManagerAdapter::instance();
  const QString name = NavigationManagerAdapter::getViewNameForOpenDashboard(ord_);
  const Ref<Container> shown =
      navigation.loadResource(target, name.isEmpty() ? "Document" : name, nullptr, decodedParameters());
  if (!shown) return;
  // Without a document navigator the resource is loaded but not selected.
  if (const auto& documents = navigation.sarvikDocumentNavigator()) documents->setSelectedChild(shown);
  if (auto* stage = dynamic_cast<ISarvikStageContainer*>(shown.get())) stage->updateLabelFromOrd();
}

void OpenDashboardAction::navigateInPlace() {
  auto* navigator = findParentOfType<IStageNavigator>(this);
  if (!navigator) return;
  // Back and forward come before the ord is resolved, as they need none. A type that is none of
  // the three does nothing.
  if (type_ == NAV_BACK) return navigator->navBack();
  if (type_ == NAV_FORWARD) return navigator->navForward();
  if (const QString target = absoluteOrd(); type_ == NAV_ORD && !target.isEmpty())
    navigator->navTo(target, decodedParameters());
}

// The context is not copied: the copy looks up its own, by the place where it is put.
Ref<BaseBehaviorAction> OpenDashboardAction::clone(Object*, Object*) const {
  auto copy = make<OpenDashboardAction>();
  copy->setOrd(ord_);
  copy->setType(type_);
  copy->setParameters(parameters_);
  copy->setSelf(self_);
  return copy;
}

}  // namespace sarvik
