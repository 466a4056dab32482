/*
 * Holds one dock container inside a titled panel and keeps title and buttons in step with it.
 * Children enter through addChildAt, which sorts them by type; takeDockContainer and takeProxy
 * then replace the weakly held pair dockContainer_ and mainChild_, which differ only while a proxy
 * stands between panel and container. A container taken directly reports through "childChange",
 * and handleChangeChild turns that into a title. An edited title runs the other way: changeTitle
 * asks listeners, then writes to the main child, the panel and, in some cases, the selected tab.
 */
#include "docking/panels/closable_panel.h"

#include "core/class_info.h"
#include "docking/contracts/child_change_event.h"
#include "docking/geometry/dock_helper.h"
#include "docking/panels/panel_events.h"
#include "docking/panels/tab_edit_box.h"
#include "docking/states/dockable_dummy.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "inspector/processor/property_rules.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

namespace {

template <class Type>
auto optionOf(Type PanelProperty::Options::*field) {
  // The member pointer is captured by value, because the getter is called long after this function
  // has returned.
  return [field](const ClosablePanel& panel) { return panel.options().*field; };
}

}  // namespace

// "panelTitle" is written through setPanelTitle and not setTitle, so whoever sets the property
// also passes the "titleChanging" check.
KV_REGISTER(ClosablePanel, TitlePanel, "net.pranto.mx.dockable")
    .element("dockable", "ClosablePanel")
    .property("showCloseButton", optionOf(&PanelProperty::Options::showClose),
              &ClosablePanel::setShowCloseButton)
    .property("showPrintButton", optionOf(&PanelProperty::Options::showPrint),
              &ClosablePanel::setShowPrintButton)
    .property("showMaxButton", optionOf(&PanelProperty::Options::showMaximise),
              &ClosablePanel::setShowMaxButton)
    .property("showMinButton", optionOf(&PanelProperty::Options::showMinimize),
              &ClosablePanel::setShowMinButton)
    .property("showFloatButton", optionOf(&PanelProperty::Options::showFloat),
              &ClosablePanel::setShowFloatButton)
    .property("showMenuButton", optionOf(&PanelProperty::Options::showMenu),
              &ClosablePanel::setShowMenuButton)
    .property("labelEditable", optionOf(&PanelProperty::Options::allowEditLabel),
              &ClosablePanel::setLabelEditable)
    .property("allowSeparate", optionOf(&PanelProperty::Options::allowSeparate),
              &ClosablePanel::setAllowSeparate)
    .property("dockId", optionOf(&PanelProperty::Options::dockId), &ClosablePanel::setDockId)
    .property("panelTitle", &ClosablePanel::title, &ClosablePanel::setPanelTitle)
    .bindingOnly()
    .property("property", &ClosablePanel::property, &ClosablePanel::setProperty)
    .transient()
    .silent()
    .property("panelType", &ClosablePanel::panelType)
    .property("mainChild", &ClosablePanel::mainChild)
    .transient()
    .silent()
    .property("currentTabChild", &ClosablePanel::currentTabChild)
    .transient()
    .silent()
    .method("changeTitle", &ClosablePanel::changeTitle)
    .method("getDockContainer", &ClosablePanel::getDockContainer)
    .method("clearChildren", &ClosablePanel::clearChildren)
    .method("handleClose", &ClosablePanel::handleClose)
    .method("showMenu", &ClosablePanel::showMenu)
    .method("print", &ClosablePanel::print)
    .style("closeButtonStyleName", StyleType::Text, "DockCloseButton")
    .style("minButtonStyleName", StyleType::Text, "DockCollapseButton")
    .style("maxButtonStyleName", StyleType::Text, "DockMaximizeButton")
    .style("floatButtonStyleName", StyleType::Text, "DockFloatButton")
    .style("menuButtonStyleName", StyleType::Text, "DockMenuButton")
    .style("selectionColor", StyleType::Color, 0x009DFF)
    .event("titleChanging");

// The selected tab takes an edited title too.
static const auto editedTitles = commitRule<ClosablePanel>(
    CommitStep::PanelTitle, {"title"},
    [](ClosablePanel& panel, const Edit& edit) { panel.changeTitle(fromValue<QString>(edit.value), true); });

ClosablePanel::ClosablePanel(Container* content)
    : property_(make<PanelProperty>()),
      menuButton_(make<ToolButton>()),
      minButton_(make<ToolButton>()),
      maxButton_(make<ToolButton>()),
      closeButton_(make<ToolButton>()) {
  setHorizontalScrollPolicy(QStringLiteral("off"));
  setVerticalScrollPolicy(QStringLiteral("off"));
  for (ToolButton* button : {menuButton_, minButton_, maxButton_, closeButton_}) titleHBox().addChild(button);
  addEventListener("close"_n, Listener(this, &ClosablePanel::handleClose));
  // The minimize and maximize buttons depend on the parent, so they are judged again whenever the
  // panel arrives somewhere.
  addEventListener("addedToStage"_n, Listener(this, &ClosablePanel::updateToolButtons));
  // Comes last, since taking content already uses property_ and the menu button.
  placeContent(content);
}

