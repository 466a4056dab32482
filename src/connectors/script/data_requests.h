#pragma once

#include <QHash>

#include "connectors/data_method.h"
#include "core/xml_view.h"
#include "platform/http.h"

namespace sarvik {

// The questions of a connector to one of its scripts. Those of a frame go out in one request, and the answers
// are told apart by their places. Questions of the same words share an answer, also while it is on its way;
// commands go out as often as they are given, and never twice.
class DataRequests {
 public:
  using Reply = std::function<void(const XmlView& answer)>;  // none: it failed

  explicit DataRequests(Object& owner) : owner_(owner) {}
  DataRequests(const DataRequests&) = delete;

  // Who asks again before the answer has come hears it once.
  void ask(const DataMethod& method, Reply reply, const Object* asker = nullptr);

  QString address;
  QString session;                 // empty until it is known
  bool together = true;            // else each question has a request of its own
  std::function<void()> onExpiry;  // the host does not know the session any more

 private:
  struct Question;
  using Batch = std::vector<std::shared_ptr<Question>>;

  void sendPending();
  void send(Batch batch);
  void take(const Batch& batch, const HttpResponse& response);

  Object& owner_;
  QHash<QByteArray, std::shared_ptr<Question>> open_;  // by its words
  Batch pending_;
};

}  // namespace sarvik
