#pragma once

#include <QString>

// What the web page around the program does for it. Without one there are no cookies.
namespace sarvik::JavascriptCookie {

inline constexpr const char* stationLogin = "niagara_auth";  // the cookie of a page that is logged in

QString GetCookie(const QString& name);  // "" when there is none
void SetCookie(const QString& name, const QString& value);
void getURL(const QString& address);  // opens it in the browser

}  // namespace sarvik::JavascriptCookie
