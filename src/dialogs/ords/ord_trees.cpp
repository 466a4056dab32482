#include "dialogs/ords/ord_trees.h"

#include "live/contracts/api.h"
#include "runtime/objects/list_items.h"
#include "toolkit/design/design.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

class NodeFolders : public TreeDataDescriptor {
 public:
  bool isBranch(const Value& item) const override {
    const auto* node = item.as<SarvikTreeNode>();
    return node && node->hasNavChildren();
  }
};

// Such as "show_no_file_just_folders".
bool hidesAll(const QString& filter) {
  return filter.startsWith(u"show_no_");
}

// "file:!/data" and "file:!data" are the same.
QString plainOrd(QString ord) {
  return ord.replace("!/", "!").replace("^/", "^");
}

}  // namespace

OrdTree::OrdTree() {
  setDataDescriptor(make<NodeFolders>());
  setLabelField("displayName");
  setRowHeight(Design::fingerSize - 4);
  setDragEnabled(true);
  setDoubleClickEnabled(true);
  setStyleName("choiceList");
  setStyle("backgroundColor"_n, Design::surface);
  addEventListener("itemOpen"_n, {this, &OrdTree::opened});
}

void OrdTree::updateRoot() {
  const auto top = make<ObservableList>();
  for (const QString& ord : roots) {
    const auto root = make<SarvikTreeNode>();
    root->setHost(host);
    root->setNavOrd(ord);
    root->setDisplayName(root->simpleOrd());
    root->setHasNavChildren(true);
    root->setChildren(make<ObservableList>());
    top->addItem(root);
  }
  asked_.clear();
  setDataProvider(top);
  dispatch("clearItem"_n);
  if (top->length() == 1) load(*top->getItemAt(0).as<SarvikTreeNode>());
  seekDefault(*top);
}

std::vector<Ref<SarvikTreeNode>> OrdTree::selectedNodes() const {
  std::vector<Ref<SarvikTreeNode>> nodes;
  for (const Value& item : itemsOf(selectedItems()))
    if (item.as<SarvikTreeNode>()) nodes.emplace_back(item.as<SarvikTreeNode>());
  return nodes;
}

bool OrdTree::isItemSelectable(const Value& item) const {
  return !isPlaceholder(item) && KvSkinedTree::isItemSelectable(item);
}

// A finger has no Control key: where several may be chosen, each tap adds one or takes it away.
void OrdTree::rowClicked(ListRow& row, PointerEvent& event) {
  const Ref<OrdTree> kept = this;
  const Ref<SarvikTreeNode> node = row.item().as<SarvikTreeNode>();
  const bool isFolder = node && node->hasNavChildren();
  if (Stage::instance().isPointerAFinger() && !isFolder)
    event.modifiers.control =
        allowMultipleSelection() &&
        std::ranges::none_of(selectedNodes(), [](const auto& one) { return one->hasNavChildren(); });
  KvSkinedTree::rowClicked(row, event);
  if (isFolder && !event.modifiers.control && !event.modifiers.shift) toggleByUser(node, &event);
}

void OrdTree::opened(TreeEvent& event) {
  if (auto* folder = event.item.as<SarvikTreeNode>()) load(*folder);
}

// A folder that could not be listed closes, and is asked for again when it is opened.
void OrdTree::load(SarvikTreeNode& folder) {
  expandItem(&folder, true);
  const auto isIt = [&folder](const auto& one) { return one.get() == &folder; };
  if (std::ranges::any_of(asked_, isIt)) return;
  asked_.emplace_back(&folder);
  folder.children()->addItem(makePlaceholder());
  const auto listed = [this, &folder, isIt](const Ref<ObservableList>& entries) {
    folder.children()->removeAll();
    if (entries) return take(folder, *entries);
    std::erase_if(asked_, isIt);
    expandItem(&folder, false);
  };
  list(whileAlive(this, whileAlive(&folder, listed)), folder);
}

void OrdTree::take(SarvikTreeNode& folder, const ObservableList& entries) {
  std::vector<Value> wanted;
  for (const Value& entry : entries.toArray()) {
    auto* node = entry.as<SarvikTreeNode>();
    if (!node || !isWanted(*node)) continue;
    if (node->hasNavChildren()) node->setChildren(make<ObservableList>());
    wanted.push_back(entry);
  }
  folder.children()->addAll(wanted);
  seekDefault(*folder.children());
}

void OrdTree::seekDefault(const ObservableList& entries) {
  if (defaultOrd.isEmpty() || selectedIndex() >= 0) return;
  const QString sought = plainOrd(defaultOrd);
  for (const Value& entry : entries.toArray()) {
    SarvikTreeNode& node = *entry.as<SarvikTreeNode>();
    const QString ord = plainOrd(node.simpleOrd());
    if (ord == sought) {
      setSelectedItem(entry);
      scrollToIndex(selectedIndex());
      dispatch("preselect"_n);
      return;
    }
    if (!node.hasNavChildren() || ord.isEmpty() || !sought.startsWith(ord)) continue;
    if (!ord.back().isLetterOrNumber() || !sought[ord.size()].isLetterOrNumber()) load(node);
  }
}

void FileBox::list(ISarvikAPI::ListReply reply, SarvikTreeNode& folder) const {
  SarvikAPI::getInstance(host, true)
      ->getDocumentTree(std::move(reply), &folder, "", "", "", fileFilter, !hidesAll(fileFilter), false);
}

// Not every host filters.
bool FileBox::isWanted(const SarvikTreeNode& entry) const {
  if (entry.hasNavChildren() || fileFilter.isEmpty() || fileFilter == u"*") return true;
  return std::ranges::any_of(fileFilter.split(u','), [&](const QString& extension) {
    return entry.simpleOrd().endsWith(u'.' + extension.trimmed().section(u'.', -1), Qt::CaseInsensitive);
  });
}

void SarvikDocumentTree::list(ISarvikAPI::ListReply reply, SarvikTreeNode& folder) const {
  SarvikAPI::getInstance(host, true)
      ->getDocumentTree(std::move(reply), &folder, "", documentFilter, viewFilter, "",
                        !hidesAll(documentFilter), false);
}

}  // namespace sarvik
