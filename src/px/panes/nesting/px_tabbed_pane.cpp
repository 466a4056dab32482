/*
 * Shows widgets as the tabs of a navigator and keeps the selected index of both in step. An index
 * written to the pane waits for the commit, because the widgets it refers to may not be nested
 * yet. Until then changes from the navigator are ignored; at other times they become the pane's
 * own index.
 */
#include "px/panes/nesting/px_tabbed_pane.h"

#include "core/class_info.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/brushes/px_border_skin.h"

namespace sarvik {

KV_REGISTER(PxTabbedPane, PxNestingPane, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxTabbedPane")
    .feature(PxElement{"TabbedPane"})
    .include(holdsWidgets)
    .implements<IStackedContainer>()
    .property("tabPlacement", &PxTabbedPane::tabPlacement, &PxTabbedPane::setTabPlacement)
    .property("selectedIndex", &PxTabbedPane::selectedIndex, &PxTabbedPane::setSelectedIndex)
    .property("selectedChild", &PxTabbedPane::selectedChild, &PxTabbedPane::setSelectedChild)
    .changes("selectedIndexChanged")
    .transient();

// Stored dashboards hold the position itself.
static QString tabPositionFor(const QString& side) {
  // The first position that starts with the given side is taken: "left" gives "leftTop", and a
  // full "leftTop" gives itself. "top" and unknown texts fall through to "topLeft". The length
  // check keeps out very short texts, as an empty one would match the first position.
  for (const char* position : {"bottomLeft", "leftTop", "rightTop"})
    if (side.size() > 3 && QLatin1String(position).startsWith(side)) return position;
  return QStringLiteral("topLeft");
}

PxTabbedPane::PxTabbedPane() {
  setBackgroundEnabled(false);
  navigator_->setPercentWidth(100);
  navigator_->setPercentHeight(100);
  navigator_->setStyle("backgroundAlpha"_n, 0);
  navigator_->setStyle("paddingTop"_n, 0);
  navigator_->addEventListener("change"_n, {this, &PxTabbedPane::takeSelection});
}

void PxTabbedPane::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<SimplePropertySetter>({"tabPlacement"})
      .registerSetter<BooleanPropertySetter>({"showSingleTab", "paintFullBorder"});
}

void PxTabbedPane::setTabPlacement(const QString& side) {
  assign(tabPlacement_, tabPositionFor(side), "tabPlacement"_n,
         [this] { navigator_->setStyle("tabPosition"_n, tabPlacement_); });
}

void PxTabbedPane::frameChanged() {
  // Without the full border a null frame is set, which replaces a skin from before.
  const Ref<PxBorderSkin> frame = paintFullBorder_ ? make<PxBorderSkin>() : nullptr;
  if (frame) frame->setBorderType(PxBorderSkin::OUTSET);
  setBorder(frame);
}

void PxTabbedPane::setSelectedIndex(int index) {
  // The mark is set even if the index stays the same, so the commit brings the navigator back to
  // it in any case.
  selectionChanged_ = true;
  invalidateProperties();
  assign(selectedIndex_, index, "selectedIndex"_n);
}

void PxTabbedPane::takeSelection() {
  // A written index that still waits must not be overwritten by a change in the navigator.
  if (!selectionChanged_) assign(selectedIndex_, navigator_->selectedIndex(), "selectedIndex"_n);
}

void PxTabbedPane::nest(Component& widget) {
  // A position meant for the pane has no use inside a tab, where the widget fills the whole page.
  widget.move(0, 0);
  widget.setPercentWidth(100);
  widget.setPercentHeight(100);
  PxNestingPane::nest(widget);
  // The widget's parent is now the content container, so the pane is entered as its owner
  // separately.
  widget.setOwner(this);
}

void PxTabbedPane::commitProperties() {
  PxNestingPane::commitProperties();
  // The base class has nested the new widgets by now, so they are counted below. The mark is
  // cleared before the selection, or takeSelection would do nothing.
  if (!std::exchange(selectionChanged_, false)) return;
  // An index past the end is not passed on, and the navigator's own is taken back: 5 with three
  // tabs and the first one selected becomes 0.
  if (selectedIndex_ < navigator_->numChildren()) navigator_->setSelectedIndex(selectedIndex_);
  takeSelection();
}

}  // namespace sarvik
