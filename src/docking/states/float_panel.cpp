/*
 * Lets the user move, resize and give back a floating panel. A press goes to pressed, which starts
 * resizing near an edge or moving on the title bar; both hand followPointer a closure that works
 * from the geometry at the press. When the gesture ends, pullIntoReach brings the panel back
 * within the canvas. isResizing_ keeps the edge cursor unchanged while the pointer outruns the
 * panel.
 */
#include "docking/states/float_panel.h"

#include "core/class_info.h"
#include "docking/geometry/dock_helper.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "toolkit/input/follow_pointer.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(FloatPanel, BaseFloatPanel, "net.pranto.mx.dockable")
    .method("restorePanel", &FloatPanel::restorePanel)
    .style("resizeAffordance", StyleType::Number, 6)
    .style("dropShadowEnabled", StyleType::Boolean, true)
    .style("borderColor", StyleType::Color, 0xB4BDC5)
    .style("minButtonStyleName", StyleType::Text, "DockRestoreButton");

namespace {
constexpr double fingerReach = 18;  // beyond the edges, where it takes nothing from the content
}

FloatPanel::FloatPanel(Container* content) : BaseFloatPanel(content) {
  setIncludeInLayout(false);  // the canvas does not scroll after it
  addEventListener("mouseDown"_n, Listener(this, &FloatPanel::pressed), true);
  addEventListener("mouseMove"_n, Listener(this, &FloatPanel::pointerMoved), true);
  // During a resize the pointer may leave the panel, so the cursor stays; the end of the resize
  // clears it.
  const Listener left(this, [this](Event&) {
    if (!isResizing_) showCursorFor({});
  });
  addEventListener("rollOut"_n, left);
  addEventListener("removedFromStage"_n, left);
}

void FloatPanel::createChildren() {
  BaseFloatPanel::createChildren();
  minButton().addEventListener("click"_n, Listener(this, &FloatPanel::restorePanel));
}

void FloatPanel::parentChanged(Component* parent) {
  BaseFloatPanel::parentChanged(parent);
  if (parent) parent->addEventListener("resize"_n, Listener(this, &FloatPanel::canvasResized));
}

void FloatPanel::updateToolButtons() {
  BaseFloatPanel::updateToolButtons();
  setShown(minButton(), options().showMinimize);
  setToolTip(minButton(), "FloatPanel.restoreButton_toolTip");
}

void FloatPanel::place(const QRectF& area) {
  move(area.x(), area.y());
  setWidth(area.width());
  setHeight(area.height());
}

void FloatPanel::restorePanel() {
  if (!origin() || !mainChild()) return;
  // Handing over the content may drop the last reference to this panel, so one is held until the
  // end.
  const Ref<FloatPanel> kept = this;
  // Read before the content moves, while the tabs still belong to this panel. An origin whose tabs
  // are all hidden stays out of the layout.
  const bool hasShownTabs = !tabNavigator() || tabNavigator()->childrenInLayout();
  origin()->addChild(mainChild());
  origin()->setIncludeInLayout(hasShownTabs);
}

void FloatPanel::handleClose() {
  const Ref<FloatPanel> kept = this;
  BaseFloatPanel::handleClose();
  // Runs only if the base class has really taken the panel off its parent.
  if (!parent()) contentClosed();
}

// --- edges ---

Qt::Edges FloatPanel::edgesAt(QPointF local) const {
  const double inside = number("resizeAffordance"_n);
  const double outside = Stage::instance().isPointerAFinger() ? std::max(inside, fingerReach) : inside;
  // Takes the distance outside an edge, negative within the panel. With a width of 300 and a reach
  // of 6, a mouse at x 296 gives -4 and takes the right edge, while 306 gives 6 and misses. A
  // finger reaches up to 18 outside, but no further inside than the mouse.
  const auto isNear = [&](double outwards) { return outwards > -inside && outwards < outside; };
  Qt::Edges edges;
  // The else keeps a very narrow panel from yielding both sides at once; the right edge goes
  // first.
  if (isNear(local.x() - width()))
    edges |= Qt::RightEdge;
  else if (isNear(-local.x()))
    edges |= Qt::LeftEdge;
  if (isNear(local.y() - height()))
    edges |= Qt::BottomEdge;
  else if (isNear(-local.y()))
    edges |= Qt::TopEdge;
  return edges;
}

bool FloatPanel::containsPoint(QPointF local) const {
  // The area is wider than the panel by the outer grip strip; otherwise a press just outside an
  // edge would not count as on the panel.
  const double reach = Stage::instance().isPointerAFinger() ? fingerReach : number("resizeAffordance"_n);
  const QRectF area = QRectF(QPointF(), ownSize()).adjusted(-reach, -reach, reach, reach);
  return local.x() > area.left() && local.x() < area.right() && local.y() > area.top() &&
         local.y() < area.bottom();
}

