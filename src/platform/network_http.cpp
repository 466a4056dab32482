/*
 * Queues requests in lanes and hands each call one of four network managers, which share a cookie
 * jar. send() puts a call at the end of its lane, and startWaiting() moves calls from waiting to
 * running as far as the limits allow. leave() frees a place and starts the next, so a call that
 * never reports its end there would keep its place.
 */
#include "platform/network_http.h"

#include <QCoreApplication>
#include <QNetworkAccessManager>
#include <QNetworkCookie>

#include "platform/addresses.h"
#include "platform/cookie_jar.h"
#include "platform/network_call.h"

namespace sarvik {

namespace {

constexpr size_t requestsPerHost = 6;
constexpr ptrdiff_t questionsPerHost = 5;  // of these; a host may be silent about them, but not about files

void limitWaiting(const Ref<NetworkCall>& command, double milliseconds) {
  after(milliseconds, nullptr, [command] {
    if (command->isRunning() && !command->hasStarted())
      command->fail(HttpResponse::End::NotSent, QStringLiteral("The host has not answered earlier commands"));
  });
}

}  // namespace

NetworkHttp::NetworkHttp()
    : requests_(new QNetworkAccessManager(QCoreApplication::instance())),
      streams_(new QNetworkAccessManager(QCoreApplication::instance())),
      commands_(new QNetworkAccessManager(QCoreApplication::instance())),
      repeats_(new QNetworkAccessManager(QCoreApplication::instance())),
      cookies_(new CookieJar) {
  for (QNetworkAccessManager* manager : {requests_, streams_, commands_, repeats_}) {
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
  } else if (call->isStream()) {
    call->start();
  } else {
    Lane& lane = lanes_[call->lane()];
    // Taken before startWaiting(), which can fill the lane. With six running a command waits for a
    // place; with fewer it is held back by an earlier one that it must follow.
    const bool isFull = lane.running.size() >= requestsPerHost;
    lane.waiting.push_back(call);
    startWaiting(call->lane());
    if (call->isCommand() && !call->hasStarted())
      limitWaiting(call, isFull ? NetworkCall::longestLeaving : NetworkCall::longestSilence);
  }
  return call;
}

QNetworkAccessManager& NetworkHttp::managerFor(const NetworkCall& call) {
  // Commands are asked about first, so a repeated command stays with commands_, while a repeated
  // stream moves to repeats_.
  if (call.isCommand()) return *commands_;
  if (call.isRepeated()) return *repeats_;
  return call.isStream() ? *streams_ : *requests_;
}

void NetworkHttp::leave(const NetworkCall& call) {
  if (call.isStream()) return;
  // The lane's name rests on a host that redirects don't change, so the place is given back where
  // it was taken.
  std::erase(lanes_[call.lane()].running, &call);
  startWaiting(call.lane());
}

void NetworkHttp::startWaiting(const QString& name) {
  Lane& lane = lanes_[name];
  // Holds the running calls and each live one passed below, started or not. That keeps the order
  // along a chain: if B must follow A and C must follow B, C waits although B isn't running yet.
  // An unrelated D behind them may start.
  std::vector<const NetworkCall*> earlier = lane.running;
  for (auto place = lane.waiting.begin();
       lane.running.size() < requestsPerHost && place != lane.waiting.end();) {
    const Ref<NetworkCall> call = *place;
    if (!call->isRunning()) {
      place = lane.waiting.erase(place);
      continue;
    }
    const auto isFollowed = [&](const NetworkCall* other) { return call->mustFollow(*other); };
    // With five questions running a sixth is passed over, and a file behind it can take the last
    // place.
    const bool isOneTooMany =
        call->isQuestion() &&
        std::ranges::count_if(lane.running, &NetworkCall::isQuestion) >= questionsPerHost;
    const bool mustWait = isOneTooMany || std::ranges::any_of(earlier, isFollowed);
    earlier.push_back(call);
    if (mustWait) {
      ++place;
      continue;
    }
    place = lane.waiting.erase(place);
    lane.running.push_back(call);
    call->start();
  }
  if (lane.running.empty()) lanes_.remove(name);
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
