#pragma once

#include <memory>
#include <optional>

#include "core/clock.h"

namespace sarvik {

// Whether a host still answers. While it does not, a notice says so, and since when. All connectors of a host
// share one watch; the notice goes with the last of them.
class ConnectionWatch {
 public:
  static std::shared_ptr<ConnectionWatch> of(const QString& host);
  explicit ConnectionWatch(const QString& host) : host_(host) {}
  ConnectionWatch(const ConnectionWatch&) = delete;
  ~ConnectionWatch();

  bool isLost() const { return isLost_; }
  // To something that takes no time: half a minute of silence is a loss, and after a rest five seconds, since
  // what is shown is old by then.
  void expectAnswer();
  void noteFailure();  // a loss when the poll before has failed too, or when the last answer is that old
  void noteRefusal();  // of the login, for good: waiting does not help
  void reset();        // the host has answered, or nobody cares any more
  static void resetAll();

 private:
  void beginDoubt();
  void setLost(bool lost);
  static void updateNotice();

  const QString host_;
  PendingCall silence_;
  std::optional<double> doubtSince_;  // wall time
  std::optional<double> firstFailureAt_, lastAnswerAt_;
  bool isLost_ = false;
  bool isRefused_ = false;
};

}  // namespace sarvik
