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

// The first that can read all of it: what its mark says, the header, UTF-8, or its own XML declaration. A
// dashboard that is read wrongly would be saved wrongly.
QString HttpResponse::text() const {
  static const QRegularExpression charset(QStringLiteral("charset\\s*=\\s*\"?([^\\s\";]+)"),
                                          QRegularExpression::CaseInsensitiveOption);
  static const QRegularExpression declaration(
      QStringLiteral("\\A<\\?xml[^>]*\\sencoding\\s*=\\s*[\"']([^\"']+)"));
  if (const auto marked = QStringConverter::encodingForData(body)) return QStringDecoder(*marked)(body);
  for (const QString& name : {charset.match(header("Content-Type")).captured(1), QStringLiteral("UTF-8"),
                              declaration.match(QString::fromLatin1(body.left(200))).captured(1)}) {
    QStringDecoder decoder(name.toLatin1().constData());
    const QString text = decoder(body);
    if (decoder.isValid() && !decoder.hasError()) return text;
  }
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
