#pragma once

#include "gauges/dials/multiple_numeric_circular_gauge.h"
#include "toolkit/gauges/circular/picture_element.h"

namespace sarvik {

// A dial with a face behind its scale and a cap over its needles; the style "skinColor" is added to the
// colours of both. With its first commit the first of `scaleRenderers` takes the place of any other.
class SkinnedGauge : public MultipleNumericCircularGauge {
  KV_OBJECT(SkinnedGauge)
  KV_MEMBER(Ref<List>, scaleRenderers, setScaleRenderers)

 public:
  PictureElement* cap() const { return cap_; }

 protected:
  void setSkin(const Ref<PictureElement>& face, const Ref<PictureElement>& cap,
               const Ref<ScaleRenderer>& scale);
  void commitProperties() override;
  void styleChanged(Name name) override;

 private:
  void init();

  Ref<PictureElement> face_, cap_;
  bool isInitialized_ = false;
};

}  // namespace sarvik
