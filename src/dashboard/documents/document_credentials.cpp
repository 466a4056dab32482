/*
 * Keeps a user name, a password and the token made of both in step. Setting the name or the
 * password makes the token anew, while setting the token first takes it apart into the other two.
 */
#include "dashboard/documents/document_credentials.h"

namespace sarvik {

void DocumentCredentials::setUsername(const QString& name) {
  username_ = name;
  makeToken();
}

void DocumentCredentials::setPassword(const QString& password) {
  password_ = DocumentPassword(password);
  makeToken();
}

void DocumentCredentials::setToken(const QString& token) {
  token_ = DocumentPassword(token);
  // A token that cannot be opened is kept as it came, and name and password stay what they were.
  if (token_.isForeign()) return;
  const QString pair = QString::fromUtf8(QByteArray::fromBase64(token_.plain().toLatin1()));
  // The first colon divides, so "ann:x:y" gives the name "ann" and the password "x:y". Without a
  // colon the whole text is the name and the present password stays.
  const qsizetype colon = pair.indexOf(u':');
  username_ = pair.isEmpty() ? QStringLiteral("") : pair.left(colon);
  const QString password = pair.isEmpty() ? QStringLiteral("")
                           : colon < 0    ? password_.plain()
                                          : pair.sliced(colon + 1);
  if (password != password_.plain() || password.isEmpty()) password_ = DocumentPassword(password);
  password_.sealLike(token_);
  makeToken();
}

bool DocumentCredentials::isOlder(const QString& token) const {
  const DocumentPassword other(token);
  return other.isSealed() && !password_.plain().isEmpty() &&
         (!password_.isSealed() || other.plain() != token_.plain());
}

void DocumentCredentials::makeToken() {
  // No token can be made from a password that cannot be read. One made earlier would no longer
  // match and is dropped, unless it cannot be read either.
  if (password_.isForeign()) {
    if (!token_.isForeign()) token_ = DocumentPassword();
    return;
  }
  const bool isNone = username_.isEmpty() && password_.plain().isEmpty();
  const QString pair = username_ + u':' + password_.plain();
  const QString token = isNone ? QString() : QString::fromLatin1(pair.toUtf8().toBase64());
  // sealLike() can seal but not unseal, so a sealed token is replaced when the password was given
  // in readable form.
  const bool isTypedAnew = token_.isSealed() && !password_.isSealed();
  if (isNone || isTypedAnew || token != token_.plain()) token_ = DocumentPassword(token);
  token_.sealLike(password_);
}

}  // namespace sarvik
