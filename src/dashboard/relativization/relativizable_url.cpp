/*
 * Turns ords and addresses with tokens into addresses that can be loaded, and back into ords.
 * untokenizeUrl() strips a leading ord prefix, then either fills in the tokens of a web address or
 * asks the host's connector for the address of an ord. relativizeUrl() goes the other way through
 * the same connector. With an empty host no connector is asked.
 */
#include "dashboard/relativization/relativizable_url.h"

#include <QRegularExpression>

#include "live/contracts/api.h"
#include "live/contracts/irelativizable.h"
#include "live/ords/runtime_context.h"
#include "runtime/texts/string_util.h"

namespace sarvik {

std::optional<RelativizableUrl> RelativizableUrl::parse(const QString& url) {
  if (url.isEmpty()) return {};
  const QStringList pieces = url.split(u'?');
  return RelativizableUrl{pieces.first(), pieces.value(1)};
}

RelativizableUrl RelativizableUrl::replaceTokens(const QString& host, const QString& ord) const {
  // Only the body is searched, so tokens in the query string stay.
  RelativizableUrl replaced = *this;
  if (!host.isEmpty()) replaced.urlBody.replace(QLatin1String("{host}"), host);
  if (!ord.isEmpty()) replaced.urlBody.replace(QLatin1String("{ord}"), ord);
  return replaced;
}

static QString withTokensResolved(QString address, const QString& host, const QString& ord) {
  using namespace RelativizableUrlUtils;
  // An address without tokens returns here, before the home prefix is rewritten below.
  if (!address.contains(HOST_TOKEN) && !address.contains(ORD_TOKEN)) return address;
  if (!host.isEmpty()) address.replace(HOST_TOKEN, host);
  if (!ord.isEmpty()) address.replace(ORD_TOKEN, ord);
  return StringUtil::replaceFirst(address, u"file:!sarvik/", "sarvikHome:");
}

QString RelativizableUrlUtils::untokenizeUrl(const QString& url, const QString& host, const QString& ord) {
  if (url.isEmpty() || url.startsWith(u"file:///")) return url;
  const QString body = withoutOrdPrefix(url);
  if (body.startsWith(u"http")) return withTokensResolved(body, host, ord);
  const bool isOwn =
      !url.startsWith(u"http") || url.contains("http://" + host + u'/') || url.startsWith(u"http://[HOST]/");
  return isOwn && !host.isEmpty() ? SarvikAPI::getInstance(host)->getResourceUrl(body) : url;
}

QString RelativizableUrlUtils::untokenizeUrl(const QString& url, IRelativizable& target) {
  const SarvikRuntimeContext* context = target.ctx();
  return context ? untokenizeUrl(url, context->host(), context->currentNavOrd())
                 : untokenizeUrl(url, QString());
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

QString RelativizableUrlUtils::withoutAnyOrdPrefix(const QString& url) {
  static const QRegularExpression prefix(QStringLiteral(R"(^https?://[^/]+/ord\?)"));
  return QString(url).remove(prefix);
}

}  // namespace sarvik
