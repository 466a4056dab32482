/*
 * Turns effect names and settings into the two data effect styles of a series. Setters only record
 * the choice and mark the effects stale; the next commit pass lets each ChosenEffect make its
 * effect and then sets or clears the style. Several writes before a pass thus lead to one
 * installation. A subclass can hold the styles back through playsEffects(), which is asked only
 * during that pass.
 */
#pragma once

#include "charts/effects/kv_series_effect_properties.h"
#include "core/known_words.h"
#include "runtime/objects/member_features.h"

namespace sarvik {

// Gives a series show and hide effects that are chosen by name, and installs them in the commit pass.
template <class Base>
class WithDataEffects : public Base {
 public:
  bool enableEffects() const { return enableEffects_; }
  void setEnableEffects(bool enabled) {
    invalidateEffects();
    this->assign(enableEffects_, enabled, "enableEffects"_n);
  }
  const QString& showEffectType() const { return show_.type; }
  void setShowEffectType(const QString& type) { choose(show_, type, "showEffectType"_n); }
  const QString& hideEffectType() const { return hide_.type; }
  void setHideEffectType(const QString& type) { choose(hide_, type, "hideEffectType"_n); }
  KvSeriesEffectProperties* showEffectProperties() const { return show_.properties; }
  void setShowEffectProperties(KvSeriesEffectProperties* properties) {
    this->assign(show_.properties, properties, "showEffectProperties"_n);
  }
  KvSeriesEffectProperties* hideEffectProperties() const { return hide_.properties; }
  void setHideEffectProperties(KvSeriesEffectProperties* properties) {
    this->assign(hide_.properties, properties, "hideEffectProperties"_n);
  }

  template <class Builder>
  static void registerEffects(Builder& builder) {
    using Self = WithDataEffects;
    // Both type properties accept the same four names.
    for (const Name type : {"showEffectType"_n, "hideEffectType"_n})
      builder.feature(knownWords(
          type, KvSeriesEffectProperties::NONE_EFFECT, KvSeriesEffectProperties::SERIES_INTERPOLATE_EFFECT,
          KvSeriesEffectProperties::SERIES_SLIDE_EFFECT, KvSeriesEffectProperties::SERIES_ZOOM_EFFECT));
    // The two styles are not serialized, because install() derives them from the properties
    // registered here.
    builder.property("enableEffects", &Self::enableEffects, &Self::setEnableEffects)
        .property("showEffectType", &Self::showEffectType, &Self::setShowEffectType)
        .property("hideEffectType", &Self::hideEffectType, &Self::setHideEffectType)
        .property("showEffectProperties", &Self::showEffectProperties, &Self::setShowEffectProperties)
        .property("hideEffectProperties", &Self::hideEffectProperties, &Self::setHideEffectProperties)
        .feature(describeMember("showDataEffect", Serializable{false}))
        .feature(describeMember("hideDataEffect", Serializable{false}));
  }

 protected:
  // For constructors.
  void interpolateByDefault() {
    // The fields are set directly, without the setters. `wasWritten` stays false, yet update()
    // makes the effect, since a missing one counts as due. The hide effect remains `none`.
    enableEffects_ = true;
    show_.type = KvSeriesEffectProperties::SERIES_INTERPOLATE_EFFECT;
  }
  // Both steps are needed: the flag tells commitProperties() that there is work, and
  // invalidateProperties() asks for the pass.
  void invalidateEffects() {
    effectsAreStale_ = true;
    this->invalidateProperties();
  }
  // The answer is not watched, so a subclass whose answer changes has to call invalidateEffects().
  virtual bool playsEffects() const { return true; }

  void commitProperties() override {
    Base::commitProperties();
    // The flag is lowered before the installation, so an invalidation raised during it is kept for
    // another pass.
    if (!std::exchange(effectsAreStale_, false)) return;
    install(show_, "showDataEffect"_n);
    install(hide_, "hideDataEffect"_n);
  }

 private:
  void choose(ChosenEffect& side, const QString& type, Name property) {
    // Set even if the name is the same as before, so that writing it again yields a fresh effect.
    side.wasWritten = true;
    invalidateEffects();
    this->assign(side.type, type, property);
  }
  void install(ChosenEffect& side, Name style) {
    // Runs even while effects are disabled, so `wasWritten` is used up and the effect is ready
    // once they are enabled. If they are enabled but playsEffects() is false, the style is left as
    // it stands.
    side.update();
    if (!enableEffects_)
      this->clearStyle(style);
    else if (playsEffects())
      this->setStyle(style, side.effect);
  }

  ChosenEffect show_, hide_;
  bool enableEffects_ = false;
  bool effectsAreStale_ = false;
};

}  // namespace sarvik
