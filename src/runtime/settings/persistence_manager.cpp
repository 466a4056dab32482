#include "runtime/settings/persistence_manager.h"

#include "core/class_builder.h"
#include "core/record.h"
#include "platform/local_store.h"
#include "platform/secrets.h"

namespace sarvik {

KV_REGISTER(PersistenceManager, Object, "")
    .member("selectedHost")
    .changes("selectedHostChange")
    .property("lastDashboardHost", &PersistenceManager::lastDashboardHost,
              &PersistenceManager::setLastDashboardHost)
    .changes("lastDashboardHostChange")
    .property("lastDashboardOrd", &PersistenceManager::lastDashboardOrd,
              &PersistenceManager::setLastDashboardOrd)
    .changes("lastDashboardOrdChange")
    .property("lastDashboardName", &PersistenceManager::lastDashboardName,
              &PersistenceManager::setLastDashboardName)
    .changes("lastDashboardNameChange")
    .property("lastDashboardUser", &PersistenceManager::lastDashboardUser,
              &PersistenceManager::setLastDashboardUser)
    .changes("lastDashboardUserChange")
    .property("lastDashboardState", &PersistenceManager::lastDashboardState,
              &PersistenceManager::setLastDashboardState)
    .changes("lastDashboardStateChange")
    .event("hostListChange")
    .event("lastDashboardInitialized");

void PersistenceManager::init() {
  const std::unordered_map<Name, QString*> fields = {{"lastDashboardHost"_n, &host_},
                                                     {"lastDashboardOrd"_n, &ord_},
                                                     {"lastDashboardName"_n, &name_},
                                                     {"lastDashboardUser"_n, &user_},
                                                     {"lastDashboardState"_n, &state_}};
  logins_.clear();
  for (Name key : store().keys()) {
    const Value stored = store().get(key);
    if (const auto field = fields.find(key); field == fields.end())
      readLogin(key.text(), stored);
    else if (stored.isSimple())
      assign(*field->second, stored.toText(), key);
  }
  dispatch("hostListChange"_n);
  if (!host_.isEmpty()) dispatch("lastDashboardInitialized"_n);
}

// --- the store itself ---

LocalStore& PersistenceManager::store() const {
  return LocalStore::open(storeName_);
}

bool PersistenceManager::load() const {
  return store().isOpen();
}

bool PersistenceManager::isDamaged() const {
  return store().wasDamaged() || (usersOf(host_).contains(user_) && getPass(host_, user_).isNull());
}

bool PersistenceManager::save() {
  return load() && store().flush();
}

void PersistenceManager::clear() {
  store().clear();
  save();
}

Value PersistenceManager::getProperty(const QString& key) const {
  return store().get(key);
}

void PersistenceManager::setProperty(const QString& key, const Value& value) {
  store().set(key, value);
}

void PersistenceManager::keep(QString& field, const QString& value, Name key) {
  assign(field, value, key, [&] {
    store().set(key, value);
    save();
  });
}

// --- saved logins ---

// What has another shape is passed over.
void PersistenceManager::readLogin(const QString& host, const Value& stored) {
  const auto* users = stored.as<Record>();
  if (!users || users->members().isEmpty()) return;
  const auto& [user, secret] = *users->members().begin();
  if (const auto* record = secret.as<Record>())
    logins_[host] = {user.text(), record->get("password"_n).toText(),
                     fromValue<QString>(record->get("extra"_n))};
  else if (secret.isText())
    logins_[host] = {user.text(), secret.toText(), {}};
}

void PersistenceManager::saveAuthData(const QString& host, const QString& user, const QString& password,
                                      const QString& extra) {
  const QString secret = protect(password);
  if (secret.isNull()) return;
  const Value login =
      extra.isEmpty() ? Value(secret) : Value(Record::of({{"password"_n, secret}, {"extra"_n, extra}}));
  const Value users = Record::of({{user, login}});
  readLogin(host, users);
  setProperty(host, users);
  save();

  const QString selected = selectedHost();  // listeners may select others while they fill their lists
  dispatch("hostListChange"_n);
  selectedHost_ = selected;
  dispatch("selectedHostChange"_n);
}

PersistenceManager::Login PersistenceManager::loginOf(const QString& host, const QString& user) const {
  const Login login = logins_.value(host);
  return login.user == user ? login : Login();
}

QString PersistenceManager::getPass(const QString& host, const QString& user) const {
  const QString secret = loginOf(host, user).protectedPassword;
  return secret.isNull() ? QString() : unprotect(secret);
}

QString PersistenceManager::getExtraParams(const QString& host, const QString& user) const {
  return loginOf(host, user).extra;
}

QStringList PersistenceManager::usersOf(const QString& host) const {
  return logins_.contains(host) ? QStringList(logins_[host].user) : QStringList();
}

}  // namespace sarvik
