#include "core/name.h"

#include <unordered_set>

namespace sarvik {

Name::Name(const QString& text) {
  if (text.isEmpty()) return;
  struct Hash {
    size_t operator()(const QString& key) const { return qHash(key); }
  };
  static auto& names = *new std::unordered_set<QString, Hash>;  // never taken down: names outlive statics
  entry_ = &*names.insert(text).first;
}

const QString& Name::text() const {
  static const QString empty = QStringLiteral("");
  return entry_ ? *entry_ : empty;
}

}  // namespace sarvik
