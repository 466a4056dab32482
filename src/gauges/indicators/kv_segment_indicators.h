/*
 * Adds to two segment indicators the habit of fitting their parent. The template holds the state
 * and the hooks, and the two Kv classes only give it names that can be registered.
 */
#pragma once

#include "gauges/indicators/segment_indicators.h"

namespace sarvik {

// Scales an indicator so that it fills its parent, and keeps doing so.
template <class Indicator>
class FittingIndicator : public Indicator {
 public:
  bool fitToFullSize() const { return fitToFullSize_; }
  void setFitToFullSize(bool fit);

 protected:
  void contentChanged() override;
  void styleChanged(Name name) override;
  void parentChanged(Component* parent) override;

 private:
  void onResize();  // a moment later
  void recalcCharSize();

  // Weak, because the parent may be gone before the listener is taken off it.
  WeakRef<Component> followedParent_;
  // Holds the one delayed refit, so that onResize can tell whether one is waiting.
  PendingCall refit_;
  bool fitToFullSize_ = true;
};

extern template class FittingIndicator<AlphaNumericIndicator14>;
extern template class FittingIndicator<AlphaNumericIndicator35>;

class KvAlphaNumericIndicator14 : public FittingIndicator<AlphaNumericIndicator14> {
  KV_OBJECT(KvAlphaNumericIndicator14)
};

class KvAlphaNumericIndicator35 : public FittingIndicator<AlphaNumericIndicator35> {
  KV_OBJECT(KvAlphaNumericIndicator35)
};

}  // namespace sarvik
