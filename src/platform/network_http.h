#pragma once

#include <QHash>
#include <deque>

#include "platform/http.h"

class QNetworkAccessManager;

namespace sarvik {

class CookieJar;
class NetworkCall;

// The client that really goes to the network. It starts at most six requests at a time for a host, one of
// them for a file, and lets the others wait, so that the time limit of a request counts from its own start.
// Streams wait for nothing, and commands only a moment for six others, but half a minute for one that changes
// the same thing.
class NetworkHttp : public HttpClient {
 public:
  NetworkHttp();

  Ref<HttpCall> send(const HttpRequest& request, Object* receiver, Done done, Watcher watcher) override;
  void clearCookies(const QString& address) override;
  std::vector<HttpHeader> cookies(const QString& address) const override;

  QNetworkAccessManager& managerFor(const NetworkCall& call);
  void leave(const NetworkCall& call);  // it was started and has ended

 private:
  struct Lane {
    std::vector<const NetworkCall*> running;
    std::deque<Ref<NetworkCall>> waiting;
  };
  void startWaiting(const QString& name);

  // All of these go with the application. Each manager has connections of its own.
  QNetworkAccessManager* requests_;
  QNetworkAccessManager* streams_;
  QNetworkAccessManager* commands_;
  QNetworkAccessManager* repeats_;
  CookieJar* cookies_;
  QHash<QString, Lane> lanes_;
};

}  // namespace sarvik
