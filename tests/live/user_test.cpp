#include "live/nodes/user.h"

#include <gtest/gtest.h>

#include "core/clock.h"
#include "fake_connector.h"

namespace sarvik {
namespace {

Ref<SarvikUser> readUser(const QString& children) {
  return make<SarvikUser>(*Xml::parse("<user>" + children + "</user>"));
}

TEST(SarvikUser, WritesWhatItReads) {
  const auto user = readUser(
      "<login> jo </login><fullName>Jo &lt;&amp; Co&gt;</fullName><navFile>null</navFile>"
      "<superUser>true</superUser><showAlarm>True</showAlarm><kioskDelay>49.5</kioskDelay>"
      "<userRoots><nodeId>slot:/Site</nodeId><file>file:!usr/jo/</file></userRoots>"
      "<pwmFiles>a,b</pwmFiles><accountState>open</accountState>");
  EXPECT_EQ(user->navFile(), "");
  EXPECT_TRUE(user->editTemplatePermission());  // a super user has what the server does not mention
  EXPECT_FALSE(user->showAlarm());
  EXPECT_EQ(user->kioskDelay(), 50);

  const QString written = user->toXML();
  const Ref<Xml> element = Xml::parse(written);
  EXPECT_EQ(element->childText("login"), "jo");
  EXPECT_EQ(element->childText("fullName"), "Jo <& Co>");
  EXPECT_FALSE(element->first("password"));
  EXPECT_EQ(element->first("userRoots")->elements("nodeId").size(), 2u);
  EXPECT_EQ(element->childText("pwmFiles"), "a,b");
  EXPECT_EQ(make<SarvikUser>(*element)->toXML(), written);

  user->fromXML(*Xml::parse(QString("<user><kioskDelay>abc</kioskDelay><userRoots/></user>")));
  EXPECT_EQ(user->kioskDelay(), 0);
  EXPECT_EQ(user->login(), "jo");
  EXPECT_EQ(user->userRoots()->length(), 2);
  user->fromXML(*Xml::parse(QString("<error><login>x</login></error>")));
  EXPECT_EQ(user->login(), "jo");
}

TEST(SarvikUser, GrantsPermissionsByName) {
  const auto user =
      readUser("<editDashboard>true</editDashboard><playKiosk>true</playKiosk><kioskDelay>1</kioskDelay>");
  EXPECT_TRUE(user->permissionAllowed("editDashboard"));
  EXPECT_TRUE(user->permissionAllowed("kioskDelay"));
  EXPECT_FALSE(user->permissionAllowed("playKiosk"));
  EXPECT_FALSE(user->permissionAllowed("saveDashboard"));
  EXPECT_FALSE(user->permissionAllowed("fly"));
  user->setSuperUser(true);
  EXPECT_TRUE(user->permissionAllowed("saveDashboard"));
}

TEST(SarvikUser, IsSavedThroughItsHost) {
  ManualClock clock;
  const auto connector = make<FakeConnector>("users");
  const auto user = make<SarvikUser>();
  user->putUser();
  EXPECT_EQ(connector->saved, nullptr);
  user->setHost("users");
  user->putUser();
  EXPECT_EQ(connector->saved, user.get());
}

}  // namespace
}  // namespace sarvik
