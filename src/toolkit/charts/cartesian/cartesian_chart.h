#pragma once

#include "toolkit/charts/cartesian/axis_chart.h"
#include "toolkit/charts/cartesian/axis_renderer.h"

namespace sarvik {

// A flat chart with axis renderers around its data region. Its background elements begin as one GridLines.
class CartesianChart : public AxisChart {
  KV_OBJECT(CartesianChart)

 public:
  CartesianChart();

  // Never none; a changed list counts when it is assigned again.
  const Ref<List>& horizontalAxisRenderers() const { return sides_[0].list; }
  void setHorizontalAxisRenderers(const Ref<List>& renderers);
  const Ref<List>& verticalAxisRenderers() const { return sides_[1].list; }
  void setVerticalAxisRenderers(const Ref<List>& renderers);
  // The built-in ones show the main axes while the lists are empty. One that is left out of layout takes no
  // room, draws nothing and is not saved.
  AxisRenderer* horizontalAxisRenderer() const { return sides_[0].builtIn; }
  void setHorizontalAxisRenderer(AxisRenderer* renderer);
  AxisRenderer* verticalAxisRenderer() const { return sides_[1].builtIn; }
  void setVerticalAxisRenderer(AxisRenderer* renderer);

  std::vector<double> gridPositions(Dimension dimension);  // the ticks of the first renderer that shows them

 protected:
  void setGridDirection(const char* direction);
  QRectF layOut(const QRectF& inner) override;

 private:
  struct Side {
    Ref<List> list = make<List>();
    std::vector<Ref<AxisRenderer>> listed;
    Ref<AxisRenderer> builtIn, standard;
    std::vector<Ref<AxisRenderer>> shown;
    std::vector<double> depths;  // of those
  };
  void setRenderers(Side& side, const Ref<List>& renderers, Name property);
  void setBuiltIn(Side& side, AxisRenderer* renderer, Name property);
  void chooseRenderers(Dimension dimension);
  Edges measureRenderers(QSizeF region, QSizeF inner);
  void placeRenderers(const QRectF& region);

  std::array<Side, 2> sides_;
};

class ColumnChart : public CartesianChart {
  KV_OBJECT(ColumnChart)
};

class BarChart : public CartesianChart {
  KV_OBJECT(BarChart)

 public:
  BarChart();
};

class LineChart : public CartesianChart {
  KV_OBJECT(LineChart)
};

class AreaChart : public CartesianChart {
  KV_OBJECT(AreaChart)

 public:
  AreaChart();
};

class PlotChart : public CartesianChart {
  KV_OBJECT(PlotChart)

 public:
  PlotChart();
};

class BubbleChart : public CartesianChart {
  KV_OBJECT(BubbleChart)

 public:
  BubbleChart();
};

}  // namespace sarvik
