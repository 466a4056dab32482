#pragma once

#include <QHash>
#include <QStringList>

#include "host/markup.h"

namespace sarvik::host {

// The users' records, as clients read and write them, and who is logged in.
class Users {
 public:
  explicit Users(const QString& file);

  QStringList logins() const;
  const Element* find(const QString& login) const;
  QByteArray record(const QString& login) const;  // without the password; empty for an unknown login
  void put(const Element& record);                // a record without password keeps the one it had
  void remove(const QString& login);
  bool isPassword(const QString& login, const QString& password) const;

  QString openSession(const QString& login);   // its id
  QString sessionOf(const QString& id) const;  // the login; null for an unknown or expired one
  void closeSession(const QString& id) { sessions_.remove(id); }
  // The sessions that are open now count as expired until it is set false. New ones can be opened.
  void setExpired(bool expired) { expired_ = expired ? sessions_.keys() : QStringList(); }

 private:
  std::vector<Element> records_;
  QHash<QString, QString> sessions_;  // id to login
  QStringList expired_;
};

}  // namespace sarvik::host
