/*
 * Decides where a drag would dock and shows it. Each move runs findTarget, which climbs from the
 * object under the pointer and leaves its findings in finder_; updateState then stores the state
 * and sets cursor and hint from both. The drop reads the same state_ and finder_, so the two must
 * stay in step. Over a nested canvas that permits it, a pointer at rest docks the child without a
 * drop.
 */
#include "docking/strategies/dockable_dock_manager.h"

#include "docking/dragging/dock_manager.h"
#include "docking/states/base_float_panel.h"

namespace sarvik {

namespace {

Node* topmostShownIn(const Container& canvas) {
  // Later children lie above earlier ones, so the search starts at the end.
  for (int i = canvas.numChildren() - 1; i >= 0; --i)
    if (canvas.getChildAt(i)->visible()) return canvas.getChildAt(i);
  return nullptr;
}

}  // namespace

DockSource& DockableDockManager::source() const {
  return manager_.drag().source;
}

Container& DockableDockManager::canvas() const {
  return *manager_.currentCanvas();
}

void DockableDockManager::enter() {
  isSpecial_ = false;
  if (canvas().numChildren() == 0) return updateState(State::EmptyCanvas);
  const bool isElsewhere =
      finder_.lastAccepter ? !canvas().contains(finder_.lastAccepter) : finder_.lastAccepter.expired();
  auto* root = dynamic_cast<Component*>(canvas().getChildAt(0));
  // If the last accepter still lies in this canvas, nothing is offered until the next move
  // searches anew. One from another canvas, or one that is gone, makes way for the first child
  // here.
  if (!isElsewhere || !root) return updateState(State::Disable);
  finder_.lastAccepter = root;
  finder_.lastDividedChild = nullptr;
  // A position past Bottom is no side to dock at, so it does not carry over to the new accepter.
  if (finder_.lastPosition > DockPosition::Bottom) finder_.lastPosition = DockPosition::Left;
  updateState(State::Panel);
}

void DockableDockManager::leave() {
  liveDockIn_.cancel();
  cursor_.remove();
  // Forgetting the shape makes the next updateCursor show it again, even if it is the same one.
  cursorShape_.reset();
}

void DockableDockManager::handleDockMove(PointerEvent& event) {
  // Any move starts the wait over, so the live dock-in needs a pointer at rest.
  liveDockIn_.cancel();
  // Set before the search, because findDockObject may clear it again.
  source().copy = manager_.drag().allowCopy && event.modifiers.control;
  updateState(findTarget());
  if (state_ == State::CanvasIn && !isSpecial_) startLiveDockIn();
}

// --- the search ---

DockableDockManager::State DockableDockManager::findTarget() {
  if (canvas().numChildren() == 0) return State::EmptyCanvas;
  // What lies in a nested canvas counts as the part of this canvas that holds it.
  Node* node = DockFinder::findObjectsUnderPoint();
  // Only nodes that belong to nested canvases are asked here; the climb ends at the first one
  // whose canvas is this one.
  for (; node && DockFinder::findCanvas(node) != &canvas(); node = node->parent())
    if (const std::optional<State> state = findDockObject(*node)) return *state;
  if (!node) return State::Disable;
  isSpecial_ = false;
  // The tab bar goes before the panel, as it lies within one. The finder may have found something
  // outside this canvas, hence the contains tests.
  if (source().property->options.allowMultiTab && finder_.findTabBar(node) &&
      canvas().contains(finder_.lastTab))
    return finder_.checkTabBar(source()) ? State::Tab : State::Disable;
  return finder_.findPanel(node) && canvas().contains(finder_.lastPanel) ? findPanelTarget() : State::Disable;
}

std::optional<DockableDockManager::State> DockableDockManager::findDockObject(Node& node) {
  DockManager::Drag& drag = manager_.drag();
  // The two kinds of drag look for different objects: one that may copy for an ISpecialDockObject,
  // any other for an IOutlineDockObject.
  auto* object = drag.allowCopy ? static_cast<IDockInto*>(dynamic_cast<ISpecialDockObject*>(&node))
                                : dynamic_cast<IOutlineDockObject*>(&node);
  if (!object || !source().targetChild || !object->allowDockIn(source().targetChild)) return {};
  finder_.setNestedCanvas(dynamic_cast<Component*>(&node));
  if (drag.allowCopy) {
    if (drag.fromAbsoluteCanvas) source().copy = false;
    // Keeps handleDockMove from starting the live dock-in, and takeFromOrigin from asking the
    // absolute canvas to move the child.
    isSpecial_ = true;
    return State::CanvasIn;
  }
  // Noted first, because canvas() reads the manager's current canvas and the next call may change
  // that.
  drag.oldCurrentCanvas = &canvas();
  manager_.updateDockCanvas(dynamic_cast<Container*>(&node));
  return State::Outline;
}

DockableDockManager::State DockableDockManager::findPanelTarget() {
  const PanelProperty::Options& options = source().property->options;
  DockablePanel& panel = *finder_.lastPanel;
  // A dragged panel is not offered its own title.
  if (options.allowMultiTab && finder_.lastPanelTitle && &panel != source().targetPanel &&
      finder_.checkTabBar(source()))
    return State::PanelTitle;

  Container* container = panel.getDockContainer();
  // While a floating or maximized panel is topmost, docking beside a panel below is not offered;
  // only the nested canvas further down is still tried. If the pointer is over the topmost panel,
  // its tabs count instead of those beneath.
  if (auto* above = dynamic_cast<BaseFloatPanel*>(topmostShownIn(canvas()))) {
    if (QRectF(QPointF(), above->ownSize()).contains(above->mouseX(), above->mouseY()))
      container = above->getDockContainer();
  } else if ((source().dockType != DockSource::Type::Tab || options.allowSeparate) &&
             finder_.checkPanel(source())) {
    return State::Panel;
  }

  const auto* layer = dynamic_cast<IDockLayer*>(&canvas());
  const auto* tabs = dynamic_cast<ClosableTabNavigator*>(container);
  // A child is not sent into the tabs that it is being dragged from.
  if (!source().targetChild || source().targetTabNav.get() == panel.getDockContainer()) return State::Disable;
  if (!layer || !layer->enableDockLowerLevel() || !tabs) return State::Disable;
  const auto* into = dynamic_cast<IDockInto*>(tabs->selectedChild());
  if (!into || !into->allowDockIn(source().targetChild)) return State::Disable;
  finder_.setNestedCanvas(tabs->selectedChild());
  return State::CanvasIn;
}

// --- showing it ---

void DockableDockManager::updateState(State state) {
  // Stored first, since updateCursor reads it.
  state_ = state;
  updateCursor();
  switch (state) {
    case State::Disable:
      return manager_.hideHint();
    case State::EmptyCanvas:
      return manager_.setHintposition(canvas(), DockPosition::Whole);
    case State::Tab:
    case State::Panel:
      return manager_.setHintposition(*finder_.lastAccepter, finder_.lastPosition);
    case State::PanelTitle:
      return manager_.setHintposition(*finder_.lastPanelTitle, DockPosition::Left);
    case State::CanvasIn:
    case State::Outline:
      return manager_.setHintposition(dynamic_cast<Node&>(*finder_.nestedCanvas()), DockPosition::Whole,
                                      finder_.nestedCanvas()->getDockRect());
  }
}

void DockableDockManager::updateCursor() {
  const bool moves = state_ == State::Panel || state_ == State::Outline;
  // The first match wins: a forbidden target hides the copy sign, and copying hides the move sign.
  // Over a panel, Control thus turns the move cursor into the copy cursor, provided that the drag
  // allows copies.
  const Qt::CursorShape shape = state_ == State::Disable ? Qt::ForbiddenCursor
                                : source().copy          ? Qt::DragCopyCursor
                                : moves                  ? Qt::DragMoveCursor
                                                         : Qt::DragLinkCursor;
  if (std::exchange(cursorShape_, shape) != shape) cursor_.show(shape);
}

// --- docking in without a drop ---

void DockableDockManager::startLiveDockIn() {
  constexpr double rest = 1000;
  const IDockInto& into = *finder_.nestedCanvas();
  if (!into.allowLiveDockin(source().targetChild)) return;
  if (into.instantDockin()) return liveDragInto();
  liveDockIn_ = after(rest, manager_.drag().initiator, [this] { liveDragInto(); });
}

void DockableDockManager::liveDragInto() {
  const Ref<Component> target = dynamic_cast<Component*>(finder_.nestedCanvas());
  // The last pointer event of the drag stands in for the drop that has not happened.
  const Ref<PointerEvent> event = manager_.drag().lastMouseEvent;
  // Cleared so that it tells afterwards whether dockIn got as far as taking a child; a refused
  // drop leaves it null and nothing more is done.
  lastDockInChild_ = nullptr;
  manager_.handleDockComplete(*event);
  if (target && lastDockInChild_) dynamic_cast<IDockInto&>(*target).liveDockIn(lastDockInChild_, nullptr);
}

}  // namespace sarvik
