/*
 * Logs in to stations by posting a token and remembers, by host and port, which token was
 * accepted. Both ways to authenticate end in send, which skips the request for a known token and
 * otherwise calls remember once the station agrees. Logging out clears the entry and the session
 * before the station is told.
 */
#include "connectors/station/authentication.h"

#include <QCryptographicHash>

#include "connectors/respond.h"
#include "connectors/station/javascript_cookie.h"
#include "connectors/station/station_sessions.h"
#include "platform/http.h"
#include "platform/page_bridge.h"
#include "platform/system.h"
#include "runtime/texts/base64_encoder.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

namespace {

QByteArray proofOf(const QString& token) {
  // Drawn once and kept, since proofs of one token must match for the whole run. They can't be
  // compared with those of another run.
  static const QString salt = uniqueId();
  return QCryptographicHash::hash((salt + token).toUtf8(), QCryptographicHash::Sha256);
}

QString logoutPage(const QString& protocol, const QString& server) {
  return QStringLiteral("%1://%2/logout").arg(protocol, server);
}

}  // namespace

QHash<QString, Authentication::Login>& Authentication::authList() {
  // Never deleted, so it can still be used while other static objects are destroyed at exit.
  static auto& logins = *new QHash<QString, Login>;
  return logins;
}

bool Authentication::isLoggedIn(const QString& address, const QString& token) {
  // An unknown station yields an empty proof, which no SHA-256 hash of 32 bytes equals.
  return authList().value(URLUtil::getServerNameWithPort(address)).proof == proofOf(token);
}

void Authentication::remember(const QString& address, const QString& user, const QString& token) {
  // The key has no protocol, so it is kept beside it for logoutAll to rebuild the address. A later
  // login to the same host and port replaces the entry.
  authList().insert(URLUtil::getServerNameWithPort(address),
                    {user, URLUtil::getProtocol(address), proofOf(token)});
}

void Authentication::forget(const QString& address) {
  authList().remove(URLUtil::getServerNameWithPort(address));
  StationSessions::drop(address);
}

QString Authentication::getLoginToken(const QString& user, const QString& password, bool digest) {
  const QByteArray hash = QCryptographicHash::hash(password.toUtf8(), QCryptographicHash::Md5).toHex();
  Base64Encoder encoder;
  // The digest is the MD5 of the password as 32 small hex digits, so the encoded text is "user:"
  // and those digits.
  encoder.encode(user + u':' + (digest ? QString::fromLatin1(hash) : password));
  return encoder.flush();
}

void Authentication::authenticate(const QString& address, const QString& user, const QString& password,
                                  bool digest, Accepted accepted) {
  send(address, user, getLoginToken(user, password, digest), std::move(accepted));
}

void Authentication::authenticateUsingLocalCredentials(const QString& address, Accepted accepted) {
  // The cookie holds a finished token, so the user stays unknown and empty.
  send(address, {}, JavascriptCookie::GetCookie(JavascriptCookie::stationLogin), std::move(accepted));
}

void Authentication::send(const QString& address, const QString& user, const QString& token,
                          Accepted accepted) {
  if (isLoggedIn(address, token)) return respond(accepted);
  const HttpRequest request{
      .address = address, .method = HttpRequest::Method::Post, .form = {{"token", token}}, .useCache = false};
  HttpClient::instance().send(request, this, [=](const HttpResponse& response) {
    // A successful status is not enough: the body must be exactly "true", or nothing is remembered
    // and accepted is not called.
    if (!response.isSuccess() || response.text() != QLatin1String("true")) return;
    remember(address, user, token);
    respond(accepted);
  });
}

void Authentication::logout(const QString& address) {
  // Done before the request, whose answer is ignored, so the login is gone here even if the
  // station can't be reached.
  forget(address);
  HttpClient::instance().send(
      {.address = logoutPage(URLUtil::getProtocol(address), URLUtil::getServerNameWithPort(address))},
      nullptr, {});
}

void Authentication::logoutAll(const QString& address) {
  // The list is emptied into a local one first, because logout removes entries from authList,
  // which would disturb a loop over it.
  const auto logins = std::exchange(authList(), {});
  for (auto login = logins.begin(); login != logins.end(); ++login)
    logout(login->protocol + QStringLiteral("://") + login.key());
  PageBridge::instance().leaveTo(
      logoutPage(URLUtil::getProtocol(address), URLUtil::getServerNameWithPort(address)));
}

}  // namespace sarvik
