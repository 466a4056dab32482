/*
 * Tests what the user manager does once a host has told who the user is, what it does when the
 * host doesn't, and how it sorts a user's roots. Host calls, http requests and events are noted in
 * the same list, so one comparison checks their order across all three sources. Retries are
 * brought on by moving the fixture's clock.
 */
#include "environment/fixture.h"
#include "runtime/settings/settings.h"
#include "toolkit/pop_ups.h"

namespace sarvik {
namespace {

// Writes the address, without its query, into the given list before handing the request to the
// fake. The list is held by reference and has to outlive this object.
class NotingHttp : public FakeHttp {
 public:
  explicit NotingHttp(QStringList& notes) : notes_(notes) {}
  Ref<HttpCall> send(const HttpRequest& request, Object* receiver, Done done, Watcher watcher) override {
    notes_ += request.address.section('?', 0, 0);
    return FakeHttp::send(request, receiver, std::move(done), std::move(watcher));
  }

 private:
  QStringList& notes_;
};

TEST_F(EnvironmentTest, WhatFollowsAUsersArrivalRunsInOrder) {
  QStringList& notes = host->notes;
  const NotingHttp http(notes);
  SarvikSettings::sarvikType = "viewer";
  host->user->setNavFile("file:!a.nav");
  host->user->setSuperUser(true);

  const Ref<Object> listener = make<Object>();
  users.addEventListener("propertyChange"_n, Listener(listener, [&](Event& event) {
                           if (static_cast<PropertyChangeEvent&>(event).property() == "currentUser"_n)
                             notes += "current user";
                         }));
  users.addEventListener(UserManagerEvent::USER_UPDATED, Listener(listener, [&](Event& event) {
                           EXPECT_EQ(static_cast<UserManagerEvent&>(event).user(), host->user);
                           // Noted at the moment of the event, so the test shows whether the
                           // agreement window was already open when listeners heard of the user.
                           notes += PopUps::topmostModal() ? "agreement" : "no agreement";
                           notes += event.type().text();
                         }));
  users.start();
  EXPECT_EQ(notes, QStringList({"user", "current user", "navigation file file:!a.nav",
                                SarvikSettings::updateUrl, "alarms", "agreement", "sarvikUserUpdated"}));

  // Somebody who sees one dashboard only is not asked to agree.
  Application::close();
  // With these three settings the navigation file, the update check, the alarms and the agreement
  // drop out. The host gives the same user again, so no change of "currentUser" is noted either.
  ApplicationMode::startedWithDashboard = true;
  users.setLoadCurrentUserNavigation(false);
  host->user->setShowAlarm(false);
  notes.clear();
  users.start();
  EXPECT_EQ(notes, QStringList({"user", "no agreement", "sarvikUserUpdated"}));
  users.setLoadCurrentUserNavigation(true);
  SarvikSettings::sarvikType = QString();
}

TEST_F(EnvironmentTest, AHostThatDoesNotTellTheUserIsAskedAgainAndThenReported) {
  const Ref<SarvikUser> before = users.currentUser();
  int failures = 0;
  const Ref<Object> listener = make<Object>();
  users.addEventListener(UserManagerEvent::USER_FAILED, Listener(listener, [&](Event&) { ++failures; }));
  host->onUser = [](const ISarvikAPI::UserReply& reply) { reply({}); };
  users.start();
  // The first empty answer isn't a failure yet. Within the next minute the host is asked twice
  // more, and then a single failure is reported.
  EXPECT_EQ(failures, 0);
  clock.advance(60'000);
  EXPECT_EQ(host->notes, QStringList({"user", "user", "user"}));
  EXPECT_EQ(failures, 1);

  // An answer of a host that was left is nobody's any more.
  ISarvikAPI::UserReply late;
  // Keeps the reply instead of calling it, so that it can be called after the manager has moved to
  // another host.
  host->onUser = [&](ISarvikAPI::UserReply reply) { late = std::move(reply); };
  users.start();
  users.setHost("elsewhere");
  late(make<SarvikUser>());
  // Neither the empty answers nor the late one has replaced the earlier user.
  EXPECT_EQ(users.currentUser(), before);
}

TEST(UserRoots, AreToldApartByTheirOrds) {
  const auto roots = make<ObservableList>();
  // The empty ord here and the record without an ord below must turn up in no list. The SarvikTree
  // slot counts among the ord roots of the wider lists, but getOrdRoots leaves it to
  // getSarvikRoots.
  for (const char* ord :
       {"file:!kvml/", "station:|slot:/AHU1", "station:|slot:/SarvikTree/Plant", "history:/AHU1", ""})
    roots->addItem(Record::of({{"ord"_n, ord}}));
  roots->addItem(make<Record>());
  const QString file = "file:!kvml/", slot = "station:|slot:/AHU1", tree = "station:|slot:/SarvikTree/Plant",
                history = "history:/AHU1";
  EXPECT_EQ(UserManager::getAllRoots(*roots), QStringList({file, slot, tree, history}));
  EXPECT_EQ(UserManager::getFileRoots(*roots), QStringList({file}));
  EXPECT_EQ(UserManager::getAllOrdRoots(*roots), QStringList({slot, tree}));
  EXPECT_EQ(UserManager::getAllOrdAndHistoryRoots(*roots), QStringList({slot, tree, history}));
  EXPECT_EQ(UserManager::getOrdRoots(*roots), QStringList({slot}));
  EXPECT_EQ(UserManager::getSarvikRoots(*roots), QStringList({tree}));
  EXPECT_EQ(UserManager::getHistoryRoots(*roots), QStringList({history}));
}

}  // namespace
}  // namespace sarvik
