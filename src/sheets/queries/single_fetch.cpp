/*
 * Numbers each request, and begin() and drop() raise the number, so callbacks of an earlier one
 * find a mismatch and do nothing.
 */
#include "sheets/queries/single_fetch.h"

#include "core/frames.h"

namespace sarvik {

void SingleFetch::begin(double timeLimit, std::function<bool()> send) {
  if (isBusy_) return;
  timeLimit_ = timeLimit;
  callLater(&owner_, [this, send = std::move(send), number = ++number_] {
    if (number != number_) return;
    // Cleared when sending and not in begin(), since settings changed in between are still read by
    // `send`.
    isOutdated_ = false;
    limitTime();
    if (!send()) end();
  });
  setBusy(true);
}

void SingleFetch::drop() {
  ++number_;
  loss_.cancel();
  setBusy(false);
}

void SingleFetch::limitTime() {
  loss_.cancel();
  loss_ = after(timeLimit_, &owner_, [this] { end(); });
}

void SingleFetch::end() {
  loss_.cancel();
  // Must come before pollAgain_(), whose begin() would do nothing while busy.
  setBusy(false);
  if (isOutdated_) pollAgain_();
}

void SingleFetch::setBusy(bool busy) {
  if (std::exchange(isBusy_, busy) != busy && busyChanged_) busyChanged_(busy);
}

}  // namespace sarvik
