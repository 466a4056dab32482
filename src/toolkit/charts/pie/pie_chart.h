#pragma once

#include "toolkit/charts/base/chart_base.h"
#include "toolkit/charts/pie/pie_series.h"

namespace sarvik {

// One ring for each series, from the style "innerRadius" outwards.
class PieChart : public ChartBase {
  KV_OBJECT(PieChart)

 public:
  double fullRadius() const { return fullRadius_; }  // what the labels leave

 protected:
  void customizeSeries(Series& series, int index) override;
  QRectF layOut(const QRectF& inner) override;
  virtual double radiusWithin(QSizeF room) const;

 private:
  double fullRadius_ = 0;
};

}  // namespace sarvik
