#pragma once

#include "charts/legend/advanced_legend.h"
#include "core/clock.h"
#include "dashboard/contracts/ichart_widget.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

// A gauge with a needle for each of several values. It sends "legendDataChanged".
class IGaugeLegendSource : public ILegendSource {
 public:
  Ref<Component> createLegend() const override;
  // Records: `label`, `fill`, the needle as `renderer` and its value as `legendData`.
  virtual Ref<List> legendData() const = 0;
};

// The bar under a chart or a gauge. It follows a gauge at once, and a chart when that has come to rest.
// Without a font size or colour of its own it has those of its chart. A long one scrolls rather than push the
// chart away.
class KvLegend : public HBox, public ILegend {
  KV_OBJECT(KvLegend)

 public:
  KvLegend();

  // A chart, a gauge, or the entries themselves. The same chart again shows its series as they are now.
  const Value& dataProvider() const { return dataProvider_; }
  void setDataProvider(const Value& source);
  ChartBase* chart() const { return dataProvider_.as<ChartBase>(); }
  Object* gauge() const { return dataProvider_.as<IGaugeLegendSource>() ? dataProvider_.object() : nullptr; }
  AdvancedLegend* legend() const { return legend_; }

  void populateLegendData();
  void populateLegendDataForGauge();
  Ref<List> getAllSeries(const List* series) const;  // with the members of sets in their place

 protected:
  void styleChanged(Name name) override;
  void parentChanged(Component* parent) override;
  void measure() override;

 private:
  double largestHeight() const;
  void entriesChanged();
  void followChart();

  Value dataProvider_;
  WeakRef<Component> holder_;
  Ref<AdvancedLegend> legend_ = make<AdvancedLegend>();
  PendingCall update_;
};

}  // namespace sarvik
