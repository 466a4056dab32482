#pragma once

namespace sarvik {

class Node;
class Object;

// The editor's palette of widgets, which answers a request on the stage once; none in the viewer.
Object* getWidgetChooser(const Node& shown);

}  // namespace sarvik
