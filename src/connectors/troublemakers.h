#pragma once

#include <QSet>
#include <deque>

#include "live/contracts/backoff.h"
#include "platform/http.h"

namespace sarvik {

// One question can make a host fail the whole request in which it travels, or never answer it. The questions
// of such a request are asked again in parts, and those of a part that fails in smaller ones, until the
// question is found. From then on it travels alone, until it is answered.
class Troublemakers {
 public:
  // With silence. Nobody waits longer for a part, and the quick questions of a request that takes longer are
  // asked in parts while it goes on: what is shown would be out of date before it ends.
  static constexpr double patience = 10'000;
  // With a quick question that travels alone: those behind it may be answered again.
  static constexpr double patienceAlone = 20'000;

  bool isEmpty() const { return known_.isEmpty(); }
  bool contains(const QByteArray& question) const { return known_.contains(question); }

  static bool isAboutQuestions(const HttpResponse& failure);
  // Whether to ask those of a request in parts. A host that answers none is soon left in peace.
  bool mayDivide(size_t questions, bool isPart);

  // Hands the parts to `send`, which returns false for one that nobody needs any more. They take turns, so
  // that the host has room for other requests.
  template <class Questions>
  void divide(const Questions& questions, const std::function<bool(const Questions& part)>& send);
  void noteEnd(bool isAnswered);  // of a part

  void noteFailedAlone(const QByteArray& question);
  void noteAnsweredAlone(const QByteArray& question) { known_.remove(question); }

 private:
  void sendNext();

  QSet<QByteArray> known_;
  QSet<QByteArray> suspects_;  // until something else is answered: the host may fail whatever it is asked
  Backoff searches_;           // that found nothing answered
  int divisionsLeft_ = 0;
  bool isHostWell_ = false;
  std::deque<std::function<bool()>> waiting_;
  int underWay_ = 0;
};

template <class Questions>
void Troublemakers::divide(const Questions& questions,
                           const std::function<bool(const Questions& part)>& send) {
  constexpr int parts = 4;
  const auto size = std::ssize(questions);
  for (int i = 0; i < parts; ++i) {
    const Questions part(questions.begin() + size * i / parts, questions.begin() + size * (i + 1) / parts);
    if (!part.empty()) waiting_.push_back([send, part] { return send(part); });
  }
  sendNext();
}

}  // namespace sarvik
