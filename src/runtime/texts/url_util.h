#pragma once

#include "core/record.h"

// Takes addresses apart and puts them together as text, without judging them; a missing part is "" or 0.
namespace sarvik::URLUtil {

QString getServerNameWithPort(const QString& url);  // "host:8080"
QString getServerName(const QString& url);          // "host", "[fe80::1]"
uint32_t getPort(const QString& url);
QString getProtocol(const QString& url);  // "http"
bool isHttpURL(const QString& url);       // or https; small letters only
bool isHttpsURL(const QString& url);

QString replacePort(const QString& url, uint32_t port);
QString replaceProtocol(const QString& url, const QString& protocol);
QString getFullURL(const QString& rootUrl, const QString& url);
bool urisEqual(const QString& a, const QString& b);  // but for letter case, blanks around and a last "/"

// "a=1;b.x=true": lists and records inside become dotted names.
QString objectToString(const Object& object, const QString& separator = QStringLiteral(";"),
                       bool encode = true);
Ref<Record> stringToObject(const QString& text, const QString& separator = QStringLiteral(";"),
                           bool decode = true);

// Fills "{server.name}" and "{server.port}" from the address that the application was loaded from; a program
// that was installed has none.
QString replaceTokens(const QString& url, const QString& loadAddress = {});

}  // namespace sarvik::URLUtil