ClosablePanel::~ClosablePanel() = default;

// --- content ---

void ClosablePanel::placeContent(Container* content) {
  if (content) addChild(content);
}

// The order of the tests matters. Control bars and panels that are no dock container go to the
// base class, behind the other children. A proxy is tested before a dock container, so a container
// that is both is taken as a proxy. Whatever remains goes into the present container, and only
// there does the index count.
Node* ClosablePanel::addChildAt(Node* child, int index) {
  // Exchanging content can drop the last other reference to the child or to this panel, so both
  // are held until the return.
  const Ref<Node> keptChild = child, kept = this;
  if (!child || child == mainChild_.get()) return child;
  auto* container = dynamic_cast<Container*>(child);
  const bool isDock = container && dynamic_cast<IDockableContainer*>(child);
  if (dynamic_cast<ControlBar*>(child) || (dynamic_cast<Panel*>(child) && !isDock))
    return TitlePanel::addChildAt(child, numChildren());

  if (auto* proxy = dynamic_cast<IDockableContainerProxy*>(child); proxy && container) {
    takeProxy(*container, proxy->dockContainer());
  } else if (isDock) {
    takeDockContainer(*container);
  } else {
    // The first ordinary child of an empty panel becomes a tab. The temporary reference lasts to
    // the end of the statement, when the navigator is already a child of this panel.
    if (!dockContainer_) takeDockContainer(*make<DockableTabNavigator>());
    dockContainer_->addChildAt(child, index);
  }
  return child;
}

void ClosablePanel::takeDockContainer(Container& container) {
  const Ref<Container> old = mainChild_.get();
  // Has to run before the members are reassigned, because it takes the listener off the container
  // that dockContainer_ still names.
  forgetDockContainer();
  TitlePanel::addChildAt(&container, 0);
  dockContainer_ = mainChild_ = &container;
  container.setPercentWidth(100);
  container.setPercentHeight(100);
  container.addEventListener("childChange"_n, Listener(this, &ClosablePanel::handleChangeChild));
  shareOptions();
  if (frameless()) makeContainerTransparent();
  // The base version is called on purpose: the override would apply autoRemove_, which is meant
  // for a panel that loses its content and not for an exchange.
  if (old) TitlePanel::removeChild(old);
  container.setVisible(true);
  // A tab selected before the listener was attached has not reached this panel, so the navigator
  // announces it again and the title catches up.
  if (tabNavigator() && tabNavigator()->selectedChild()) tabNavigator()->dispatchChildChangeEvent();
}

// No "childChange" listener is attached here, so the title stays as it is while the proxy is in
// place. The former main child is removed only when it was a DockableDummy. A null container is
// allowed, as shareOptions then does nothing.
void ClosablePanel::takeProxy(Container& proxy, Container* container) {
  const Ref<Container> old = mainChild_.get();
  forgetDockContainer();
  TitlePanel::addChildAt(&proxy, numChildren());
  mainChild_ = &proxy;
  dockContainer_ = container;
  shareOptions();
  if (dynamic_cast<DockableDummy*>(old.get())) TitlePanel::removeChild(old);
}

// Detaches the listener and clears both members, but leaves the child where it is; removing it is
// up to the caller.
void ClosablePanel::forgetDockContainer() {
  if (dockContainer_)
    dockContainer_->removeEventListener("childChange"_n, Listener(this, &ClosablePanel::handleChangeChild));
  dockContainer_ = mainChild_ = nullptr;
}

Ref<Node> ClosablePanel::removeChild(Node* child) {
  if (!child || child->parent() != this) return child;
  const Ref<Node> keptChild = child, kept = this;
  if (child == mainChild_.get()) forgetDockContainer();
  TitlePanel::removeChild(child);
  if (autoRemove_ && numChildren() == 0) DockHelper::removeFromParent(*this);
  return child;
}

DockableTabNavigator* ClosablePanel::tabNavigator() const {
  return dynamic_cast<DockableTabNavigator*>(dockContainer_.get());
}

// When a DockableDummy fills the container's place, its orign() leads to the real navigator. The
// result is null without a navigator, without a selected tab, or when that tab is no Container.
Container* ClosablePanel::currentTabChild() const {
  const auto* placeholder = dynamic_cast<DockableDummy*>(dockContainer_.get());
  const auto* tabs = placeholder ? dynamic_cast<DockableTabNavigator*>(placeholder->orign()) : tabNavigator();
  return tabs ? dynamic_cast<Container*>(tabs->selectedChild()) : nullptr;
}

void ClosablePanel::clearChildren() {
  if (dock()) dock()->clearChildren();
}

void ClosablePanel::setFrameless(bool frameless) {
  if (frameless == this->frameless()) return;
  TitlePanel::setFrameless(frameless);
  if (!dockContainer_) return;
  if (frameless) return makeContainerTransparent();
  // Clearing the two styles, instead of setting new values, lets the container's own look apply
  // again.
  dockContainer_->clearStyle("backgroundAlpha"_n);
  dockContainer_->clearStyle("borderStyle"_n);
}

