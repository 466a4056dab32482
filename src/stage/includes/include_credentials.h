#pragma once

#include <QString>

namespace sarvik {

// User name, password and the token made of both, always one consistent set. Documents hold password and
// token only in a form that this installation alone can read; setters take that form and the readable one.
class IncludeCredentials {
 public:
  const QString& username() const { return username_; }
  const QString& password() const { return password_.text; }
  const QString& token() const { return token_.text; }  // Base64 of "name:password"; null without both
  QString storedPassword() const { return password_.stored(); }
  QString storedToken() const { return token_.stored(); }

  void setUsername(const QString& name);
  void setPassword(const QString& password);
  void setToken(const QString& token);

 private:
  // What another installation has protected stays as it is, so that saving here does not lose it.
  struct Secret {
    static Secret from(const QString& value);
    QString stored() const;
    bool isForeign() const { return text.isNull() && !protectedForm.isNull(); }

    QString text;
    mutable QString protectedForm;  // made once: protect() gives another each time
  };

  void makeToken();

  QString username_;
  Secret password_;
  Secret token_;
};

}  // namespace sarvik
