/*
 * Reaches the cookies by running small scripts in the page around the program, and hands addresses
 * to the browser.
 */
#include "connectors/station/javascript_cookie.h"

#include "core/error.h"
#include "core/json.h"
#include "platform/addresses.h"
#include "platform/page_bridge.h"
#include "platform/system.h"

namespace sarvik::JavascriptCookie {

QString GetCookie(const QString& name) {
  const QString cookies = fromValue<QString>(PageBridge::instance().evaluate("document.cookie"));
  // Browsers put a blank behind each semicolon, hence the trimming. The value is all that follows
  // the first "=", so "a=b==" gives "b==".
  for (const QString& cookie : cookies.split(u';'))
    if (cookie.section(u'=', 0, 0).trimmed() == name) return unescapeLegacy(cookie.section(u'=', 1));
  return "";
}

void SetCookie(const QString& name, const QString& value) {
  // JSON makes quoted literals of both texts, so quotes in them can't end the script's strings,
  // and escape() encodes ";" and "=", which would split the cookie.
  PageBridge::instance().evaluate(
      QStringLiteral("document.cookie = escape(%1) + '=' + escape(%2) + '; path=/'")
          .arg(toJson(name), toJson(value)));
}

void getURL(const QString& address) {
  if (!System::instance().openInBrowser(address))
    reportError(nullptr, QStringLiteral("This address can't be opened: ") + address);
}

}  // namespace sarvik::JavascriptCookie
