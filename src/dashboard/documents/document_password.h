#pragma once

#include "core/object.h"

namespace sarvik {

// A password that a document holds. Documents know it only in its protected form, under
// SarvikSettings::documentKey, which all devices that show them share.
//
// Where the document names the server that it is for, the protected form opens for no other: whoever copies
// it into a document of his own cannot have it sent elsewhere.
class DocumentPassword {
 public:
  // A feature of the property that holds one. The writer protects its value, also in markup that was never
  // made into objects.
  struct Holder {
    Name address;  // the member that says where the login goes
  };
  // What documents say of that member; null while it is bound, since it can name any server then.
  static QString namedAddress(const Object& holder, Name member);

  // The password, or its protected form. One that this key cannot open is kept as it is for the next saving.
  explicit DocumentPassword(const QString& text = {});

  const QString& plain() const { return plain_; }
  QString plainFor(const QString& address) const;  // for a login there; null when it is for another server
  const QString& stored(const QString& address) const;  // never readable; the address as a document names it
  // For the members of documents. What came protected stays that.
  const QString& shown() const { return isSealed_ && !plain_.isNull() ? stored({}) : plain_; }
  bool isSealed() const { return isSealed_; }
  void sealLike(const DocumentPassword& other);
  bool isForeign() const { return plain_.isNull() && !stored_.isEmpty(); }
  bool isLostBySaving() const;  // there was no key to protect it

 private:
  QString plain_;
  mutable QString stored_;  // null until it is asked for
  mutable QString server_;  // for which that opens; null for any
  bool isSealed_;           // came in its protected form
};

}  // namespace sarvik
