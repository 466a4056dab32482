/*
 * Takes a new user through login, navigation file and agreement against a test host, with the real
 * connector instead of the recording one. The connector is registered under the server's address
 * first, since the managers are then given that address as their host. Answers arrive later, so
 * each step waits for its effect before the next begins.
 */
#include "connectors/script/fixture.h"
#include "environment/fixture.h"

namespace sarvik {
namespace {

// From the login on a real host to the user's dashboards.
TEST(Login, BringsTheUsersDashboardsAndKeepsHisAgreement) {
  host::TestHost server;
  const auto connector = make<CobbrelSarvikApi>(server.address());
  SarvikAPI::registerAPIInstance(server.address(), connector);
  NavigationManagerAdapter& navigation = NavigationManagerAdapter::instance();
  UserManager& users = UserManager::instance();
  NavigationManagerAdapter::setNavigationManager(make<NavigationManagerNotVisual>());
  ASSERT_TRUE(logIn(*connector, "newcomer"));
  users.setHost(server.address());
  navigation.setHost(server.address());

  users.start();
  ASSERT_TRUE(waitUntil([&] { return bool(navigation.navigationXml()); }));
  EXPECT_EQ(navigation.navigationXml()->first()->attribute("name"), "Harbour Tower");
  EXPECT_EQ(users.currentUser()->fullName(), "Nils Newcomer");

  bool isSaved = false;
  const Ref<SarvikUser> user = users.currentUser();
  // Attached before the press, so that the event cannot be missed.
  user->addEventListener("userSaved"_n, Listener(user, [&](Event&) { isSaved = true; }));
  press("I Agree");
  ASSERT_TRUE(waitUntil([&] { return isSaved; }));
  users.start();
  // The second start must bring a new user object. Only then does its acceptance come from the
  // host and not from the object changed here.
  ASSERT_TRUE(waitUntil([&] { return users.currentUser() != user; }));
  EXPECT_TRUE(users.currentUser()->eulaAccepted());
  EXPECT_EQ(PopUps::topmostModal(), nullptr);
  SarvikAPI::unregisterAPIInstance(server.address());
  Application::close();
}

}  // namespace
}  // namespace sarvik
