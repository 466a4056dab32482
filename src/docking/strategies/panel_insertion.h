#pragma once

#include "docking/contracts/dock_position.h"
#include "toolkit/container.h"

namespace sarvik {

// Puts a panel at a side of a panel or box of the docked layout, with the boxes that this takes. At a box of
// the other direction it spans that box's docking range.
void insertPanel(Component& panel, Component& target, DockPosition side);

// At a side of the whole layout of a canvas; nothing happens on an empty one.
void fastInsert(Component& panel, Container* canvas, DockPosition side);

}  // namespace sarvik
