#pragma once

#include <QByteArrayList>
#include <QString>
#include <utility>
#include <vector>

namespace sarvik::host {

using Headers = std::vector<std::pair<QByteArray, QByteArray>>;

struct Request {
  QByteArray method;
  QString path;      // decoded, without the query
  QByteArray query;  // as it came
  Headers headers;   // names in lower case
  QByteArray body;

  QByteArray header(const QByteArray& name) const;
  QString cookie(const QByteArray& name) const;

  // A field of the query, else of a form body; null without one. A "+" reads as a blank.
  QString field(const QByteArray& name) const;
  bool has(const QByteArray& name) const { return !field(name).isNull(); }

  QByteArray upload() const;  // the body, or the first file of a multipart form
};

struct Response {
  int status = 200;
  QByteArray type = "text/plain; charset=utf-8";
  QByteArray body;
  Headers headers;

  // How badly it is sent.
  int delay = 0;        // milliseconds
  bool silent = false;  // never
  bool cut = false;     // the connection ends in the middle of the body
  bool closed = false;  // or before the answer

  static Response text(const QByteArray& body) { return {.body = body}; }
  static Response xml(const QByteArray& body) { return {.type = "text/xml; charset=utf-8", .body = body}; }
  static Response page(const QByteArray& body) {
    return {.type = "text/html; charset=utf-8", .body = "<html><body>" + body + "</body></html>"};
  }
  static Response error(int status, const QByteArray& reason) { return {.status = status, .body = reason}; }
  static Response redirect(const QByteArray& address) {
    return {.status = 302, .headers = {{"Location", address}}};
  }
};

}  // namespace sarvik::host
