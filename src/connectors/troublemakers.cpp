/*
 * Searches for the question that makes a whole request fail. mayDivide opens a search or counts
 * one more division, the parts wait their turn in waiting_, and noteEnd makes room for the next.
 * Until something is answered, failed questions are mere suspects.
 */
#include "connectors/troublemakers.h"

#include "connectors/session_signs.h"

namespace sarvik {

// Of requests in one search: as long as the host has answered none, and once it has.
constexpr int firstDivisions = 21, mostDivisions = 300;

bool Troublemakers::isAboutQuestions(const HttpResponse& failure) {
  const bool isReadable =
      failure.isSuccess() && !failure.body.isEmpty() && !isPageForPeople(failure) && !hasErrorRoot(failure);
  return isReadable || failure.status >= 500 || failure.end == HttpResponse::End::TimedOut;
}

bool Troublemakers::mayDivide(size_t questions, bool isPart) {
  constexpr int mostKnown = 1000;
  if (questions < 2) return false;
  // Only a whole request opens a search. Its 21 divisions cover the request, its 4 parts and their
  // 16 parts: 1 + 4 + 16.
  if (!isPart) {
    if (!searches_.isDue()) return false;
    searches_.noteAttempt();
    divisionsLeft_ = firstDivisions;
    isHostWell_ = false;
    suspects_.clear();
    if (known_.size() > mostKnown) known_.clear();
  }
  return divisionsLeft_-- > 0;
}

void Troublemakers::sendNext() {
  constexpr int mostAtOnce = 3;
  while (underWay_ < mostAtOnce && !waiting_.empty()) {
    const auto send = std::move(waiting_.front());
    waiting_.pop_front();
    if (send()) ++underWay_;
  }
}

void Troublemakers::noteEnd(bool isAnswered) {
  --underWay_;
  if (isAnswered) {
    // Only the first answer of a search adds divisions.
    if (!std::exchange(isHostWell_, true)) divisionsLeft_ += mostDivisions;
    searches_.reset();
    known_ += std::exchange(suspects_, {});
  }
  sendNext();
}

void Troublemakers::noteFailedAlone(const QByteArray& question) {
  (isHostWell_ ? known_ : suspects_).insert(question);
}

}  // namespace sarvik
