#pragma once

namespace sarvik {

// Something that asks its server for news on every tick.
class ISarvikPollable {
 public:
  virtual ~ISarvikPollable() = default;
  virtual bool pollInProgress() const = 0;  // a request of this object is under way
  virtual void poll() = 0;                  // ask now
};

}  // namespace sarvik
