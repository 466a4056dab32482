/*
 * Assembles the round black and white dials from a drawn face, a cap, a dial scale and a track,
 * and registers them. The Kv types add element names and takesNeedles, and build nothing
 * themselves.
 */
#include "gauges/dials/shiny_gauges.h"

#include "gauges/needles/multiple_gauge_binder.h"
#include "toolkit/gauges/circular/dial_artwork.h"
#include "toolkit/gauges/circular/numeric_circular_gauge.h"

namespace sarvik {

KV_REGISTER(MultipleBlackShinyGauge, SkinnedGauge, "com.tolvane.sarvik.components.gauges.multiple");
// Replaces the light 0xEFEFEF that SkinnedGauge registers for "color", which would hardly show on
// a white face.
KV_REGISTER(MultipleWhiteShinyGauge, SkinnedGauge, "com.tolvane.sarvik.components.gauges.multiple")
    .inheritedStyle("color", StyleType::Color, 0x24303Cu);

KV_REGISTER(KvBlackCircularGauge, MultipleBlackShinyGauge, "com.tolvane.sarvik.components.gauges")
    .element("components", "KvMultipleBlackCircularGauge")
    .element("components", "KvBlackCircularGauge")
    .include(takesNeedles);
KV_REGISTER(KvWhiteCircularGauge, MultipleWhiteShinyGauge, "com.tolvane.sarvik.components.gauges")
    .element("components", "KvWhiteCircularGauge")
    .include(takesNeedles);

MultipleBlackShinyGauge::MultipleBlackShinyGauge() {
  setSkin(make<PictureElement>(drawBlackFace), make<PictureElement>(drawDarkCap, roundCapRadius),
          makeDialScale());
  // The track takes the place of the plain one that MultipleCircularGauge's constructor made.
  setTrack(ownPart(makeDialTrack()));
}

MultipleWhiteShinyGauge::MultipleWhiteShinyGauge() {
  setSkin(make<PictureElement>(drawWhiteFace), make<PictureElement>(drawLightCap, roundCapRadius),
          makeDialScale());
  setTrack(ownPart(makeDialTrack()));
}

}  // namespace sarvik
