#pragma once

#include "toolkit/controls/text/text_input.h"

namespace sarvik {

class PointerEvent;

// What a colour picker opens: swatches to tap, and a field for the digits of any other colour. Either sends
// "change".
class SwatchPanel : public Component {
  KV_OBJECT(SwatchPanel)

 public:
  SwatchPanel();

  uint32_t selectedColor() const { return color_; }
  void setSelectedColor(uint32_t color);
  void setColors(std::vector<uint32_t> colors);  // in place of the standard ones
  void setShowTextField(bool shown);
  QRectF swatchRect(int index) const;

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  void clicked(PointerEvent& event);
  void entered();

  std::vector<uint32_t> colors_;
  uint32_t color_ = 0;
  Ref<TextInput> digits_;
  double side_;
};

}  // namespace sarvik
