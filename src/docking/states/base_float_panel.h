#pragma once

#include "docking/panels/dockable_panel.h"

namespace sarvik {

// A panel that lies above the docked layout and shows the content of one of its panels, the origin.
class BaseFloatPanel : public ClosablePanel {
  KV_OBJECT(BaseFloatPanel)

 public:
  using ClosablePanel::ClosablePanel;

  DockablePanel* origin() const { return origin_; }
  virtual void setOrigin(DockablePanel* origin) { origin_ = origin; }
  Ref<Node> removeChild(Node* child) override;

 protected:
  virtual void contentClosed();  // for good: the origin has nothing left to stand for

 private:
  Ref<DockablePanel> origin_;
};

}  // namespace sarvik
