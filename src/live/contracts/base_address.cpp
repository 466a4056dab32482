#include "live/contracts/base_address.h"

#include <QSet>

namespace sarvik {

namespace {

constexpr QLatin1String secureScheme("https://");

bool asksForHttps(const QString& host) {
  return host.startsWith(secureScheme, Qt::CaseInsensitive);
}

QSet<QString>& secureServers() {
  static auto& servers = *new QSet<QString>;
  return servers;
}

QString serverOfHost(const QString& host) {
  return withoutScheme(host).section(u'/', 0, 0).toLower();
}

}  // namespace

QString withoutScheme(const QString& host) {
  return asksForHttps(host) ? host.mid(secureScheme.size()) : host;
}

void useSchemeOf(const QString& host) {
  if (asksForHttps(host))
    secureServers().insert(serverOfHost(host));
  else
    secureServers().remove(serverOfHost(host));
}

QString hostBaseAddress(const QString& host) {
  const bool isSecure = asksForHttps(host) || secureServers().contains(serverOfHost(host));
  return (isSecure ? secureScheme : QLatin1String("http://")) + withoutScheme(host);
}

}  // namespace sarvik
