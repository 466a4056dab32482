#pragma once

#include "toolkit/container.h"
#include "toolkit/controls/buttons/button.h"
#include "viewer/controls/reveal.h"

namespace sarvik {

// The side panel: closed it is only a button in the upper left corner, open it covers its parent.
// "stateChanged" follows each setPanelState(), also one that changes nothing. State and width change at
// once; opened by changePanelState(), which is what the user does, its content slides in.
class NavigationPanel : public Container {
  KV_OBJECT(NavigationPanel)
  KV_MEMBER_THEN(double, closedWidth, setClosedWidth, invalidateProperties, 30)  // of that button
  KV_MEMBER_THEN(bool, hasButton, setHasButton, invalidateProperties, true)

 public:
  NavigationPanel();

  void setPanelContent(Component* content);
  bool expanded() const { return expanded_; }
  void setPanelState(bool open = false);
  void changePanelState();

 protected:
  void commitProperties() override;

 private:
  void enterState(bool open);
  void showContent(double share);

  Ref<Container> holder_;
  Ref<Button> switchButton_;
  bool expanded_ = false;
  Reveal reveal_{*this, [this](double share) { showContent(share); }};
};

}  // namespace sarvik