void FloatPanel::pointerMoved(PointerEvent& event) {
  // With a button held, some other drag is passing over, and the cursor is left to it.
  if (!isResizing_ && !event.buttonDown) showCursorFor(edgesAt(globalToLocal(event.stagePoint)));
}

void FloatPanel::showCursorFor(Qt::Edges edges) {
  // Most moves leave the edges as they were, and then the cursor is not touched.
  if (std::exchange(cursorEdges_, edges) == edges) return;
  const bool atSide = edges & (Qt::LeftEdge | Qt::RightEdge), atEnd = edges & (Qt::TopEdge | Qt::BottomEdge);
  // Left with top, or neither of them (right with bottom), lies on the falling diagonal; right
  // with top gives false against true, so the rising one. The value matters only at a corner.
  const bool isFalling = edges.testFlag(Qt::LeftEdge) == edges.testFlag(Qt::TopEdge);
  if (atSide && atEnd)
    cursor_.show(isFalling ? Qt::SizeFDiagCursor : Qt::SizeBDiagCursor);
  else if (edges)
    cursor_.show(atSide ? Qt::SizeHorCursor : Qt::SizeVerCursor);
  else
    cursor_.remove();
}

// --- moving and resizing ---

void FloatPanel::pressed(PointerEvent& event) {
  const QPointF local = globalToLocal(event.stagePoint);
  // Edges come before the title bar, because the two overlap along the top.
  if (const Qt::Edges edges = edgesAt(local)) {
    event.preventDefault();
    event.stopPropagation();
    return startResizing(edges, local);
  }
  auto* target = dynamic_cast<Node*>(event.target());
  Container* canvas = DockHelper::containerOf(*this);
  if (!canvas || !titleHBox().contains(target)) return;
  // Raising comes before the button test, so that pressing a title button also brings the panel to
  // the front, though it starts no move.
  canvas->setChildIndex(this, canvas->numChildren() - 1);
  if (dynamic_cast<Button*>(target)) return;
  event.preventDefault();  // the finger scrolls nothing
  startMoving();
}

void FloatPanel::startResizing(Qt::Edges edges, QPointF local) {
  constexpr double leastSide = 100;
  // An explicit minimum counts even below 100; otherwise 100 is the floor. A minimum of 60 gives
  // 100, but an explicit 40 stays 40.
  const QSizeF least(std::isnan(explicitMinWidth()) ? std::max(leastSide, minWidth()) : minWidth(),
                     std::isnan(explicitMinHeight()) ? std::max(leastSide, minHeight()) : minHeight());
  const QRectF start(x(), y(), width(), height());
  // The edge goes where the mouse is; a finger, which lands less exactly, keeps its distance to it.
  const QPointF edge(edges & Qt::LeftEdge ? 0 : width(), edges & Qt::TopEdge ? 0 : height());
  // With the panel from x 100 to 400, a mouse that presses at local x 298 has its grip at 398, so
  // 10 to the right puts the edge at 408. A finger's grip is 400 and gives 410.
  const QPointF grip = start.topLeft() + (Stage::instance().isPointerAFinger() ? edge : local);
  const auto resize = [=, this](QPointF way) {
    const QPointF at = (grip + way).toPoint();
    // Each step begins again from the area at the press, so rounding does not add up and a step
    // past the least size is not carried on.
    QRectF area = start;
    if (edges & Qt::LeftEdge) area.setLeft(at.x());
    if (edges & Qt::RightEdge) area.setRight(at.x());
    if (edges & Qt::TopEdge) area.setTop(at.y());
    if (edges & Qt::BottomEdge) area.setBottom(at.y());
    place({area.topLeft(), area.size().expandedTo(least)});
  };
  isResizing_ = true;
  followPointer(*this, resize, [this] {
    isResizing_ = false;
    showCursorFor({});
    pullIntoReach();
  });
}

void FloatPanel::startMoving() {
  const auto follow = [this, start = QPointF(x(), y())](QPointF way) {
    const QPoint at = (start + way).toPoint();
    move(at.x(), at.y());
  };
  followPointer(*this, follow, [this] { pullIntoReach(); });
}

// A screen that is turned must not leave it outside.
void FloatPanel::canvasResized() {
  if (!parent()) return;
  // Moves the panel left or up just as far as it needs to fit. In a room 800 wide, a panel of 300
  // at x 600 goes to 500; one wider than the room gets an x of at most 0.
  const QSizeF room = parent()->ownSize();
  move(std::min(x(), std::max(0.0, room.width() - width())),
       std::min(y(), std::max(0.0, room.height() - height())));
}

void FloatPanel::pullIntoReach() {
  if (!parent()) return;
  constexpr double inside = 5;
  const QSizeF room = parent()->ownSize();
  // At least 5 stay within the canvas at the left and right: a panel of 300 dropped at x -400 goes
  // to -295. The top is held at 0 or below, since the title bar is what one moves it by.
  move(std::min(std::max(x(), inside - width()), room.width() - inside),
       std::min(std::max(y(), 0.0), room.height() - inside));
}

}  // namespace sarvik
