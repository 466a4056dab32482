#pragma once

#include "toolkit/component.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// A label of an axis or an item; a child of its axis renderer or series.
class ChartLabel : public Component {
  KV_OBJECT(ChartLabel)

 public:
  ChartLabel();
  const QString& text() const { return text_; }  // whole, also when it is shown cut

 private:
  friend class ChartLabels;
  TextField* field_;
  QString text_;
  QRectF place_;
};

// The labels of one element, reused from one drawing to the next.
class ChartLabels {
 public:
  explicit ChartLabels(Component& host) : host_(host) {}

  void begin(const TextFormat& format);
  void avoidThoseOfEarlierSeries();  // for a series, before addIfClear()
  // The characters fill `place`. Turned ones read upwards. What is too long is cut, and gets a tooltip.
  // `inLines`: the same text with line breaks, to be shown in its place.
  void add(const QString& text, const QRectF& place, bool turned = false, const QString& inLines = {});
  // Leaves it out when it would touch one that was added this way before.
  bool addIfClear(const QString& text, const QRectF& place, bool turned = false);
  void setColor(uint32_t color) { format_.color = color; }
  void end();  // removes those that were not needed

 private:
  Component& host_;
  std::vector<Ref<ChartLabel>> labels_;
  std::vector<QRectF> taken_;
  TextFormat format_;
  size_t used_ = 0;
};

}  // namespace sarvik
