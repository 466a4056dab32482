#pragma once

#include "toolkit/charts/axes/axis.h"
#include "toolkit/charts/base/chart_element.h"
#include "toolkit/charts/base/chart_label.h"

namespace sarvik {

// Shows an axis beside the data region: line, ticks, labels (ChartLabel children) and title.
class AxisRenderer : public ChartElement {
  KV_OBJECT(AxisRenderer)
  // "left", "right", "top", "bottom". Without one the renderers of a list take the two sides in turn.
  KV_MEMBER_THEN(QString, placement, setPlacement, invalidateChart, "")

 public:
  Axis* axis() const { return axis_ ? axis_.get() : chartAxis_.get(); }
  virtual void setAxis(Axis* axis);
  bool hasOwnAxis() const { return axis_; }
  bool vertical() const { return vertical_; }
  virtual bool showsGrid() const { return true; }  // whether grid lines may follow its ticks
  void setVisible(bool visible) override;

  // --- for its chart ---
  void attach(bool vertical, bool farSide, Axis* chartAxis);
  bool isOnFarSide() const;  // right or top
  // Chooses the labels for an axis of that length. Returns how thick it is, at most `most`.
  double prepare(double length, double most);
  double overhang(int end) const;  // of labels beyond the start (0) and the end (1)
  // It draws in the chart's coordinates: within `band`, and its labels within `bounds`.
  void place(const QRectF& band, const QRectF& bounds);
  // For charts that place the labels themselves: those that stand clear are shown, and nothing else.
  struct PlacedLabel {
    QString text;
    QRectF place;
    bool turned = false;
  };
  void showOnly(std::vector<PlacedLabel> labels);
  TextFormat labelFormat() const;
  double titleDepth() const;  // with its gap; 0 without a title
  const AxisLabelSet& labelSet() const { return labelSet_; }

 protected:
  void draw() override;
  void styleChanged(Name name) override;

 private:
  void measureLabels();
  size_t clearStride(double length) const;
  bool wrapLabels(double length);
  void thinOut(double length);
  double tickLength() const;
  QPointF pointAt(double position, double distance) const;  // from the line outwards
  void drawTicks(const std::vector<double>& positions, Name stroke, Name placement, double length);
  void drawLabels();
  void drawTitle();

  Ref<Axis> axis_;
  WeakRef<Axis> chartAxis_;
  std::vector<QSizeF> sizes_;  // of the labels
  AxisLabelSet labelSet_;
  ChartLabels labels_{*this};
  std::optional<std::vector<PlacedLabel>> placedLabels_;
  QRectF band_, bounds_;
  double length_ = 0, labelDistance_ = 0, labelDepth_ = 0;
  bool vertical_ = false;
  bool farSide_ = false;
  bool isTurned_ = false;
  bool isWrapped_ = false;
};

}  // namespace sarvik
