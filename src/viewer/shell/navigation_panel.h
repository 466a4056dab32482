#pragma once

#include "toolkit/container.h"

namespace sarvik {

class Button;

// The side panel: closed it is only a button in the upper left corner, open it covers its parent.
// "stateChanged" follows each setPanelState(), also one that changes nothing.
class NavigationPanel : public Container {
  KV_OBJECT(NavigationPanel)
  KV_MEMBER_THEN(double, closedWidth, setClosedWidth, invalidateProperties, 30)  // of that button
  KV_MEMBER_THEN(bool, hasButton, setHasButton, invalidateProperties, true)

 public:
  NavigationPanel();

  void setPanelContent(Component* content);
  bool expanded() const { return expanded_; }
  void setPanelState(bool open = false);
  void changePanelState() { setPanelState(!expanded_); }

 protected:
  void commitProperties() override;

 private:
  Ref<Container> holder_;
  Ref<Button> switchButton_;
  bool expanded_ = false;
};

}  // namespace sarvik
