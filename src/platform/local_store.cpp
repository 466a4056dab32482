/*
 * Holds named values in memory and keeps them on disk as one CBOR map a store. The constructor
 * unpacks the file, after which reads are served from memory. Changes go through changed(), which
 * starts a short delay, and flush() then packs and writes the whole map. Stores from open() are
 * shared by name and flushed once more when the application quits.
 */
#include "platform/local_store.h"

#include <QCborArray>
#include <QCborMap>
#include <QCborValue>
#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QStandardPaths>
#include <map>

#include "core/error.h"
#include "core/list.h"
#include "platform/addresses.h"
#include "platform/private_file.h"

namespace sarvik {

namespace {

constexpr double writeDelay = 200;

QCborValue pack(const Value& value);

QCborMap pack(const MemberMap& members) {
  QCborMap map;
  for (const auto& [name, value] : members) map[name.text()] = pack(value);
  return map;
}

QCborValue pack(const Value& value) {
  if (value.isUndefined()) return QCborValue::Undefined;
  if (value.isNull()) return nullptr;
  if (value.isBoolean()) return value.toBoolean();
  // Whole numbers go out as CBOR integers and others as doubles, so that unpack() can tell them
  // apart.
  if (value.kind() == Value::Kind::Int || value.kind() == Value::Kind::UInt) return qint64(value.toNumber());
  if (value.isNumber()) return value.toNumber();
  if (const auto* record = value.as<Record>()) return pack(record->members());
  if (const auto* bytes = value.as<Bytes>()) return bytes->data;
  if (const auto* list = value.as<List>()) {
    QCborArray array;
    for (const Value& item : *list) array += pack(item);
    return array;
  }
  // What is left, text or another kind of object, is kept as its text and comes back as a string.
  return value.toText();
}

Value unpack(const QCborValue& packed);

void unpack(const QCborMap& map, MemberMap& members) {
  for (const auto& [name, value] : map) members[name.toString()] = unpack(value);
}

Value unpack(const QCborValue& packed) {
  if (packed.isNull()) return nullptr;
  if (packed.isBool()) return packed.toBool();
  // The narrowest type that holds the number wins: 7 becomes an int32_t, 3000000000 a uint32_t,
  // and 5000000000 falls through to a double.
  if (packed.isInteger() && packed.toInteger() == int32_t(packed.toInteger()))
    return int32_t(packed.toInteger());
  if (packed.isInteger() && packed.toInteger() == uint32_t(packed.toInteger()))
    return uint32_t(packed.toInteger());
  if (packed.isDouble() || packed.isInteger()) return packed.toDouble();
  if (packed.isString()) return packed.toString("");
  if (packed.isByteArray()) return make<Bytes>(packed.toByteArray());
  if (packed.isMap()) {
    const auto record = make<Record>();
    unpack(packed.toMap(), record->members());
    return record;
  }
  if (packed.isArray()) {
    const auto list = make<List>();
    for (const QCborValue& item : packed.toArray()) list->add(unpack(item));
    return list;
  }
  return {};
}

}  // namespace

LocalStore& LocalStore::open(const QString& name) {
  // Never destroyed, and a std::map does not move its entries, so the references handed out stay
  // valid to the end. No destructor flushes these stores; the handler below does.
  static auto& stores = *new std::map<QString, LocalStore>;
  // Nothing is ever erased, so the map is empty on the first call alone and one handler is
  // connected. The application object must exist by then.
  if (stores.empty())
    QObject::connect(QCoreApplication::instance(), &QCoreApplication::aboutToQuit, [] {
      for (auto& [name, store] : stores) store.flush();
    });
  const QString folder = QStandardPaths::writableLocation(QStandardPaths::AppDataLocation);
  return stores.try_emplace(name, folder + '/' + escapeComponent(name) + ".store").first->second;
}

LocalStore::LocalStore(const QString& path) : path_(path) {
  QFile file(path);
  // A missing file is no failure as long as its folder can be made: the store starts empty, and
  // the file comes with the first write.
  isOpen_ = file.exists() ? file.open(QFile::ReadOnly) : QDir().mkpath(QFileInfo(path).path());
  if (!file.isOpen()) return;
  QCborParserError fault;
  const QCborValue content = QCborValue::fromCbor(file.readAll(), &fault);
  wasDamaged_ = fault.error != QCborError::NoError || !content.isMap();
  unpack(content.toMap(), values_);
}

LocalStore::~LocalStore() {
  flush();
}

Value LocalStore::get(Name key) const {
  const Value* value = values_.find(key);
  return value ? *value : Value();
}

void LocalStore::set(Name key, const Value& value) {
  // Otherwise a file that is there but could not be read might be replaced by the few values set
  // since.
  if (!isOpen_) return;
  values_[key] = value;
  changed();
}

void LocalStore::remove(Name key) {
  if (values_.remove(key)) changed();
}

void LocalStore::clear() {
  if (values_.isEmpty()) return;
  values_.clear();
  changed();
}

std::vector<Name> LocalStore::keys() const {
  std::vector<Name> keys;
  for (const auto& [key, value] : values_) keys.push_back(key);
  return keys;
}

void LocalStore::changed() {
  isChanged_ = true;
  // A pending write is not put off by further changes, so a steady run of them still reaches the
  // disk about every 200 ms.
  if (!writing_.isPending())
    writing_ = after(writeDelay, nullptr, [this] {
      if (!flush()) reportError(nullptr, "Settings cannot be written to " + path_);
    });
}

bool LocalStore::flush() {
  writing_.cancel();
  // After a failed write isChanged_ stays set, and the next flush() or change tries again with all
  // values.
  if (isChanged_ && writePrivateFile(path_, QCborValue(pack(values_)).toCbor()))
    isChanged_ = wasDamaged_ = false;
  return isOpen_ && !isChanged_;
}

}  // namespace sarvik
