#pragma once

#include "toolkit/charts/data/series_effects.h"

namespace sarvik {

// The settings of the effect with which a series shows or hides its data. They reach the effect whenever one
// of them or the effect changes. Times are milliseconds.
class KvSeriesEffectProperties : public Object {
  KV_OBJECT(KvSeriesEffectProperties)
  KV_MEMBER_THEN(Ref<SeriesEffect>, effect, setEffect, apply)
  KV_MEMBER_THEN(int, duration, setDuration, apply, 1000)
  KV_MEMBER_THEN(int, elementOffset, setElementOffset, apply, 20)
  KV_MEMBER_THEN(int, minimumElementDuration, setMinimumElementDuration, apply, 0)
  KV_MEMBER_THEN(int, offset, setOffset, apply, 0)
  KV_MEMBER_THEN(QString, direction, setDirection, apply, "left")                // of a slide
  KV_MEMBER_THEN(QString, horizontalFocus, setHorizontalFocus, apply, "center")  // of a zoom
  KV_MEMBER_THEN(QString, verticalFocus, setVerticalFocus, apply, "center")
  KV_MEMBER_THEN(QString, relativeTo, setRelativeTo, apply, "series")

 public:
  static constexpr QLatin1String NONE_EFFECT{"none"};
  static constexpr QLatin1String SERIES_INTERPOLATE_EFFECT{"SeriesInterpolate"};
  static constexpr QLatin1String SERIES_SLIDE_EFFECT{"SeriesSlide"};
  static constexpr QLatin1String SERIES_ZOOM_EFFECT{"SeriesZoom"};

 private:
  void apply();
};

// The show or the hide effect of a series.
struct ChosenEffect {
  // Makes the effect anew when its type was written, or is still missing. An unknown type keeps the old one.
  void update();

  QString type = KvSeriesEffectProperties::NONE_EFFECT;
  Ref<KvSeriesEffectProperties> properties = make<KvSeriesEffectProperties>();
  Ref<SeriesEffect> effect;
  bool wasWritten = false;
};

}  // namespace sarvik
