/*
 * Scales a drawing with a view size of its own into the size that the pane gets. A content holder
 * given to addChildAt can replace the earlier one at once, while other station-graphics children
 * wait for commitProperties to move them into the holder. Then measure reports the view size where
 * it is fixed, and updateDisplay turns view size, scale mode and alignment into the place and
 * scale of the holder. The holder is looked up by name each time, so there is no pointer to keep
 * in step.
 */
#include "px/panes/px_canvas_pane.h"

#include "core/class_info.h"
#include "px/attributes/brush_setters.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/panes/scaled_view.h"
#include "px/panes/view_size_check.h"
#include "px/px_known_words.h"

namespace sarvik {

KV_REGISTER(PxCanvasPane, PxPane, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxCanvasPane")
    .feature(knownHAligns())
    .feature(knownVAligns())
    .feature(knownScaleModes())
    .feature(PxElement{"CanvasPane"})
    .include(holdsWidgets)
    .writeOnly("scale", &PxCanvasPane::setScaleMode)
    .property("viewSize", &PxCanvasPane::viewSize, &PxCanvasPane::setViewSize)
    .silent()
    .bindingOnly()
    .property("fill", &PxCanvasPane::fill, &PxCanvasPane::setFill)
    .silent()
    .bindingOnly()
    .property("content", &PxCanvasPane::content)
    .changes("childrenChanged");

PxCanvasPane::PxCanvasPane() {
  // Takes back the 100 percent that the PxPane constructor has set.
  setPercentWidth(unset);
  setPercentHeight(unset);
}

void PxCanvasPane::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<BackgroundSetter>({"background", "fill"})
      .registerSetter<SimplePropertySetter>({"halign", "valign", "scaleMode", "scale"})
      .registerSetter<ViewSizeSetter>({"viewSize"});
}

Ref<Rectangle> PxCanvasPane::viewSize() const {
  return make<Rectangle>(QRectF(0, 0, viewSizeWidth_, viewSizeHeight_));
}

void PxCanvasPane::setViewSize(const Ref<Rectangle>& size) {
  // Null becomes 0 by 0, which lets the view follow the room on both axes.
  setViewSizeWidth(size ? size->width() : 0);
  setViewSizeHeight(size ? size->height() : 0);
}

void PxCanvasPane::setViewSizeQuietly(QSizeF size) {
  // Assigned directly, since the setters would invalidate the layout again.
  viewSizeWidth_ = size.width();
  viewSizeHeight_ = size.height();
}

// --- the content holder ---

Container* PxCanvasPane::content() const {
  return dynamic_cast<Container*>(getChildByName("content"_n.text()));
}

bool PxCanvasPane::isContentType(const Node& child) const {
  return dynamic_cast<const PxContentHolder*>(&child);
}

void PxCanvasPane::createContentPane() {
  addChildAt(make<PxContentHolder>(), 0);
}

void PxCanvasPane::createChildren() {
  PxPane::createChildren();
  if (!content()) createContentPane();
}

Node* PxCanvasPane::addChildAt(Node* child, int index) {
  // Has to be read before the new child is added: both may be named "content", and the lookup
  // finds only one of them.
  const Ref<Container> old = content();
  PxPane::addChildAt(child, index);
  if (child->name() != CONTENT_NAME && !isContentType(*child)) {
    needToReparent_ = true;
    invalidateProperties();
    return child;
  }
  if (old && old != child && isReplaceable(*old)) removeChild(old);
  applyContentProperties();
  return child;
}

void PxCanvasPane::commitProperties() {
  PxPane::commitProperties();
  if (!needToReparent_) return;
  moveChildrenIntoContent();
  needToReparent_ = false;
}

void PxCanvasPane::moveChildrenIntoContent() {
  // Collected first, because moving a widget changes the list of children that the loop walks
  // through.
  std::vector<Ref<Node>> widgets;
  for (Node* child : getChildren())
    if (dynamic_cast<IPxComponent*>(child)) widgets.emplace_back(child);
  if (!content()) createContentPane();
  const Ref<Container> holder = content();
  for (const Ref<Node>& widget : widgets)
    if (holder && widget != holder) holder->addChild(widget);
}

// --- layout ---

QSizeF PxCanvasPane::fixedView() const {
  const auto extent = [this](double length, QLatin1String alsoIn) {
    // A view of 800 by 600 gives 800 by 600 for none, 800 by 0 for fitHeight, 0 by 600 for
    // fitWidth, and 0 by 0 for the other modes.
    return (scaleMode_ == PxScaleMode::NONE || scaleMode_ == alsoIn) && ViewSizeCheck::isSound(length)
               ? length
               : 0;
  };
  return {extent(viewSizeWidth_, PxScaleMode::FIT_HEIGHT), extent(viewSizeHeight_, PxScaleMode::FIT_WIDTH)};
}

// It has no least size: that of its content is only the size which it gave it last.
void PxCanvasPane::measure() {
  PxPane::measure();
  const QSizeF fixed = fixedView();
  const double scaleX = std::abs(this->scaleX()), scaleY = std::abs(this->scaleY());
  // Guards the divisions below; the size measured by the base class stays.
  if (scaleX == 0 || scaleY == 0) return;
  // A measured width of 300 at a scale of 0.5 is reported as 600, while a fixed view is taken as
  // it is.
  const double width = fixed.width() > 0 ? fixed.width() : measuredWidth() / scaleX;
  const double height = fixed.height() > 0 ? fixed.height() : measuredHeight() / scaleY;
  setMeasured(width, height);
}

void PxCanvasPane::updateDisplay(QSizeF size) {
  PxPane::updateDisplay(size);
  const QRectF client = calculateClientRect(QRectF(QPointF(), size));
  const QSizeF view = usableView({viewSizeWidth_, viewSizeHeight_}, client.size());
  // forceFitRatio wins over the pane's own scale mode.
  const FittedView fitted =
      scaledView(forceFitRatio_ ? PxScaleMode::FIT_RATIO : scaleMode_, view, client, halign_, valign_);
  Container* holder = content();
  if (!holder) return;
  holder->move(fitted.x, fitted.y);
  holder->setScaleX(fitted.scaleX);
  holder->setScaleY(fitted.scaleY);
  // The size is set as it appears in the pane: a view 400 wide at a scale of 0.5 gets 200.
  holder->setWidth(view.width() * fitted.scaleX);
  holder->setHeight(view.height() * fitted.scaleY);
}

}  // namespace sarvik
