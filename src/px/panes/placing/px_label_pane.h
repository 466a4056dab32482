#pragma once

#include "px/panes/placing/px_placing_pane.h"

namespace sarvik {

// A content with a caption, as a tab shows it. Of the child "label" it keeps only the text; it drops all
// others. The content is as visible as the pane.
class PxLabelPane : public PxContentPane {
  KV_OBJECT(PxLabelPane)

 public:
  PxLabelPane();

  Node* addChildAt(Node* child, int index) override;
  void setVisible(bool visible) override;

 private:
  void passVisibilityOn();
};

}  // namespace sarvik
