/*
 * Makes a series effect from its type name and copies the settings onto it. ChosenEffect::update()
 * creates the effect and hands it to its properties, whose setter runs apply(), so a new effect
 * gets all its values at once. A later change of one setting takes the same way and writes them
 * all again.
 */
#include "charts/effects/kv_series_effect_properties.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvSeriesEffectProperties, Object, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvSeriesEffectProperties")
    .member("effect")
    .transient();

void KvSeriesEffectProperties::apply() {
  // Settings can be written before there is an effect; they wait in the members until one is set.
  if (!effect_) return;
  effect_->setDuration(duration_);
  effect_->setElementOffset(elementOffset_);
  effect_->setMinimumElementDuration(minimumElementDuration_);
  effect_->setOffset(offset_);
  if (auto* slide = dynamic_cast<SeriesSlide*>(effect_.get())) slide->setDirection(direction_);
  if (auto* zoom = dynamic_cast<SeriesZoom*>(effect_.get())) {
    zoom->setHorizontalFocus(horizontalFocus_);
    zoom->setVerticalFocus(verticalFocus_);
    zoom->setRelativeTo(relativeTo_);
  }
}

static Ref<SeriesEffect> effectOfType(const QString& type) {
  if (type == KvSeriesEffectProperties::SERIES_INTERPOLATE_EFFECT) return make<SeriesInterpolate>();
  if (type == KvSeriesEffectProperties::SERIES_SLIDE_EFFECT) return make<SeriesSlide>();
  if (type == KvSeriesEffectProperties::SERIES_ZOOM_EFFECT) return make<SeriesZoom>();
  return nullptr;
}

void ChosenEffect::update() {
  if (!std::exchange(wasWritten, false) && effect) return;
  // For `none`, effectOfType() returns null as it does for an unknown name, so the effect has to
  // be dropped here, before that early return.
  if (type == KvSeriesEffectProperties::NONE_EFFECT) effect = nullptr;
  const Ref<SeriesEffect> made = effectOfType(type);
  if (!made) return;
  effect = made;
  if (properties) properties->setEffect(made);
}

}  // namespace sarvik
