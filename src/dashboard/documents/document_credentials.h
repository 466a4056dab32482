#pragma once

#include "dashboard/documents/document_password.h"

namespace sarvik {

// User name, password and the token made of both, always one consistent set. Documents hold password and
// token only in their protected form; setters take that form and the readable one.
class DocumentCredentials {
 public:
  const QString& username() const { return username_; }
  const QString& token() const { return token_.plain(); }  // Base64 of "name:password"; null without both
  // For a login at that address; null when they are for another server.
  QString passwordFor(const QString& address) const { return password_.plainFor(address); }
  QString tokenFor(const QString& address) const { return token_.plainFor(address); }
  const QString& shownPassword() const { return password_.shown(); }
  const QString& shownToken() const { return token_.shown(); }
  QString storedPassword(const QString& address) const { return password_.stored(address); }
  QString storedToken(const QString& address) const { return token_.stored(address); }
  bool isForeign() const { return password_.isForeign() || token_.isForeign(); }  // under another key

  // Documents keep a token beside the name and the password that it was made of. Whether those were changed
  // there since.
  bool isOlder(const QString& token) const;

  void setUsername(const QString& name);
  void setPassword(const QString& password);
  void setToken(const QString& token);

 private:
  void makeToken();

  QString username_;
  DocumentPassword password_;
  DocumentPassword token_;
};

}  // namespace sarvik
