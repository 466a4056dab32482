/*
 * Asks the selection manager afresh for each answer and keeps no copy of it. A change of a panel's
 * maximized state on the stage is passed on as an event, on which the owner should ask again,
 * until clear ends the listening.
 */
#include "controls/frame_watchers/dockable_panel_mediator.h"

#include "docking/selection/selection_manager.h"
#include "toolkit/stage.h"

namespace sarvik {

using PanelMediator = DockablePanelStateChangeDetectorIFrameVisualPropertyMediator;

PanelMediator::DockablePanelStateChangeDetectorIFrameVisualPropertyMediator(Component& frame)
    : frame_(&frame) {
  Stage::instance().addEventListener("panelMaximizedStateChanged"_n, {this, &PanelMediator::panelChanged});
}

bool PanelMediator::shouldBeVisible() const {
  return !SelectionManager::instance().hidedByMaxmizedPanel(frame_);
}

void PanelMediator::clear() {
  Stage::instance().removeEventListener("panelMaximizedStateChanged"_n, {this, &PanelMediator::panelChanged});
}

}  // namespace sarvik
