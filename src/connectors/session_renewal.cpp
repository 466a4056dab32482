#include "connectors/session_renewal.h"

#include "core/error.h"

namespace sarvik {

bool SessionRenewal::join(Renewed then) {
  if (waiting_.empty() && !attempts_.isDue()) {
    then(false);
    return false;
  }
  waiting_.push_back(std::move(then));
  if (waiting_.size() > 1) return false;
  attempts_.noteAttempt();
  return true;
}

void SessionRenewal::end(bool isRenewed) {
  for (const Renewed& then : std::exchange(waiting_, {})) guard(nullptr, [&] { then(isRenewed); });
}

}  // namespace sarvik
