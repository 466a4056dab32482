#pragma once

#include "toolkit/filters/shadow.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

// A filter that is one shadow.
class ShadowFilter : public Filter {
 public:
  Shadow shadow() const;  // within the limits
  double reach() const override { return shadow().reach(); }
  void apply(QImage& image, double scale) const override { shadow().apply(image, scale); }

 private:
  virtual Shadow asSet() const = 0;  // as the members say
};

}  // namespace sarvik
