/*
 * Adds a view in space to the flat pie by overriding how it is sized, projected, drawn and hit.
 */
#pragma once

#include "toolkit/charts/pie/pie_chart.h"
#include "toolkit/charts/space/view_3d.h"

namespace sarvik {

// A pie that lies on a table: `depth` is its thickness.
class PieChart3D : public WithView3D<PieChart> {
  KV_OBJECT(PieChart3D)

 protected:
  // Many turns are allowed, as topFace() only uses the angle within a full turn.
  double widestRotation() const override { return 1e9; }
  double radiusWithin(QSizeF room) const override;
};

class PieSeries3D : public PieSeries {
  KV_OBJECT(PieSeries3D)

 public:
  std::vector<Ref<HitData>> findDataPoints(double x, double y, double sensitivity) override;

 protected:
  void draw() override;
  QPointF project(QPointF point) const override;
  QPointF projectRim(QPointF point) const override;

 private:
  QTransform topFace() const;
  // Negative when the pie is seen from below.
  double thickness() const;
  void drawRim(const Wedge& wedge, double radius, bool outer, uint32_t color);
};

}  // namespace sarvik
