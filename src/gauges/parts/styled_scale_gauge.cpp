/*
 * Keeps eight text styles for the scale of a gauge and hands them to its scale renderer under
 * their plain names. Once the children exist, startScaleStyles() fills them from the gauge's own
 * text styles, unless there is a scale color, and mirrorScaleStyles() passes them on. Until then
 * isCreated_ holds this work back. Later changes arrive through styleChanged().
 */
#include "gauges/parts/styled_scale_gauge.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(StyledScaleGauge, Gauge, "com.tolvane.sarvik.components.gauges")
    .abstract()
    .style("scaleColor", StyleType::Color)
    .inheritedStyle("scaleFontFamily", StyleType::Text)
    .inheritedStyle("scaleFontSize", StyleType::Number)
    .inheritedStyle("scaleFontStyle", StyleType::Text)
    .inheritedStyle("scaleFontWeight", StyleType::Text)
    .inheritedStyle("scaleLetterSpacing", StyleType::Number)
    .inheritedStyle("scaleTextAlign", StyleType::Text)
    .inheritedStyle("scaleTextDecoration", StyleType::Text);

static std::array<std::pair<Name, Name>, 8> plainAndScaleStyles() {
  return {{{"color"_n, "scaleColor"_n},
           {"fontFamily"_n, "scaleFontFamily"_n},
           {"fontSize"_n, "scaleFontSize"_n},
           {"fontStyle"_n, "scaleFontStyle"_n},
           {"fontWeight"_n, "scaleFontWeight"_n},
           {"letterSpacing"_n, "scaleLetterSpacing"_n},
           {"textAlign"_n, "scaleTextAlign"_n},
           {"textDecoration"_n, "scaleTextDecoration"_n}}};
}

void StyledScaleGauge::setScaleRenderer(const Ref<ScaleRenderer>& renderer) {
  Gauge::setScaleRenderer(renderer);
  // Before creation the renderer is only stored, and createChildren() does the rest. A renderer
  // set later gets its styles here.
  if (isCreated_) startScaleStyles();
}

void StyledScaleGauge::createChildren() {
  Gauge::createChildren();
  isCreated_ = true;
  startScaleStyles();
}

// A copy is saved only where it replaces what the document said.
void StyledScaleGauge::startScaleStyles() {
  if (!hasScaleColor())
    for (const auto& [plain, ofScale] : plainAndScaleStyles()) {
      // Gauge::setStyle is called directly because the override would run keepScaleStyles() and
      // save the other copies too.
      if (styles().given(ofScale))
        Gauge::setStyle(ofScale, getStyle(plain));
      else
        setDefaultStyle(ofScale, getStyle(plain));
    }
  mirrorScaleStyles();
}

// Without a "scaleColor" a saved gauge would open with new copies, in place of what the user saw.
void StyledScaleGauge::keepScaleStyles() {
  for (const auto& [plain, ofScale] : plainAndScaleStyles())
    if (const Value copy = getStyle(ofScale); !styles().given(ofScale) && !copy.isUndefined())
      Gauge::setStyle(ofScale, copy);
}

void StyledScaleGauge::setStyle(Name name, const Value& value) {
  const auto isOneOfThem = [name](const auto& pair) { return name == pair.first || name == pair.second; };
  // Runs before the write, while the copies still hold what is on show. Writing "fontSize" alone
  // thus stores each scale style that has a value and was not given yet.
  if (isCreated_ && std::ranges::any_of(plainAndScaleStyles(), isOneOfThem)) keepScaleStyles();
  Gauge::setStyle(name, value);
}

void StyledScaleGauge::mirrorScaleStyles() {
  const Ref<ScaleRenderer> renderer = scaleRenderer();
  if (!renderer) return;
  const auto hand = [&](Name name, const Value& value) {
    // An undefined style is skipped, so that the renderer keeps its own.
    if (!value.isUndefined()) renderer->setStyle(name, value);
  };
  for (const auto& [plain, ofScale] : plainAndScaleStyles()) hand(plain, getStyle(ofScale));
  // GaugeLabelRenderer draws in "kvcolor", not in "color", so the scale color goes out under both
  // names.
  hand("kvcolor"_n, getStyle("scaleColor"_n));
}

void StyledScaleGauge::styleChanged(Name name) {
  Gauge::styleChanged(name);
  if (isCreated_ && (!name || name.text().startsWith(u"scale"))) mirrorScaleStyles();
}

}  // namespace sarvik
