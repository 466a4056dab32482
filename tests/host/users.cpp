#include "host/users.h"

#include <QFile>
#include <QUuid>

namespace sarvik::host {

Users::Users(const QString& file) {
  QFile source(file);
  if (!source.open(QIODevice::ReadOnly)) qFatal("No users at %s", qPrintable(file));
  if (auto users = Element::parse(source.readAll())) records_ = std::move(users->children);
}

QStringList Users::logins() const {
  QStringList logins;
  for (const Element& record : records_) logins += record.value("login");
  return logins;
}

const Element* Users::find(const QString& login) const {
  for (const Element& record : records_)
    if (record.value("login") == login) return &record;
  return nullptr;
}

QByteArray Users::record(const QString& login) const {
  const Element* found = find(login);
  if (!found) return {};
  Element record = *found;
  std::erase_if(record.children, [](const Element& child) { return child.name == "password"; });
  return record.markup();
}

void Users::put(const Element& record) {
  for (Element& old : records_) {
    if (old.value("login") != record.value("login")) continue;
    const auto password = old.child("password") && !record.child("password")
                              ? std::optional(*old.child("password"))
                              : std::nullopt;
    old = record;
    if (password) old.children.push_back(*password);
    return;
  }
  records_.push_back(record);
}

void Users::remove(const QString& login) {
  std::erase_if(records_, [&](const Element& record) { return record.value("login") == login; });
}

bool Users::isPassword(const QString& login, const QString& password) const {
  const Element* record = find(login);
  return record && !password.isEmpty() && record->value("password") == password;
}

QString Users::openSession(const QString& login) {
  const QString id = QUuid::createUuid().toString(QUuid::WithoutBraces);
  sessions_.insert(id, login);
  return id;
}

QString Users::sessionOf(const QString& id) const {
  return expired_.contains(id) ? QString() : sessions_.value(id);
}

}  // namespace sarvik::host
