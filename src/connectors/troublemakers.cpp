#include "connectors/troublemakers.h"

#include "connectors/session_signs.h"

namespace sarvik {

// Of requests in one search: as long as the host has answered none, and once it has.
constexpr int firstHalvings = 30, mostHalvings = 300;

bool Troublemakers::mayHalve(size_t questions, bool isHalf, const HttpResponse& response) {
  constexpr int mostKnown = 1000;
  const bool isReadable = response.isSuccess() && !response.body.isEmpty() && !isPageForPeople(response) &&
                          !hasErrorRoot(response);
  const bool isAboutQuestions =
      isReadable || response.status >= 500 || response.end == HttpResponse::End::TimedOut;
  if (questions < 2 || !isAboutQuestions) return false;
  if (!isHalf) {
    if (!searches_.isDue()) return false;
    searches_.noteAttempt();
    halvingsLeft_ = firstHalvings;
    isHostWell_ = false;
    suspects_.clear();
    if (known_.size() > mostKnown) known_.clear();
  }
  return halvingsLeft_-- > 0;
}

void Troublemakers::noteAnsweredHalf() {
  if (!std::exchange(isHostWell_, true)) halvingsLeft_ += mostHalvings;
  known_ += std::exchange(suspects_, {});
}

void Troublemakers::noteFailedAlone(const QByteArray& question) {
  (isHostWell_ ? known_ : suspects_).insert(question);
}

}  // namespace sarvik
