#include "connectors/skyspark/skyspark_authenticator.h"

#include <QMessageAuthenticationCode>

#include "core/class_info.h"
#include "platform/addresses.h"

namespace sarvik {

KV_REGISTER(SkysparkAuthenticator, Object, "").method("login", &SkysparkAuthenticator::login).event("login");

namespace {

// "http://server/auth/project/"; null for an address that names no project.
QString authenticationAddress(QString projectUrl) {
  const QString scheme = projectUrl.startsWith(u"https://") ? "https://" : "http://";
  if (projectUrl.startsWith(scheme)) projectUrl.remove(0, scheme.size());
  const QStringList parts = projectUrl.split('/');
  if (parts.size() < 3 || parts[0].isEmpty() || parts[2].isEmpty()) return {};
  return scheme + parts[0] + "/auth/" + parts[2] + '/';
}

}  // namespace

void SkysparkAuthenticator::login(const QString& projectUrl, const QString& user, const QString& password) {
  if (call_) call_->cancel();
  setProjectUrl(projectUrl);
  const QString address = authenticationAddress(projectUrl);
  if (address.isNull() || user.isEmpty()) return dispatch("login"_n);
  call_ =
      HttpClient::instance().send({.address = address + "salt?" + escapeComponent(user), .useCache = false},
                                  this, [=, this](const HttpResponse& reply) {
                                    if (!reply.isSuccess() || reply.body.isEmpty())
                                      return dispatch("login"_n);
                                    prove(address, user, password, reply.text());
                                  });
}

void SkysparkAuthenticator::prove(const QString& address, const QString& user, const QString& password,
                                  const QString& challenge) {
  const QString salt = challenge.section('\n', 0, 0), nonce = challenge.section('\n', 1, 1);
  const QByteArray secret = QMessageAuthenticationCode::hash((user + ':' + salt).toUtf8(), password.toUtf8(),
                                                             QCryptographicHash::Sha1);
  const QByteArray digest =
      QCryptographicHash::hash(secret.toBase64() + ':' + nonce.toUtf8(), QCryptographicHash::Sha1);
  call_ = HttpClient::instance().send(
      {.address = address + "login",
       .method = HttpRequest::Method::Post,
       .form = {{"username", user}, {"nonce", nonce}, {"digest", QString::fromLatin1(digest.toBase64())}}},
      this, [this](const HttpResponse&) { dispatch("login"_n); });
}

}  // namespace sarvik
