#pragma once

#include "px/panes/px_pane.h"

namespace sarvik {

// A pane that gives some of its children their places. The others stay where they put themselves.
class PxPlacingPane : public PxPane {
  KV_OBJECT(PxPlacingPane)

 public:
  PxPlacingPane();

 protected:
  virtual void placeChildren() = 0;  // before it is known what can be scrolled
  Component* childNamed(QLatin1String name) const { return dynamic_cast<Component*>(getChildByName(name)); }

 private:
  class PaneLayout;
};

// Has one content: a later child named "content" takes the place of the earlier one.
class PxContentPane : public PxPlacingPane {
  KV_OBJECT(PxContentPane)

 public:
  static constexpr QLatin1String CONTENT_NAME{"content"};

  Component* content() const { return childNamed(CONTENT_NAME); }
  Node* addChildAt(Node* child, int index) override;

 protected:
  void measure() override;
  void placeChildren() override;
};

}  // namespace sarvik
