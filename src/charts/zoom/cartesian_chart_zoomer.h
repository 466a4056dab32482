#pragma once

#include "charts/zoom/axis_zoom.h"

namespace sarvik {

// A band that is dragged across a chart zooms its axes to that span; a tap undoes all zooming. The zoomer
// lies over the chart while it is pressed.
class CartesianChartZoomer : public Component {
  KV_OBJECT(CartesianChartZoomer)

 public:
  static constexpr const char* RESET_EVENT = "CartesianChartZoomerReset";  // on the chart, it undoes the zoom

  CartesianChartZoomer();
  static void attachTo(CartesianChart& chart);  // one that lives as long as the chart, unless it has one
  CartesianChart* chart() const { return chart_; }
  void registerChart(CartesianChart* chart);

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void pressed(PointerEvent& event);
  void moved(PointerEvent& event);
  void released();
  void historyLoaded();
  void keyPressed(KeyboardEvent& event);
  bool chooseDirection(QPointF way);
  void cancel();
  void reset() { zoom_.reset(); }
  std::array<std::pair<Name, Listener>, 4> gestureListeners();
  QRectF band() const;

  WeakRef<CartesianChart> chart_;
  AxisZoom zoom_{*this};
  QPointF start_;
  std::optional<Dimension> direction_;
  double delta_ = 0;
};

}  // namespace sarvik
