/*
 * Converts a password between its readable form and the one that documents store. The constructor
 * opens a protected text and splits off the server it may be bound to, plainFor() compares that
 * server with the address of a login, and stored() protects on demand and keeps the result.
 */
#include "dashboard/documents/document_password.h"

#include "kvml/bindings/kvml_binding_utils.h"
#include "platform/addresses.h"
#include "platform/secrets.h"
#include "runtime/settings/settings.h"

namespace sarvik {

// Alone it stands for a password that could not be protected.
static constexpr QStringView protectedMark = u"protected:";

// "plant:8443"; null where the address names none.
static QString serverOf(const QString& address) {
  const QUrl url = requestUrl(address);
  if (!url.isValid()) return {};
  return url.port() < 0 ? url.host() : url.host() + u':' + QString::number(url.port());
}

QString DocumentPassword::namedAddress(const Object& holder, Name member) {
  return KVMLBindingUtils::getBindingDescriptor(&holder, member) ? QString() : holder.get(member).toText();
}

DocumentPassword::DocumentPassword(const QString& text)
    : plain_(text), isSealed_(text.startsWith(protectedMark)) {
  if (!isSealed_) return;
  // Kept before the opening is tried, so that a text which this key cannot open is still there for
  // the next saving.
  stored_ = text;
  plain_ = unprotect(text.sliced(protectedMark.size()), SarvikSettings::documentKey);
  // A line break in front marks a bound password: "\nplant:8443\npw" gives the server "plant:8443"
  // and the password "pw". Further line breaks belong to the password.
  if (!plain_.startsWith(u'\n')) return;
  server_ = plain_.section(u'\n', 1, 1);
  plain_ = plain_.section(u'\n', 2);
}

QString DocumentPassword::plainFor(const QString& address) const {
  const bool isForAnother = isSealed_ && !server_.isNull() && server_ != serverOf(address);
  return isForAnother ? QString() : plain_;
}

const QString& DocumentPassword::stored(const QString& address) const {
  // An empty password is not protected. If it came sealed, the text that came is handed back, also
  // where it could not be opened.
  if (plain_.isEmpty()) return isSealed_ ? stored_ : plain_;
  // A sealed password that is bound to a server keeps it, whatever address is passed. Otherwise
  // the address decides, and another server than last time means protecting anew.
  const QString server = isSealed_ && !server_.isNull() ? server_ : serverOf(address);
  if (!stored_.isNull() && same(server, server_)) return stored_;
  const QString secret = server.isNull() ? plain_ : u'\n' + server + u'\n' + plain_;
  stored_ = protectedMark.toString() + protect(secret, SarvikSettings::documentKey);
  server_ = server;
  return stored_;
}

void DocumentPassword::sealLike(const DocumentPassword& other) {
  if (!other.isSealed_ || isSealed_) return;
  isSealed_ = true;
  // With the old form dropped, the next stored() protects the password for the server taken over
  // here.
  stored_ = QString();
  server_ = other.server_;
}

bool DocumentPassword::isLostBySaving() const {
  return stored({}) == protectedMark;
}

}  // namespace sarvik
