#pragma once

#include "docking/panels/title_hbox.h"
#include "toolkit/controls/containers/panel.h"

namespace sarvik {

class PointerEvent;

// A panel with a title bar that fades in when the pointer enters its header and out when it leaves the panel.
// Presses on the bar bubble to the panel. A frameless one has no header, border or top inset.
class TitlePanel : public Panel {
  KV_OBJECT(TitlePanel)
  KV_MEMBER(bool, noTransparentTitle, setNoTransparentTitle, false)  // the title bar never shows

 public:
  static constexpr double leastTitleBarHeight = 20;

  TitlePanel();

  // While it is on, as it is at first, no frameless panel shows a title bar.
  static bool hideAllTransparentTitle();
  static void setHideAllTransparentTitle(bool hide);

  bool frameless() const { return frameless_; }
  virtual void setFrameless(bool frameless);
  void setTitle(const QString& title) override;
  void showFramelessTitle(bool shown);
  TitleHBox& titleHBox() const { return *titleHBox_; }

 protected:
  virtual void handleMouseOver();  // the pointer has entered the header
  void hideTitlePanel();           // fades the title bar out
  void removeTitleHBox();          // at once; it stays away for a moment
  virtual void showTools(double alpha) { titleHBox_->setAlpha(alpha); }

  void createChildren() override;
  void styleChanged(Name name) override;
  void layoutChrome(QSizeF size) override;

 private:
  void updatePaddingTop(bool hide);
  void pointerMoved(PointerEvent& event);
  void fadeTo(double alpha);
  void layoutTitleHBox();

  Ref<TitleHBox> titleHBox_;
  Component* titleHBoxInvoker_ = nullptr;
  double lastRemoveTitleTime_ = -std::numeric_limits<double>::infinity();
  double oldPaddingTop_ = 0;
  double fadingTo_ = 0;
  bool frameless_ = false;
};

}  // namespace sarvik
