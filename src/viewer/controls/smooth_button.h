#pragma once

#include "toolkit/controls/buttons/button.h"

namespace sarvik {

// A button whose icon follows its height, and whose label may carry filters.
class SmoothButton : public Button {
  KV_OBJECT(SmoothButton)
  // The icon is as high as the button less twice its upper and twice its lower padding.
  KV_MEMBER_THEN(bool, fitIcon, setFitIcon, invalidateDisplay, true)
  KV_MEMBER_THEN(Ref<List>, textFilters, setTextFilters, invalidateDisplay)

 public:
  // Of the bitmaps among its children, now and whenever something is added below it.
  static void smoothChildBitmaps(Component& component);

  SmoothButton() { smoothChildBitmaps(*this); }
  // One of the shell's: high enough for a finger, with the icon at its own size.
  SmoothButton(const QString& label, const QString& styleName);

  void shadeLabel();  // with the shell's drop shadow

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void fitIconTo(double height);
};

}  // namespace sarvik
