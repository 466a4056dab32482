#pragma once

#include "charts/axes/kv_number_axes.h"
#include "charts/space/chart_3d_interaction.h"
#include "charts/tips/data_tips.h"
#include "charts/widgets/chart_widget.h"
#include "toolkit/charts/space/cartesian_chart_3d.h"
#include "toolkit/charts/space/pie_chart_3d.h"

namespace sarvik {

// A chart in space that is turned by dragging.
template <class Base>
class Widget3D : public ChartWidget<Base> {
 public:
  Widget3D() {
    this->setElevationAngle(45);
    this->setRotationAngle(35);
    this->setDepth(10);
    interaction_->setTargetObject(this);
  }

 private:
  Ref<Chart3DInteraction> interaction_ = make<Chart3DInteraction>();
};

template <class Base>
class CartesianWidget3D : public Widget3D<Base> {
 public:
  CartesianWidget3D() {
    Base::setHorizontalAxis(make<KvLinearAxis>());
    Base::setVerticalAxis(make<KvLinearAxis>());
    this->setDataTipFunction(dataTipsBy(formatSeriesDataTip));
  }
};

// Is the `parent` of its horizontal axis.
class KvColumnChart3D : public CartesianWidget3D<ColumnChart3D> {
  KV_OBJECT(KvColumnChart3D)

 public:
  KvColumnChart3D();
  void setHorizontalAxis(Axis* axis) override;
};

// Is the `parent` of its vertical axis. The labels of its bars are formatted values.
class KvBarChart3D : public CartesianWidget3D<BarChart3D> {
  KV_OBJECT(KvBarChart3D)

 public:
  KvBarChart3D();
  void setVerticalAxis(Axis* axis) override;
  void setSeries(const Ref<List>& series) override;
};

class KvLineChart3D : public CartesianWidget3D<LineChart3D> {
  KV_OBJECT(KvLineChart3D)

 public:
  KvLineChart3D() { drillDownOnDoubleClick(*this, staticClass()); }
};

class KvAreaChart3D : public CartesianWidget3D<AreaChart3D> {
  KV_OBJECT(KvAreaChart3D)
};

class KvPieChart3D : public Widget3D<PieChart3D> {
  KV_OBJECT(KvPieChart3D)

 public:
  KvPieChart3D();
};

}  // namespace sarvik
