#pragma once

#include "toolkit/filters/color_matrix_filter.h"

namespace sarvik {

// An adjustment of colours, such as that of a dashboard's scroll bars. Every write of a setting, of the same
// value too, builds the matrix of `filter` anew and sends "colorMatrixFilterChanged".
class KvColorMatrixFilter : public Object {
  KV_OBJECT(KvColorMatrixFilter)
  KV_MEMBER(Ref<ColorMatrixFilter>, filter, setFilter, make<ColorMatrixFilter>())

 public:
  uint32_t tint() const { return tint_; }
  void setTint(uint32_t color) { adjust(tint_, color, "tint"_n); }
  bool inverted() const { return inverted_; }
  void setInverted(bool inverted) { adjust(inverted_, inverted, "inverted"_n); }
  double brightness() const { return brightness_; }
  void setBrightness(double amount) { adjust(brightness_, amount, "brightness"_n); }
  double contrast() const { return contrast_; }
  void setContrast(double amount) { adjust(contrast_, amount, "contrast"_n); }
  double saturation() const { return saturation_; }
  void setSaturation(double amount) { adjust(saturation_, amount, "saturation"_n); }
  double hue() const { return hue_; }
  void setHue(double degrees) { adjust(hue_, degrees, "hue"_n); }

 private:
  template <class T>
  void adjust(T& setting, T value, Name name) {
    assign(setting, value, name);
    rebuild();
  }
  void rebuild();

  uint32_t tint_ = 0xFFFFFF;
  bool inverted_ = false;
  double brightness_ = 0, contrast_ = 0, saturation_ = 0, hue_ = 0;
};

}  // namespace sarvik
