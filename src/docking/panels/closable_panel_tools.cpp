/*
 * Applies the panel's options and carries out what its tool buttons do. The option setters write
 * into property_, which shareOptions also hands to the dock container, and those with a button
 * behind them update it. Which buttons show is worked out anew from options, parent and menu each
 * time, so a change in one of these needs a call to updateToolButtons or updateMenuButton.
 */
#include "docking/contracts/idockable_divided_box.h"
#include "docking/dragging/dock_finder.h"
#include "docking/geometry/dock_helper.h"
#include "docking/panels/closable_panel.h"
#include "docking/states/dockable_dummy.h"
#include "docking/states/print_panel.h"
#include "platform/locale.h"
#include "platform/printing.h"
#include "platform/texts.h"
#include "toolkit/input/input_events.h"
#include "toolkit/visibility.h"

namespace sarvik {

// --- options ---

void ClosablePanel::setProperty(const Ref<PanelProperty>& property) {
  if (!property) return;
  // Copied first, because the reference may be to property_ itself, which the setters below write
  // to.
  const PanelProperty::Options given = property->options;
  setShowCloseButton(given.showClose);
  setShowPrintButton(given.showPrint);
  setShowMaxButton(given.showMaximise);
  setShowMinButton(given.showMinimize);
  setShowFloatButton(given.showFloat);
  setShowMenuButton(given.showMenu);
  // The setters have brought the buttons up to date on the old object. The new one also carries
  // the remaining options, such as dockId, and stays separate from the caller's.
  property_ = make<PanelProperty>(given);
  shareOptions();
}

void ClosablePanel::shareOptions() {
  if (dock()) dock()->setProperty(property_);
}

void ClosablePanel::setShowCloseButton(bool shown) {
  assign(property_->options.showClose, shown, "showCloseButton"_n, [&] {
    setShown(*closeButton_, shown);
    shareOptions();
  });
}

void ClosablePanel::setShowMenuButton(bool shown) {
  assign(property_->options.showMenu, shown, "showMenuButton"_n, [this] { updateMenuButton(); });
}

void ClosablePanel::setShowMaxButton(bool shown) {
  assign(property_->options.showMaximise, shown, "showMaxButton"_n, [this] { updateToolButtons(); });
}

void ClosablePanel::setShowMinButton(bool shown) {
  assign(property_->options.showMinimize, shown, "showMinButton"_n, [this] { updateToolButtons(); });
}

// Maximizing and floating share one button, so this option can show it and also selects its style.
void ClosablePanel::setShowFloatButton(bool shown) {
  assign(property_->options.showFloat, shown, "showFloatButton"_n, [this] { updateToolButtons(); });
}

void ClosablePanel::setShowPrintButton(bool shown) {
  assign(property_->options.showPrint, shown, "showPrintButton"_n);
}

void ClosablePanel::setLabelEditable(bool editable) {
  assign(property_->options.allowEditLabel, editable, "labelEditable"_n);
}

void ClosablePanel::setAllowSeparate(bool allowed) {
  assign(property_->options.allowSeparate, allowed, "allowSeparate"_n);
}

void ClosablePanel::setDockId(const QString& id) {
  assign(property_->options.dockId, id, "dockId"_n);
}

// --- buttons ---

void ClosablePanel::createChildren() {
  TitlePanel::createChildren();
  titleHBox().setDoubleClickEnabled(true);
  titleHBox().addEventListener("doubleClick"_n, Listener(this, &ClosablePanel::handleDoubleClickLabel));
  titleHBox().addEventListener("addedToStage"_n, Listener(this, &ClosablePanel::updateMenuButton));
  menuButton_->addEventListener("click"_n, Listener(this, &ClosablePanel::showMenu));
  closeButton_->addEventListener("click"_n, Listener(this, &ClosablePanel::handleClose));
  // Ends an open title edit when one of these is clicked. For minimize and maximize it is
  // registered before the listeners that DockablePanel adds after this method.
  for (ToolButton* button : {minButton_, maxButton_, closeButton_})
    button->addEventListener("click"_n, Listener(this, &ClosablePanel::removeFloatTitle));
  localeNotices().addEventListener("localeChanged"_n, Listener(this, &ClosablePanel::updateToolButtons));
}

void ClosablePanel::setToolTip(ToolButton& button, const char* key) {
  button.setToolTip(sarvik::text(QStringLiteral("DockableContext"), QString::fromLatin1(key)));
}

// Outside a divided box, or without a parent, both state buttons are hidden whatever the options
// say. Inside one, showFloat alone is enough to show the maximize button, in its float style.
void ClosablePanel::updateToolButtons() {
  const bool isInDividedBox = dynamic_cast<IDockableDividedBox*>(parent());
  setShown(*minButton_, isInDividedBox && options().showMinimize);
  setShown(*maxButton_, isInDividedBox && (options().showMaximise || options().showFloat));
  setToolTip(*minButton_, "ClosablePanel.minButton_toolTip");
  setToolTip(*maxButton_, "ClosablePanel.maxButton_toolTip");
  setToolTip(*menuButton_, "ClosablePanel.menuButton_toolTip");
  setToolTip(*closeButton_, "ClosablePanel.closeButton_toolTip");
  updateButtonStyles();
}

// It shows only while it has something to open.
void ClosablePanel::updateMenuButton() {
  // The stage of the title box is tested, not that of the panel, because the title bar can be
  // taken away by itself; createChildren listens for its return.
  setShown(*menuButton_, options().showMenu && titleHBox().stage() && dock() && dock()->getMenu());
}

void ClosablePanel::styleChanged(Name name) {
  TitlePanel::styleChanged(name);
  updateButtonStyles();
}

void ClosablePanel::updateButtonStyles() {
  closeButton_->setStyleName(getStyle("closeButtonStyleName"_n));
  minButton_->setStyleName(getStyle("minButtonStyleName"_n));
  menuButton_->setStyleName(getStyle("menuButtonStyleName"_n));
  maxButton_->setStyleName(getStyle(options().showFloat ? "floatButtonStyleName"_n : "maxButtonStyleName"_n));
}

// --- what they do ---

void ClosablePanel::handleClose() {
  // The override replaces closing as a whole, so the children are not cleared either.
  if (closePanelOverride) return closePanelOverride();
  // Clearing and leaving the parent can both drop the last other reference to the panel.
  const Ref<ClosablePanel> kept = this;
  clearChildren();
  DockHelper::removeFromParent(*this);
}

void ClosablePanel::showMenu() {
  // The corner is given in the button's coordinates and converted, so the menu opens at the button
  // wherever the panel stands.
  if (const Ref<Menu> menu = dock() ? dock()->getMenu() : nullptr)
    DockHelper::showMenu(*menu, menuButton_->localToGlobal({ToolButton::side, ToolButton::side}));
}

void ClosablePanel::print() {
  askWhereToPrint(this, [this](const std::shared_ptr<PrintJob>& job) {
    Container* canvas = DockFinder::findCanvas(this);
    // The canvas is checked first, because standIn takes the content out of the panel, and without
    // a canvas it would have nowhere to go.
    const Ref<Container> content = canvas ? DockableDummy::standIn(*this) : nullptr;
    if (!content) return;
    auto* printing = canvas->add(make<PrintPanel>(content));
    printing->setOrigin(this);
    printing->startPrint(job);
  });
}

}  // namespace sarvik
