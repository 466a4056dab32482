#pragma once

#include <QHash>

#include "core/object.h"

namespace sarvik {

// Logins to stations by a token made of user name and password. Who is logged in where is known for as long
// as the program runs.
class Authentication : public Object {
 public:
  using Accepted = std::function<void()>;

  struct Login {
    QString user;      // empty when only the token was known
    QString protocol;  // "https"
    QByteArray proof;  // tells the token from others, and nothing more
  };
  // By host and port; a station knows one user of the program at a time.
  static QHash<QString, Login>& authList();
  static bool isLoggedIn(const QString& address, const QString& token);
  static void remember(const QString& address, const QString& user, const QString& token);
  static void forget(const QString& address);

  // Lines of 76 characters. The digest stands in for the password where the station takes it.
  static QString getLoginToken(const QString& user, const QString& password, bool digest = true);

  // Nothing is sent for a token that the station has accepted before. Nobody is called when it is refused.
  void authenticate(const QString& address, const QString& user, const QString& password, bool digest = true,
                    Accepted accepted = {});
  // With the cookie that the page around the program holds.
  void authenticateUsingLocalCredentials(const QString& address, Accepted accepted = {});

  static void logout(const QString& address);
  static void logoutAll(const QString& address);  // everywhere; then the page around leaves to this station

 private:
  void send(const QString& address, const QString& user, const QString& token, Accepted accepted);
};

}  // namespace sarvik
