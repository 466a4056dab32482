/*
 * Stands in for a collapsed panel: it keeps the tab content hidden and gives it back to the origin
 * in restorePanel. setOrigin records sizes and options for the way back; a strip read from a
 * document takes them from its own properties instead. One of the two put methods fixes the
 * thickness and moves the buttons and title to the fitting place. A double click or the min button
 * restores, which puts the origin where the strip was.
 */
#include "docking/states/collapsed_panel.h"

#include "core/class_info.h"
#include "docking/contracts/idockable_divided_box.h"
#include "docking/geometry/dock_helper.h"
#include "docking/looks/dock_colors.h"
#include "docking/states/dockable_dummy.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "toolkit/styles/built_in_styles.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(CollapsedPanel, DockablePanel, "net.pranto.mx.dockable")
    .element("dockable", "CollapsedPanel")
    .property("origin", &CollapsedPanel::origin, &CollapsedPanel::setOrigin)
    .silent()
    .property("oldProperty", &CollapsedPanel::oldProperty, &CollapsedPanel::setOldProperty)
    .transient()
    .silent()
    .method("restorePanel", &CollapsedPanel::restorePanel)
    .style("collapseWidth", StyleType::Number, 34)
    .style("collapseHeight", StyleType::Number, 33)
    .style("minButtonStyleName", StyleType::Text, "DockExpandButton");

static const BuiltInStyles uprightStripStyles(".VerticalCollapsedPanel",
                                              {{"backgroundColor", DockColors::slate},
                                               {"borderColor", DockColors::slate},
                                               {"headerColors", DockColors::slate},
                                               {"headerHeight", 18}});

CollapsedPanel::CollapsedPanel(Container* content) : titleVBox_(make<VBox>()), vTitle_(make<Text>()) {
  constexpr uint32_t white = 0xFFFFFF;
  titleVBox_->setOwner(this);
  titleVBox_->setClipContent(false);
  titleVBox_->setStyle("horizontalAlign"_n, "center");
  titleVBox_->setStyle("verticalGap"_n, 12);
  titleVBox_->setStyle("color"_n, white);
  titleVBox_->setStyle("backgroundColor"_n, white);
  titleVBox_->setStyle("backgroundAlpha"_n, 0.02);
  vTitle_->setMouseEnabled(false);
  vTitle_->setMouseChildren(false);
  vTitle_->setSelectable(false);
  // Reads from the bottom up; after the turn its width runs along the strip's height.
  vTitle_->setRotation(-90);
  vTitle_->setStyle("color"_n, white);
  vTitle_->setStyle("letterSpacing"_n, 1);
  vTitle_->setStyle("fontSize"_n, 12);
  vTitle_->setStyle("textAlign"_n, "right");
  vTitle_->setStyle("paddingTop"_n, 7);
  titleVBox_->setVisible(false);
  vTitle_->setVisible(false);
  // Needs titleVBox_ to exist; within the constructor it is this class's own version that runs.
  showTools(0);
  placeContent(content);
}

void CollapsedPanel::createChildren() {
  DockablePanel::createChildren();
  // Lets the pointer bring out the buttons anywhere over this box, not just over the header.
  addChrome(titleVBox_)->addEventListener("mouseOver"_n, Listener(this, &CollapsedPanel::handleMouseOver));
  addChrome(vTitle_);
  setShowMaxButton(false);
  setShowPrintButton(false);
  // A strip from a document knows these already.
  if (!std::isnan(explicitWidth())) setOldExplicitWidth(explicitWidth());
  if (!std::isnan(explicitHeight())) setOldExplicitHeight(explicitHeight());
  // Cleared only once saved; otherwise a fixed size would compete with the limits that arrange
  // sets.
  if (!std::isnan(explicitWidth())) setWidth(unset);
  if (!std::isnan(explicitHeight())) setHeight(unset);
  setDoubleClickEnabled(true);
  addEventListener("doubleClick"_n, Listener(this, &CollapsedPanel::restorePanel));
}

void CollapsedPanel::setOrigin(DockablePanel* origin) {
  origin_ = origin;
  if (!origin) return;
  // A size of 0 is not taken over, so the earlier value stays.
  if (origin->width() > 0) setOldWidth(origin->width());
  if (origin->height() > 0) setOldHeight(origin->height());
  setProperty(origin->property());
  oldProperty_ = origin->property();
  setShowMaxButton(false);
  setShowPrintButton(false);
  setShowMenuButton(false);
}

const Ref<PanelProperty>& CollapsedPanel::oldProperty() const {
  // Built at the first request if neither setOrigin nor a caller has given a record.
  if (!oldProperty_) oldProperty_ = optionsFromDocument();
  return oldProperty_;
}

