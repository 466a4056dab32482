/*
 * Carries a dock drag from its start to the drop or its abandonment. doDock() fills drag_, shows
 * the drag image, enters a canvas and installs stage listeners; these pass moves, keys and the
 * release to the handlers, which leave the actual docking to the strategy in impl_.
 * setCurrentCanvas() changes canvas, hint and strategy together, so the three always match.
 * endDock() undoes it all, and since isDocking() merely tests drag_, drag() may be used only until
 * then.
 */
#include "docking/dragging/dock_manager.h"

#include "core/error.h"
#include "docking/boxes/closable_box.h"
#include "docking/contracts/idockable_divided_box.h"
#include "docking/dragging/dock_finder.h"
#include "docking/dragging/drag_proxy_image.h"
#include "docking/geometry/base_hint.h"
#include "docking/geometry/dock_helper.h"
#include "docking/selection/selection_manager.h"
#include "docking/strategies/absolute_dock_manager.h"
#include "docking/strategies/dockable_dock_manager.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

// Hears the stage for as long as it is held.
class DockManager::Listeners : public Object {
 public:
  explicit Listeners(Node& initiator) {
    Stage& stage = Stage::instance();
    stage.addEventListener("mouseMove"_n, Listener(this, &Listeners::moved), true);
    // The move that starts the drag has already passed the stage on its way down.
    stage.addEventListener("mouseMove"_n, Listener(this, &Listeners::moved));
    stage.addEventListener("mouseUp"_n, Listener(this, &Listeners::released), true);
    stage.addEventListener("keyDown"_n, Listener(this, &Listeners::keyPressed), true);
    stage.addEventListener("pointerCancel"_n, Listener(this, &Listeners::cancel));
    initiator.addEventListener("removedFromStage"_n, Listener(this, &Listeners::cancel));
  }

 private:
  // A set that has been replaced or dropped may still receive events; this test mutes it, so that
  // it cannot move or end a drag that is no longer its own.
  bool isCurrent() const { return instance().listeners_ == this; }
  void moved(PointerEvent& event) {
    // A move heard on the way down returns on the way up as the same event; the comparison keeps
    // it from being handled twice.
    if (isCurrent() && instance().drag().lastMouseEvent != &event) instance().handleDockMove(event);
  }
  void released(PointerEvent& event) {
    if (isCurrent()) instance().handleDockComplete(event);
  }
  void keyPressed(KeyboardEvent& event) {
    if (isCurrent()) instance().handleKeyDown(event);
  }
  void cancel() {
    if (isCurrent()) instance().endDock();
  }
};

namespace {

// A component out of a canvas needs only the flag, a single tab must also be clonable, and for a
// panel one clonable tab among several is enough.
bool mayCopy(const DockSource& source) {
  const auto isClonable = [](Node* child) { return dynamic_cast<IDockableTabChild*>(child) != nullptr; };
  if (!source.copy || source.dockType == DockSource::Type::Absolute) return source.copy;
  if (source.dockType == DockSource::Type::Tab) return isClonable(source.targetChild);
  return source.targetTabNav && std::ranges::any_of(source.targetTabNav->getChildren(), isClonable);
}

// Null unless the container sits directly in a navigator that sits directly in a closable panel.
ClosablePanel* panelAroundTab(const Container& tab) {
  const auto* tabs = dynamic_cast<DockableTabNavigator*>(tab.parent());
  return tabs ? dynamic_cast<ClosablePanel*>(tabs->parent()) : nullptr;
}

}  // namespace

DockManager::DockManager()
    : dockableImpl_(std::make_unique<DockableDockManager>(*this)),
      absoluteImpl_(std::make_unique<AbsoluteDockManager>(*this)) {}

DockManager& DockManager::instance() {
  static auto& manager = *new DockManager;
  return manager;
}

// --- starting ---

bool DockManager::doDock(Component* initiator, DockSource source, PointerEvent& press, Container* canvas) {
  if (!initiator || isDocking() || DataDrag::isDragging()) return false;
  if (!canvas) canvas = DockFinder::findCanvas(initiator);
  if (!canvas) return false;
  dragImage_ = make<DragProxyImage>(*initiator, press.stagePoint);
  PopUps::add(dragImage_);
  // Must come before the flag is cleared and the source is moved from, since mayCopy() reads both.
  const bool allowCopy = mayCopy(source);
  source.copy = false;
  if (!source.property) source.property = make<PanelProperty>();
  drag_ = Drag{
      .source = std::move(source), .initiator = initiator, .lastMouseEvent = &press, .allowCopy = allowCopy};
  SelectionManager::instance().pauseSelecting();
  // Enters the strategy at once, so drag_ has to be filled by now.
  setCurrentCanvas(canvas);
  listeners_ = make<Listeners>(*initiator);
  return true;
}