void ClosablePanel::makeContainerTransparent() {
  dockContainer_->setStyle("backgroundAlpha"_n, 0);
  dockContainer_->setStyle("borderStyle"_n, "none");
}

// --- title ---

void ClosablePanel::setTitle(const QString& title) {
  const QString old = this->title();
  TitlePanel::setTitle(title);
  // Announced here and not in changeTitle, so bindings to "panelTitle" also follow titles that
  // come from a tab change.
  if (old != title) announce("panelTitle"_n, old, title);
}

// With the tab bar visible and a main child labelled "Charts", selecting the tab "Sales" leaves
// the title at "Charts". With the tab bar hidden, or an empty label, the title becomes "Sales".
void ClosablePanel::handleChangeChild(ChildChangeEvent& event) {
  const bool showsOneTab = tabNavigator() && !tabNavigator()->tabVisible();
  setTitle(showsOneTab || mainChild_->label().isEmpty() ? event.newTitle() : mainChild_->label());
  updateMenuButton();
}

void ClosablePanel::changeTitle(const QString& title, bool relabelsTab) {
  const QString newTitle = title;  // it may be one of the texts that change below
  auto changing = make<TitleChangingEvent>("titleChanging"_n, false, true);
  changing->setOldTitle(this->title());
  changing->setNewTitle(newTitle);
  if (!dispatchEvent(*changing)) return;
  // The label is kept on the main child too, since handleChangeChild prefers it while the tab bar
  // is visible and would otherwise bring the old title back.
  if (mainChild_) mainChild_->setLabel(newTitle);
  setTitle(newTitle);

  // From here on only an editable label with a selected tab matters. A hidden tab bar makes the
  // tab take the new title; with a visible one, an empty title falls back to the tab's label.
  Container* tab = tabNavigator() && options().allowEditLabel ? currentTabChild() : nullptr;
  if (!tab) return;
  if (relabelsTab || !tabNavigator()->tabVisible())
    tab->setLabel(newTitle);
  else if (newTitle.isEmpty())
    setTitle(tab->label());
}

void ClosablePanel::handleDoubleClickLabel(PointerEvent& event) {
  if (dynamic_cast<Button*>(event.target())) return;
  const double x = globalToLocal(event.stagePoint).x(), y = titleHBox().globalToLocal(event.stagePoint).y();
  const double left = DockHelper::getRect(titleTextField(), *this).left(), width = ownSize().width();
  // The sensitive width is the text, but at least a quarter and at most half of the panel. At
  // width 400 and left 10, a text of 30 gives 100, and a text of 300 gives 200.
  const double right = std::min(std::max(left + titleTextField().textWidth(), width / 4), width / 2);
  const bool isOnTitle = x > left && x < right && y > 0 && y < titleHBox().height();
  if (!options().allowEditLabel || !isOnTitle) return handleDoubleClickTitle();
  auto box = make<TabEditBox>();
  // Held weakly: the pop-up layer, which setTarget adds the box to, keeps it alive after this
  // method returns.
  titleEditBox_ = box;
  box->setTarget(*this);
}

void ClosablePanel::removeFloatTitle() {
  // The edit ends first, because ending it commits the text and updates the frameless title, which
  // must not happen after the title bar has gone.
  if (titleEditBox_) titleEditBox_->handleFocusOut();
  removeTitleHBox();
}

bool ClosablePanel::isPointerOverTitleTarget() const {
  if (frameless() || headerHeight() <= 0 || !tabNavigator() || tabNavigator()->tabVisible()) return false;
  return mouseY() < titleBar().y() + headerHeight() && mouseX() < ownSize().width() / 4;
}

// --- highlight ---

void ClosablePanel::setHighlighted(bool highlighted) {
  if (highlighted == isHighlighted()) return;
  // The member is cleared before the shape is removed, so a layout in between finds nothing to
  // draw.
  if (!highlighted) return removeChrome(std::exchange(highlight_, nullptr));
  highlight_ = addChrome(make<Shape>());
  highlight_->setMouseEnabled(false);
  drawHighlight();
}

void ClosablePanel::layoutChrome(QSizeF size) {
  TitlePanel::layoutChrome(size);
  if (highlight_) drawHighlight();
}

void ClosablePanel::drawHighlight() {
  // A line is drawn centred on its path, so the path is moved inwards by half a line to stay
  // within the panel. With thickness 2 and radius 4, the inset is 1 and the radius 3; thickness 0
  // still gives a line of 1.
  const double line = std::max(1.0, number("borderThickness"_n)), half = line / 2;
  Drawing& drawing = highlight_->drawing();
  drawing.clear();
  drawing.lineStyle(line, color("selectionColor"_n));
  drawing.roundRect(QRectF(QPointF(), ownSize()).adjusted(half, half, -half, -half),
                    std::max(0.0, number("cornerRadius"_n) - half));
  drawing.noLine();
}

}  // namespace sarvik
