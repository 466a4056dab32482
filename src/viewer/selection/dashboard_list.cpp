/*
 * Turns a navigation file into the entries of one level at a time. setNavigationXml() copies the
 * file and hands its first node to list(), which filters the children and replaces the source of
 * the one lasting list. Nodes are changed on the way, which is why a copy is needed.
 */
#include "viewer/selection/dashboard_list.h"

#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "viewer/arguments/view_address.h"

namespace sarvik {

bool DashboardList::isListableOrd(const QString& ord) {
  if (ord.isEmpty()) return true;
  const QString current = NavigationManagerAdapter::fixOldFormat(ord);
  QString marked = current;
  // Each pass works on the result of the one before. The test for "file:^" below reads the ord as
  // it was before these passes.
  for (QStringView mark : {u"|kvml:", u"file:!", u"|file:^", u"file:^"})
    marked = withFirstAsViewMarker(marked, mark);
  return hasViewMarker(marked) && !marked.contains(u"http://") &&
         (!current.contains(u"file:^") || current.contains(u".kvml"));
}

bool DashboardList::isValidNode(const Xml& node) {
  return !node.attribute("ord").isEmpty() || validChildrenCount(node) > 0;
}

int DashboardList::validChildrenCount(const Xml& node) {
  if (!node.attribute("ord").isEmpty()) return 0;
  // Only direct children count. One with an empty ord counts too, because an empty ord is
  // listable.
  return int(std::ranges::count_if(node.elements(),
                                   [](const Xml* child) { return isListableOrd(child->attribute("ord")); }));
}

void DashboardList::setNavigationXml(const Xml& file) {
  currentNode_ = nullptr;
  file_ = file.copy();
  Xml* top = file_->first();
  if (!top) return nodeList_->removeAll();
  list(top->setAttribute("name", "Top").setAttribute("ord", ""));
}

void DashboardList::list(Xml& level) {
  const auto entries = make<List>();
  // Only the top level, whose parent is the file itself, starts with the default entry.
  if (const Ref<Xml> entry = level.parent() == file_ ? makeDefaultEntry() : nullptr) entries->add(entry);
  for (Xml* child : level.elements()) {
    const bool isFolder = child->first();
    // A leaf without an ord passes the first test but fails isValidNode(), as it has no children
    // either.
    if (!(isFolder || isListableOrd(child->attribute("ord"))) || !isValidNode(*child)) continue;
    if (isFolder) child->setAttribute("ord", "");
    entries->add(child);
  }
  currentNode_ = &level;
  nodeList_->setSource(entries);
}

Ref<Xml> DashboardList::makeDefaultEntry() {
  const SarvikUser& user = *UserManager::instance().currentUser();
  // The mobile dashboard wins; the general one is the fallback.
  for (const QString& ord : {user.defaultMobileDashboard(), user.defaultDashboard()}) {
    if (ord.isEmpty() || !isListableOrd(ord)) continue;
    const auto entry = make<Xml>("node");
    entry->setAttribute("name", "Default Dashboard")
        .setAttribute("ord", ord)
        .setAttribute("icon", "sarvik_x16.png");
    return entry;
  }
  return {};
}

}  // namespace sarvik
