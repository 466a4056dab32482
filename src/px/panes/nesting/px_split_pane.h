#pragma once

#include "px/panes/nesting/px_nesting_pane.h"

namespace sarvik {

// The children "widget1" and "widget2" with a divider between them. It drops all others.
class PxSplitPane : public PxNestingPane {
  KV_OBJECT(PxSplitPane)
  KV_MEMBER_THEN(QString, orientation, setOrientation, invalidateProperties,
                 PxOrientation::ORIENTATION_HORIZONTAL)
  KV_MEMBER_THEN(double, dividerWidth, setDividerWidth, invalidateProperties, 6)
  KV_MEMBER(bool, moveableDivider, setMoveableDivider, true)
  KV_MEMBER(double, dividerPosition, setDividerPosition, 50)     // only kept
  KV_MEMBER(bool, continuousLayout, setContinuousLayout, false)  // only kept

 public:
  PxSplitPane();
  void registerSetters() override;

  Node* addChildAt(Node* child, int index) override;

 protected:
  void commitProperties() override;
};

}  // namespace sarvik
