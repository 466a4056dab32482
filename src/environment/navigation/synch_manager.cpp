/*
 * Turns the ord of a dashboard or node into searches in the browsing panels. A view ord is split
 * at "|kvml:": the part before goes to the trees, the part after to the list of documents. The
 * synchronize functions end in searchView(), but only if the trees allow following. Panels may be
 * missing, so each is checked before use.
 */
#include "environment/navigation/synch_manager.h"

#include "core/class_info.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "live/ords/ord.h"

namespace sarvik {

KV_REGISTER(SynchManager, Object, "");

SynchManager& SynchManager::instance() {
  static auto& manager = *make<SynchManager>().leak();
  return manager;
}

void SynchManager::searchNode(const QString& ord) {
  if (!datatrees()) return;
  // Stored before the search starts, so that checkTargetNodeOrd() already knows it while the trees
  // search. It is compared without the station.
  targetNodeOrd_ = withoutStation(ord);
  datatrees()->searchNode(targetNodeOrd_);
}

void SynchManager::searchView(const QString& viewOrd) {
  const QString mark = QStringLiteral("|kvml:");
  if (!documenetlist()) return;
  if (viewOrd.isEmpty()) return documenetlist()->clearDashboardName();
  // "slot:/Pump|kvml:Main" gives the node "slot:/Pump" and the view "Main"; without the mark the
  // whole ord is a node.
  const qsizetype node = viewOrd.indexOf(mark);
  if (node < 0) return searchNode(viewOrd);
  searchNode(viewOrd.first(node));
  documenetlist()->setSearchViewName(viewOrd.sliced(node + mark.size()));
  // Clears what an earlier searchData() was looking for.
  if (datalist()) datalist()->setSearchDataOrd({});
}

void SynchManager::searchData(const QString& nodeOrd, const QString& dataOrd) {
  searchNode(nodeOrd);
  if (datalist()) {
    datalist()->resetSelection();
    datalist()->setSearchDataOrd(dataOrd);
  }
  if (documenetlist()) documenetlist()->setSearchViewName({});
}

QString SynchManager::getDocumentOrd(const QString& label) const {
  return documenetlist() ? documenetlist()->getDocumentOrd(label) : QString();
}

void SynchManager::synchronizeView(const QString& viewOrd) {
  if (datatrees() && datatrees()->enableAutoSynchonize()) searchView(viewOrd);
}

void SynchManager::synchronizeCurrentStageView() {
  const Ref<ISarvikDocumentNavigator> navigator =
      NavigationManagerAdapter::instance().sarvikDocumentNavigator();
  auto* stage = navigator ? dynamic_cast<ISarvikStageContainer*>(navigator->selectedChild()) : nullptr;
  if (stage && !stage->ord().isEmpty()) synchronizeView(stage->ord());
}

}  // namespace sarvik
