/*
 * Picks single values out of a request whose head and body are already apart: headers, cookies,
 * form fields and an uploaded file. The first match counts. A missing name gives null, by which
 * field() tells an absent field from an empty one.
 */
#include "host/http_message.h"

namespace sarvik::host {

namespace {

QString decoded(QByteArray text) {
  // Each "+" becomes a blank before the percent codes are read, so that "a+b%2Bc" gives "a b+c".
  return QString::fromUtf8(QByteArray::fromPercentEncoding(text.replace('+', ' ')));
}

QString fieldOf(const QByteArray& form, const QByteArray& name) {
  for (const QByteArray& pair : form.split('&')) {
    // A name without "=" counts as present but empty: in "a=1&b", "b" gives "" and "c" gives null.
    if (pair == name) return "";
    if (pair.startsWith(name + '=')) return decoded(pair.mid(name.size() + 1));
  }
  return {};
}

}  // namespace

QByteArray Request::header(const QByteArray& name) const {
  for (const auto& [key, value] : headers)
    if (key == name) return value;
  return {};
}

QString Request::cookie(const QByteArray& name) const {
  for (const QByteArray& pair : header("cookie").split(';'))
    if (pair.trimmed().startsWith(name + '=')) return QString::fromUtf8(pair.trimmed().mid(name.size() + 1));
  return {};
}

QString Request::field(const QByteArray& name) const {
  const QString value = fieldOf(query, name);
  const bool form = header("content-type").startsWith("application/x-www-form-urlencoded");
  return value.isNull() && form ? fieldOf(body, name) : value;
}

QByteArray Request::upload() const {
  const QByteArray type = header("content-type");
  if (!type.startsWith("multipart/form-data")) return body;
  const QByteArray boundary = "--" + type.mid(type.indexOf("boundary=") + 9).replace('"', "");
  const auto start = body.indexOf("\r\n\r\n", body.indexOf("filename=")) + 4;
  // The line break before the boundary belongs to the boundary, not to the file.
  return body.mid(start, body.indexOf("\r\n" + boundary, start) - start);
}

}  // namespace sarvik::host
