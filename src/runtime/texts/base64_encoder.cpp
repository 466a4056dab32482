#include "runtime/texts/base64_encoder.h"

namespace sarvik {

namespace {
constexpr int lineLength = 76;
}

void Base64Encoder::encode(const QString& text, int offset, int length) {
  QByteArray bytes(text.size(), Qt::Uninitialized);
  std::transform(text.begin(), text.end(), bytes.begin(), [](QChar c) { return char(c.unicode()); });
  encodeBytes(bytes, offset, length);
}

void Base64Encoder::encodeBytes(const QByteArray& bytes, int offset, int length) {
  add(bytes.mid(std::max(offset, 0), length > 0 ? length : -1));
}

void Base64Encoder::add(const QByteArray& bytes) {
  const QString text = QString::fromLatin1(bytes.toBase64());
  if (!insertNewLines) {
    output_ += text;
    return;
  }
  for (qsizetype at = 0; at < text.size();) {
    const QStringView line = QStringView(text).mid(at, lineLength - column_);
    output_ += line;
    at += line.size();
    column_ = (column_ + int(line.size())) % lineLength;
    if (column_ == 0) output_ += QChar(newLine);
  }
}

QString Base64Encoder::flush() {
  column_ = 0;
  return drain();
}

QString Base64Encoder::drain() {
  return std::exchange(output_, QStringLiteral(""));
}

void Base64Encoder::reset() {
  flush();
}

}  // namespace sarvik
