#pragma once

#include "toolkit/charts/base/chart_label.h"
#include "toolkit/charts/base/series.h"
#include "toolkit/charts/pie/wedge.h"

namespace sarvik {

// One ring of a pie, between its style "innerRadius" and its `outerRadius`, fractions of the full radius.
// Wedges take the style "fills" in turn. "labelPosition" is "none", "inside", "outside", "callout" or
// "insideWithCallout".
class PieSeries : public Series {
  KV_OBJECT(PieSeries)
  KV_MEMBER_THEN(QString, field, setField, invalidateData, "")
  KV_MEMBER_THEN(QString, nameField, setNameField, invalidateData, "")
  KV_MEMBER_THEN(double, outerRadius, setOuterRadius, invalidateChart, 1)
  KV_MEMBER_THEN(double, startAngle, setStartAngle, invalidateChart, 0)  // degrees
  // (item, field, index, percentage)
  KV_MEMBER_THEN(Ref<Function>, labelFunction, setLabelFunction, invalidateData)

 public:
  const std::vector<Ref<PieSeriesItem>>& getRenderData();  // a wedge for each item of the data
  int itemCount() override { return int(getRenderData().size()); }
  Ref<ChartItem> itemAt(int position) override;
  std::vector<Ref<HitData>> findDataPoints(double x, double y, double sensitivity) override;
  QString dataTipText(const HitData& hit) const override;
  std::vector<Ref<LegendData>> legendData() override;
  QSizeF labelRoom();  // that its labels need beside and above the pie

 protected:
  void invalidateData() override;
  void draw() override;
  void styleChanged(Name name) override;
  const ClassInfo* standardItemRenderer() const override;
  struct DrawnWedge {
    Wedge wedge;
    Ref<IFill> fill;
  };
  std::vector<DrawnWedge> placeWedges();  // as they are to be drawn now; slivers are joined
  virtual QPointF project(QPointF point) const { return point; }
  virtual QPointF projectRim(QPointF point) const { return point; }  // onto the outline of the whole pie
  void drawLabels(double inset);
  ChartLabels labels_{*this};

 private:
  QString nameOf(const PieSeriesItem& item) const;
  struct WedgeLabel {
    Wedge wedge;
    uint32_t color;
    QString text;
    QSizeF size;
  };
  QString labelOf(const PieSeriesItem& item) const;
  std::vector<WedgeLabel> wedgeLabels();  // from the largest wedge on
  bool drawInside(const WedgeLabel& label);
  void drawOutside(const WedgeLabel& label);
  void drawCallouts(std::vector<WedgeLabel> labels, bool onTheRight);
  void updateLegend();

  std::vector<Ref<PieSeriesItem>> items_;
  std::vector<QString> legendNames_;
  bool isRead_ = false;
};

}  // namespace sarvik
