#pragma once

#include <QHash>
#include <QNetworkCookieJar>

namespace sarvik {

// Cookies by the host and port that set them, for as long as the program runs. They go back to that host and
// port alone, whatever domain they name.
class CookieJar : public QNetworkCookieJar {
 public:
  QList<QNetworkCookie> cookiesForUrl(const QUrl& url) const override;
  bool setCookiesFromUrl(const QList<QNetworkCookie>& cookies, const QUrl& url) override;
  void clear(const QUrl& url) { cookies_.remove(keyOf(url)); }

 private:
  static QString keyOf(const QUrl& url);
  QHash<QString, QList<QNetworkCookie>> cookies_;  // those of the longest path first, as hosts expect them
};

}  // namespace sarvik
