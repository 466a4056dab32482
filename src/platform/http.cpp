#include "platform/http.h"

#include <QRegularExpression>
#include <QStringDecoder>

#include "platform/network_http.h"

namespace sarvik {

namespace {
HttpClient*& currentClient() {
  static HttpClient* client = nullptr;
  return client;
}
}  // namespace

QString HttpResponse::header(const QString& name) const {
  for (const HttpHeader& header : headers)
    if (header.name.compare(name, Qt::CaseInsensitive) == 0) return header.value;
  return {};
}

QString HttpResponse::text() const {
  static const QRegularExpression charset(QStringLiteral("charset\\s*=\\s*\"?([^\\s\";]+)"),
                                          QRegularExpression::CaseInsensitiveOption);
  const QString name = charset.match(header("Content-Type")).captured(1);
  QStringDecoder declared(name.toLatin1().constData());
  if (declared.isValid()) return declared(body);
  return QString::fromUtf8(body);
}

HttpClient& HttpClient::instance() {
  if (!currentClient()) currentClient() = new NetworkHttp;
  return *currentClient();
}

HttpClient* HttpClient::replace(HttpClient* client) {
  return std::exchange(currentClient(), client);
}

}  // namespace sarvik
