#pragma once

#include "toolkit/component.h"

namespace sarvik {

class Series;

// One item of a series' data as it is drawn, in the series' coordinates. Items are made when somebody asks.
class ChartItem : public Object {
  KV_OBJECT(ChartItem)
  KV_MEMBER(int, index, setIndex, 0)  // in the series' data
  KV_MEMBER(Value, item, setItem)
  KV_MEMBER(WeakRef<Component>, itemRenderer, setItemRenderer)  // none for what the series draws itself
  KV_MEMBER(Ref<IFill>, fill, setFill)
  KV_MEMBER(double, x, setX, unset)
  KV_MEMBER(double, y, setY, unset)
  KV_MEMBER(double, min, setMin, unset)  // where its column, bar or area begins
  KV_MEMBER(Value, xValue, setXValue)    // on a stack: where it ends
  KV_MEMBER(Value, yValue, setYValue)
  KV_MEMBER(Value, zValue, setZValue)  // of a bubble

 public:
  Series* element() const;
  void setElement(Series* series);
  const QRectF& bounds() const { return bounds_; }  // of its box or marker
  void setBounds(const QRectF& bounds) { bounds_ = bounds; }
  bool isSameAs(const ChartItem& other) const;
  virtual Ref<ChartItem> clone() const;

 private:
  WeakRef<Object> element_;
  QRectF bounds_;
};

}  // namespace sarvik
