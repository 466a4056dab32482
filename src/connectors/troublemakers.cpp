#include "connectors/troublemakers.h"

#include "connectors/session_signs.h"

namespace sarvik {

bool Troublemakers::mayHalve(size_t questions, bool isHalf, const HttpResponse& response) {
  constexpr int mostHalvings = 30, mostKnown = 1000;
  const bool isReadable = response.isSuccess() && !response.body.isEmpty() && !isPageForPeople(response) &&
                          !hasErrorRoot(response);
  const bool isAboutQuestions =
      isReadable || response.status >= 500 || response.end == HttpResponse::End::TimedOut;
  if (questions < 2 || !isAboutQuestions) return false;
  if (!isHalf) {
    if (!searches_.isDue()) return false;
    searches_.noteAttempt();
    halvingsLeft_ = mostHalvings;
    isHostWell_ = false;
    suspects_.clear();
    if (known_.size() > mostKnown) known_.clear();
  }
  return halvingsLeft_-- > 0;
}

void Troublemakers::noteAnsweredHalf() {
  isHostWell_ = true;
  known_ += std::exchange(suspects_, {});
}

void Troublemakers::noteFailedAlone(const QByteArray& question) {
  (isHostWell_ ? known_ : suspects_).insert(question);
}

}  // namespace sarvik
