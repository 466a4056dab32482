#pragma once

#include "charts/widgets/chart_widget.h"
#include "toolkit/charts/radar/radar_chart.h"

namespace sarvik {

// A linear radial axis reads texts by the number that they begin with: "12.5 kW".
class KvRadarChart : public ChartWidget<RadarChart> {
  KV_OBJECT(KvRadarChart)

 public:
  KvRadarChart();
  double customParseFunction(const Value& value) const;
  void setRadialAxis(Axis* axis) override;
};

}  // namespace sarvik
