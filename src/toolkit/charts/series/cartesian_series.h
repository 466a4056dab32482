#pragma once

#include "toolkit/charts/base/series.h"
#include "toolkit/charts/data/plotted_data.h"
#include "toolkit/charts/series/stacking.h"

namespace sarvik {

class AxisChart;
class StackedSeries;

// A series that is placed by two axes. It keeps its samples as plain numbers, in the order of their keys: the
// x, of bars the y. Without a key field the index is the key; without a value field the item is the value.
class CartesianSeries : public Series {
  KV_OBJECT(CartesianSeries)
  KV_MEMBER_THEN(QString, xField, setXField, invalidateData, "")
  KV_MEMBER_THEN(QString, yField, setYField, invalidateData, "")
  KV_MEMBER_THEN(QString, minField, setMinField, invalidateData, "")
  KV_MEMBER_THEN(double, offset, setOffset, invalidateRendering, 0)  // in category widths; set by the chart

 public:
  enum class Stacks : uint8_t { Never, AsAreas, AsColumns, AsBars };

  CartesianSeries();

  Axis* horizontalAxis() const { return horizontalAxis_; }  // none: the chart's
  virtual void setHorizontalAxis(Axis* axis);
  Axis* verticalAxis() const { return verticalAxis_; }
  virtual void setVerticalAxis(Axis* axis);
  DataTransform* dataTransform() const { return transform_; }
  StackedSeries* stacker() const;  // its set, or none

  // The numbers of the two axes at a point, by the last layout; NaN without axes.
  QPointF localToData(QPointF point) const;
  QPointF dataToLocal(QPointF numbers) const;

  int itemCount() override { return int(plotted().size()); }
  Ref<ChartItem> itemAt(int position) override;
  // The nearest point within the style "radius" and the sensitivity, found by bisection.
  std::vector<Ref<HitData>> findDataPoints(double x, double y, double sensitivity) override;
  // As its sample has it, where the item tells how high it ends on a stack.
  Value ownValueOf(const ChartItem& item, Dimension dimension) const;
  QString dataTipText(const HitData& hit) const override;  // the series' name, then x and y by their axes

  // --- for charts, sets and axes ---
  void join(ObservableList* inheritedData) override;
  void invalidateData() override;
  // While its data is being made it shows these numbers, each at its index; none ends that.
  void setDraft(ObservableList* numbers);
  virtual void resolveAxes();
  void extentChanged();
  virtual Stacks stacks() const { return Stacks::Never; }
  virtual void setSlot(Slot slot);
  virtual DataExtent extent(Dimension dimension);
  PlottedData& plotted();
  Dimension keyDimension() const;
  Dimension valueDimension() const;

 protected:
  bool itemAppended(int index) override;
  bool firstItemRemoved() override;
  void parentChanged(Component* parent) override;
  void styleChanged(Name name) override;
  void resolveAxis(Dimension dimension, Axis* own);
  virtual DataFields fields() const;
  virtual QPointF pointAt(size_t position);
  virtual QRectF boundsAt(size_t position);
  virtual double markerRadius() const;
  bool hasAxes() const;
  Axis& keyAxis() const { return *transform_->getAxis(keyDimension()); }
  Axis& valueAxis() const { return *transform_->getAxis(valueDimension()); }
  double pixelOf(Dimension dimension, double number) const;
  double numberAt(Dimension dimension, double pixel) const;
  // The positions of the samples whose keys lie between two pixels.
  IndexRange between(double from, double to);
  std::vector<IndexRange> stretches(IndexRange range, double pixels);  // cut at steps along the key axis
  double bottomAt(size_t position);                                    // a number of the value axis
  // Those with a value within the key axis; of more than `most`, the extremes of each stretch.
  std::vector<size_t> outstandingPositions(size_t most);
  double pixelSize() const;  // of the screen, in own coordinates
  double slotWidth() const { return slotWidth_; }
  void drawMarkers(bool withEffects);  // of those in view; of a crowd, those that are not covered
  // `origin`: where an item comes from in a data effect; without it none is played.
  std::vector<QRectF> drawItems(const std::vector<size_t>& positions, std::vector<QRectF> places,
                                const std::function<QRectF(const QRectF&)>& origin);

 private:
  ObservableList* shownData() const { return draft_ ? draft_.get() : data(); }
  Value valueAt(Dimension dimension, size_t position, const Value& item);

  Ref<Axis> horizontalAxis_, verticalAxis_;
  Ref<DataTransform> transform_;
  Ref<ObservableList> draft_;
  PlottedData plotted_;
  double slotWidth_ = Slot().width;
  bool isRead_ = false;
  bool isReading_ = false;
};

}  // namespace sarvik
