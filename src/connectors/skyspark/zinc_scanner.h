#pragma once

#include "connectors/skyspark/zinc_meta.h"

namespace sarvik {

// Reads the pieces of a Zinc text one after the other. What cannot be read is an Error. Every character below
// the blank ends a line.
class ZincScanner {
 public:
  explicit ZincScanner(QStringView text);  // which must outlive it

  bool skip(QStringView start);  // false when something else follows
  bool skip(QChar character);
  bool skipLineEnd();
  bool isAt(QChar character, qsizetype ahead = 0) const;
  bool isAtTokenEnd() const;  // a comma, a blank, or the end of a line or of the text

  QString readId();
  QString readLiteral();  // between two of the quote that follows
  QString readDisplay();  // a blank and a string; null when something else follows
  ZincTags readTags();
  ZincValue readCell();

 private:
  template <class Test>
  QStringView readWhile(Test test);
  ZincValue readScalar();
  ZincValue readCoordinate();
  ZincValue valueOfToken(QStringView token);
  QString readZoneName();

  QStringView rest_;
};

}  // namespace sarvik
