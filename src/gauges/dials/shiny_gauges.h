/*
 * Declares the two faces and a registered type on top of each; the differences lie in the
 * constructors and the registrations, so nothing here overrides behaviour.
 */
#pragma once

#include "gauges/dials/skinned_gauge.h"

namespace sarvik {

// The round dials in a bezel.

class MultipleBlackShinyGauge : public SkinnedGauge {
  KV_OBJECT(MultipleBlackShinyGauge)
 public:
  MultipleBlackShinyGauge();
};

class MultipleWhiteShinyGauge : public SkinnedGauge {
  KV_OBJECT(MultipleWhiteShinyGauge)
 public:
  MultipleWhiteShinyGauge();
};

class KvBlackCircularGauge : public MultipleBlackShinyGauge {
  KV_OBJECT(KvBlackCircularGauge)
};

class KvWhiteCircularGauge : public MultipleWhiteShinyGauge {
  KV_OBJECT(KvWhiteCircularGauge)
};

}  // namespace sarvik
