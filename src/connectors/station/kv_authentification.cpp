/*
 * Logs a user in to a station and reports through one of two callbacks, unless the attempt is
 * cancelled. A login already accepted by token ends at once. Otherwise the login page is fetched,
 * and the scheme it offers decides between a SCRAM exchange and a posted token. Both routes meet
 * in end(), which clears the attempt before it calls back. Each request is tied to attempt_, so
 * replacing or clearing that object drops answers still on their way.
 */
#include "connectors/station/kv_authentification.h"

#include <QRegularExpression>

#include "connectors/station/scram_sha256_client.h"
#include "connectors/station/station_sessions.h"

namespace sarvik {

namespace {

constexpr double loginPagePatience = 10'000;

// Only the text from id='scheme' up to the next "/>" is searched, so cookieDigest elsewhere on the
// page does not choose SCRAM.
bool offersScram(const QString& page) {
  const qsizetype start = page.indexOf(u"id='scheme'");
  return start >= 0 && page.mid(start).section(QStringLiteral("/>"), 0, 0).contains(u"cookieDigest");
}

bool rejectsLogin(const HttpHeader& header) {
  return header.value.contains(u"niagara_auth_retry") ||
         (header.name.compare(u"set-cookie", Qt::CaseInsensitive) == 0 &&
          header.value.contains(u"niagara_login_state"));
}

// A page from behind the login counts for more than the headers.
bool acceptsLogin(const HttpResponse& response) {
  static const QRegularExpression applicationFile(QStringLiteral(R"((orvalt|sarvik).{0,10}\.wmod)"));
  const QString body = response.text();
  // Any one of these is enough: a reply that sets a niagara_login_state cookie still counts as
  // accepted when its body is empty or "true".
  return std::ranges::none_of(response.headers, rejectsLogin) || body.isEmpty() || body == u"true" ||
         body.contains(u"KvuiFramework") || body.toLower().contains(applicationFile);
}

}  // namespace

bool KvAuthentification::isLoggedToHost(const QString& host, const QString& user) {
  return authList().contains(host) && (user.isEmpty() || authList().value(host).user == user);
}

void KvAuthentification::authenticateWithNegativeCallback(const QString& address, const QString& user,
                                                          const QString& password, bool md5,
                                                          Accepted accepted, Refused refused) {
  url_ = address;
  username_ = user;
  password_ = password;
  md5_ = md5;
  token_ = getLoginToken(user, password, md5);
  accepted_ = std::move(accepted);
  refused_ = std::move(refused);
  attempt_ = make<Object>();
  if (isLoggedIn(url_, token_)) return end(true, nullptr);
  testAuthType();
}

void KvAuthentification::testAuthType() {
  const HttpRequest request{.address = url_,
                            .sendCookies = false,
                            .storeCookies = false,
                            .useCache = false,
                            .timeLimit = loginPagePatience};
  HttpClient::instance().send(request, attempt_, [this](const HttpResponse& response) {
    if (response.isSuccess() && offersScram(response.text())) return authentificateDigest();
    authentificateCookie();
  });
}

void KvAuthentification::authentificateCookie() {
  const HttpRequest request{.address = url_,
                            .method = HttpRequest::Method::Post,
                            .form = {{"token", token_}, {"scheme", "cookie"}},
                            .headers = {{"pragma", "no-cache"}},
                            .timeLimit = loginPagePatience};
  HttpClient::instance().send(request, attempt_, [this](const HttpResponse& response) {
    if (!response.isSuccess()) return end(false, &response);
    const bool isAccepted = acceptsLogin(response);
    if (isAccepted) remember(url_, username_, token_);
    end(isAccepted, nullptr);
  });
}

void KvAuthentification::authentificateDigest() {
  const auto client = make<ScramSha256Client>(username_, password_);
  attempt_ = client;
  client->authenticate(url_, [this](bool proven, const HttpResponse* failure) { end(proven, failure); });
}

void KvAuthentification::end(bool isAccepted, const HttpResponse* failure) {
  // Keeps the object that is calling back here alive until this method returns.
  const Ref<Object> ending = std::exchange(attempt_, nullptr);
  // Has to come before the next line, which wipes the password that a later renewal needs.
  if (isAccepted) StationSessions::keep({url_, username_, password_, md5_});
  password_ = token_ = QString();
  // Both callbacks leave the members before either runs, so one that starts a new login does not
  // get its own callbacks wiped.
  const Accepted accepted = std::exchange(accepted_, {});
  const Refused refused = std::exchange(refused_, {});
  if (isAccepted) return accepted();
  refused(failure);
}

}  // namespace sarvik
