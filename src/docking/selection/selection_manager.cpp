/*
 * Turns pointer moves and presses on one canvas into a selected panel. A move marks the panel
 * under the pointer: the hint covers it and its content gets no pointer, so the next press does
 * not reach the widgets. That press goes through pressed to select, which gives the content the
 * pointer back and sends the event. Both handlers work only while the hint exists, which
 * startSelecting makes and pauseSelecting removes. Panels are held weakly, so a selected one can
 * expire and has to be tested for that. The table of maximized panels is kept for other canvases
 * too.
 */
#include "docking/selection/selection_manager.h"

#include "core/class_info.h"
#include "docking/dragging/dock_finder.h"
#include "docking/dragging/dock_manager.h"
#include "docking/geometry/base_hint.h"
#include "docking/geometry/dock_helper.h"
#include "docking/states/collapsed_panel.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(SelectionManager, Object, "net.pranto.mx.dockable").abstract().event("selectionModeChange");

namespace {

void passPointerToContent(ClosablePanel* panel, bool passes) {
  if (panel && panel->getDockContainer()) panel->getDockContainer()->setMouseChildren(passes);
}

}  // namespace

SelectionManager& SelectionManager::instance() {
  static auto& manager = *make<SelectionManager>().leak();
  return manager;
}

// --- running and pausing ---

void SelectionManager::setSelectionArea(Container* canvas) {
  // The old canvas must lose its listener and hint before the reference to it is overwritten.
  pauseSelecting();
  selectionCanvas_ = canvas;
  startSelecting();
  dispatch("selectionModeChange"_n);
}

void SelectionManager::startSelecting() {
  if (!selectionCanvas_) {
    // With no canvas to send it, this changes the selection without an event.
    select(nullptr);
    mark(nullptr);
    lastMouseMoveTarget_ = nullptr;
    lastSelectTarget_ = nullptr;
    lastSelectPosition_.reset();
    return;
  }
  Stage::instance().addEventListener("mouseMove"_n, Listener(this, &SelectionManager::pointerMoved));
  selectionCanvas_->addEventListener("mouseDown"_n, Listener(this, &SelectionManager::pressed));
  // A second call without a pause keeps the hint that is there.
  if (!selectHint_) selectHint_ = selectionCanvas_->addChrome(make<BaseHint>());
  selectHint_->clean();
}

void SelectionManager::pauseSelecting() {
  Stage::instance().removeEventListener("mouseMove"_n, Listener(this, &SelectionManager::pointerMoved));
  if (!selectionCanvas_) return;
  selectionCanvas_->removeEventListener("mouseDown"_n, Listener(this, &SelectionManager::pressed));
  selectionCanvas_->removeChrome(std::exchange(selectHint_, nullptr));
}

// --- the selection ---

ClosablePanel* SelectionManager::selectedPanel() {
  // Reading can change the selection: a panel that has died or left the stage is deselected here,
  // with the event.
  if (selectedPanel_.expired() || (selectedPanel_ && !selectedPanel_->stage())) select(nullptr);
  return selectedPanel_;
}

Container* SelectionManager::selectedTabChild() const {
  return selectedPanel_ ? selectedPanel_->currentTabChild() : nullptr;
}

bool SelectionManager::isSelectedAsItIs(const ClosablePanel* panel) const {
  // An expired reference compares equal to null, so without the second test clearing a dead
  // selection would do nothing. The tab is compared too: another tab of the same panel is a new
  // selection.
  return panel == selectedPanel_ && !selectedPanel_.expired() && selectedTabChild() == lastSelectedChild_;
}

void SelectionManager::select(ClosablePanel* panel) {
  if (isSelectedAsItIs(panel)) return;
  setSelectedPanel(panel);
  if (selectionCanvas_) selectionCanvas_->dispatch("select"_n);
}

void SelectionManager::setSelectedPanel(ClosablePanel* panel) {
  if (isSelectedAsItIs(panel)) return;
  if (selectedPanel_) selectedPanel_->setHighlighted(false);
  selectedPanel_ = panel;
  // Read through selectedPanel_, so it must follow the assignment.
  lastSelectedChild_ = selectedTabChild();
  if (panel) panel->setHighlighted(true);
  // Undoes the block that mark may have put on the content.
  passPointerToContent(panel, true);
}

