#pragma once

#include "charts/series/kv_series.h"
#include "toolkit/charts/series/line_series.h"

namespace sarvik {

// Sets the style "radius", and has the markers drawn from the next frame on, when the old ones are gone.
void installMarkers(Series& series, bool shown);

// What lines and areas share: markers, which are circles or, with the type "custom", built from markup.
template <class Base>
class WithMarkers : public KvSeries<Base> {
 public:
  bool showMarkers() const { return showMarkers_; }
  void setShowMarkers(bool shown) {
    this->assign(showMarkers_, shown, "showMarkers"_n, [&] {
      markupChanged();
      if (!shown) this->setItemRendererType(QStringLiteral("default"));
    });
  }

  template <class Builder>
  static void registerSeries(Builder& builder) {
    builder.property("showMarkers", &WithMarkers::showMarkers, &WithMarkers::setShowMarkers)
        .style("dashingPattern", StyleType::Text);
    KvSeries<Base>::registerSeries(builder);
    KvSeries<Base>::registerTypeSwitch(builder);
  }

 protected:
  void markupChanged() override {
    markersAreStale_ = true;
    this->invalidateProperties();
  }
  void rendererTypeChanged() override { markupChanged(); }
  void commitProperties() override {
    KvSeries<Base>::commitProperties();
    if (std::exchange(markersAreStale_, false)) installMarkers(*this, showMarkers_);
  }

 private:
  bool showMarkers_ = false;
  bool markersAreStale_ = false;
};

class KvLineSeries : public WithMarkers<LineSeries> {
  KV_OBJECT(KvLineSeries)

 public:
  KvLineSeries();
  EditableStroke& kvLineStroke() const { return *lineStroke_; }

 private:
  Ref<EditableStroke> lineStroke_ = make<EditableStroke>(*this, "lineStroke"_n);
};

class KvAreaSeries : public WithMarkers<AreaSeries> {
  KV_OBJECT(KvAreaSeries)

 public:
  KvAreaSeries();
  EditableStroke& kvAreaStroke() const { return *areaStroke_; }

 protected:
  DataFields fields() const override;

 private:
  Ref<EditableStroke> areaStroke_ = make<EditableStroke>(*this, "areaStroke"_n);
};

}  // namespace sarvik
