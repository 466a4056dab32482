/*
 * Builds dashboard charts in layers over a toolkit chart class: axis renderers and tips first,
 * then the published plotting area, then zoom switches, then the sort type. From the plotting
 * layer up, each registerWidget first calls the one below it, so a chart class registers by
 * calling that of its topmost layer. The plotting area flows from the chart's data region through
 * updatePlottedArea into four properties, after each display update and whenever the wrapper
 * reports a move or an update.
 */
#pragma once

#include "charts/axes/kv_axis_renderers.h"
#include "charts/categories/category_sort.h"
#include "charts/tips/data_tips.h"
#include "charts/widgets/chart_widget.h"
#include "charts/zoom/cartesian_chart_zoomer.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/walks/parent_search.h"
#include "runtime/objects/list_items.h"

// What the flat charts with two axes are made of, each step adding to the one before.
namespace sarvik {

// A chart that may keep the axes which no series uses any more; the binder removes those of others.
class IKeepsAxes {
 public:
  virtual ~IKeepsAxes() = default;
  virtual bool automaticRemovalOfAxes() const = 0;
};

// Only the renderers of its lists show axes.
template <class Base>
class CartesianWidget : public ChartWidget<Base> {
 public:
  CartesianWidget() {
    this->setHorizontalAxisRenderer(make<InvisibleAxisRenderer>());
    this->setVerticalAxisRenderer(make<InvisibleAxisRenderer>());
    this->setDataTipFunction(dataTipsBy(formatSeriesDataTip));
  }
};

// Tells bindings where it plots, in the coordinates in which its wrapper is placed.
template <class Base>
class PlottingWidget : public DraggedInEditor<CartesianWidget<Base>>, public IKeepsAxes {
 public:
  bool automaticRemovalOfAxes() const override { return automaticRemovalOfAxes_; }
  void setAutomaticRemovalOfAxes(bool remove) {
    this->assign(automaticRemovalOfAxes_, remove, "automaticRemovalOfAxes"_n);
  }

  template <class Builder>
  static void registerWidget(Builder& builder) {
    PlottingWidget::registerDragging(builder);
    builder.property("automaticRemovalOfAxes", &PlottingWidget::automaticRemovalOfAxes,
                     &PlottingWidget::setAutomaticRemovalOfAxes);
    // The index ties a name to its slot in area_: 0 is x, 1 is y, 2 the width and 3 the height.
    // The lambdas capture it by value, as they are called after the loop has ended.
    for (size_t side = 0; side < areaNames.size(); ++side)
      builder
          .property(
              areaNames[side], [side](const PlottingWidget& chart) { return chart.area_[side]; },
              [side](PlottingWidget& chart, const Value& value) { chart.setArea(side, value.toNumber()); })
          .transient();
  }

 protected:
  void createChildren() override {
    Base::createChildren();
    // The nearest fitting container is looked up here and kept. Without one the chart listens to
    // nothing, and updatePlottedArea leaves the area as it is.
    wrapper_ = dynamic_cast<Component*>(findParentOfType<ISarvikComponentContainer>(this));
    if (!wrapper_) return;
    // The published area depends on the wrapper's position, so it has to follow a move even when
    // the chart itself is not laid out again.
    for (Name event : {"updateComplete"_n, "move"_n})
      wrapper_->addEventListener(event, {this, &PlottingWidget::updatePlottedArea});
  }
  void updateDisplay(QSizeF size) override {
    Base::updateDisplay(size);
    updatePlottedArea();
  }

 private:
  // The order must match the indexes that updatePlottedArea passes to setArea.
  static constexpr std::array areaNames{"plottedAreaX", "plottedAreaY", "plottedAreaWidth",
                                        "plottedAreaHeight"};

  void setArea(size_t side, double value) { this->assign(area_[side], value, Name(areaNames[side])); }
  void updatePlottedArea() {
    // A region without width and height is not published, so the last area stays.
    if (!wrapper_ || this->dataRegion().isNull()) return;
    // A region of 300 by 200 at (10, 20) in a wrapper placed at (100, 50) is published as x 110, y
    // 70, width 300 and height 200.
    const QRectF area = this->dataRegion().translated(wrapper_->x(), wrapper_->y());
    setArea(0, area.x());
    setArea(1, area.y());
    setArea(2, area.width());
    setArea(3, area.height());
  }

  // Held weakly, so the chart does not keep its container alive; it is tested before each use.
  WeakRef<Component> wrapper_;
  std::array<double, 4> area_{};
  bool automaticRemovalOfAxes_ = true;
};

// AxisZoom::isPossible asks these switches before it looks at the axes. Both directions start
// enabled, and a chart without this layer is judged by its axes alone.
template <class Base>
class ZoomingWidget : public PlottingWidget<Base>, public IZoomSwitches {
 public:
  bool enableHorizontalZoom() const override { return horizontalZoom_; }
  void setEnableHorizontalZoom(bool enabled) override {
    this->assign(horizontalZoom_, enabled, "enableHorizontalZoom"_n);
  }
  bool enableVerticalZoom() const override { return verticalZoom_; }
  void setEnableVerticalZoom(bool enabled) { this->assign(verticalZoom_, enabled, "enableVerticalZoom"_n); }

  template <class Builder>
  static void registerWidget(Builder& builder) {
    using Self = ZoomingWidget;
    PlottingWidget<Base>::registerWidget(builder);
    builder.property("enableHorizontalZoom", &Self::enableHorizontalZoom, &Self::setEnableHorizontalZoom)
        .property("enableVerticalZoom", &Self::enableVerticalZoom, &Self::setEnableVerticalZoom)
        .style("paddingTop", StyleType::Number, 5);
  }

 private:
  bool horizontalZoom_ = true;
  bool verticalZoom_ = true;
};

template <class Base>
class SortingWidget : public ZoomingWidget<Base>, public ISortsCategories {
 public:
  const QString& seriesSortType() const override { return seriesSortType_; }
  // The first series sorts, when it hears that its data changed.
  void setSeriesSortType(const QString& type) {
    // Stored before the refresh, so that the sorting which the refresh sets off already finds the
    // new type.
    this->assign(seriesSortType_, type, "seriesSortType"_n);
    const auto* first = itemAt(this->series(), 0).template as<Series>();
    // A chart without series, or whose first series has no data, just keeps the type.
    if (const Ref<ObservableList> data = first ? first->data() : nullptr) data->refresh();
  }

  template <class Builder>
  static void registerWidget(Builder& builder) {
    ZoomingWidget<Base>::registerWidget(builder);
    builder.property("seriesSortType", &SortingWidget::seriesSortType, &SortingWidget::setSeriesSortType);
  }

 private:
  QString seriesSortType_ = QStringLiteral("none");
};

}  // namespace sarvik
