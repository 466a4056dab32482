#include "stage/includes/include_credentials.h"

#include "platform/secrets.h"

namespace sarvik {

static constexpr QStringView protectedMark = u"@@protected@";

IncludeCredentials::Secret IncludeCredentials::Secret::from(const QString& value) {
  if (!value.startsWith(protectedMark)) return {value};
  return {unprotect(value.sliced(protectedMark.size())), value};
}

QString IncludeCredentials::Secret::stored() const {
  if (!protectedForm.isNull() || text.isEmpty()) return protectedForm;
  if (const QString form = protect(text); !form.isNull()) protectedForm = protectedMark.toString() + form;
  return protectedForm;
}

void IncludeCredentials::setUsername(const QString& name) {
  username_ = name;
  makeToken();
}

void IncludeCredentials::setPassword(const QString& password) {
  password_ = Secret::from(password);
  makeToken();
}

void IncludeCredentials::setToken(const QString& token) {
  token_ = Secret::from(token);
  if (token_.isForeign()) return;
  const QString pair = QString::fromUtf8(QByteArray::fromBase64(token_.text.toLatin1()));
  const qsizetype colon = pair.indexOf(u':');
  username_ = pair.isEmpty() ? QStringLiteral("") : pair.left(colon);
  const QString password = pair.isEmpty() ? QStringLiteral("")
                           : colon < 0    ? password_.text
                                          : pair.sliced(colon + 1);
  if (password != password_.text || password.isEmpty()) password_ = {password};
  makeToken();
}

void IncludeCredentials::makeToken() {
  if (password_.isForeign()) {
    if (!token_.isForeign()) token_ = {};
    return;
  }
  const bool isNone = username_.isEmpty() && password_.text.isEmpty();
  const QString pair = username_ + u':' + password_.text;
  const QString token = isNone ? QString() : QString::fromLatin1(pair.toUtf8().toBase64());
  if (isNone || token != token_.text) token_ = {token};
}

}  // namespace sarvik
