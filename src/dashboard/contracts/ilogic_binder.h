#pragma once

#include "core/object.h"

namespace sarvik {

// Brings values into a widget: a chart's makes series and categories of them.
class ILogicBinder {
 public:
  static const ClassInfo& staticClass();
  virtual ~ILogicBinder() = default;

  using Values = std::vector<Ref<Object>>;
  virtual void updateSeriesDisplayNames(const Values&) {}  // show the names that these values have now
  virtual void resetSeriesDisplayNames(const Values&) {}   // the same, after they lost their assigned names
};

}  // namespace sarvik
