#include "environment/login/auto_login_manager.h"

#include "connectors/station/javascript_cookie.h"
#include "core/class_info.h"
#include "platform/http.h"
#include "platform/page_bridge.h"
#include "runtime/settings/settings.h"

namespace sarvik {

KV_REGISTER(AutoLoginEvent, Event, "com.tolvane.sarvik.components")
    .property("domain", &AutoLoginEvent::domain);

AutoLoginManager& AutoLoginManager::instance() {
  static auto& manager = *make<AutoLoginManager>().leak();
  return manager;
}

QString AutoLoginManager::getDomainFromUrl(const QString& url) {
  if (url.isEmpty()) return url;
  return url.section(u":/"_qs, 0, 0) + u"://"_qs + url.section(u"//"_qs, 1).section(u'/', 0, 0);
}

bool AutoLoginManager::isNativeAppDomain(const QString& url) const {
  return !url.isEmpty() && getDomainFromUrl(url) == nativeAppDomain;
}

QString AutoLoginManager::getAuthForDomain(const QString& domain) {
  if (!tokens_.contains(domain) && isNativeAppDomain(domain) && PageBridge::instance().available())
    tokens_.insert(domain, JavascriptCookie::GetCookie(JavascriptCookie::stationLogin));
  return tokens_.value(domain);
}

void AutoLoginManager::setAuthForDomainAndAutoLogin(const QString& token, const QString& domain) {
  if (token.isNull()) return;
  const auto waiting = std::ranges::find(queue_, domain, &ScheduledAuth::domain);
  if (token.isEmpty())
    queue_.push_back({domain, sarvikAuth_});
  else if (getAuthForDomain(domain) == token)
    dispatchEvent(*make<AutoLoginSuccessEvent>(domain, token));
  else if (waiting != queue_.end())
    waiting->auth = token;
  else
    queue_.push_back({domain, token});
  if (!isBusy_) startNext();
}

bool AutoLoginManager::maySend(const ScheduledAuth& login) const {
  const bool isOwn = !login.auth.isEmpty() && (login.auth == nativeAuth_ || login.auth == sarvikAuth_);
  return !isOwn || SarvikSettings::trustedLoginDomains.contains(login.domain);
}

void AutoLoginManager::startNext() {
  isBusy_ = !queue_.empty();
  if (!isBusy_) return;
  const ScheduledAuth login = queue_.back();
  queue_.pop_back();
  if (!maySend(login)) return finish(login, false);
  const HttpRequest request{.address = login.domain + u"/kvlogin"_qs,
                            .method = HttpRequest::Method::Post,
                            .form = {{"token", login.auth}},
                            .headers = {{"pragma", "no-cache"}},
                            .useCache = false,
                            .redirects = HttpRequest::Redirects::SameOrigin};
  HttpClient::instance().send(request, this, [this, login](const HttpResponse& response) {
    finish(login, response.isSuccess() && response.text() == u"true");
  });
}

void AutoLoginManager::finish(const ScheduledAuth& login, bool isAccepted) {
  if (isAccepted) {
    tokens_.insert(login.domain, login.auth);
    dispatchEvent(*make<AutoLoginSuccessEvent>(login.domain, login.auth));
  } else {
    dispatchEvent(*make<AutoLoginFailureEvent>(login.domain, login.auth));
  }
  startNext();
}

}  // namespace sarvik
