#include "toolkit/gauges/value_renderer.h"

#include "core/class_info.h"
#include "toolkit/effects/tween.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(ValueRenderer, GaugeElement, "")
    .abstract()
    .property("value", &ValueRenderer::value, &ValueRenderer::setValue)
    .bindingOnly()
    .property("toolTip", &ValueRenderer::toolTip, &ValueRenderer::setToolTip)
    .transient()
    .style("animationDuration", StyleType::Number, 500)
    .style("fill", StyleType::Object)
    .style("stroke", StyleType::Object);

double ValueRenderer::shownFraction() const {
  const GaugeScale* scale = this->scale();
  if (!scale) return 0;
  const double target = value_.isNone() ? 0 : scale->fractionOf(value_.toNumber());
  return isMoving() ? std::lerp(startFraction_, target, progress_) : target;
}

void ValueRenderer::setValue(const Value& value) {
  if (same(value_, value)) return;
  const bool glides = isOnView(*this) && !value_.isNone() && !value.isNone();
  const double from = shownFraction();
  assign(value_, value.isObject() ? Value(value.toNumber()) : value, "value"_n, [&] {
    if (isMoving()) Tween::cancel(this);
    progress_ = 1;
    invalidateDisplay();
    if (!glides || from == shownFraction()) return;
    constexpr double longest = 60'000;
    startFraction_ = from;
    progress_ = 0;
    const auto advance = [this](double progress) {
      progress_ = progress;
      invalidateDisplay();
    };
    Tween::start(this, std::min(number("animationDuration"_n), longest),
                 {{.member = "value"_n, .to = 1, .read = [] { return 0.0; }, .write = advance}},
                 {.easing = easing(QStringLiteral("Quintic.easeInOut"))});
  });
}

}  // namespace sarvik
