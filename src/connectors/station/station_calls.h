#pragma once

#include <QHash>

#include "connectors/session_renewal.h"
#include "connectors/troublemakers.h"
#include "core/clock.h"
#include "core/xml_view.h"
#include "platform/http.h"

namespace sarvik {

// Calls to a station on one of its channels. Those of a tenth of a second go out in one request, and the next
// request waits for the end of that one, ten seconds at most. Answers carry the identifiers of their calls
// and come in any order.
//
// Changes wait for no other request and have one of their own. Questions that must travel alone do so one
// after the other, and hold up nothing else.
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
  // No change is sent twice.
  void add(const QString& uid, const QByteArray& markup, Reply reply, const QString& change = {},
           const QString& subject = {});
  void addAlone(const QString& uid, const QByteArray& markup, Reply reply);

  bool answersLater = false;
  // The station seems not to know the session any more. With a new one the questions are asked once more.
  std::function<void(SessionRenewal::Renewed then)> renewSession;
  std::function<bool()> isOverdue = [] { return false; };  // with answers that take no time
  std::function<void(bool isAnswered)> onOutcome;          // of requests that tell how the station is doing

 private:
  struct Call {
    // Apart: a part of its request asks for it. Owed: its request has ended.
    enum class State : uint8_t { Waiting, UnderWay, Apart, Owed };

    QByteArray markup;
    Reply reply;
    QString change;  // as people read it; null for a question
    QString subject;
    double madeAt;
    State state = State::Waiting;
    bool isDoubtful = false;
    // Apart from its identifier.
    QByteArray words(const QString& uid) const { return QByteArray(markup).replace(uid.toLatin1(), ""); }
    void notice();  // people hear of a doubtful change once
  };
  using Request = std::shared_ptr<WeakRef<HttpCall>>;
  struct Lane {
    QStringList waiting;  // identifiers
    Request underWay;     // the one whose end the next waits for
    PendingCall next;
  };
  struct Late {  // its quick questions are asked apart
    QStringList uids;
    Request request;
  };

  using Questions = QList<QStringList>;  // each by the identifiers of those who ask it

  void enqueue(Lane& lane, const QString& uid, Call call);
  void plan();
  void send(Lane& lane);
  void send(Lane& lane, const QStringList& uids, bool isPart);  // of a request that has failed, or takes long
  bool seemsEnded(const HttpRequest& request, const HttpResponse& response) const;
  void renewAndRepeat(const HttpRequest& request, const HttpResponse& response, const HttpClient::Done& done);
  QStringList openOf(const QStringList& uids, bool isPart) const;
  void askQuickOnesApart(const QStringList& uids, const Request& sent);
  void dropLate();
  bool isOwing() const;
  Questions byWords(const QStringList& uids) const;
  bool divide(const QStringList& uids, const QStringList& open, bool isPart);
  void take(Lane& lane, const QStringList& uids, bool isPart, const HttpResponse& response);
  void noteTrouble(const Lane& lane, const QStringList& uids, bool isPart, bool isTaken);
  void answer(const XmlView& answer);
  void fail(const QStringList& uids);
  void doubt();
  void dropExpired();
  void fail(const std::function<bool(const Call&)>& isOver);

  Object& owner_;
  const Pack pack_;
  QHash<QString, Call> calls_;
  Troublemakers troublemakers_;
  Lane questions_;
  Lane changes_;
  Lane alone_;
  std::vector<Late> late_;
  PendingCall pollBack_;
  PendingCall expiry_;
};

}  // namespace sarvik