DockableSelection SelectionManager::selection() const {
  const bool wasPressedElsewhere = selectedPanel_ && lastSelectTarget_ &&
                                   !selectedPanel_->contains(dynamic_cast<Node*>(lastSelectTarget_.get()));
  return {selectedPanel_.get(), lastSelectPosition_, selectionCanvas_.get(), selectedTabChild(),
          wasPressedElsewhere ? selectedPanel_.get() : lastSelectTarget_.get()};
}

// --- the pointer ---

bool SelectionManager::isSelectable(const ClosablePanel* panel) const {
  return panel && selectionCanvas_->contains(panel) && !dynamic_cast<const CollapsedPanel*>(panel);
}

void SelectionManager::pointerMoved(PointerEvent& event) {
  if (!selectHint_) return;
  if (event.buttonDown) {
    const QRectF hint(QPointF(), selectHint_->ownSize());
    if (!hint.contains(selectHint_->globalToLocal(event.stagePoint))) selectHint_->clean();
    return;
  }
  const auto* bar = dynamic_cast<TitleHBox*>(event.target());
  Node* node = bar ? bar->panel() : DockFinder::findObjectsUnderPoint(true);
  if (!node || node == lastMouseMoveTarget_) return;
  lastMouseMoveTarget_ = node;
  DockFinder& finder = DockFinder::instance();
  // findMaxPanel fills lastMaxPanel, so it has to stand before the tests that read it.
  const bool isMarked = selectionCanvas_->contains(node) && finder.findMaxPanel(node) &&
                        finder.lastMaxPanel != selectedPanel() && isSelectable(finder.lastMaxPanel);
  mark(isMarked ? finder.lastMaxPanel.get() : nullptr);
  setHintposition(markedPanel_);
}

void SelectionManager::mark(ClosablePanel* panel) {
  // The old panel is released before the new one is blocked; the other way round, marking the same
  // panel twice would leave it open.
  passPointerToContent(std::exchange(markedPanel_, panel), true);
  passPointerToContent(panel, false);
}

void SelectionManager::setHintposition(Node* target) {
  if (!selectHint_) return;
  if (target) selectHint_->cover(DockHelper::getRect(*target, *selectHint_->parent()));
  selectHint_->setTarget(target);
}

void SelectionManager::pressed(PointerEvent& event) {
  if (!selectHint_ || dynamic_cast<Button*>(event.target())) return;
  selectHint_->clean();
  lastSelectPosition_ = event.stagePoint;
  // Clears the selection without an event, so that select below sees a change even in the same
  // panel. The previous target counts too: a press beside a series after one on it also selects
  // anew.
  if (dynamic_cast<IReselectsPanel*>(event.target()) ||
      dynamic_cast<IReselectsPanel*>(lastSelectTarget_.get()))
    setSelectedPanel(nullptr);
  lastSelectTarget_ = event.target();

  DockFinder& finder = DockFinder::instance();
  if (!finder.findPanel(DockFinder::findObjectsUnderPoint()) || !isSelectable(finder.lastMaxPanel)) return;
  if (finder.lastPanel.get() == selectedPanel() &&
      finder.lastMaxPanel->currentTabChild() == lastSelectedChild_)
    return;
  select(finder.lastMaxPanel);
  DockManager::instance().hideHint();
}

// --- maximized panels ---

void SelectionManager::panelMaxmized(ClosablePanel*, ClosablePanel* maximized, Container* canvas) {
  if (canvas && canvas == selectionCanvas_) select(maximized);
  maximizedPanels_[canvas] = maximized;
}

void SelectionManager::panelRestored(ClosablePanel* origin, ClosablePanel*, Container* canvas) {
  if (canvas && canvas == selectionCanvas_) {
    select(origin);
    // Sent even when select has found the origin already selected.
    canvas->dispatch("select"_n);
  }
  maximizedPanels_.remove(canvas);
}

bool SelectionManager::hidedByMaxmizedPanel(const Node* node) const {
  return std::ranges::any_of(maximizedPanels_.keys(), [&](const Ref<Object>& canvas) {
    const ClosablePanel* panel = *maximizedPanels_.find(canvas);
    // A node is hidden if it lies within the maximized panel's parent but outside the panel
    // itself.
    return panel && panel->parent() && panel->parent()->contains(node) && !panel->contains(node);
  });
}

}  // namespace sarvik
