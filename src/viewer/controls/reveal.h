#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// How far a part of its owner is out: 0 is hidden, 1 wholly shown. A slide may turn round on its way, and
// asks for no frame once it has arrived.
class Reveal {
 public:
  static constexpr double usualDuration = 180;
  static constexpr const char* usualEasing = "Cubic.easeOut";

  Reveal(Object& owner, std::function<void(double share)> show) : owner_(owner), show_(std::move(show)) {}

  void jumpTo(bool shown);
  void slideTo(bool shown, double milliseconds = usualDuration, const QString& easingName = usualEasing);

 private:
  void setShare(double share);

  Object& owner_;
  std::function<void(double)> show_;
  double share_ = 0;
};

}  // namespace sarvik
