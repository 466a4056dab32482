#pragma once

#include "core/hook.h"
#include "core/list.h"
#include "toolkit/component.h"

// What a wrapper asks of the kinds of widget that it treats in a way of their own.
namespace sarvik {

class CartesianChart;
class IDynamicProperty;
class PropertyDescriptor;

// A chart.
class IChartWidget {
 public:
  virtual ~IChartWidget() = default;

  virtual Ref<List> chartSeries() const = 0;
  virtual void setShowDataTips(bool shown) = 0;
};

// A wrapper gives every chart with axes a legend, and lets flat ones be zoomed.
inline Hook<Ref<Component>()> makeChartLegend("makeChartLegend");
inline Hook<void(CartesianChart&)> enableChartZoom("enableChartZoom");

// Another widget under which its wrapper shows a legend.
class ILegendSource {
 public:
  virtual ~ILegendSource() = default;

  virtual Ref<Component> createLegend() const = 0;  // an ILegend
};

// Such a legend. Its `dataProvider` is bound to the widget.
class ILegend {
 public:
  virtual ~ILegend() = default;
};

// A widget that hosts a program with properties and renderers of its own.
class IHostedWidget {
 public:
  virtual ~IHostedWidget() = default;

  virtual void updateSharedProperty(IDynamicProperty& property) = 0;  // in its renderers
  virtual PropertyDescriptor* nestedAppDescriptor(
      const QString& name) const = 0;                                // none without that property
  virtual Object* nestedAppProperty(const QString& name) const = 0;  // what holds that `value`, or none
};

}  // namespace sarvik
