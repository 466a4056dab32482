#pragma once

#include <QByteArray>
#include <QString>

namespace sarvik {

// Encodes piece by piece; each piece closes its own last group with "=". Lines end after 76 characters unless
// that is switched off, as it must be for header fields and tokens.
class Base64Encoder {
 public:
  bool insertNewLines = true;
  static inline char16_t newLine = u'\n';

  // The low 8 bits of each character. A length of 0, or one beyond the end, means up to the end.
  void encode(const QString& text, int offset = 0, int length = 0);
  void encodeUTFBytes(const QString& text) { add(text.toUtf8()); }
  void encodeBytes(const QByteArray& bytes, int offset = 0, int length = 0);

  QString flush();  // everything since the last one; the next text begins a new line
  QString drain();  // the same, in the middle of a line
  void reset();

 private:
  void add(const QByteArray& bytes);

  QString output_ = QStringLiteral("");
  int column_ = 0;
};

}  // namespace sarvik
