#pragma once

#include "toolkit/gauges/bars/bar_parts.h"
#include "toolkit/gauges/numeric_gauge.h"

namespace sarvik {

// One value as a bar, with track and scale beside it and the value label at its far end. The style
// "skinColor" is added to the colours of housing, panels and bar; "barFill" and "labelSkinColor" win over
// that.
class BarGauge : public NumericGauge {
  KV_OBJECT(BarGauge)

 public:
  double trackMinimum() const override;  // what the track shows: 0 until it was shown

 protected:
  explicit BarGauge(Qt::Orientation orientation);

  struct Colors {
    uint32_t channel = 0x262D35, labelPanel = 0x1B2128, barStart = 0x1F78D1, barEnd = 0x4DB5FF;
  };
  void setColors(const Colors& colors) { colors_ = colors; }
  void applySkinColor();  // to all parts, whatever other styles say of them

  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  void placeElements(QSizeF area) override;
  void styleChanged(Name name) override;

 private:
  void updateSkin(Ref<Component>& skin, Name style, Layer layer);

  Colors colors_;
  Ref<PanelElement> channel_ = make<PanelElement>();
  Ref<PanelElement> labelPanel_ = make<PanelElement>();
  Ref<Component> backgroundSkin_, foregroundSkin_;
};

}  // namespace sarvik
