#pragma once

#include "docking/contracts/idock_into.h"
#include "docking/dragging/dock_source.h"

namespace sarvik {

// Finds what a drag is over and at which side it would dock, and keeps its findings, weakly, for the strategy
// and the hint.
class DockFinder {
 public:
  static DockFinder& instance();

  static bool isCanvas(const Node* node);  // it places its children by coordinates
  static Container* findCanvas(Node* from);
  // The topmost node under the pointer in the application, or on the whole stage; hints and drag images
  // aside.
  static Node* findObjectsUnderPoint(bool onStage = false);

  // Upwards from a node. A divided box ends the search for a panel, a panel that for a tab.
  bool findPanel(Node* from);
  bool findMaxPanel(Node* from);  // of any kind
  bool findTabBar(Node* from);

  // Choose side and accepter at what was found, and return whether it takes the source there.
  bool checkTabBar(const DockSource& source);
  bool checkPanel(const DockSource& source);

  static DockPosition closestSideToBtn(const Component& tab);
  DockPosition closestSideToPanel(const Component& panel);
  double rateFromMouse(const Component& component, DockPosition side);  // 0 at that side, 1 at the opposite
  // The nearer the pointer is to the side, the farther out the enclosing box beside which it docks.
  Container* findHighestAccepter(Container& panel, DockPosition side);

  IDockInto* nestedCanvas() const { return dynamic_cast<IDockInto*>(nestedCanvas_.get()); }
  void setNestedCanvas(Component* target);
  Container* nestCreateDockCanvas();  // asks the nested canvas once
  void clear();                       // at the end of a drag

  WeakRef<DockableTabNavigator> lastTabNav;
  WeakRef<PositionedTab> lastTab;
  WeakRef<DockablePanel> lastPanel;
  WeakRef<ClosablePanel> lastMaxPanel;
  WeakRef<Node> lastPanelTitle;  // when it stands for hidden tabs, and the pointer is over it
  WeakRef<Component> lastAccepter;
  WeakRef<Component> lastDividedChild;  // through which the search came up to an accepting box
  DockPosition lastPosition = DockPosition::Left;
  double lastDistance = 0;  // from the closest side, as a fraction of the panel's size
  double acceptLevel = 0;   // in the band of the accepting box: -1 at its edge, below 1 inside
  double leftRate = 0, topRate = 0;

 private:
  WeakRef<Component> nestedCanvas_;
  WeakRef<Container> nestedDockCanvas_;
};

}  // namespace sarvik
