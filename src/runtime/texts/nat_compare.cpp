#include "runtime/texts/nat_compare.h"

namespace sarvik {

namespace {

int order(int a, int b) {
  return (a > b) - (a < b);
}

// Walks a text and counts the white space that it passes over.
struct Cursor {
  QStringView text;
  qsizetype at = 0;
  int blanks = 0;

  bool atEnd() const { return at >= text.size(); }
  int code() const { return atEnd() ? -1 : text[at].unicode(); }
  int upperCode() const { return atEnd() ? -1 : text[at].toUpper().unicode(); }
  bool isDigit() const { return code() >= '0' && code() <= '9'; }
  void skipBlanks() {
    for (; !atEnd() && code() <= ' '; ++at) ++blanks;
  }
  int skipZeros() {
    const qsizetype begin = at;
    while (code() == '0') ++at;
    return int(at - begin);
  }
};

// The longer run of digits is the larger number; between runs of one length the first difference decides. Of
// equal numbers the one with more leading zeros comes first.
int compareNumbers(Cursor& a, Cursor& b) {
  const int zerosOfA = a.skipZeros();
  const int zerosOfB = b.skipZeros();
  int difference = 0;
  do {
    if (difference == 0) difference = order(a.code(), b.code());
    ++a.at;
    ++b.at;
  } while (a.isDigit() && b.isDigit());
  if (a.isDigit()) return 1;
  if (b.isDigit()) return -1;
  return difference ? difference : order(zerosOfB, zerosOfA);
}

}  // namespace

int natCaseCompare(QStringView left, QStringView right, bool ignoreCase) {
  Cursor a{left};
  Cursor b{right};
  do {
    a.skipBlanks();
    b.skipBlanks();
    if (a.isDigit() && b.isDigit()) {
      if (const int result = compareNumbers(a, b)) return result;
      if (const int result = order(a.blanks, b.blanks)) return result;
    }
    const int result = ignoreCase ? order(a.upperCode(), b.upperCode()) : order(a.code(), b.code());
    if (result) return result;
    if (a.blanks != b.blanks) return order(a.blanks, b.blanks);
    ++a.at;
    ++b.at;
  } while (!a.atEnd() || !b.atEnd());
  return 0;
}

}  // namespace sarvik
