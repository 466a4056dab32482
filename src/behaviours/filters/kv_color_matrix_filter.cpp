/*
 * Folds the colour settings into one matrix and hands it to the filter, then tells listeners, who
 * thus find the new matrix in place.
 */
#include "behaviours/filters/kv_color_matrix_filter.h"

#include "core/class_info.h"
#include "core/list.h"

namespace sarvik {

KV_REGISTER(KvColorMatrixFilter, Object, "com.tolvane.sarvik.filters")
    .element("filters", "KvColorMatrixFilter")
    .member("filter")
    .transient()
    .property("tint", &KvColorMatrixFilter::tint, &KvColorMatrixFilter::setTint)
    .everyWrite()
    .property("inverted", &KvColorMatrixFilter::inverted, &KvColorMatrixFilter::setInverted)
    .everyWrite()
    .property("brightness", &KvColorMatrixFilter::brightness, &KvColorMatrixFilter::setBrightness)
    .everyWrite()
    .property("contrast", &KvColorMatrixFilter::contrast, &KvColorMatrixFilter::setContrast)
    .everyWrite()
    .property("saturation", &KvColorMatrixFilter::saturation, &KvColorMatrixFilter::setSaturation)
    .everyWrite()
    .property("hue", &KvColorMatrixFilter::hue, &KvColorMatrixFilter::setHue)
    .everyWrite()
    .event("colorMatrixFilterChanged");

void KvColorMatrixFilter::rebuild() {
  // Starts from a fresh matrix so that repeated writes do not pile up. The order of the steps
  // belongs to the result, as colour matrices do not commute in general.
  ColorMatrix matrix;
  matrix.tint(tint_);
  if (inverted_) matrix.invert();
  matrix.brightness(brightness_).contrast(contrast_).saturation(saturation_).hue(hue_);
  // The member can be set to null from outside. An existing filter is kept and only given new
  // contents.
  if (!filter_) setFilter(make<ColorMatrixFilter>());
  filter_->setMatrix(make<ColorMatrixFilter>(matrix)->matrix());
  dispatch("colorMatrixFilterChanged"_n);
}

}  // namespace sarvik
