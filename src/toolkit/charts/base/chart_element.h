#pragma once

#include "toolkit/component.h"

namespace sarvik {

class ChartBase;

// A part of a chart: a series, grid lines, an axis renderer. Its parent is a layer of the chart, or its set.
class ChartElement : public Component {
  KV_OBJECT(ChartElement)

 public:
  ChartBase* chart() const;  // none while it is in none
  // For its chart: draws it at once, by the layout that was just finished.
  void render(QSizeF size);
  void invalidateRendering();
  bool containsPoint(QPointF) const override { return false; }  // its chart finds what is hit

 protected:
  virtual void draw() {}  // the chart is known, and the drawing cleared
  void invalidateChart();
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  void redraw();

  bool isDrawn_ = true;
};

}  // namespace sarvik
