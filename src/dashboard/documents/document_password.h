#pragma once

#include <QString>

namespace sarvik {

// A password that a document holds. Documents know it only in its protected form, under
// SarvikSettings::documentKey, which all devices that show them share.
class DocumentPassword {
 public:
  // A feature of the property that holds one. The writer protects its value, also in markup that was never
  // made into objects.
  struct Holder {};

  // The password, or its protected form. One that this key cannot open is kept as it is for the next saving.
  explicit DocumentPassword(const QString& text = {});

  const QString& plain() const { return plain_; }    // for the login that it serves
  const QString& stored() const { return stored_; }  // never readable
  // For the members of documents. What came protected stays that: whoever can copy it into a document of his
  // own must not get it opened there.
  const QString& shown() const { return isSealed_ && !plain_.isNull() ? stored_ : plain_; }
  bool isSealed() const { return isSealed_; }
  void seal() { isSealed_ = true; }
  bool isForeign() const { return plain_.isNull() && !stored_.isEmpty(); }
  bool isLostBySaving() const;  // there was no key to protect it

 private:
  QString plain_;
  QString stored_;
  bool isSealed_;  // came in its protected form
};

}  // namespace sarvik
