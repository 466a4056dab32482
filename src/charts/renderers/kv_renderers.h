#pragma once

#include "toolkit/charts/pie/wedge.h"
#include "toolkit/charts/renderers/path_renderers.h"
#include "toolkit/charts/renderers/shape_renderers.h"

// The shapes that the series of dashboards are drawn with.
namespace sarvik {

class KvBoxItemRenderer : public BoxItemRenderer {
  KV_OBJECT(KvBoxItemRenderer)
};

// Leaves room around the pie for a shadow or a thick outline.
class KvWedgeItemRenderer : public WedgeItemRenderer {
  KV_OBJECT(KvWedgeItemRenderer)

 public:
  static constexpr double SHADOW_INSET = 8;
  double inset() const override;
};

// These two draw their line by the series' style "dashingPattern", such as "6 4".
class DashedLineRenderer : public LineRenderer {
  KV_OBJECT(DashedLineRenderer)

 protected:
  std::vector<double> dashes() const override;
};

class KvAreaRenderer : public AreaRenderer {
  KV_OBJECT(KvAreaRenderer)

 protected:
  std::vector<double> dashes() const override;
};

// A box in "areaFill" within a thin line like "areaStroke".
class KvAreaSeriesLegendMarker : public Skin {
  KV_OBJECT(KvAreaSeriesLegendMarker)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
