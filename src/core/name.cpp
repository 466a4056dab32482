/*
 * Keeps one shared copy of each distinct text, so that names made from equal texts hold the same
 * pointer and can be compared by it.
 */
#include "core/name.h"

#include <unordered_set>

namespace sarvik {

namespace {
struct Hash {
  size_t operator()(const QString& key) const { return qHash(key); }
};
}  // namespace

struct Name::Table : std::unordered_set<QString, Hash> {};

Name::Table& Name::table() {
  static auto& names = *new Table;  // never taken down: names outlive statics
  return names;
}

Name::Name(const QString& text) {
  // Pointers to elements of the set survive its growth, so entry_ stays valid.
  if (!text.isEmpty()) entry_ = &*table().insert(text).first;
}

Name Name::known(const QString& text) {
  Name name;
  if (const auto found = table().find(text); found != table().end()) name.entry_ = &*found;
  return name;
}

const QString& Name::text() const {
  static const QString empty = QStringLiteral("");
  return entry_ ? *entry_ : empty;
}

}  // namespace sarvik
