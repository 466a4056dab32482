#pragma once

#include <QString>
#include <optional>

namespace sarvik {

// An address taken apart at its question mark.
struct RelativizableUrl {
  static std::optional<RelativizableUrl> parse(const QString& url);  // none for an empty one

  bool isOrdUrl() const { return urlBody.endsWith(QLatin1String("/ord")); }

  QString urlBody;
  QString queryString;  // up to a second question mark; null without one
};

namespace RelativizableUrlUtils {

// The resource ord that the host's connector makes of the address; without a host the address itself.
QString relativizeUrl(const QString& url, const QString& host, const QString& baseOrd);
// What follows a leading "http://host/ord?"; any other text as it is.
QString withoutOrdPrefix(const QString& url);

}  // namespace RelativizableUrlUtils
}  // namespace sarvik
