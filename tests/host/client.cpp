/*
 * Sends one HTTP request and runs a local event loop until its reply has finished, so callers get
 * the answer as a plain return value.
 */
#include "client.h"

#include <QEventLoop>
#include <QNetworkReply>

namespace sarvik {

Client::Answer Client::ask(const QByteArray& methods) {
  return post(scripts + QString("data.php"), "<OrvaltRequest>" + methods + "</OrvaltRequest>", "text/xml");
}

Client::Answer Client::send(const QString& target, const QByteArray* body, const QByteArray& type) {
  QNetworkRequest request(QUrl("http://" + host_.address() + target));
  request.setTransferTimeout(300);
  if (body) request.setHeader(QNetworkRequest::ContentTypeHeader, type);
  std::unique_ptr<QNetworkReply> reply(body ? network_.post(request, *body) : network_.get(request));
  QEventLoop loop;
  QObject::connect(reply.get(), &QNetworkReply::finished, &loop, &QEventLoop::quit);
  loop.exec();
  // Qt reports a status such as 404 as an error too, so it still counts as an answer; a 200 that
  // breaks off midway gives 0.
  const bool isWhole = reply->error() == QNetworkReply::NoError ||
                       reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt() >= 400;
  return {isWhole ? reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt() : 0, reply->readAll()};
}

}  // namespace sarvik