Node* CollapsedPanel::addChildAt(Node* child, int index) {
  DockablePanel::addChildAt(child, index);
  if (!mainChild()) return child;
  mainChild()->setVisible(false);
  // Hidden and 0 wide, so that the content does not hold the strip open.
  mainChild()->setWidth(0);
  return child;
}

// --- its two shapes ---

void CollapsedPanel::putInHDividedBox() {
  arrange(true);
}

void CollapsedPanel::putInVDividedBox() {
  arrange(false);
}

void CollapsedPanel::arrange(bool isUpright) {
  Container& tools = isUpright ? static_cast<Container&>(*titleVBox_) : titleHBox();
  // Adding a button to one container takes it out of the other, so the same two serve both shapes.
  tools.addChild(&minButton());
  tools.addChild(&closeButton());
  setStyleName(isUpright ? Value("VerticalCollapsedPanel") : Value());
  titleVBox_->setVisible(isUpright);
  vTitle_->setVisible(isUpright);
  titleTextField().setVisible(!isUpright);
  // Equal limits fix the thickness and unset ones free the length: by default an upright strip is
  // 34 wide and a lying one 33 high.
  const double width = isUpright ? number("collapseWidth"_n, unset) : unset;
  const double height = isUpright ? unset : number("collapseHeight"_n, unset);
  setMaxWidth(width);
  setMinWidth(width);
  setMaxHeight(height);
  setMinHeight(height);
}

void CollapsedPanel::setTitle(const QString& title) {
  vTitle_->setText(title);
  DockablePanel::setTitle(title);
}

void CollapsedPanel::updateToolButtons() {
  DockablePanel::updateToolButtons();
  // Follows the base, which may have decided otherwise: on a strip min stays, as it restores, and
  // max goes.
  setShown(minButton(), true);
  setShown(maxButton(), false);
  setToolTip(minButton(), "CollapsedPanel.restoreButton_toolTip");
}

// Buttons that are not seen yet cannot be hit: the first touch only brings them out.
void CollapsedPanel::showTools(double alpha) {
  DockablePanel::showTools(alpha);
  titleVBox_->setAlpha(alpha);
  titleVBox_->setMouseChildren(alpha > 0 && titleHBox().mouseChildren());
}

void CollapsedPanel::layoutChrome(QSizeF size) {
  DockablePanel::layoutChrome(size);
  const double thickness = std::max(0.0, size.width() - 4);
  titleVBox_->move(2, 22);
  titleVBox_->setActualSize(thickness, std::max(0.0, size.height() - 22));
  // Turned by -90, the title grows upwards from this point. In a strip 34 by 200 it starts at y
  // 205 and is 138 long, so it ends at 67, while titleVBox_ gets 30 by 178. In a strip 62 high or
  // less the title has no length.
  vTitle_->move(1, size.height() + 5);
  vTitle_->setActualSize(std::max(0.0, size.height() - 62), thickness);
}

// --- the way back ---

// A document keeps the origin's options on the strip, but for those that a strip never has.
Ref<PanelProperty> CollapsedPanel::optionsFromDocument() const {
  PanelProperty::Options kept = options();
  kept.showMaximise = kept.showPrint = kept.showMenu = true;
  return make<PanelProperty>(kept);
}

void CollapsedPanel::restorePanel() {
  const Ref<DockableTabNavigator> content = tabNavigator();
  if (!content) return;
  // Replacing the strip below may drop the last outside reference to it.
  const Ref<CollapsedPanel> kept = this;
  removeFloatTitle();
  addChild(make<DockableDummy>());  // so that it keeps its place until the origin takes it
  if (!origin_) {
    origin_ = make<DockablePanel>();
    origin_->setProperty(oldProperty());
  }
  origin_->addChild(content);
  // The limits from arrange must go first, or they would still hold the strip to its collapsed
  // thickness when the old size is set.
  setMinWidth(unset);
  setMaxWidth(unset);
  setMinHeight(unset);
  setMaxHeight(unset);

  // In a box the size that it had becomes its share, and the others share the rest.
  auto* box = dynamic_cast<IDockableDividedBox*>(parent());
  if (box && !std::isnan(oldWidth_)) setWidth(oldWidth_);
  if (box && !std::isnan(oldHeight_)) setHeight(oldHeight_);
  DockHelper::replace(*this, *origin_);
  if (box) return box->updatedIncludeInLayout(origin_);
  // Outside a box, a percentage that the origin has wins over the stored size.
  if (std::isnan(origin_->percentWidth())) origin_->setWidth(oldExplicitWidth_);
  if (std::isnan(origin_->percentHeight())) origin_->setHeight(oldExplicitHeight_);
}

}  // namespace sarvik
