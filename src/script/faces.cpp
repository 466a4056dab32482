/*
 * Translates values between C++ and the script engine. Simple values are copied; an object gets a
 * numbered entry in the present Acquaintance and a face made by the prelude, which calls back with
 * that number. Objects that scripts made become records and lists and are read again once moment_
 * has moved on, so that these follow the script's changes. When the outermost visit ends, leave()
 * starts a new Acquaintance whose numbers go on where the old ones ended, and the old one survives
 * only while script functions hold it.
 */
#include "script/faces.h"

#include <QJSEngine>
#include <QJSValueIterator>
#include <QScopedValueRollback>

#include "core/error.h"
#include "core/function.h"
#include "core/hidden_objects.h"
#include "core/list.h"
#include "core/record.h"
#include "script/interpreter.h"
#include "script/prelude.h"

namespace sarvik {

// What an object that a script made held when we last looked. Only what the script changed since then is
// taken over: we may have changed the record or list as well.
struct Faces::Made {
  // Compares with the script's last state, not with the list. If the script still holds [1, 2], a
  // 3 that we appended stays; if it now holds [1, 5], the whole list becomes [1, 5].
  void update(List& list, std::vector<Value> now) {
    const bool unchanged = std::ranges::equal(
        items, now, [](const Value& before, const Value& after) { return same(before, after); });
    if (!unchanged) list.items() = now;
    items = std::move(now);
  }
  // Works member by member: if the script held {a: 1}, we set a to 2 and the script adds b, only b
  // is written and a stays 2.
  void update(Record& record, MemberMap now) {
    for (const auto& [name, value] : now)
      if (const Value* before = members.find(name); !before || !same(*before, value)) record.set(name, value);
    for (const auto& [name, value] : members)
      if (!now.find(name)) record.remove(name);
    members = std::move(now);
  }

  std::vector<Value> items;
  MemberMap members;
  // The moment_ of the last look; update() skips an object already looked at in the present one.
  uint64_t seen = 0;
};

struct Faces::Known {
  Value value;            // while the visit lasts
  WeakRef<Object> later;  // when it has ended
  QJSValue face;
  std::shared_ptr<Made> made;  // for a record or list that a script made
};

// The objects that were seen in one visit.
struct Faces::Acquaintance {
  // The number of known[0]. It starts at 1 because the prelude's idOf() answers 0 for what is no
  // face.
  double firstId = 1;
  std::vector<Known> known;
  QHash<const void*, size_t> places;
  QHash<std::pair<const void*, Name>, QJSValue> methods;
};

// A function of a script in our hands.
class Faces::ScriptFunction : public Function {
 public:
  ScriptFunction(const QJSValue& callable, std::shared_ptr<Acquaintance> acquaintance)
      : callable_(callable), acquaintance_(std::move(acquaintance)) {}

  Value invoke(const Arguments& arguments) const override {
    return Interpreter::instance().invoke(callable_, arguments);
  }
  const QJSValue& callable() const { return callable_; }

