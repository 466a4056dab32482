#pragma once

#include <QByteArray>
#include <QString>
#include <optional>
#include <utility>
#include <vector>

namespace sarvik::host {

// An element as it was read, prefixes included. The host runs in a thread of its own, so it can't use the
// object model's markup tree.
struct Element {
  QString name;
  QString text;  // of the element itself, without surrounding blanks
  std::vector<std::pair<QString, QString>> attributes;
  std::vector<Element> children;

  static std::optional<Element> parse(const QByteArray& markup);  // none when it is not well-formed
  QByteArray markup() const;

  QString attribute(const QString& name) const;
  const Element* child(const QString& name) const;
  Element* child(const QString& name) { return const_cast<Element*>(std::as_const(*this).child(name)); }
  QString value(const QString& name) const;  // text of the first such child
};

QByteArray escaped(const QString& text);
QByteArray tag(const QByteArray& name, const QString& text);  // <name>text</name>
QByteArray flag(const QByteArray& name, bool value);
QByteArray withoutDeclaration(const QByteArray& markup);  // so that it can stand inside other markup

}  // namespace sarvik::host
