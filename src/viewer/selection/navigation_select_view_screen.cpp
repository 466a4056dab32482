/*
 * Builds the selection screen and carries a choice from a tap or a key to its listeners. An entry,
 * a lone search hit and a crumb all end in setSelectedView(), which notes the node; the next
 * commit dispatches ORD_CHANGED and passes the node to the breadcrumbs. The entries come from
 * outside through setNodeList(), and the search is a filter on that same list, not a copy. Sizes,
 * visible buttons and the note for an empty list are settled in commitProperties(), so whatever
 * affects them only has to invalidate.
 */
#include "viewer/selection/navigation_select_view_screen.h"

#include "core/class_builder.h"
#include "core/numbers.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "platform/locale.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/design/design.h"
#include "toolkit/input/input_events.h"
#include "viewer/controls/navigation_top_panel.h"
#include "viewer/controls/smooth_button.h"
#include "viewer/hosts/navigation_events.h"
#include "viewer/selection/navigation_breadcrumbs.h"
#include "viewer/selection/select_view_item_renderer.h"

namespace sarvik {

KV_REGISTER(NavigationSelectViewScreen, VBox, "")
    .abstract()  // for documents
    .style("backgroundColor", StyleType::Color, Design::ground)
    .style("horizontalAlign", StyleType::Text, "center")
    .style("verticalGap", StyleType::Number, 0)
    .event("ordChanged")
    .event("back")
    .event("loginCancel")
    .event("viewChanged");

NavigationSelectViewScreen::NavigationSelectViewScreen() {
  setPercentWidth(100);
  setPercentHeight(100);
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");

  topPanel_ = add(make<NavigationTopPanel>());
  topPanel_->setLeftButtonLabel("Logout");
  topPanel_->setRightButtonLabel("Viewer");
  topPanel_->addEventListener("clickLeftButton"_n, Listener(this, [this](Event&) { dispatch("back"_n); }));
  topPanel_->addEventListener("clickRightButton"_n, Listener(this, [this](Event&) {
                                dispatchEvent(*make<LoginEvent>(LoginEvent::LOGIN_CANCEL));
                              }));

  constexpr double widestColumn = 840;
  VBox* column = add(make<VBox>());
  column->setPercentWidth(100);
  column->setPercentHeight(100);
  column->setMinWidth(0);
  column->setMaxWidth(widestColumn);
  // Nothing here clips, and the screen itself does not scroll; long content is left to the list,
  // which takes the remaining height.
  column->setClipContent(false);
  column->setStyle("verticalGap"_n, 4);
  Design::pad(*column, {Design::gap, Design::margin, Design::gap, Design::margin});
  addSearchRow(*column);
  breadcrumbs_ = column->add(make<NavigationBreadcrumbs>());
  // This arrives after a tap on a crumb, but also after commitSelectedView() has handed over a
  // folder, which is then selected a second time. It ends there, because setItem() ignores the
  // folder that is already current.
  breadcrumbs_->addEventListener("currentItemChange"_n, Listener(this, [this](Event&) {
                                   setSelectedView(breadcrumbs_->currentItem());
                                 }));
  addList(*column);
}

void NavigationSelectViewScreen::addSearchRow(Container& column) {
  Container* row = column.add(make<Container>());
  row->setPercentWidth(100);
  row->setClipContent(false);
  searchInput_ = row->add(make<TextInput>());
  searchInput_->setStyleName("searchInput");
  searchInput_->setPrompt("Search this folder");
  searchInput_->setPercentWidth(100);
  searchInput_->addEventListener("valueCommit"_n, {this, &NavigationSelectViewScreen::search});
  searchInput_->addEventListener("keyDown"_n, {this, &NavigationSelectViewScreen::searchKeyPressed});

  // The magnifier is only a picture on top of the field: it takes neither the mouse nor the tab
  // focus.
  Button* magnifier = row->add(make<SmoothButton>("", "fakeSearchButton"));
  magnifier->setStyle("verticalCenter"_n, 0);
  magnifier->setMouseEnabled(false);
  magnifier->setTabEnabled(false);
  clearButton_ = row->add(make<SmoothButton>("", "clearSearchButton"));
  clearButton_->setStyle("right"_n, 0);
  clearButton_->setStyle("verticalCenter"_n, 0);
  clearButton_->setTabEnabled(false);
  clearButton_->addEventListener("click"_n, Listener(this, [this](Event&) {
                                   searchInput_->setText("");
                                   // The click must not leave the user outside the field, so that
                                   // a new search can be typed at once.
                                   searchInput_->setFocus();
                                 }));
}

void NavigationSelectViewScreen::addList(Container& column) {
  Container* area = column.add(make<Container>());
  area->setPercentWidth(100);
  area->setPercentHeight(100);
  area->setMinHeight(0);
  area->setClipContent(false);
  viewList_ = area->add(make<TouchList>());
  viewList_->setStyleName("choiceList");
  viewList_->setStyle("backgroundColor"_n, Design::surface);
  viewList_->setPercentWidth(100);
  viewList_->setPercentHeight(100);
  viewList_->setLabelField("@name");
  viewList_->setItemRenderer(SelectViewItemRenderer::staticClass());
  viewList_->addEventListener("itemChosen"_n, Listener(this, [this](Event&) {
                                setSelectedView(viewList_->selectedItem().as<Xml>());
                              }));
  viewList_->addEventListener("keyDown"_n, {this, &NavigationSelectViewScreen::listKeyPressed});

  // The note shares a plain container with the list and so lies over it, one finger's height below
  // the top.
  emptyNote_ = area->add(Design::label("", "hint"));
  emptyNote_->setStyle("horizontalCenter"_n, 0);
  emptyNote_->setStyle("top"_n, Design::fingerSize);
}

// Runs with each commit, so a changed font or content size reaches the panel, the field and the
// list together. A minContentSize below Design::fingerSize has no effect.
void NavigationSelectViewScreen::applySizes() {
  const double rowHeight = std::max(Design::fingerSize, minContentSize());
  topPanel_->setContentSize(rowHeight);
  topPanel_->setContentFontSize(toInt32(contentFontSize()));
  searchInput_->setHeight(rowHeight);
  viewList_->setRowHeight(rowHeight + 8);
  searchInput_->setStyle("fontSize"_n, contentFontSize());
  viewList_->setStyle("fontSize"_n, contentFontSize());
  // Half of what the row has beyond a finger's height is added, and half of what the font has
  // beyond the body size is taken off. A row 10 higher with a font 4 larger gives gap + (10 - 4) /
  // 2 = gap + 3. Small rows with large fonts could go below zero, hence the limit.
  const double padding =
      Design::gap + (rowHeight - Design::fingerSize - contentFontSize() + Design::bodyFont) / 2;
  for (Name side : {"paddingTop"_n, "paddingBottom"_n}) searchInput_->setStyle(side, std::max(0.0, padding));
}

// --- what is listed ---

void NavigationSelectViewScreen::setNodeList(ObservableList* nodes) {
  // The filter sits on the list itself, which others may hold as well, so a list that is given up
  // gets its filter taken off.
  if (nodeList_ && nodeList_ != nodes) nodeList_->setFilter({});
  nodeList_ = nodes;
  viewList_->setDataProvider(nodeList_);
  // The text still in the field applies to the new list at once. With null it only invalidates.
  search();
}

void NavigationSelectViewScreen::setCurrentNode(Xml& node) {
  currentNode_ = &node;
  // Only the first node after a start or a clear() begins the trail here. After that the trail
  // follows the selection, through commitSelectedView() and the crumbs.
  if (!breadcrumbs_->currentItem()) breadcrumbs_->setItem(node);
  invalidateProperties();
}

// The search text stays. A selection still waiting for its commit is dropped, because the commit
// skips a null node.
void NavigationSelectViewScreen::clear() {
  breadcrumbs_->clear();
  currentNode_ = selectedView_ = nullptr;
  setNodeList(nullptr);
}

void NavigationSelectViewScreen::search() {
  // Comes before the test for a list, because the clear button depends on the text alone.
  invalidateProperties();
  if (!nodeList_) return;
  const QString wanted = localeLowerCase(searchInput_->text());
  // Both sides are put in lower case by the locale's rules, and a match may be anywhere in the
  // name: "pump" finds "Main Pump 3". The text is captured by value, since the filter outlives
  // this call.
  const ObservableList::Filter matches = [wanted, name = QStringLiteral("name")](const Value& node) {
    return localeLowerCase(node.as<Xml>()->attribute(name)).contains(wanted);
  };
  nodeList_->setFilter(wanted.isEmpty() ? nullptr : matches);
  nodeList_->refresh();
  // The old position may lie beyond the end of a shorter list, and the hits should be seen from
  // the first.
  viewList_->setVerticalScrollPosition(0);
}

// --- choosing ---

void NavigationSelectViewScreen::setSelectedView(Xml* node) {
  // "viewChanged" goes out at once, ORD_CHANGED only with the commit; several calls before it send
  // just the last node. The same node is not passed over, so a dashboard can be chosen again. Null
  // clears the selection without an ORD_CHANGED.
  selectedView_ = node;
  selectedViewChanged_ = true;
  invalidateProperties();
  dispatch("viewChanged"_n);
}

void NavigationSelectViewScreen::commitSelectedView() {
  // A listener may call clear() during the dispatch, which resets selectedView_; this reference
  // keeps the node for the breadcrumbs.
  const Ref<Xml> node = selectedView_;
  const QString ord = NavigationManagerAdapter::fixOldFormat(node->attribute("ord"));
  dispatchEvent(
      *make<ViewerNavigationEvent>(ViewerNavigationEvent::ORD_CHANGED, ord, UserManager::instance().host()));
  // Does nothing for a dashboard, whose ord is not empty, so the trail keeps showing the folder it
  // is in.
  breadcrumbs_->setItem(*node);
}

void NavigationSelectViewScreen::commitProperties() {
  VBox::commitProperties();
  // The flag is reset before the dispatch, so a listener that selects another node sets it anew
  // for the next commit.
  if (std::exchange(selectedViewChanged_, false) && selectedView_) commitSelectedView();
  applySizes();
  topPanel_->setShowLeftButton(hasBackButton());
  topPanel_->setShowRightButton(hasOpenedDashboard());
  topPanel_->setKvLogoSourceSmall(kvLogoSourceSmall());
  const bool isSearching = !searchInput_->text().isEmpty();
  clearButton_->setVisible(isSearching);
  // Without a node or a list, as after clear(), nothing is known to be empty and the note stays
  // hidden.
  emptyNote_->setVisible(currentNode_ && nodeList_ && nodeList_->length() == 0);
  emptyNote_->setText(isSearching ? "Nothing in this folder matches the search."
                                  : "There are no dashboards here.");
}

// --- keys ---

// Not the search field, which would bring up the keyboard of a touch screen.
void NavigationSelectViewScreen::setFocus() {
  viewList_->setFocus();
}

void NavigationSelectViewScreen::searchKeyPressed(KeyboardEvent& event) {
  const bool isEnter = event.keyCode() == KeyCode::Enter;
  // Enter and Down both move to the first entry; other keys, and any key while nothing is listed,
  // stay with the field.
  if ((!isEnter && event.keyCode() != KeyCode::Down) || !nodeList_ || nodeList_->length() == 0) return;
  event.preventDefault();
  viewList_->setFocus();
  viewList_->selectIndex(0);
  // Enter opens a lone hit directly. With three hits it only selects the first, and the user goes
  // on in the list.
  if (isEnter && nodeList_->length() == 1) setSelectedView(viewList_->selectedItem().as<Xml>());
}

// Typing begins a search.
void NavigationSelectViewScreen::listKeyPressed(KeyboardEvent& event) {
  const KeyInput& key = event.input;
  // Keys without printable text, such as arrows, remain the list's own, and so do combinations
  // with Control.
  if (key.text.isEmpty() || !key.text.front().isPrint() || key.modifiers.control) return;
  event.preventDefault();
  searchInput_->setFocus();
  // The typed text replaces an earlier search. The cursor goes behind it, so that the next key
  // continues the word.
  searchInput_->setText(key.text);
  searchInput_->setSelection(int(key.text.size()), int(key.text.size()));
}

}  // namespace sarvik
