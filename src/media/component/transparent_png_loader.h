#pragma once

#include "toolkit/images/image.h"

namespace sarvik {

// A picture whose transparent pixels let the pointer reach what lies behind it.
class TransparentPngLoader : public Image {
  KV_OBJECT(TransparentPngLoader)

 public:
  double threshold() const { return threshold_; }  // the least alpha that is hit, to 255; 0: all is
  void setThreshold(double threshold);
  void updatePngMode();

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  double threshold_ = 0;
};

}  // namespace sarvik
