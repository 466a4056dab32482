#pragma once

#include <QHash>

#include "core/clock.h"
#include "core/xml_view.h"
#include "platform/http.h"

namespace sarvik {

// Calls to a station on one of its channels. Those of a tenth of a second go out in one request, and the next
// request waits for the end of that one. Answers carry the identifiers of their calls and come in any order.
//
// Some channels answer long work with a later request. They are asked for it once a second.
class StationCalls {
 public:
  using Reply = std::function<void(const XmlView& answer)>;  // none: failed
  using Pack = std::function<HttpRequest(const QByteArray& calls)>;

  StationCalls(Object& owner, Pack pack) : owner_(owner), pack_(std::move(pack)) {}
  StationCalls(const StationCalls&) = delete;

  // A question whose request fails has failed, and may be asked again. Nobody can tell whether the station
  // has carried out the change of such a request: people hear of it, and the call may still be answered.
  // Nothing is sent twice.
  void add(const QString& uid, const QByteArray& markup, Reply reply, const QString& change = {});

  bool answersLater = false;

 private:
  struct Call {
    Reply reply;
    QString change;  // as people read it; null for a question
    double madeAt;
    bool isDoubtful = false;
    void notice();  // people hear of a doubtful change once
  };
  using Calls = QHash<QString, Call>;

  void plan();
  void send();
  void take(const HttpResponse& response);
  void answer(const XmlView& answer);
  void doubt();
  void dropExpired();
  void fail(const std::function<bool(const Call&)>& isOver);

  Object& owner_;
  const Pack pack_;
  QByteArray waiting_;  // markup of the calls that the next request takes along
  Calls made_;          // and these are theirs
  Calls sent_;
  bool isUnderWay_ = false;
  PendingCall next_;
  PendingCall expiry_;
};

}  // namespace sarvik
