#pragma once

#include "charts/series/kv_series.h"
#include "toolkit/charts/pie/pie_series.h"
#include "toolkit/charts/space/pie_chart_3d.h"

namespace sarvik {

// Pies of live values, which label each wedge with its value's names.
class KvPieSeries : public WithDataEffects<ChartPart<PieSeries>> {
  KV_OBJECT(KvPieSeries)
  KV_MEMBER_THEN(bool, showLabels, setShowLabels, labelsSwitched, false)

 public:
  KvPieSeries();
  Ref<List> wedges() { return listOf(getRenderData()); }

 protected:
  void createChildren() override;
  void commitProperties() override;

 private:
  void labelsSwitched();

  bool labelsAreStale_ = false;
};

class KvPieSeries3D : public ChartPart<PieSeries3D> {
  KV_OBJECT(KvPieSeries3D)

 public:
  KvPieSeries3D();
};

}  // namespace sarvik
