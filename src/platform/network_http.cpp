#include "platform/network_http.h"

#include <QCoreApplication>
#include <QNetworkAccessManager>
#include <QNetworkCookie>

#include "platform/addresses.h"
#include "platform/cookie_jar.h"
#include "platform/network_call.h"

namespace sarvik {

namespace {
constexpr int requestsPerHost = 6;
}

NetworkHttp::NetworkHttp()
    : requests_(new QNetworkAccessManager(QCoreApplication::instance())),
      streams_(new QNetworkAccessManager(QCoreApplication::instance())),
      cookies_(new CookieJar) {
  for (QNetworkAccessManager* manager : {requests_, streams_}) {
    manager->setCookieJar(cookies_);
    cookies_->setParent(QCoreApplication::instance());  // a manager would take the jar for its own
  }
}

Ref<HttpCall> NetworkHttp::send(const HttpRequest& request, Object* receiver, Done done, Watcher watcher) {
  const auto call = make<NetworkCall>(*this, request, receiver, std::move(done), std::move(watcher));
  if (!call->canStart()) {
    after(0, nullptr, [call] {
      if (call->isRunning())
        call->fail(HttpResponse::End::Failed, QStringLiteral("This is no address of a web host"));
    });
  } else if (request.stream) {
    call->start();
  } else {
    lanes_[call->host()].waiting.push_back(call);
    startWaiting(call->host());
  }
  return call;
}

QNetworkAccessManager& NetworkHttp::managerFor(const HttpRequest& request) {
  return request.stream ? *streams_ : *requests_;
}

void NetworkHttp::leave(const NetworkCall& call) {
  if (call.isStream()) return;
  --lanes_[call.host()].running;
  startWaiting(call.host());
}

void NetworkHttp::startWaiting(const QString& host) {
  Lane& lane = lanes_[host];
  while (lane.running < requestsPerHost && !lane.waiting.empty()) {
    const Ref<NetworkCall> call = std::move(lane.waiting.front());
    lane.waiting.pop_front();
    if (!call->isRunning()) continue;
    ++lane.running;
    call->start();
  }
  if (lane.running == 0) lanes_.remove(host);
}

void NetworkHttp::clearCookies(const QString& address) {
  cookies_->clear(requestUrl(address));
}

std::vector<HttpHeader> NetworkHttp::cookies(const QString& address) const {
  std::vector<HttpHeader> result;
  for (const QNetworkCookie& cookie : cookies_->cookiesForUrl(requestUrl(address)))
    result.push_back({QString::fromUtf8(cookie.name()), QString::fromUtf8(cookie.value())});
  return result;
}

}  // namespace sarvik
