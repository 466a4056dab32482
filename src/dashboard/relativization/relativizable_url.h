#pragma once

#include <QString>
#include <optional>

namespace sarvik {

class IRelativizable;

// An address taken apart at its question mark.
struct RelativizableUrl {
  static std::optional<RelativizableUrl> parse(const QString& url);  // none for an empty one

  bool isOrdUrl() const { return urlBody.endsWith(QLatin1String("/ord")); }
  QString toString() const { return queryString.isEmpty() ? urlBody : urlBody + u'?' + queryString; }
  // "{host}" and "{ord}", those that are given.
  RelativizableUrl replaceTokens(const QString& host, const QString& ord) const;

  QString urlBody;
  QString queryString;  // up to a second question mark; null without one
};

namespace RelativizableUrlUtils {

inline constexpr QLatin1String HOST_TOKEN("[HOST]");  // stand for the host and the place of the document
inline constexpr QLatin1String ORD_TOKEN("[ORD]");

// An address that can be loaded, from an ord or from an address with tokens. What cannot be resolved stays as
// it is, and so does the address of an ord on another server.
QString untokenizeUrl(const QString& url, const QString& host, const QString& ord = {});
QString untokenizeUrl(const QString& url, IRelativizable& target);  // for its document

// The resource ord that the host's connector makes of the address; without a host the address itself.
QString relativizeUrl(const QString& url, const QString& host, const QString& baseOrd);
// What follows a leading "http://host/ord?"; any other text as it is.
QString withoutOrdPrefix(const QString& url);
QString withoutAnyOrdPrefix(const QString& url);  // also "https://host/ord?"

}  // namespace RelativizableUrlUtils
}  // namespace sarvik
