#pragma once

#include <QImage>

namespace sarvik {

class Node;

// A thumbnail of a component in the middle of a transparent picture, a pixel inside its edges.
QImage createIconForComponent(const Node& component, QSize size);

}  // namespace sarvik
