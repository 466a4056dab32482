#pragma once

#include "connectors/connection_watch.h"
#include "connectors/session_renewal.h"
#include "live/contracts/iapi.h"
#include "platform/http.h"

namespace sarvik {

// What connectors have in common whose servers are asked over HTTP.
class WebConnector : public ISarvikAPI {
 protected:
  using ISarvikAPI::ISarvikAPI;

  // Nobody is called once this connector is gone. A login page in the place of the answer is a refusal. When
  // the session seems to have ended it is renewed, and all but a command is sent once more.
  void send(const HttpRequest& request, HttpClient::Done done);
  using Renewed = SessionRenewal::Renewed;
  virtual void renewSession(Renewed then) { then(false); }

  ConnectionWatch& connection();
  void noteOutcome(bool isAnswered);  // of a request for data

  void operate(Success reply, const QString& address);  // a change of files, which the address describes
  // Their records. That of the current user is the very object given.
  void fetchUsers(ListReply reply, const QStringList& logins, const Ref<SarvikUser>& currentUser);

  static FileContent outcomeOf(const HttpResponse& response);  // without text and bytes
  static bool isReadAsBytes(const QString& ord);
  static QString randomFraction();  // in an address, keeps caches from answering with an older copy
  static Ref<Xml> queryMenu(std::initializer_list<std::pair<const char*, const char*>> labelsAndValues);

 private:
  std::shared_ptr<ConnectionWatch> connection_;
};

}  // namespace sarvik
