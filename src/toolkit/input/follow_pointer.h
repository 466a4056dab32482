#pragma once

#include <QPointF>
#include <functional>

namespace sarvik {

class Node;

// After a press on the node: tells how far the pointer has gone since, in the coordinates of the node's
// parent, until the button is released or the node is gone. One node follows at a time.
void followPointer(Node& node, std::function<void(QPointF way)> moved, std::function<void()> released = {});

}  // namespace sarvik
