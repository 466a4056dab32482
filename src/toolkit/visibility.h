#pragma once

#include "toolkit/node.h"

namespace sarvik {

class Component;

// Shows a component and gives it room in its layout, or neither.
void setShown(Component& component, bool shown);

// On the display, and neither it nor anything around it is hidden or at rest.
bool isOnView(const Node& node);

// The same, and it is neither wholly transparent nor scrolled or cut away.
bool canBeSeen(const Node& node);

// Calls once, in the frame after the node has come on view; nothing wakes up until then. A node waits with
// one call: the latest.
void whenOnView(Node& node, std::function<void()> call);
void noteShown();  // for Node: something has been made visible, or was put on the display

// The dashboards in this node are covered by something else: they are not painted, and rest (core/rest.h).
// None ends that.
void setResting(Node* node);

}  // namespace sarvik
