/*
 * Puts a skin of face, cap and scale on a dial. Subclass constructors hand the parts to setSkin,
 * the first commit settles which scale is used, and style changes tint face and cap.
 */
#include "gauges/dials/skinned_gauge.h"

#include "core/stored_unless.h"
#include "gauges/parts/gauge_label_renderer.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/member_features.h"

namespace sarvik {

KV_REGISTER(SkinnedGauge, MultipleNumericCircularGauge, "com.tolvane.sarvik.components.gauges.multiple")
    .abstract()
    .member("scaleRenderers")
    .with(storedUnless<SkinnedGauge>([](const SkinnedGauge& it) {
      // A scale list that the dial made itself is not stored; setSkin makes it again.
      return it.isOwnPart(it.scaleRenderers());
    }))
    .property("cap", &SkinnedGauge::cap)
    .feature(MxExcludeProperty{{"scaleRenderer"}})
    .inheritedStyle("color", StyleType::Color, 0xEFEFEFu)
    .inheritedStyle("skinColor", StyleType::Color);

void SkinnedGauge::setSkin(const Ref<PictureElement>& face, const Ref<PictureElement>& cap,
                           const Ref<ScaleRenderer>& scale) {
  face_ = face;
  cap_ = cap;
  // The cap lies over the needles and would otherwise take their mouse events.
  cap->setMouseEnabled(false);
  setBackgroundElements(ownList({face}));
  setForegroundElements(ownList({cap}));
  scaleRenderers_ = ownList({ownPart(scale)});
  setScaleRenderer(scale);
}

void SkinnedGauge::init() {
  const Ref<ScaleRenderer> scale = itemAt(scaleRenderers_, 0).as<ScaleRenderer>();
  if (scale && scale != scaleRenderer()) setScaleRenderer(scale);
  if (scaleRenderer()) scaleRenderer()->setLabelRenderer(GaugeLabelRenderer::plainFactory());
  applyFontScales();
}

void SkinnedGauge::commitProperties() {
  // Waits for the first commit, so that a list set after construction can still replace the one
  // from setSkin.
  if (!std::exchange(isInitialized_, true)) init();
  MultipleNumericCircularGauge::commitProperties();
}

void SkinnedGauge::styleChanged(Name name) {
  MultipleNumericCircularGauge::styleChanged(name);
  // An empty name stands for every style. Until setSkin has run there is nothing to tint.
  if (!face_ || (name && name != "skinColor"_n)) return;
  tintBySkinColor(*face_, *this);
  tintBySkinColor(*cap_, *this);
}

}  // namespace sarvik
