#pragma once

#include "core/list.h"

namespace sarvik {

// The colours that charts and gauges have unless their document says otherwise, and the fills that the
// inspector offers for them.
class ChartSylesDefault {
 public:
  ChartSylesDefault();

  void setStyles() const;  // writes them into the application's sheet, beside what stands there

  const Ref<List> pieSeriesFills, columnSeriesFills, barSeriesFills, areaSeriesFills;
  const Ref<List> colorFills, colorGradientFills, blackNeedleFills, whiteNeedleFills;
  const Ref<List> colorStrokes, brightLineColorStrokes, lineColorStrokes, invisibleStrokes;

 private:
  void setFlatChartStyles() const;
  void setDeepChartStyles() const;
  void setGaugeStyles() const;
};

// Those of the class that the sheet names as "chartStylesClass" of "ChartStylesClass", else the defaults.
void setChartStyles();

}  // namespace sarvik
