#include "connectors/session_signs.h"

#include <QRegularExpression>

namespace sarvik {

namespace {

QRegularExpression anyCase(const char* pattern) {
  return QRegularExpression(QString::fromLatin1(pattern), QRegularExpression::CaseInsensitiveOption);
}

// Of the first element, in lower case; "html" also for a page that begins with its document type.
QString rootName(const HttpResponse& response) {
  static const QRegularExpression start =
      anyCase(R"(^(?:\xEF\xBB\xBF)?(?:\s|<\?.*?\?>|<!--[\s\S]*?-->)*+<(?:!doctype\s+)?(\w+))");
  return start.match(QString::fromLatin1(response.body.left(2000))).captured(1).toLower();
}

bool namesLogin(const QString& address) {
  static const QRegularExpression word = anyCase("log[io]n|sign-?in");
  return address.section(u'?', 0, 0).section(u'/', 3).contains(word);
}

}  // namespace

bool hasRefusingStatus(const HttpResponse& response) {
  return response.status == 401 || response.status == 403;
}

bool isPageForPeople(const HttpResponse& response) {
  return rootName(response) == QLatin1String("html");
}

bool isTurnedAway(const HttpRequest& request, const HttpResponse& response) {
  static const QRegularExpression passwordField = anyCase(R"(type\s*=\s*["']?password)");
  if (!response.isSuccess()) return hasRefusingStatus(response);
  if (response.redirects > 0 && namesLogin(response.address) && !namesLogin(request.address)) return true;
  if (!isPageForPeople(response)) return false;
  if (response.redirects > 0 && request.purpose == HttpRequest::Purpose::Command) return true;
  return !request.address.contains(QLatin1String(".htm")) && response.text().contains(passwordField);
}

bool hasErrorRoot(const HttpResponse& response) {
  return response.isSuccess() && rootName(response) == QLatin1String("error");
}

bool refusesLogin(const HttpResponse& response) {
  static const QRegularExpression words = anyCase("password|denied|invalid|incorrect|unauthori[sz]ed");
  return response.isSuccess() ? response.text().contains(words) : hasRefusingStatus(response);
}

}  // namespace sarvik
