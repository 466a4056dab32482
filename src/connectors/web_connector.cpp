/*
 * Sends the requests of connectors and turns what comes back into plain outcomes. A response that
 * suggests a lost session leads to a renewal and at most one repetition, and what is left passes
 * through withRefusal before the caller sees it. The other functions build on this: operate sends
 * commands, and fetchUsers gathers single records into one list.
 */
#include "connectors/web_connector.h"

#include <QDebug>
#include <QRandomGenerator>

#include "connectors/respond.h"
#include "connectors/session_signs.h"
#include "live/contracts/base_address.h"
#include "live/nodes/user.h"

namespace sarvik {

static HttpResponse withRefusal(const HttpRequest& request, HttpResponse response) {
  const bool isCommand = request.purpose == HttpRequest::Purpose::Command;
  // An error root makes a refusal only of a command's reply. A request for data gets such a
  // response unchanged, with its status of success.
  if (!response.isSuccess() || !(isTurnedAway(request, response) || (isCommand && hasErrorRoot(response))))
    return response;
  response.status = 403;
  response.errorNumber = HttpResponse::ioError;
  response.errorText = QStringLiteral("The host refuses the request");
  return response;
}

void WebConnector::send(const HttpRequest& request, HttpClient::Done done) {
  auto finish = [request, done = std::move(done)](const HttpResponse& response) {
    respond(done, withRefusal(request, response));
  };
  HttpClient::instance().send(request, this, [this, request, finish](const HttpResponse& response) {
    const bool isCommand = request.purpose == HttpRequest::Purpose::Command;
    // Data that arrives empty despite success is taken for a sign of an ended session. A command
    // may well have nothing to say.
    const bool lacksContent = !isCommand && response.isSuccess() && response.body.isEmpty();
    if (!isTurnedAway(request, response) && !hasErrorRoot(response) && !lacksContent) return finish(response);
    renewSession([this, request, response, finish, isCommand](bool isRenewed) {
      // A command is not repeated, as the host may already have carried it out. The second
      // response goes straight to finish, so one request cannot cause endless renewals.
      if (!isRenewed || isCommand) return finish(response);
      HttpClient::instance().send(request, this, finish);
    });
  });
}

ConnectionWatch& WebConnector::connection() {
  // Looked up at the first use and then kept. Only what precedes the first slash counts, so
  // "host:8080/a/b" shares the watch of "host:8080".
  if (!connection_) connection_ = ConnectionWatch::of(withoutScheme(destination()).section(u'/', 0, 0));
  return *connection_;
}

void WebConnector::noteOutcome(bool isAnswered) {
  if (isAnswered)
    connection().reset();
  else
    connection().noteFailure();
}

void WebConnector::operate(Success reply, const QString& address) {
  send({.address = address, .useCache = false, .purpose = HttpRequest::Purpose::Command},
       [reply = std::move(reply), address](const HttpResponse& response) {
         // Whether a completed reply reports an error, nobody can tell for sure.
         qInfo().noquote() << address << response.status << response.text().left(200);
         respond(reply, response.isSuccess());
       });
}

void WebConnector::fetchUsers(ListReply reply, const QStringList& logins,
                              const Ref<SarvikUser>& currentUser) {
  auto users = make<ObservableList>();
  if (logins.isEmpty()) return respond(reply, users);
  auto add = [reply = std::move(reply), users,
              missing = std::make_shared<qsizetype>(logins.size())](const Ref<SarvikUser>& user) {
    // A user who is not found is left out but still counted, else the reply would never come. The
    // list has the order of arrival, not that of the logins.
    if (user) users->addItem(user);
    if (--*missing == 0) respond(reply, users);
  };
  for (const QString& login : logins) {
    if (currentUser && login == currentUser->login())
      add(currentUser);
    else
      getUser(add, login);
  }
}

FileContent WebConnector::outcomeOf(const HttpResponse& response) {
  if (response.isSuccess()) return {.isFinal = true};
  // A status of 503 is named in the failure, while 0 counts as no answer. Neither is final, unlike
  // success and 404.
  const bool isAnswered = response.status >= 400;
  if (response.status == 404)
    return {.failure = QStringLiteral("The host has no such file."), .isFinal = true};
  return {.failure = isAnswered ? QStringLiteral("The host answers with the status %1.").arg(response.status)
                                : QStringLiteral("The host does not answer.")};
}

bool WebConnector::isReadAsBytes(const QString& ord) {
  static const QStringList extensions = {"lang", "pwt", "pwm", "png", "zip", "jpg", "gif", "wmod", "mp3"};
  // The comparison heeds case. Without a dot, lastIndexOf gives -1 and the whole ord is compared.
  return extensions.contains(ord.mid(ord.lastIndexOf(u'.') + 1));
}

QString WebConnector::randomFraction() {
  return QString::number(QRandomGenerator::global()->generateDouble(), 'f', 16);
}

Ref<Xml> WebConnector::queryMenu(std::initializer_list<std::pair<const char*, const char*>> labelsAndValues) {
  auto menu = make<Xml>("menuitem");
  for (const char* name : {"label", "value", "enumeration"}) menu->setAttribute(name, "");
  menu->setAttribute("icon", "addQueryIcon").setAttribute("basename", "");
  for (const auto& [label, value] : labelsAndValues)
    menu->add("menuitem")->setAttribute("label", label).setAttribute("value", value);
  return menu;
}

}  // namespace sarvik
