#pragma once

#include <QSet>

#include "live/contracts/backoff.h"
#include "platform/http.h"

namespace sarvik {

// One question can make a host fail the whole request in which it travels, or never answer it. Such a request
// is sent again in halves until the question is found. From then on it travels alone, until it is answered.
class Troublemakers {
 public:
  bool isEmpty() const { return known_.isEmpty(); }
  bool contains(const QByteArray& question) const { return known_.contains(question); }

  // Whether to send the questions of a failed request in halves. A host that fails everything is soon left in
  // peace.
  bool mayHalve(size_t questions, bool isHalf, const HttpResponse& response);
  void noteAnsweredHalf();
  void noteFailedAlone(const QByteArray& question);
  void noteAnsweredAlone(const QByteArray& question) { known_.remove(question); }

 private:
  QSet<QByteArray> known_;
  QSet<QByteArray> suspects_;  // until something else is answered: the host may fail whatever it is asked
  Backoff searches_;
  int halvingsLeft_ = 0;
  bool isHostWell_ = false;
};

}  // namespace sarvik
