#include "dashboard/relativization/relativizable_url.h"

#include <QRegularExpression>

#include "live/contracts/api.h"

namespace sarvik {

std::optional<RelativizableUrl> RelativizableUrl::parse(const QString& url) {
  if (url.isEmpty()) return {};
  const QStringList pieces = url.split(u'?');
  return RelativizableUrl{pieces.first(), pieces.value(1)};
}

QString RelativizableUrlUtils::relativizeUrl(const QString& url, const QString& host,
                                             const QString& baseOrd) {
  if (url.isEmpty()) return {};
  return host.isEmpty() ? url : SarvikAPI::getInstance(host)->getResourceOrd(url, baseOrd);
}

QString RelativizableUrlUtils::withoutOrdPrefix(const QString& url) {
  static const QRegularExpression prefix(QStringLiteral(R"(^http://[^/]+/ord\?)"));
  return QString(url).remove(prefix);
}

}  // namespace sarvik
