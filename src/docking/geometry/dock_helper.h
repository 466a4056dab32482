#pragma once

#include "docking/contracts/dock_position.h"
#include "toolkit/container.h"
#include "toolkit/menus/menu.h"

namespace sarvik {

class ClosablePanel;

namespace DockHelper {

QRectF getRect(const Node& object, const Node& space);  // the object's own rectangle in the space
// The quarter at a side, the central half, or all of it.
QRectF partAt(const QRectF& area, DockPosition position);
QRectF improvePopupRect(QRectF docked, QSizeF container);  // where a panel floats that was docked there
// Above or left of the point where it would leave the application. A press elsewhere closes it.
void showMenu(Menu& menu, QPointF stagePoint);

Container* containerOf(const Node& node);  // none for decoration
void removeFromParent(Node& node);
// The new one takes the old one's index, place, size and constraints. Does nothing without a parent.
void replace(Component& old, Component& replacement);
void clearConstraints(Component& component);
void copyStyles(ClosablePanel& target, const ClosablePanel& source);  // also frameless, border and ground
// Those of the header, and those of texts, which the content inherits: it looks the same wherever it is
// shown.
void copyTextStyles(ClosablePanel& target, const ClosablePanel& source);

}  // namespace DockHelper

}  // namespace sarvik
