/*
 * Keeps one tab per page of a view stack, or per entry of a list, and turns taps, keys and the
 * close button into changes of that source. Changes only raise stale flags; updateTabs, run by the
 * commit pass or called directly, then makes, styles and marks the tabs in that order. With a
 * stack, the stack holds the selection and its property changes come back through stackChanged;
 * with a list, the bar holds the index itself. The display pass then scrolls to a newly selected
 * tab.
 */
#include "toolkit/controls/tabs/positioned_tab_bar.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/listening.h"
#include "toolkit/controls/containers/view_stack.h"
#include "toolkit/controls/tabs/tab_event.h"
#include "toolkit/controls/tabs/tab_label_editor.h"
#include "toolkit/controls/tabs/tab_list.h"
#include "toolkit/input/input_events.h"
#include "toolkit/input/key_steps.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(PositionedTabBar, ScrollStrip, "")
    .property("dataProvider", &PositionedTabBar::dataProvider, &PositionedTabBar::setDataProvider)
    .property("data", &PositionedTabBar::data)
    .property("selectedIndex", &PositionedTabBar::selectedIndex, &PositionedTabBar::setSelectedIndex)
    .property("closePolicy", &PositionedTabBar::closePolicy, &PositionedTabBar::setClosePolicy)
    .property("labelEditEnabled", &PositionedTabBar::labelEditEnabled, &PositionedTabBar::setLabelEditEnabled)
    .property("tabListEnabled", &PositionedTabBar::tabListEnabled, &PositionedTabBar::setTabListEnabled)
    .style("position", StyleType::Text, "top")
    .style("horizontalGap", StyleType::Number, -1)
    .style("verticalGap", StyleType::Number, -1)
    .style("focusThickness", StyleType::Number, 2)
    .style("tabWidth", StyleType::Number)
    .style("tabHeight", StyleType::Number)
    .style("tabStyleName", StyleType::Text)
    .style("firstTabStyleName", StyleType::Text)
    .style("lastTabStyleName", StyleType::Text)
    .style("selectedTabTextStyleName", StyleType::Text)
    .event("itemClick")
    .event("tabClose")
    .event("tabUpdated");

namespace {
const QString never = QStringLiteral("never");
}

PositionedTabBar::PositionedTabBar() : closePolicy_(never) {
  setTabEnabled(true);
  addEventListener("click"_n, Listener(this, &PositionedTabBar::tabTapped));
  addEventListener("keyDown"_n, Listener(this, &PositionedTabBar::keyPressed));
}

// --- pages ---

Value PositionedTabBar::dataProvider() const {
  return stack_ ? Value(stack_) : Value(list_);
}
Value PositionedTabBar::data() const {
  return stack_;
}

// At most one of stack_ and list_ is set: a stack leaves the list empty, a list leaves the stack
// empty, and none clears both. Passing the present provider again returns at once, which matters
// because the navigator does so in its commit passes.
void PositionedTabBar::setDataProvider(const Value& pages) {
  if (same(dataProvider(), pages)) return;
  const Value old = dataProvider();
  const Listener pagesChange(this, &PositionedTabBar::pagesChanged);
  auto* stack = pages.as<ViewStack>();
  const Ref<ObservableList> list = stack || pages.isNone() ? nullptr : toObservableList(pages);
  // Runs before the two members are assigned, as it needs both the old and the new source.
  moveListeners(
      stack_, stack,
      {{"childrenChanged"_n, pagesChange}, {"propertyChange"_n, {this, &PositionedTabBar::stackChanged}}});
  moveListeners(list_, list, {{"collectionChange"_n, pagesChange}});
  stack_ = stack;
  list_ = list;
  pagesChanged();
  announce("dataProvider"_n, old, dataProvider());
}

// In page order, so a tab's child index is also its page's index. Empty without a provider.
std::vector<Value> PositionedTabBar::items() const {
  std::vector<Value> items;
  if (list_) items = list_->toArray();
  if (stack_)
    for (Node* page : stack_->getChildren()) items.emplace_back(page);
  return items;
}

// The selection counts as changed too, since the same index may now mean another page.
void PositionedTabBar::pagesChanged() {
  tabsAreStale_ = true;
  selectionChanged();
}

// --- selection ---

int PositionedTabBar::selectedIndex() const {
  return stack_ ? stack_->selectedIndex() : selectedIndex_;
}

// With a stack nothing is announced here: the stack's own change arrives in stackChanged, which
// announces it. The index is not checked against the number of items, so there may be no tab for
// it.
void PositionedTabBar::setSelectedIndex(int index) {
  if (stack_) return stack_->setSelectedIndex(index);
  assign(selectedIndex_, index, "selectedIndex"_n, [this] { selectionChanged(); });
}

