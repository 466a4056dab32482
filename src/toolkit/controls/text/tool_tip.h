#pragma once

#include "toolkit/component.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// A small note beside the pointer. Long texts are broken into lines.
class ToolTip : public Component {
  KV_OBJECT(ToolTip)

 public:
  ToolTip();
  virtual QString text() const { return textField_->text(); }
  virtual void setText(const QString& text);
  void setHtmlText(const QString& markup);

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  Ref<TextField> textField_;
};

}  // namespace sarvik
