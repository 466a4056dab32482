#pragma once

#include <QHash>

#include "connectors/data_method.h"
#include "connectors/session_renewal.h"
#include "connectors/troublemakers.h"
#include "core/xml_view.h"
#include "platform/http.h"

namespace sarvik {

// The questions of a connector to one of its scripts. Those of a frame go out in one request, and the answers
// are told apart by their places. Questions of the same words share an answer, also while it is on its way.
//
// The commands of a frame have a request of their own; they go out as often as they are given, and never
// twice. Questions that must travel alone do so one after the other, and hold up nothing else.
class DataRequests {
 public:
  using Reply = std::function<void(const XmlView& answer)>;  // none: it failed

  explicit DataRequests(Object& owner) : owner_(owner) {}
  DataRequests(const DataRequests&) = delete;

  // Who asks again before the answer has come hears it once.
  void ask(const DataMethod& method, Reply reply, const Object* asker = nullptr);
  // The reply is given nothing when the host did not take the change; people know then.
  void change(const DataMethod& method, const QString& description, Reply reply);

  QString address;
  QString session;       // empty until it is known
  bool together = true;  // else each question has a request of its own

  // The host seems not to know the session any more. With a new one the questions are asked once more.
  std::function<void(SessionRenewal::Renewed then)> renewSession;
  std::function<void(bool isAnswered)> onOutcome;  // of requests that tell how the host is doing

 private:
  enum class Way : uint8_t { Together, Alone, Command };
  struct Question;
  using Questions = std::vector<std::shared_ptr<Question>>;
  struct Batch {
    Questions questions;
    Way way;
    bool isRepeated = false;
    bool isPart = false;  // of one that has failed, or takes long
    PendingCall silence = {};
    WeakRef<HttpCall> call = {};
  };

  void askAlone(const QByteArray& words, Reply reply, const Object* asker);
  void enqueue(Questions& queue, std::shared_ptr<Question> question);
  void sendPending();
  void sendAll(Questions questions, Way way);
  void sendNextAlone();
  void send(const std::shared_ptr<Batch>& batch);
  void take(const std::shared_ptr<Batch>& batch, const HttpResponse& response);
  static Questions openOf(const Batch& batch);
  void askQuickOnesApart(const std::shared_ptr<Batch>& batch);
  void dropLate();
  bool divide(const Batch& batch, const Questions& questions);
  void noteTrouble(const Batch& batch, bool isAnswered);
  void settle(const Batch& batch, const HttpResponse& response, const std::vector<XmlView>& answers);

  Object& owner_;
  QHash<QByteArray, std::shared_ptr<Question>> open_;  // by its words
  Questions pending_;
  Questions commands_;
  Questions alone_;
  std::vector<std::shared_ptr<Batch>> late_;  // whose quick questions are asked apart
  Troublemakers troublemakers_;
  bool isSendPlanned_ = false;
  bool isAloneUnderWay_ = false;
};

}  // namespace sarvik