void PositionedTabBar::stackChanged(PropertyChangeEvent& event) {
  if (event.property() != "selectedIndex"_n) return;
  selectionChanged();
  announce("selectedIndex"_n, event.oldValue(), event.newValue());
}

// The commit pass marks the selected tab, the display pass scrolls to it; both are needed.
void PositionedTabBar::selectionChanged() {
  selectionIsNew_ = true;
  invalidateProperties();
  invalidateDisplay();
}

void PositionedTabBar::tabTapped(Event& event) {
  auto* tab = dynamic_cast<PositionedTab*>(event.target());
  if (!tab) return;
  setSelectedIndex(getChildIndex(tab));
  dispatchEvent(*make<TabEvent>("itemClick"_n, getChildIndex(tab)));
}

// Steps among the tabs in layout, then goes back to child indices. With tabs 0 to 3 and tab 1 out
// of layout, one step on from tab 0 leads to position 1, which is child 2. A negative result means
// that the key is not for the bar, and the event is left as it is.
void PositionedTabBar::keyPressed(KeyboardEvent& event) {
  const auto tabs = inLayout(*this);
  const auto selected = std::find(tabs.begin(), tabs.end(), getTabAt(selectedIndex()));
  const KeySteps steps{.count = int(tabs.size()), .sideways = true};
  const int index = steps.indexAfter(event.keyCode(), int(selected - tabs.begin()));
  if (index < 0) return;
  event.preventDefault();
  setSelectedIndex(getChildIndex(tabs[size_t(index)]));
}

// The answer is remembered so that updateDisplay can draw the ring again round the next selected
// tab.
void PositionedTabBar::drawFocus(bool shown) {
  showsFocus_ = shown && !Stage::instance().isFocusedByPointer();
  ScrollStrip::drawFocus(showsFocus_);
}

// The tab's matrix applies first and the strip's transform for its children second, which gives
// the bar's own coordinates.
QRectF PositionedTabBar::focusRect() const {
  const PositionedTab* tab = getTabAt(selectedIndex());
  return tab ? (tab->matrix() * childrenToOwn()).mapRect(tab->focusRect()) : ScrollStrip::focusRect();
}

// --- tabs ---

PositionedTab* PositionedTabBar::getTabAt(int index) const {
  return dynamic_cast<PositionedTab*>(getChildAt(index));
}

// updateTabs and styleTabs use getTabAt for each child without a null check; this throw is what
// lets them.
Node* PositionedTabBar::addChildAt(Node* child, int index) {
  if (!dynamic_cast<PositionedTab*>(child)) throw Error(QStringLiteral("%1 takes only tabs").arg(describe()));
  return ScrollStrip::addChildAt(child, index);
}

void PositionedTabBar::commitProperties() {
  ScrollStrip::commitProperties();
  updateTabs();
}

// makeTabs raises the style flag, so styling has to follow it. Each flag is cleared before its
// work, so one raised again during that work is not lost.
void PositionedTabBar::updateTabs() {
  if (std::exchange(tabsAreStale_, false)) makeTabs();
  if (std::exchange(stylesAreStale_, false)) styleTabs();
  for (int i = 0; i < numChildren(); ++i) getTabAt(i)->setSelected(i == selectedIndex());
}

// A page keeps its tab.
void PositionedTabBar::makeTabs() {
  const std::vector<Value> items = this->items();
  // Before step i, tabs 0 to i - 1 already match their items. Tabs A B C for items C A D: C moves
  // to the front, A stays, D is inserted at 2, and B, pushed to the end, is removed below. The
  // search starts at i, so equal items get a tab each.
  for (int i = 0; i < int(items.size()); ++i) {
    int present = i;
    while (present < numChildren() && !same(getTabAt(present)->data(), items[size_t(i)])) ++present;
    if (present < numChildren())
      setChildIndex(getChildAt(present), i);
    else
      addChildAt(makeTab(items[size_t(i)]), i);
  }
  while (numChildren() > int(items.size())) removeChildAt(numChildren() - 1);
  // First and last tab may have changed places with others, and new tabs have no styles yet.
  stylesAreStale_ = true;
}

Ref<PositionedTab> PositionedTabBar::makeTab(const Value& item) {
  auto tab = make<PositionedTab>();
  // Set before the listener is added, so the first label and icon are not reported as an update.
  tab->setItem(item);
  tab->addEventListener("tabUpdated"_n, Listener(this, &PositionedTabBar::tabUpdated));
  tab->addEventListener("rollOver"_n, Listener(this, &PositionedTabBar::pointerOverTab));
  tab->addEventListener("doubleClick"_n, Listener(this, &PositionedTabBar::tabDoubleTapped));
  return tab;
}

