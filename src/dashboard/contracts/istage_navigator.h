#pragma once

#include "core/record.h"

namespace sarvik {

// Shows other dashboards in its own place and remembers the way. What was shown before the first navTo() is
// the first entry of the history; navTo() drops the entries after the present one.
class IStageNavigator {
 public:
  static const ClassInfo& staticClass();
  virtual ~IStageNavigator() = default;

  virtual void navForward() = 0;  // nothing at the end
  virtual void navBack() = 0;     // nothing at the start
  // The parameters are written into the text properties of the dashboard that opens.
  virtual void navTo(const QString& ord, const Ref<Record>& parameters = {}) = 0;
};

}  // namespace sarvik
