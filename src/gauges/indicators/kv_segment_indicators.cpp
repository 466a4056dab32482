/*
 * Keeps a segment indicator scaled to the room inside its parent. Changes of content, of styles,
 * of the parent and of its size lead to onResize, which gathers them into one delayed
 * recalcCharSize; the styles for the characters and the fit switch call that method directly. It
 * works out a single factor and sets it as scaleX and scaleY. The inspector's rules treat an empty
 * character height as "fitted".
 */
#include "gauges/indicators/kv_segment_indicators.h"

#include "gauges/parts/gauge_features.h"
#include "inspector/processor/property_rules.h"

namespace sarvik {

namespace {

template <class Fitting>
constexpr auto addFittingMembers = [](auto& builder) {
  // While fitted, the scales are computed and so are not stored.
  const auto whileFitted = storedUnless<Fitting>(&Fitting::fitToFullSize);
  builder.include(takesOneText)
      .property("fitToFullSize", &Fitting::fitToFullSize, &Fitting::setFitToFullSize)
      .property("scaleX", &Fitting::scaleX, &Fitting::setScaleX)
      .with(whileFitted)
      .property("scaleY", &Fitting::scaleY, &Fitting::setScaleY)
      .with(whileFitted);
};

// The inspector's line for the height of characters is empty while they are fitted.
const auto charHeightCommit = commitRule<Component>(CommitStep::IndicatorCharHeight, {"indicatorCharHeight"},
                                                    [](Component& indicator, const Edit& edit) {
                                                      // Switching the fit comes first: turning it off puts
                                                      // both scales back to 1, and the height typed in
                                                      // then counts unscaled.
                                                      indicator.set("fitToFullSize"_n, edit.value.isNone());
                                                      if (!edit.value.isNone())
                                                        indicator.setStyle("charHeight"_n, edit.value);
                                                    });
const auto charHeightRead = readRule<Component>(
    ReadStep::IndicatorCharHeight, {"indicatorCharHeight"}, [](Component& indicator, const Edit&) {
      return indicator.get("fitToFullSize"_n).toBoolean() ? Value(nullptr)
                                                          : indicator.getStyle("charHeight"_n);
    });

}  // namespace

KV_REGISTER(KvAlphaNumericIndicator14, AlphaNumericIndicator14, "com.tolvane.sarvik.components.gauges")
    .element("components", "KvAlphaNumericIndicator14")
    .include(addFittingMembers<KvAlphaNumericIndicator14>);

KV_REGISTER(KvAlphaNumericIndicator35, AlphaNumericIndicator35, "com.tolvane.sarvik.components.gauges")
    .element("components", "KvAlphaNumericIndicator35")
    .include(addFittingMembers<KvAlphaNumericIndicator35>);

template <class Indicator>
void FittingIndicator<Indicator>::setFitToFullSize(bool fit) {
  // The scales left by the last fit would otherwise stay, as recalcCharSize does nothing once the
  // fit is off.
  if (!fit) {
    this->setScaleX(1);
    this->setScaleY(1);
  }
  this->assign(fitToFullSize_, fit, "fitToFullSize"_n);
  recalcCharSize();
}

template <class Indicator>
void FittingIndicator<Indicator>::contentChanged() {
  Indicator::contentChanged();
  onResize();
}

template <class Indicator>
void FittingIndicator<Indicator>::styleChanged(Name name) {
  Indicator::styleChanged(name);
  if (name == "charGap"_n || name == "charHeight"_n)
    recalcCharSize();
  else
    onResize();
}

template <class Indicator>
void FittingIndicator<Indicator>::parentChanged(Component* parent) {
  Indicator::parentChanged(parent);
  const Listener listener(this, &FittingIndicator::onResize);
  // Without this a former parent would go on triggering refits.
  if (followedParent_) followedParent_->removeEventListener("resize"_n, listener);
  followedParent_ = parent;
  if (parent) parent->addEventListener("resize"_n, listener);
  onResize();
}

template <class Indicator>
void FittingIndicator<Indicator>::onResize() {
  // A call already waiting will see the newest sizes, so a burst of events costs one refit.
  if (this->parent() && !refit_.isPending()) refit_ = after(1, this, [this] { recalcCharSize(); });
}

template <class Indicator>
void FittingIndicator<Indicator>::recalcCharSize() {
  const Component* parent = this->parent();
  if (!fitToFullSize_ || !parent) return;
  const QSizeF natural = this->naturalSize();
  const QSizeF room =
      parent->ownSize() - QSizeF(parent->number("paddingLeft"_n) + parent->number("paddingRight"_n),
                                 parent->number("paddingTop"_n) + parent->number("paddingBottom"_n));
  if (room.isEmpty() || natural.isEmpty()) return;
  // A side of the parent that follows from the indicator sets no limit: the two would shrink each other away.
  constexpr double free = std::numeric_limits<double>::infinity();
  // A width follows when none was given explicitly and the actual one equals the measured one.
  const bool widthFollows = std::isnan(parent->explicitWidth()) && parent->width() == parent->measuredWidth();
  const bool heightFollows =
      std::isnan(parent->explicitHeight()) && parent->height() == parent->measuredHeight();
  // A natural size of 100 x 20 in a room of 200 x 60 gives min(2, 3) = 2, times 0.95 = 1.9. Taking
  // the smaller ratio for both sides keeps the proportions, and the factor 0.95 leaves a little
  // room at the edges.
  const double scale = 0.95 * std::min(widthFollows ? free : room.width() / natural.width(),
                                       heightFollows ? free : room.height() / natural.height());
  // With both sides following, the factor is infinite and the present scale stays.
  if (!std::isfinite(scale)) return;
  this->setScaleX(scale);
  this->setScaleY(scale);
}

// The template's methods are defined only in this file, so each base in use needs its
// instantiation here.
template class FittingIndicator<AlphaNumericIndicator14>;
template class FittingIndicator<AlphaNumericIndicator35>;

}  // namespace sarvik