 private:
  QJSValue callable_;
  std::shared_ptr<Acquaintance> acquaintance_;
};

Faces::Faces(QJSEngine& engine) : engine_(engine), present_(std::make_shared<Acquaintance>()) {
  // An object without a parent would otherwise belong to the engine, whose garbage collector could
  // delete it.
  QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
  prelude_ = engine.evaluate(QString::fromUtf8(scriptPrelude), QStringLiteral("prelude"))
                 .call({engine.newQObject(this)});
  remember_ = prelude_.property(QStringLiteral("remember"));
  idOf_ = prelude_.property(QStringLiteral("idOf"));
  objectFace_ = prelude_.property(QStringLiteral("objectFace"));
  listFace_ = prelude_.property(QStringLiteral("listFace"));
  functionFace_ = prelude_.property(QStringLiteral("functionFace"));
}

Faces::~Faces() = default;

// --- acquaintance ---

static const void* identity(const Value& value) {
  // The address stands for the object itself, so that different Values of one object find the same
  // face.
  return value.isObject() ? static_cast<const void*>(value.object()) : value.classInfo();
}

Faces::Known* Faces::find(double id) {
  auto in = [id](Acquaintance& all) -> Known* {
    // With firstId 4 and two entries, 4 and 5 are found here; 3 and 6 are not.
    const double place = id - all.firstId;
    return place >= 0 && place < double(all.known.size()) ? &all.known[size_t(place)] : nullptr;
  };
  if (Known* known = in(*present_)) return known;
  for (const auto& one : past_)
    if (auto past = one.lock())
      if (Known* known = in(*past)) return known;
  return nullptr;
}

Value Faces::valueOf(double id) {
  const Known* known = find(id);
  if (known && !known->value.isNone()) return known->value;
  // The visit is over, so the object is there only if others still hold it.
  if (known && known->later) return known->later;
  throw Error(QStringLiteral("The object is gone"));
}

double Faces::learn(const Value& value) {
  present_->places.insert(identity(value), present_->known.size());
  // May move the entries, so references into known must not be kept across a call of this.
  present_->known.push_back({value});
  return present_->firstId + double(present_->known.size() - 1);
}

void Faces::remember(const QJSValue& face, const Value& value) {
  remember_.call({face, learn(value)});
  present_->known.back().face = face;
}

void Faces::leave() {
  const std::shared_ptr<Acquaintance> gone = std::exchange(present_, std::make_shared<Acquaintance>());
  // Numbers are not used twice: after 1 to 3 the next visit begins at 4, so an old face can't hit
  // a new object.
  present_->firstId = gone->firstId + double(gone->known.size());
  if (gone.use_count() == 1) return;
  // What scripts made gets no weak reference: should it come back, it is adopted anew from what it
  // holds then.
  for (Known& one : gone->known)
    if (!one.made) one.later = one.value.object();
  for (Known& one : gone->known) {
    // Entries hold functions and functions hold the Acquaintance. Letting go of value and made
    // breaks this circle, so that the count below tells of outside holders only.
    one.value = {};
    one.made = nullptr;
  }
  std::erase_if(past_, [](const auto& one) { return one.expired(); });
  if (gone.use_count() > 1) past_.push_back(gone);
}

// --- conversion ---

QJSValue Faces::toScript(const Value& value) {
  if (value.isUndefined()) return {};
  if (value.isNull()) return QJSValue::NullValue;
  if (value.isNumber()) return value.toNumber();
  if (value.isText()) return value.toText();
  if (value.isBoolean()) return value.toBoolean();
  // NaN can't be converted to an integer; an invalid QDateTime takes its place.
  if (value.isDate())
    return engine_.toScriptValue(std::isnan(value.date().time)
                                     ? QDateTime()
                                     : QDateTime::fromMSecsSinceEpoch(qint64(value.date().time)));
  auto place = present_->places.constFind(identity(value));
  return place == present_->places.constEnd() ? makeFace(value) : present_->known[*place].face;
}

QJSValue Faces::toScript(const std::vector<Value>& items) {
  QJSValue array = engine_.newArray(uint(items.size()));
  for (size_t i = 0; i < items.size(); ++i) array.setProperty(quint32(i), toScript(items[i]));
  return array;
}

QJSValue Faces::makeFace(const Value& value) {
  if (isHidden(value.object())) return QJSValue::NullValue;
  // A script gets its own function back rather than a wrapper around it, marked with a number of
  // the present visit.
  if (auto* function = value.as<ScriptFunction>()) {
    remember(function->callable(), value);
    return function->callable();
  }
  const QJSValue& maker = value.as<Function>() ? functionFace_ : value.as<List>() ? listFace_ : objectFace_;
  const QJSValue face = maker.call({learn(value)});
  present_->known.back().face = face;
  return face;
}

Value Faces::fromScript(const QJSValue& value) {
  if (value.isNumber()) return value.toNumber();
  if (value.isString()) return value.toString();
  if (value.isBool()) return value.toBool();
  if (value.isUndefined()) return {};
  if (value.isNull()) return nullptr;
  if (value.isDate()) return Date{value.toNumber()};
  if (!value.isObject() || value.isRegExp() || value.isError()) return value.toString();
  Known* known = find(idOf_.call({value}).toNumber());
  const Value found = !known ? Value() : known->value.isNone() ? Value(known->later) : known->value;
  if (found.isNone()) return adopt(value);
  update(*known);
  return found;
}

Value Faces::adopt(const QJSValue& value) {
  if (value.isCallable()) {
    const Value function = make<ScriptFunction>(value, present_);
    remember(value, function);
    return function;
  }
  const Value made = value.isArray() ? Value(make<List>()) : Value(make<Record>());
  // Before the members are read, so that an object that contains itself finds its record instead
  // of being adopted again.
  remember(value, made);
  present_->known.back().made = std::make_shared<Made>();
  update(present_->known.back());
  return made;
}

void Faces::update() {
  ++moment_;
  // By index, as reading one object may adopt others and so lengthen the list.
  for (size_t i = 0; i < present_->known.size(); ++i) update(present_->known[i]);
}

void Faces::update(const Known& known) {
  if (!known.made || known.made->seen == moment_) return;
  static constexpr int deepest = 500;
  // Each level of nesting comes back here through readItems() or readMembers() and fromScript(),
  // so this bounds the use of the stack.
  if (nesting_ == deepest) throw Error(QStringLiteral("The objects are nested too deeply"));
  const QScopedValueRollback<int> deeper(nesting_, nesting_ + 1);
  const auto [value, later, face, made] = known;  // `known` may move from here on
  // Set before reading: an object that contains itself then returns at the check above instead of
  // recursing.
  made->seen = moment_;
  if (auto* list = value.as<List>())
    made->update(*list, readItems(face));
  else
    made->update(*value.as<Record>(), readMembers(face));
}

std::vector<Value> Faces::readItems(const QJSValue& array) {
  static constexpr uint longest = 1'000'000;  // a stray index must not eat the memory
  const uint length = array.property(QStringLiteral("length")).toUInt();
  // An array with only a[4000000000] set has a length of 4000000001.
  if (length > longest) throw Error(QStringLiteral("The array is too long"));
  std::vector<Value> items(length);
  for (uint i = 0; i < length; ++i) items[i] = fromScript(array.property(i));
  return items;
}

MemberMap Faces::readMembers(const QJSValue& object) {
  MemberMap members;
  for (QJSValueIterator member(object); member.next();) members[member.name()] = fromScript(member.value());
  return members;
}

// --- what faces call ---

// No exception may pass through the engine: it becomes the script's own.
template <class Work>
auto Faces::guarded(Work&& work) -> decltype(work()) {
  try {
    return work();
  } catch (const std::exception& error) {
    engine_.throwError(QString::fromUtf8(error.what()));
  }
  // The engine raises the error after the return, so this value only satisfies the signature:
  // false, an empty text or undefined.
  return decltype(work())();
}

// Lists are read by position, without making a name of each.
static bool isPosition(const List* list, const QString& name, uint& position) {
  bool whole = false;
  // "12" gives 12; "length" and "1a" give false and are looked up as members.
  if (list && !name.isEmpty() && name[0].isDigit()) position = name.toUInt(&whole);
  return whole;
}

bool Faces::has(double id, const QString& name) {
  return guarded([&] {
    const Value value = valueOf(id);
    uint position;
    if (auto* list = value.as<List>(); isPosition(list, name, position)) return position < list->size();
    return value.isObject() && value.object()->hasMember(name);
  });
}

QJSValue Faces::get(double id, const QString& name) {
  return guarded([&]() -> QJSValue {
    const Value value = valueOf(id);
    uint position;
    if (auto* list = value.as<List>(); isPosition(list, name, position))
      return position < list->size() ? toScript((*list)[position]) : QJSValue();
    if (!value.isObject()) return {};
    const Value member = value.object()->get(name);
    if (!member.as<BoundMethod>()) return toScript(member);
    // Keyed by holder and name, not by the BoundMethod itself. toScript() must not add to methods
    // while this reference is held.
    QJSValue& method = present_->methods[{value.object(), name}];  // asked for again and again in loops
    if (method.isUndefined()) method = toScript(member);
    return method;
  });
}

void Faces::set(double id, const QString& name, const QJSValue& member) {
  // The script may have changed what it made since the last look; with a new moment, fromScript()
  // reads it again.
  ++moment_;
  guarded([&] {
    const Value value = valueOf(id);
    const Value written = fromScript(member);
    if (!value.isObject() || !value.object()->set(name, written))
      throw Error(QStringLiteral("%1 can't be set").arg(name));
    if (written.isObject() && wroteObject) wroteObject(*value.object(), name);
  });
}

void Faces::remove(double id, const QString& name) {
  guarded([&] {
    if (const Value value = valueOf(id); value.isObject()) value.object()->remove(name);
  });
}

QJSValue Faces::keys(double id) {
  return guarded([&] {
    const Value value = valueOf(id);
    const std::vector<Name> names = value.isObject() ? value.object()->keys() : std::vector<Name>();
    QJSValue array = engine_.newArray(uint(names.size()));
    for (size_t i = 0; i < names.size(); ++i) array.setProperty(quint32(i), names[i].text());
    return array;
  });
}

QJSValue Faces::items(double id) {
  return guarded([&] {
    const Value value = valueOf(id);
    return toScript(value.as<List>()->items());
  });
}

void Faces::replace(double id, const QJSValue& items) {
  ++moment_;
  guarded([&] {
    const Value value = valueOf(id);
    value.as<List>()->items() = readItems(items);
  });
}

QString Faces::text(double id) {
  return guarded([&] { return valueOf(id).toText(); });
}

QJSValue Faces::primitive(double id) {
  return guarded([&] {
    const Value value = valueOf(id);
    const Value simple = value.isObject() ? value.object()->valueOf() : value;
    return toScript(simple.isSimple() ? simple : Value(simple.toText()));
  });
}

QJSValue Faces::call(double id, const QJSValue& arguments) {
  ++moment_;
  return guarded([&] {
    const Value function = valueOf(id);
    return toScript(function.as<Function>()->invoke(readItems(arguments)));
  });
}

}  // namespace sarvik
