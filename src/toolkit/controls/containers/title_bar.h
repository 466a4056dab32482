#pragma once

#include "toolkit/controls/buttons/button.h"

namespace sarvik {

// The upper edge of a panel: icon, title and, where the user may close it, a button that sends "close".
class TitleBar : public Component {
  KV_OBJECT(TitleBar)

 public:
  TitleBar();

  void setTitle(const QString& title);
  void setIcon(const Value& icon);
  bool hasCloseButton() const { return closeButton_; }
  void setHasCloseButton(bool shown);
  TextField& textField() const { return *textField_; }

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  Ref<TextField> textField_;
  StyledNode icon_{Layer::Above};
  Button* closeButton_ = nullptr;
  QString title_;
};

}  // namespace sarvik
