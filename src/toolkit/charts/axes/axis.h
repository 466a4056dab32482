#pragma once

#include "core/function.h"
#include "toolkit/component.h"
#include "toolkit/text/text_format.h"

namespace sarvik {

class ChartBase;
class DataTransform;

// Places along an axis run from 0 at its minimum to 1 at its maximum.
struct AxisLabel {
  double position;
  QString text;
};

struct AxisLabelSet {
  std::vector<AxisLabel> labels;
  std::vector<double> ticks;
  std::vector<double> minorTicks;
};

// The room that the labels of an axis have.
struct AxisRoom {
  double length = 300;
  bool isVertical = false;
  TextFormat format;
  friend bool operator==(const AxisRoom&, const AxisRoom&) = default;
};

// What series have on an axis.
struct DataExtent {
  double minimum = std::numeric_limits<double>::infinity();
  double maximum = -std::numeric_limits<double>::infinity();
  double spacing = std::numeric_limits<double>::infinity();  // the least between two samples
  double margin = 0;                                         // pixels that markers need at both ends
  bool needsZero = false;                                    // lengths are compared: columns, bars, areas
  bool needsSlots = false;                                   // columns or bars stand along it

  bool isEmpty() const { return !(minimum <= maximum); }
  void add(const DataExtent& other);
};

// Turns the values of data into numbers, and numbers into places. It may be shared by series and by charts.
class Axis : public Object {
  KV_OBJECT(Axis)
  KV_MEMBER_THEN(QString, title, setTitle, invalidateLabels, "")
  KV_MEMBER(QString, displayName, setDisplayName, "")  // in tips
  // (value, previous value, axis), on a category axis also the category; returns the text.
  KV_MEMBER_THEN(Ref<Function>, labelFunction, setLabelFunction, invalidateLabels)

 public:
  virtual double numberOf(const Value& value) const = 0;  // NaN: it has no place here
  virtual Value valueOfNumber(double number) const = 0;
  virtual QString formatForScreen(const Value& value) const = 0;
  double positionOf(double number) const { return (scaled(number) - start_) / span_; }
  double numberAt(double position) const;
  virtual double baseNumber() const { return 0; }         // where columns, bars and areas begin
  virtual double slotWidth() const { return 1 / span_; }  // of a category or data interval, as a position

  virtual AxisLabelSet getLabels(double length) = 0;
  virtual AxisLabelSet getLabelEstimate();  // before the length is known
  // The same for scripts: `labels` with `position` and `text`, `ticks` and `minorTicks`.
  Ref<Object> describeLabels(double length);
  Ref<Object> describeLabelEstimate() { return describeLabels(room_.length); }

  void dataChanged();       // values have other numbers now: the series read their data again
  void invalidateLabels();  // bounds and labels are found again
  std::vector<Ref<DataTransform>> transforms() const;  // that use it

  // For charts, before they lay it out. Of several charts the first decides how the bounds are rounded.
  void fit(ChartBase& chart, const AxisRoom& room);
  virtual void update() {}  // finds the bounds, and calls setSpan()

 protected:
  void setSpan(double from, double to, bool logarithmic = false);
  DataExtent dataExtent() const;
  const AxisRoom& room() const { return room_; }
  // What the label function returns, without one `standard`.
  QString labelText(const Value& value, const Value& previous, const QString& standard,
                    const Value& category = {});
  // Whether the labels stand clear of each other; `air` from 0 (they nearly touch) to 1 (at ease).
  bool labelsFit(const std::vector<AxisLabel>& labels, double length, double air) const;

 private:
  friend class DataTransform;
  double scaled(double number) const { return isLogarithmic_ ? std::log10(number) : number; }

  std::vector<WeakRef<DataTransform>> transforms_;
  std::vector<WeakRef<ChartBase>> charts_;
  AxisRoom room_;
  double start_ = 0, span_ = 1;
  bool isLogarithmic_ = false;
  bool isStale_ = true;
};

}  // namespace sarvik