bool DockManager::addFromAbsolute(Component& component, IAbsoluteCanvas& canvas, PointerEvent& event,
                                  DockablePanel* panel, DraggedGroup group) {
  auto& from = dynamic_cast<Component&>(canvas);
  // The search starts at the parent because the canvas is a dock layer itself and would be found
  // first.
  Component* layer = from.parent();
  while (layer && !dynamic_cast<IDockLayer*>(layer)) layer = layer->parent();
  auto* dockCanvas = dynamic_cast<Container*>(layer);
  if (!dockCanvas) return false;
  if (!doDock(&component, {.targetChild = &component, .userData = std::move(group)}, event, dockCanvas))
    return false;
  // The component served to make the drag image, but a drop may take it off its canvas, and the
  // removal of the initiator ends the drag. So the canvas becomes the initiator, and a new set of
  // listeners watches it instead.
  drag_->initiator = drag_->fromAbsoluteCanvas = &from;
  drag_->absolutePanel = panel;
  listeners_ = make<Listeners>(from);
  return true;
}

bool DockManager::addToDock(Component* initiator, Component& child, Container* canvas, PointerEvent& event,
                            Ref<PanelProperty> options) {
  if (!doDock(initiator, {.property = std::move(options), .targetChild = &child, .copy = false}, event,
              canvas))
    return false;
  drag_->isAddtoDock = true;
  return true;
}

// --- meanwhile ---

void DockManager::handleDockMove(PointerEvent& event) {
  drag_->mouseMoved = true;
  drag_->lastMouseEvent = &event;
  dragImage_->followPointer();
  // May exchange impl_, so it has to precede the call below; clearing the field makes the return
  // happen once.
  updateDockCanvas(std::exchange(drag_->oldCurrentCanvas, nullptr));
  impl_->handleDockMove(event);
}

void DockManager::handleKeyDown(KeyboardEvent& event) {
  if (event.keyCode() == KeyCode::Escape)
    endDock();
  else if (event.keyCode() == KeyCode::Up)
    stepUp();
  else if (event.keyCode() == KeyCode::Down)
    stepDown();
  else
    return;
  // Escape, Up and Down are consumed even when no layer could be changed; other keys have returned
  // above and travel on.
  event.preventDefault();
  event.stopPropagation();
}

void DockManager::stepUp() {
  const auto* layer = dynamic_cast<IDockLayer*>(currentCanvas_.get());
  if (!layer || !layer->enableDockHigherLevel()) return;
  Container* outer = DockFinder::findCanvas(currentCanvas_->parent());
  const auto* outerLayer = dynamic_cast<IDockLayer*>(outer);
  // Both layers must agree: the inner one to let the drag out, the outer one to let it in.
  if (outerLayer && outerLayer->enableDockLowerLevel()) setCurrentCanvas(outer);
}

void DockManager::stepDown() {
  const auto* layer = dynamic_cast<IDockLayer*>(currentCanvas_.get());
  if (!layer || !layer->enableDockLowerLevel()) return;
  std::vector<Node*> under = currentCanvas_->objectsUnder(Stage::instance().pointer());
  // The hint is chrome of this very canvas and could otherwise be taken for the topmost node under
  // the pointer.
  std::erase(under, dockHint_.get());
  for (Node* node = under.empty() ? nullptr : under.back(); node && node != currentCanvas_;
       node = node->parent()) {
    // A wrapper whose first child is a dock layer stands for that layer, so pointing at the
    // wrapper's own parts also leads inside.
    const auto* wrapper = dynamic_cast<ClosableVBox*>(node);
    Node* candidate =
        wrapper && dynamic_cast<IDockLayer*>(wrapper->getChildAt(0)) ? wrapper->getChildAt(0) : node;
    const auto* inner = dynamic_cast<IDockLayer*>(candidate);
    if (!inner) continue;
    if (!drag_->source.contains(candidate) && inner->enableDockHigherLevel())
      updateDockCanvas(dynamic_cast<Container*>(candidate));
    // The first layer met on the way up decides, even if it refuses. One inside the dragged part
    // is refused, as the part would dock into itself.
    return;
  }
}

// Ignores null, so callers can hand over a canvas that may not exist; leaving the canvas
// altogether is left to endDock().
void DockManager::updateDockCanvas(Container* canvas) {
  if (isDocking() && canvas) setCurrentCanvas(canvas);
}

void DockManager::setCurrentCanvas(Container* canvas) {
  if (canvas == currentCanvas_) return;
  // The hint goes before the strategy leaves, and both members are already null during leave(), so
  // a call to hideHint() from there does nothing.
  if (currentCanvas_) currentCanvas_->removeChrome(std::exchange(dockHint_, nullptr));
  if (impl_) std::exchange(impl_, nullptr)->leave();
  currentCanvas_ = canvas;
  if (!canvas) return;
  dockHint_ = canvas->addChrome(make<DockHint>());
  dockHint_->clean();
  if (dynamic_cast<IAbsoluteCanvas*>(canvas))
    impl_ = absoluteImpl_.get();
  else
    impl_ = dockableImpl_.get();
  impl_->enter();
}

