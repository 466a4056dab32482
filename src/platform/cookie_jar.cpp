/*
 * Keeps cookies in memory under a key of host and port, and picks those to send by path, expiry
 * and secure flag. setCookiesFromUrl() keeps each list sorted by path length, so cookiesForUrl()
 * only filters.
 */
#include "platform/cookie_jar.h"

#include <QNetworkCookie>
#include <QUrl>

#include "core/clock.h"

namespace sarvik {

namespace {
bool isExpired(const QNetworkCookie& cookie) {
  return !cookie.isSessionCookie() && double(cookie.expirationDate().toMSecsSinceEpoch()) <= wallTime();
}

bool covers(const QString& cookiePath, const QString& path) {
  // The match must end at a path boundary: "/a" covers "/a" and "/a/b" but not "/ab".
  return path.startsWith(cookiePath) &&
         (path.size() == cookiePath.size() || cookiePath.endsWith('/') || path[cookiePath.size()] == '/');
}
}  // namespace

QString CookieJar::keyOf(const QUrl& url) {
  return url.host() + ':' + QString::number(url.port(url.scheme() == "https" ? 443 : 80));
}

QList<QNetworkCookie> CookieJar::cookiesForUrl(const QUrl& url) const {
  const QString path = url.path().isEmpty() ? "/" : url.path();
  QList<QNetworkCookie> result;
  for (const QNetworkCookie& cookie : cookies_.value(keyOf(url)))
    if (covers(cookie.path(), path) && !isExpired(cookie) && (!cookie.isSecure() || url.scheme() == "https"))
      result += cookie;
  return result;
}

bool CookieJar::setCookiesFromUrl(const QList<QNetworkCookie>& cookies, const QUrl& url) {
  QList<QNetworkCookie>& kept = cookies_[keyOf(url)];
  for (QNetworkCookie cookie : cookies) {
    // Fills in a missing path and domain, so that the comparison by path below works.
    cookie.normalize(url);
    kept.removeIf([&](const QNetworkCookie& other) {
      return other.name() == cookie.name() && other.path() == cookie.path();
    });
    // The older cookie is gone by now, so an expired one serves to delete it.
    if (isExpired(cookie)) continue;
    const auto place = std::find_if(kept.begin(), kept.end(), [&](const QNetworkCookie& other) {
      return other.path().size() < cookie.path().size();
    });
    kept.insert(place, cookie);
  }
  return !cookies.isEmpty();
}

}  // namespace sarvik
