#pragma once

#include "toolkit/controls/containers/panel.h"

namespace sarvik {

// A panel that is moved by its title bar and, where wanted, resized at its lower right corner. Its close
// button only sends "close": whoever shows the window takes it down.
class TitleWindow : public Panel {
  KV_OBJECT(TitleWindow)

 public:
  TitleWindow();
  bool showCloseButton() const;
  virtual void setShowCloseButton(bool shown);
  bool resizable() const { return grip_; }
  void setResizable(bool resizable);

 protected:
  void layoutChrome(QSizeF size) override;

 private:
  void titlePressed(Event& event);
  void gripPressed(Event& event);

  Component* grip_ = nullptr;
};

}  // namespace sarvik
