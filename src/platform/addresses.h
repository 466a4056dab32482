#pragma once

#include <QString>
#include <QUrl>

namespace sarvik {

// The four ways in which texts are made fit for addresses. Letters and digits always stay; what else stays
// is the difference. All but the last write UTF-8 bytes as "%XX".
QString escapeComponent(const QString& text);  // - _ . ! ~ * ' ( ) stay
QString escapeRfc3986(const QString& text);    // - _ . ~ stay
QString escapeAddress(const QString& text);    // also ; / ? : @ & = + $ , # stay: for whole addresses
QString escapeLegacy(const QString& text);     // @ * _ + - . / stay; characters as "%XX" or "%uXXXX"

// The ways back. The first also undoes escapeRfc3986(), the second leaves escapes of characters that
// escapeAddress() keeps. Both answer null for malformed escapes; the last leaves those as they are.
QString unescapeComponent(const QString& text);
QString unescapeAddress(const QString& text);
QString unescapeLegacy(const QString& text);

// The address as a request carries it. Escapes stay as they are; blanks, "#", stray "%" and whatever else
// must not stand in a request are escaped, "%uXXXX" becomes UTF-8. Invalid unless it names a web host.
QUrl requestUrl(const QString& address);
inline bool isWebAddress(const QString& address) {
  return requestUrl(address).isValid();
}

}  // namespace sarvik
