/*
 * Blur, Glow and Dissolve give their target a look that builds a fresh filter at each step of the
 * way. FilterLook swaps that filter for the one it put on before, and its destructor takes the
 * last one off. The makers hold the effect by a bare pointer and read its members at each step, so
 * the effect must be alive whenever its look is shown.
 */
#include "toolkit/effects/filter_effects.h"

#include <QPainter>

#include "core/class_info.h"
#include "toolkit/filters/blur_filter.h"
#include "toolkit/filters/glow_filter.h"

namespace sarvik {

KV_REGISTER(Blur, Effect, "");
KV_REGISTER(Glow, Effect, "").element("mx", "Glow");
KV_REGISTER(Dissolve, Effect, "");

namespace {

// One filter behind the target's own, which may change meanwhile.
class FilterLook : public Effect::Look {
 public:
  using Maker = std::function<Ref<Filter>(double way)>;
  FilterLook(Node& target, Maker maker) : target_(&target), maker_(std::move(maker)) {}
  ~FilterLook() override { wear(nullptr); }
  void show(double way) override { wear(maker_(way)); }

 private:
  void wear(const Ref<Filter>& filter) {
    if (!target_) return;
    std::vector<Ref<Filter>> filters = target_->filters();
    // Only the filter worn before is taken out and the new one goes to the end, so filters that
    // the target was given meanwhile stay.
    std::erase(filters, std::exchange(worn_, filter));
    if (filter) filters.push_back(filter);
    target_->setFilters(std::move(filters));
  }

  WeakRef<Node> target_;
  Maker maker_;
  Ref<Filter> worn_;
};

class Veil : public Filter {
 public:
  explicit Veil(const QColor& color) : color_(color) {}
  void apply(QImage& image, double) const override {
    QPainter painter(&image);
    // SourceAtop keeps the alpha of the image, so the colour covers what the target has drawn and
    // its transparent parts stay transparent.
    painter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
    painter.fillRect(image.rect(), color_);
  }

 private:
  QColor color_;
};

// An easing that overshoots takes the way past 1: from 12 to 0 at 1.1 would be -1.2, and is held
// at 0.
double amountAt(double from, double to, double way) {
  return std::max(0.0, std::lerp(from, to, way));
}

}  // namespace

std::unique_ptr<Effect::Look> Blur::lookOf(Node& target, Trigger trigger) const {
  constexpr double blurred = 12;
  // Hiding goes from 0 to 12, anything else from 12 to 0; a value set on the effect replaces its
  // end of the way.
  const double from = trigger == Trigger::Hide ? 0 : blurred, to = blurred - from;
  return std::make_unique<FilterLook>(target, [this, from, to](double way) {
    auto filter = make<BlurFilter>();
    filter->setBlurX(amountAt(given(blurXFrom(), from), given(blurXTo(), to), way));
    filter->setBlurY(amountAt(given(blurYFrom(), from), given(blurYTo(), to), way));
    return filter;
  });
}

std::unique_ptr<Effect::Look> Glow::lookOf(Node& target, Trigger) const {
  return std::make_unique<FilterLook>(target, [this](double way) {
    auto filter = make<GlowFilter>();
    filter->setColor(color());
    filter->setAlpha(std::min(1.0, amountAt(alphaFrom(), alphaTo(), way)));
    filter->setBlurX(amountAt(blurXFrom(), blurXTo(), way));
    filter->setBlurY(amountAt(blurYFrom(), blurYTo(), way));
    filter->setStrength(strength());
    filter->setInner(inner());
    filter->setKnockout(knockout());
    return filter;
  });
}

std::unique_ptr<Effect::Look> Dissolve::lookOf(Node& target, Trigger trigger) const {
  const double from = trigger == Trigger::Hide ? 1 : 0;
  return std::make_unique<FilterLook>(target, [this, from](double way) {
    // The veil is as opaque as the target is unseen: with 0.25 of the target seen, its alpha is
    // 0.75.
    return make<Veil>(
        toColor(color(), 1 - amountAt(given(alphaFrom(), from), given(alphaTo(), 1 - from), way)));
  });
}

}  // namespace sarvik
