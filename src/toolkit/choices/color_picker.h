#pragma once

#include "toolkit/choices/drop_down.h"
#include "toolkit/choices/swatch_panel.h"
#include "toolkit/controls/buttons/button.h"

namespace sarvik {

// Shows a colour and opens swatches to choose another one: "change", then "close".
class ColorPicker : public Component {
  KV_OBJECT(ColorPicker)
  KV_MEMBER_THEN(uint32_t, selectedColor, setSelectedColor, invalidateDisplay, 0)
  KV_MEMBER(Value, dataProvider, setDataProvider)  // colours, or records that hold one; none: standard ones
  KV_MEMBER(QString, colorField, setColorField, "color")
  KV_MEMBER(bool, showTextField, setShowTextField, true)

 public:
  ColorPicker();

  void open();
  void close();
  // None while closed.
  SwatchPanel* dropDown() const { return static_cast<SwatchPanel*>(dropDown_.content()); }
  void setEnabled(bool enabled) override;

 protected:
  void measure() override { setMeasured(22, 22); }
  void updateDisplay(QSizeF size) override;

 private:
  void chosen();

  Ref<Button> button_;
  Ref<Shape> swatch_;
  DropDown dropDown_{*this, [this] { close(); }};
};

}  // namespace sarvik
