#pragma once

#include <functional>

#include "environment/users/user_manager_event.h"

namespace sarvik {

// Who is logged in, and where. After a login, start() asks the host for the user's record; all that depends
// on the user follows when it arrives, and "sarvikUserUpdated" ends it.
class UserManager : public Object {
  KV_OBJECT(UserManager)
  KV_MEMBER(QString, host, setHost)  // whose connector serves the user
  KV_MEMBER(Ref<SarvikUser>, currentUser, setCurrentUser, make<SarvikUser>())  // never none
  KV_MEMBER(bool, loadCurrentUserNavigation, setLoadCurrentUserNavigation, true)
  KV_MEMBER(bool, initialized, setInitialized, false)  // a record has arrived
  KV_MEMBER(Ref<ObservableList>, users, setUsers)      // of the host, as of the last refreshUsersList()

 public:
  static UserManager& instance();

  void start();
  void cancel() { question_ = nullptr; }  // nothing follows from the last start()
  void refreshUsersList();

  // The ords among a user's roots that lead to one kind of thing, in their order.
  static QStringList getAllRoots(const ObservableList& roots);
  static QStringList getFileRoots(const ObservableList& roots);
  static QStringList getAllOrdRoots(const ObservableList& roots);  // no files, no histories
  static QStringList getAllOrdAndHistoryRoots(const ObservableList& roots);
  static QStringList getOrdRoots(const ObservableList& roots);  // nodes of the station itself
  static QStringList getSarvikRoots(const ObservableList& roots);
  static QStringList getHistoryRoots(const ObservableList& roots);

 private:
  void ask(int attempt);
  void arrived(SarvikUser& user);

  Ref<Object> question_;  // of the last start(); nobody hears the answers to an earlier one
};

}  // namespace sarvik
