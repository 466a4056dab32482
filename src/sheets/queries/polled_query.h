#pragma once

#include "core/object.h"

namespace sarvik {

// A query that asks again on a shared timer while it has somebody to fill, and at once when "update" is set.
class PolledQuery : public Object {
 protected:
  explicit PolledQuery(uint32_t seconds) : period_(seconds) {}
  ~PolledQuery() override;

  uint32_t period() const { return period_; }  // seconds; 0: never by itself
  void setPeriod(uint32_t seconds, Name property);
  void setHasTaker(bool hasTaker);
  bool isUpdating() const { return isUpdating_; }
  void setUpdating(bool now);  // also sends "update"; false again on the next frame

 private:
  virtual bool pollAgain() = 0;  // true ends the polling
  void joinTimer();
  void leaveTimer();

  uint32_t period_;
  bool hasTaker_ = false;
  bool isUpdating_ = false;
};

}  // namespace sarvik