void PositionedTabBar::styleTabs() {
  const QString side = text("position"_n);
  const bool isColumn = side == QLatin1String("left") || side == QLatin1String("right");
  setDirection(isColumn ? QStringLiteral("vertical") : QStringLiteral("horizontal"));
  const double width = number("tabWidth"_n, unset), height = number("tabHeight"_n, unset);
  const QString selectedText = text("selectedTabTextStyleName"_n);
  for (int i = 0; i < numChildren(); ++i) {
    PositionedTab& tab = *getTabAt(i);
    const Value common = getStyle("tabStyleName"_n);
    // A single tab counts as the first, not the last. Without a special style the common one
    // applies.
    const Value special = i == 0                   ? getStyle("firstTabStyleName"_n)
                          : i == numChildren() - 1 ? getStyle("lastTabStyleName"_n)
                                                   : Value();
    tab.setStyleName(special.isNone() ? common : special);
    tab.setSelectedTextStyleName(selectedText);
    tab.setStyle("position"_n, side);
    tab.setClosable(closeButton_);
    tab.setDoubleClickEnabled(labelEditEnabled_);
    tab.setWidth(width);
    tab.setHeight(height);
    // Across the bar all tabs are equal.
    if (isColumn && std::isnan(width)) tab.setPercentWidth(100);
    if (!isColumn && std::isnan(height)) tab.setPercentHeight(100);
  }
}

void PositionedTabBar::styleChanged(Name name) {
  ScrollStrip::styleChanged(name);
  stylesAreStale_ = true;
}

void PositionedTabBar::updateDisplay(QSizeF size) {
  ScrollStrip::updateDisplay(size);
  const PositionedTab* selected = getTabAt(selectedIndex());
  // The flag is cleared only when there is a selected tab; until then the wish to scroll is kept.
  if (selected && std::exchange(selectionIsNew_, false)) {
    scrollIntoView(*selected);
    if (showsFocus_) ScrollStrip::drawFocus(true);  // the ring goes with the selection
  }
  // Comes last, because scrolling may have moved the tab on which the button lies.
  if (closeButton_) closeButton_->place();
}

// --- what users may do besides selecting ---

bool PositionedTabBar::tell(Name type, const PositionedTab& tab, bool cancelable) {
  Object& source = stack_ ? static_cast<Object&>(*stack_) : *this;
  return source.dispatchEvent(*make<TabEvent>(type, getChildIndex(&tab), cancelable));
}

void PositionedTabBar::tabUpdated(Event& event) {
  tell("tabUpdated"_n, static_cast<PositionedTab&>(*event.currentTarget()));
}

void PositionedTabBar::setClosePolicy(const QString& policy) {
  // Whatever policy is not "never" gets a close button. The tabs are restyled because setClosable
  // changes the room they keep for it.
  assign(closePolicy_, policy, "closePolicy"_n, [this] {
    if (closeButton_) removeChrome(closeButton_);
    closeButton_ = closePolicy_ == never ? Ref<TabCloseButton>() : make<TabCloseButton>();
    if (closeButton_) {
      addChrome(closeButton_);
      closeButton_->addEventListener("click"_n, Listener(this, &PositionedTabBar::closeTab));
    }
    styleChanged({});
  });
}

void PositionedTabBar::pointerOverTab(PointerEvent& event) {
  // With the mouse button down the close button stays where it is, so it does not jump to another
  // tab between press and release.
  if (closeButton_ && !event.buttonDown)
    closeButton_->showOn(static_cast<PositionedTab*>(event.currentTarget()));
}

void PositionedTabBar::closeTab() {
  // Taken before the button is detached, and held while listeners and the removal run. Only the
  // page or item is removed here; its tab goes when the source reports the change and makeTabs
  // runs.
  const Ref<PositionedTab> tab = closeButton_->tab();
  closeButton_->showOn(nullptr);
  if (!tab || !tell("tabClose"_n, *tab, true)) return;
  if (stack_)
    stack_->removeChild(tab->data().as<Node>());
  else if (list_)
    list_->removeItem(tab->data());
}

void PositionedTabBar::setLabelEditEnabled(bool enabled) {
  assign(labelEditEnabled_, enabled, "labelEditEnabled"_n, [this] { styleChanged({}); });
}

void PositionedTabBar::tabDoubleTapped(Event& event) {
  editTabLabel(static_cast<PositionedTab&>(*event.currentTarget()));
}

void PositionedTabBar::setTabListEnabled(bool enabled) {
  assign(tabListEnabled_, enabled, "tabListEnabled"_n, [this] {
    if (!tabListEnabled_) return setExtraButton(nullptr);
    auto button = make<ChevronButton>(ChevronButton::Way::Down);
    // Captures a plain pointer: a Ref would let the button keep itself alive through its own
    // listener.
    button->addEventListener(
        "click"_n, Listener(this, [this, button = button.get()](Event&) { openTabList(*this, *button); }));
    setExtraButton(button);
  });
}

}  // namespace sarvik
