#include "core/list.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(List, Object, "").element("mx", "Array");

namespace {
constexpr int longest = 10'000'000;  // a stray index from a script must not eat the memory

int indexOf(Name name) {
  bool whole = false;
  const int index = name.text().toInt(&whole);
  return whole && index >= 0 ? index : -1;
}
}  // namespace

int List::indexOf(const Value& item) const {
  for (size_t i = 0; i < items_.size(); ++i)
    if (strictlyEqual(items_[i], item)) return int(i);
  return -1;
}

bool List::hasMember(Name name) const {
  if (name == "length"_n) return true;
  const int index = sarvik::indexOf(name);
  return index >= 0 ? size_t(index) < items_.size() : Object::hasMember(name);
}

Value List::get(Name name) const {
  if (name == "length"_n) return int(items_.size());
  const int index = sarvik::indexOf(name);
  if (index < 0) return Object::get(name);
  return size_t(index) < items_.size() ? items_[index] : Value();
}

bool List::set(Name name, const Value& value) {
  if (name == "length"_n) {
    const int length = value.toInt();
    if (length < 0 || length > longest) return false;
    items_.resize(length);
    return true;
  }
  const int index = sarvik::indexOf(name);
  if (index < 0 || index >= longest) return false;
  if (size_t(index) >= items_.size()) items_.resize(index + 1);
  items_[index] = value;
  return true;
}

std::vector<Name> List::keys() const {
  std::vector<Name> names;
  for (size_t i = 0; i < items_.size(); ++i) names.emplace_back(QString::number(i));
  return names;
}

QString List::toText() const {
  QString text;
  for (size_t i = 0; i < items_.size(); ++i) {
    if (i) text += QLatin1Char(',');
    if (!items_[i].isNone() && items_[i].object() != this) text += items_[i].toText();
  }
  return text;
}

}  // namespace sarvik
