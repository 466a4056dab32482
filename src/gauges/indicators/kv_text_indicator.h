#pragma once

#include "toolkit/controls/text/label.h"

namespace sarvik {

// One text, scaled as a picture so that it fills the component. It takes all of its parent.
class KvTextIndicator : public Label {
  KV_OBJECT(KvTextIndicator)
  KV_MEMBER_THEN(QString, halign, setHalign, invalidateDisplay, "center")  // "left", "right"
  KV_MEMBER_THEN(QString, valign, setValign, invalidateDisplay, "middle")  // "top", "bottom"
  KV_MEMBER_THEN(bool, fitToFullSize, setFitToFullSize, invalidateDisplay, true)
  KV_MEMBER_THEN(bool, autosize, setAutosize, invalidateDisplay, false)  // unfitted, it sizes its wrapper

 public:
  KvTextIndicator();
  void setText(const QString& text) override;  // none leaves the text, and is announced all the same

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  void updateContainerSize(QSizeF size);

  bool isInitialized_ = false;
};

}  // namespace sarvik
