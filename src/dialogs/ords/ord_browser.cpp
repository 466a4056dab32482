/*
 * Shows a dialog in which an ord is picked from a tree of nodes or of files, or typed into the
 * path field. Callers set the host, roots, filters, callBack and default ord first; show then
 * hands them to the trees and builds the tabs anew. Choosing in a tree runs through
 * selectionChanged, which fills the path and decides whether the confirming button is enabled.
 * confirm closes the dialog and reports the path or, when several entries are chosen, each one
 * that has no children.
 */
#include "dialogs/ords/ord_browser.h"

#include "environment/navigation/navigation_manager_adapter.h"
#include "live/nodes/document_tree_node.h"
#include "live/ords/ord.h"
#include "runtime/settings/settings.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/spacer.h"
#include "toolkit/skinned/b_text_input.h"

namespace sarvik {

static constexpr const char* ordChooserTitle = "Ord Chooser";
static OrdBrowser* sharedOrdBrowser = nullptr;

OrdBrowser& OrdBrowser::instance() {
  if (!sharedOrdBrowser) sharedOrdBrowser = make<OrdBrowser>().leak();
  return *sharedOrdBrowser;
}

// Tells whether the shared browser exists without creating it, as instance would.
bool OrdBrowser::created() {
  return sharedOrdBrowser;
}

OrdBrowser::OrdBrowser() : Dialog(ordChooserTitle), path_(make<BTextInput>()) {
  setWidth(600);
  setHeight(600);
  setResizable(true);
  setVerticalScrollPolicy("off");
  Design::pad(*this, {Design::gap, Design::gap, Design::gap, Design::gap});
  tabs_->setStyleName("ordBrowserTabNavugator");
  tabs_->setPercentWidth(100);
  tabs_->setPercentHeight(100);
  tabs_->setMinWidth(0);
  tabs_->setMinHeight(0);
  // Changes of controls inside the tabs can arrive here too, hence the check of the target.
  tabs_->addEventListener("change"_n, Listener(this, [this](Event& event) {
                            // A typed path stays while the tab has nothing chosen.
                            if (event.target() != tabs_.get()) return;
                            if (!selection().empty() || path_->text().isEmpty()) selectionChanged();
                          }));
  addChild(tabs_);
  Design::dressField(*path_);
  path_->addEventListener("change"_n, {this, &OrdBrowser::pathTyped});
  addChild(path_);

  for (OrdTree* tree : std::initializer_list<OrdTree*>{nodes_, files_}) {
    for (const Name type : {"itemClick"_n, "change"_n, "preselect"_n})
      tree->addEventListener(type, {this, &OrdBrowser::selectionChanged});
    tree->addEventListener("itemDoubleClick"_n, Listener(this, [this](Event&) {
                             // A double click confirms only what the button would, so on a folder
                             // that may not be chosen it does nothing here.
                             if (controlBar()->visible() && ok_->enabled()) confirm();
                           }));
  }
  files_->addEventListener("clearItem"_n, {this, &OrdBrowser::clearPath});

  ok_ = addButton(openBtnLabel, {this, &OrdBrowser::confirm}, Glyph::Tick);
  Button* cancel = addButton("Cancel", {this, &Dialog::close}, Glyph::Close);
  const auto all = Design::button("Show All Folders", "fieldButton",
                                  Listener(this, [this](Event&) { files_->updateRoot(); }));
  const auto spacer = make<Spacer>();
  spacer->setPercentWidth(100);
  controlBar()->addChildAt(all, 0);
  // The spacer takes the free width and keeps "Show All Folders" apart from the other two buttons.
  controlBar()->addChildAt(spacer, 1);
  // Three buttons must fit a phone.
  controlBar()->setStyle("horizontalGap"_n, 6);
  Design::pad(*controlBar(), {Design::gap, Design::gap, Design::gap, Design::gap});
  for (Button* button : {ok_.get(), cancel}) Design::pad(*button, {8, 0, 8, 0});
}

void OrdBrowser::setDefaultOrd(const QString& ord) {
  defaultOrd_ = NavigationManagerAdapter::fixOldFormat(ord);
  if (defaultOrd_.startsWith(u"http"))
    defaultOrd_.remove(0, std::max<qsizetype>(0, defaultOrd_.lastIndexOf(u"station:|")));
  defaultOrd_ = withoutStation(defaultOrd_);
}

void OrdBrowser::setTitleMediator(const QString& other) {
  // Only the standard title is replaced, so the first other title stays.
  if (title() == ordChooserTitle) setTitle(other);
}

// --- showing ---

void OrdBrowser::show(bool modal) {
  tabs_->removeAllChildren();
  // Cleared before the trees are filled, since their preselection may write a path that should
  // stay.
  clearPath();
  ok_->setLabel(isSaving() ? saveBtnLabel : openBtnLabel);
  nodes_->documentFilter = documentFilter;
  nodes_->viewFilter = viewFilter;
  files_->fileFilter = fileFilter;
  const bool showsNodes = ordRoots && !SarvikSettings::allowFilesOnly;
  if (showsNodes) addTab(*nodes_, "Ord", *ordRoots);
  // Files also appear when there is no tab of nodes, so the dialog has at least one tab.
  if (!showsNodes || documentRoots) addTab(*files_, "Files", documentRoots.value_or(QStringList()));
  // Files come last: with both tabs a "file:" default opens index 1, with a single tab index 0.
  tabs_->setSelectedIndex(defaultOrd_.startsWith(u"file:") ? tabs_->numChildren() - 1 : 0);
  if (isSaving() && !defaultOrd_.isEmpty()) {
    path_->setText(defaultOrd_);
    // Brings the button and displayName_ in line with the path just set.
    pathTyped();
  }
  Dialog::show(modal);
}

void OrdBrowser::addTab(OrdTree& tree, const QString& label, const QStringList& roots) {
  const auto page = make<VBox>();
  page->setLabel(label);
  page->setClipContent(false);
  for (Component* part : std::initializer_list<Component*>{page, &tree}) {
    part->setPercentWidth(100);
    part->setPercentHeight(100);
    part->setMinWidth(0);
    part->setMinHeight(0);
  }
  page->addChild(&tree);
  tabs_->addChild(page);
  tree.host = host;
  tree.roots = roots;
  tree.defaultOrd = defaultOrd_;
  tree.setAllowMultipleSelection(allowMultipleSelection);
  // Last, after the tree has its host, roots and default ord.
  tree.updateRoot();
}

// --- choosing ---

std::vector<Ref<SarvikTreeNode>> OrdBrowser::selection() const {
  const Component* page = tabs_->selectedChild();
  // Without a selected page this falls back to the files.
  return page && page->contains(nodes_) ? nodes_->selectedNodes() : files_->selectedNodes();
}

void OrdBrowser::selectionChanged() {
  const auto chosen = selection();
  if (chosen.size() == 1) return showEntry(*chosen.front());
  clearPath();
  // For none or several entries the path stays empty. One without children is enough to enable the
  // button, as confirm skips the others: a folder and two files report two files.
  ok_->setEnabled(std::ranges::any_of(chosen, [](const auto& entry) { return !entry->hasNavChildren(); }));
}

void OrdBrowser::showEntry(const SarvikTreeNode& entry) {
  displayName_ = entry.displayName();
  QString ord = entry.simpleOrd();
  if (ord.isEmpty()) return;
  const bool endsFolder = QStringView(u"/^!").contains(ord.back()) || ord.endsWith(u"sarvikHome:");
  // When saving, a folder is given a slash so that a file name can be typed after it: "file:^px"
  // becomes "file:^px/", while "file:^" stays as it is.
  if (entry.hasNavChildren() && isSaving() && !endsFolder) ord += u'/';
  path_->setText(ord);
  ok_->setEnabled(!entry.hasNavChildren() || selectFolder);
}

void OrdBrowser::clearPath() {
  path_->setText("");
  ok_->setEnabled(false);
}

void OrdBrowser::pathTyped() {
  // When opening, typing leaves the button as the selection set it.
  if (!isSaving()) return;
  displayName_ = path_->text();
  // A path that ends in a slash still lacks a file name.
  ok_->setEnabled(!displayName_.isEmpty() && !displayName_.endsWith(u'/'));
}

void OrdBrowser::confirm() {
  // The dialog is held because displayName_ is still read after close; the path, the selection and
  // the callback are copied before it.
  const Ref<OrdBrowser> kept = this;
  const auto chosen = selection();
  const auto tell = callBack;
  QString ord = path_->text();
  close();
  if (!tell) return;
  if (!ord.isEmpty()) {
    // With the type ".px", "plan" becomes "plan.px" and "plan.PX" stays.
    if (!ord.endsWith(saveType, Qt::CaseInsensitive)) ord += saveType;
    return tell(ord, displayName_);
  }
  // One entry without a path, or none, reports nothing.
  if (chosen.size() < 2) return;
  for (const Ref<SarvikTreeNode>& entry : chosen) {
    const auto* document = dynamic_cast<SarvikDocumentTreeNode*>(entry.get());
    if (!entry->hasNavChildren())
      tell(document ? document->getResourceURI() : entry->simpleOrd(), entry->displayName());
  }
}

}  // namespace sarvik
