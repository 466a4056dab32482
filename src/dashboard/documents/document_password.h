#pragma once

#include <QString>

namespace sarvik {

// A password that a document holds. By name, and so in documents, it is known only in its protected form,
// under SarvikSettings::documentKey.
class DocumentPassword {
 public:
  // The password, or its protected form. One that this key cannot open is kept as it is for the next saving.
  void set(const QString& text);
  const QString& plain() const { return plain_; }    // for the login that it serves
  const QString& stored() const { return stored_; }  // "" when there is no key
  bool isLostBySaving() const { return stored_.isEmpty() && !plain_.isEmpty(); }

 private:
  QString plain_ = "";
  QString stored_ = "";
};

}  // namespace sarvik
