/*
 * Makes an array look like an object with named members. Reading, writing and asking for a member
 * first test "length", then try the name as an index; reading and asking pass other names to
 * Object, while writing refuses them. Items that a write skips over are filled with empty values.
 */
#include "core/list.h"

#include <QScopedValueRollback>

#include "core/class_info.h"
#include "core/error.h"

namespace sarvik {

KV_REGISTER(List, Object, "").element("mx", "Array");

namespace {
constexpr int longest = 10'000'000;  // a stray index from a script must not eat the memory

// Gives -1 for names that are no index, such as "-1", "1.5" or a number too large for int.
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
  // Past the end the result is an empty value and no error.
  return size_t(index) < items_.size() ? items_[index] : Value();
}

bool List::set(Name name, const Value& value) {
  if (name == "length"_n) {
    const int length = value.toInt();
    if (length < 0 || length > longest) return false;
    // A shorter length drops the items behind it.
    items_.resize(length);
    return true;
  }
  const int index = sarvik::indexOf(name);
  // The highest index is 9999999, which makes the list exactly as long as the limit allows.
  if (index < 0 || index >= longest) return false;
  // Writing index 5 to a list of two makes six items, with 2 to 4 empty.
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
  // Lists that hold one another several times double their text at every level, so all levels share a limit.
  constexpr qsizetype mostCopied = 20'000'000;  // characters
  static qsizetype copied = 0;
  static bool isUnderWay = false;
  // Nested lists come back into this method through their items. The outermost call resets the
  // count and the inner ones add to it.
  const bool isOutermost = !isUnderWay;
  if (isOutermost) copied = 0;
  // Restores the flag on every way out, also when an item throws.
  const QScopedValueRollback underWay(isUnderWay, true);

  QString text;
  for (size_t i = 0; i < items_.size() && copied <= mostCopied; ++i) {
    const qsizetype before = text.size();
    if (i) text += QLatin1Char(',');
    // An item that is this very list adds nothing, which ends that recursion.
    if (!items_[i].isNone() && items_[i].object() != this) text += items_[i].toText();
    // The extra 1 makes empty items count too. For "ab" and "c" the count is 3 + 3 = 6.
    copied += text.size() - before + 1;
  }
  if (copied <= mostCopied) return text;
  // Inner levels give up silently, so one overlong text is reported once.
  if (isOutermost) reportError(this, QStringLiteral("Too long to be read as text"));
  return QStringLiteral("");
}

}  // namespace sarvik
