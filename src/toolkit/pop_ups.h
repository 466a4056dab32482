#pragma once

#include "toolkit/component.h"

namespace sarvik {

// What stands over the application. Under each modal pop-up lies a blanket named "modalWindow" that takes all
// input for what is below. A press on a pop-up does not reach listeners of the application; keys do.
namespace PopUps {

// Styles are inherited from `parent`, the application without one.
void add(Component* popUp, Component* parent = nullptr, bool modal = false);
void remove(Component* popUp);
// In the window, and no larger than it; it stays in the middle until somebody moves it. Other pop-ups are
// shifted back into a window that changes its size.
void center(Component* popUp);
void bringToFront(Component* popUp);
// Before a large window people stand further away: as its dashboards do, what asks about them grows with it.
// It is shifted back into the window also when its content grows.
void growWithWindow(Component& popUp);
bool isShown(const Component* popUp);
Component* topmostModal();            // none when all input is free
Component* around(const Node* node);  // the pop-up that it is part of; none elsewhere
bool isUnderModal(const Node& node);

// Below the anchor, above it when there is no room, shifted left at the edge.
void placeBeside(Component* popUp, const Component& anchor);
// At a point of the stage, lifted or turned over so that it stays visible.
void placeAt(Component* popUp, QPointF point);

// A press outside the pop-up and outside `spared` closes it; presses on other pop-ups do not. It takes effect
// with the next frame, so that the press that opened it does not close it.
void closeOnPressOutside(Component* popUp, std::function<void()> close, Component* spared = nullptr);

}  // namespace PopUps

}  // namespace sarvik