void DockManager::setHintposition(Node& target, DockPosition position, std::optional<QRectF> stageArea) {
  if (!dockHint_) return;
  const DockFinder& finder = DockFinder::instance();
  auto* box = dynamic_cast<IDockableDividedBox*>(&target);
  // An explicit stage area wins. Next comes a box reached through one of its children, which
  // computes the area itself; otherwise the hint covers the part of the target that the position
  // names.
  if (stageArea)
    dockHint_->cover({currentCanvas_->globalToLocal(stageArea->topLeft()),
                      currentCanvas_->globalToLocal(stageArea->bottomRight())});
  else if (box && finder.lastDividedChild)
    dockHint_->cover(box->getHintArea(finder, *currentCanvas_));
  else
    dockHint_->cover(DockHelper::partAt(DockHelper::getRect(target, *currentCanvas_), position));
  dockHint_->setTarget(&target);
}

void DockManager::hideHint() {
  if (dockHint_) dockHint_->clean();
}

// --- ending ---

void DockManager::handleDockComplete(PointerEvent& event) {
  // No listeners means that no drag runs or that its drop is already under way, so a second
  // release is ignored.
  if (!listeners_) return;
  listeners_ = nullptr;  // the drop itself may take the initiator off the stage
  // These references are held locally because the drop may end the drag and clear drag_. The place
  // is measured now, as the component may have lost its parent afterwards.
  const Ref<PointerEvent> kept = drag_->lastMouseEvent = &event;
  const Ref<Component> dragged = drag_->source.targetChild;
  const QPointF place = dragged ? dragged->localToGlobal({}) : QPointF();
  guard(drag_->initiator, [&] {
    if (drag_->isAddtoDock && !drag_->mouseMoved)
      addToDefaultPosition(nullptr, event);
    else
      impl_->handleDockComplete(event);
  });
  if (!drag_) return;
  // What was taken off its canvas and found no place goes back.
  const Ref<Component> moved = drag_->source.targetChild;
  // The drop may have put a wrapper in place of the dragged component, so both are checked: the
  // wrapper must have no parent and the original must be off the stage.
  if (drag_->absoluteCanvas() && moved && !moved->parent() && !dragged->stage())
    guard(moved, [&] { drag_->absoluteCanvas()->placeComponent(place, *moved); });
  endDock();
}

void DockManager::addToDefaultPosition(Container* canvas, PointerEvent& event) {
  if (!isDocking()) return;
  // The last successful canvas counts only if it is still on the stage and lies within the current
  // one.
  if (!canvas && lastSuccessCanvas && lastSuccessCanvas->stage() &&
      currentCanvas_->contains(lastSuccessCanvas))
    canvas = lastSuccessCanvas;
  updateDockCanvas(canvas);
  const auto* main = dynamic_cast<DockablePanel*>(currentCanvas_->getChildAt(0));
  // If the main panel's current tab can take docked components, the default place lies inside that
  // tab; when it offers no canvas, the current one stays.
  if (auto* into = main && main->isMainPanel() ? dynamic_cast<IDockInto*>(main->currentTabChild()) : nullptr)
    updateDockCanvas(into->createDockCanvas());
  impl_->dropToDefault(event);
}

void DockManager::endDock() {
  if (!isDocking()) return;
  // Dropped first, so that events caused by the steps below cannot come back into this drag.
  listeners_ = nullptr;
  // Runs while drag_ is still filled, because the strategy's leave() may need it.
  setCurrentCanvas(nullptr);
  // The local keeps the drag's references until the method returns, so what they release last goes
  // when isDocking() is already false.
  const std::optional<Drag> ended = std::exchange(drag_, std::nullopt);
  PopUps::remove(std::exchange(dragImage_, nullptr));
  DockFinder::instance().clear();
  SelectionManager::instance().startSelecting();
}

// --- without a drag ---

ClosablePanel* DockManager::addSiblingTab(Container& tab, Container& added, const QString& label) {
  ClosablePanel* panel = panelAroundTab(tab);
  if (!panel) return nullptr;
  // panelAroundTab() has just shown that the parent is a navigator, so the static cast holds.
  auto& tabs = static_cast<DockableTabNavigator&>(*tab.parent());
  added.setLabel(label);
  // Next to its sibling: beside a tab at index 2 the new one goes to index 3.
  tabs.addChildAt(&added, tabs.getChildIndex(&tab) + 1);
  tabs.setSelectedChild(&added);
  return panel;
}

ClosablePanel* DockManager::removeSiblingTab(Container& tab) {
  const WeakRef<ClosablePanel> panel = panelAroundTab(tab);  // it goes with its last tab
  if (!panel) return nullptr;
  // Keeps the tab alive through closeTab() and its removal, either of which may drop the last
  // other reference. The answer of closeTab() is ignored here, so the tab goes in any case.
  const Ref<Container> kept = &tab;
  if (auto* child = dynamic_cast<IDockableTabChild*>(&tab)) child->closeTab();
  DockHelper::removeFromParent(tab);
  return panel;
}

DockableSelection DockManager::selection() {
  return SelectionManager::instance().selection();
}

}  // namespace sarvik
