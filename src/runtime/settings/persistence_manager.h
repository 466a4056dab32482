#pragma once

#include "core/declarations.h"
#include "core/object.h"

namespace sarvik {

class LocalStore;

// What the viewer keeps between runs: the last dashboard, and the logins that the user chose to save, one a
// host. Each change is written at once. Passwords are stored only in a protected form.
class PersistenceManager : public Object {
  KV_OBJECT(PersistenceManager)
  KV_MEMBER(QString, selectedHost, setSelectedHost)  // whose users userList() names; not stored

 public:
  explicit PersistenceManager(const QString& storeName = QStringLiteral("KvViewerAppCache"))
      : storeName_(storeName) {}

  // Reads the store. Sends "hostListChange" and, when a last host is known, "lastDashboardInitialized".
  void init();

  // --- the store itself ---
  bool load() const;       // whether it is open
  bool isDamaged() const;  // the store, or the password of the last login, cannot be read
  bool save();
  void clear();  // what was read stays until the next init()
  Value getProperty(const QString& key) const;
  void setProperty(const QString& key, const Value& value);

  // --- saved logins; what is not there reads as null ---
  void saveAuthData(const QString& host, const QString& user, const QString& password,
                    const QString& extra = {});
  QString getPass(const QString& host, const QString& user) const;
  QString getExtraParams(const QString& host, const QString& user) const;
  QStringList hostList() const { return logins_.keys(); }
  QStringList usersOf(const QString& host) const;
  QStringList userList() const { return usersOf(selectedHost()); }

  // --- the last dashboard ---
  const QString& lastDashboardHost() const { return host_; }
  void setLastDashboardHost(const QString& host) { keep(host_, host, "lastDashboardHost"_n); }
  const QString& lastDashboardOrd() const { return ord_; }
  void setLastDashboardOrd(const QString& ord) { keep(ord_, ord, "lastDashboardOrd"_n); }
  const QString& lastDashboardName() const { return name_; }
  void setLastDashboardName(const QString& name) { keep(name_, name, "lastDashboardName"_n); }
  const QString& lastDashboardUser() const { return user_; }
  void setLastDashboardUser(const QString& user) { keep(user_, user, "lastDashboardUser"_n); }
  // The screen that was open; "" when the dashboard was.
  const QString& lastDashboardState() const { return state_; }
  void setLastDashboardState(const QString& state) { keep(state_, state, "lastDashboardState"_n); }

 private:
  struct Login {
    QString user;
    QString protectedPassword;
    QString extra;
  };

  LocalStore& store() const;
  void keep(QString& field, const QString& value, Name key);
  void readLogin(const QString& host, const Value& stored);
  Login loginOf(const QString& host, const QString& user) const;

  const QString storeName_;
  QMap<QString, Login> logins_;
  QString host_, ord_, name_, user_;
  QString state_ = QStringLiteral("login");
};

}  // namespace sarvik
