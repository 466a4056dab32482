/*
 * Checks how a login ends for the file, data, module and appliance variants against a test host.
 * The shared helper sets the credentials and opens a session; the tests then read the ready and
 * failed flags, the alerts and the answers to questions that waited for the session. Cookies
 * belong to the shared HTTP client and outlive an API object, so a test that needs a fresh start
 * clears them first.
 */
#include <gtest/gtest.h>

#include "connectors/script/fixture.h"
#include "live/nodes/user.h"
#include "runtime/application_mode.h"
#include "runtime/settings/settings.h"

namespace sarvik {
namespace {

using host::Trouble;

template <class Api>
Ref<PhpSarvikApi> makeApi(const QString& host) {
  return make<Api>(host);
}
// The four share one function pointer type, since makeApi returns the base reference whatever it
// makes; the case table depends on that.
constexpr auto file = makeApi<PhpSarvikApi>, data = makeApi<PhpDataApi>, module = makeApi<MangoSarvikApi>,
               appliance = makeApi<CobbrelSarvikApi>;

// The user front desk gets in on the appliance but not on the file variant. A refusal raises an
// alert for the file and data variants, while module and appliance just set the failed flag. A
// reason is given for an unusable login page or an HTTP error, not for a wrong password.
TEST(ScriptLogin, EndsReadyOrFailedAndSaysWhy) {
  const Trouble empty{.kind = Trouble::Kind::Content, .address = "login.htm", .content = ""};
  const Trouble broken{.kind = Trouble::Kind::Status, .status = 503};
  const Trouble lost{.kind = Trouble::Kind::Cut};
  const struct {
    Ref<PhpSarvikApi> (*make)(const QString&);
    QString user;
    QString password;
    Trouble trouble;
    bool isReady;
    int alerts;
    QString reason;
  } cases[] = {
      {file, "operator", "harbour", {}, true, 0, {}},
      {data, "operator", "harbour", {}, true, 0, {}},
      {module, "operator", "harbour", {}, true, 0, {}},
      {appliance, "front desk", "harbour", {}, true, 0, {}},
      {file, "front desk", "harbour", {}, false, 1, {}},
      {file, "operator", "harbor", {}, false, 1, {}},
      {data, "operator", "harbor", {}, false, 1, {}},
      {module, "operator", "harbor", {}, false, 0, {}},
      {appliance, "operator", "harbor", {}, false, 0, {}},
      {appliance, "operator", "harbour", empty, false, 0, "Server error."},
      {appliance, "operator", "harbour", broken, false, 0, "503 Error"},
      {file, "operator", "harbour", lost, false, 1, {}},
      {data, "operator", "harbour", lost, false, 1, {}},
  };
  host::TestHost host;
  for (const auto& one : cases) {
    SCOPED_TRACE(&one - cases);
    Messages messages;
    // Without this, the session of an earlier case could let a wrong password pass.
    HttpClient::instance().clearCookies("http://" + host.address());
    host.setTrouble(one.trouble);
    const Ref<PhpSarvikApi> api = one.make(host.address());
    EXPECT_EQ(logIn(*api, one.user, one.password), one.isReady);
    EXPECT_EQ(api->loginFail(), !one.isReady);
    EXPECT_EQ(messages.alerts.size(), one.alerts);
    EXPECT_EQ(api->loginFailReason(), one.reason);
  }
}

TEST(ScriptLogin, ASecondLoginOwesNothingToTheFirst) {
  host::TestHost host;
  Messages messages;
  for (const Ref<PhpSarvikApi>& api :
       {file(host.address()), data(host.address()), appliance(host.address())}) {
    ASSERT_TRUE(logIn(*api));
    EXPECT_FALSE(logIn(*api, "operator", "harbor"));
    // Asked while nobody is logged in, so the question has to wait. The answer must name manager,
    // the user of the next login, and not the operator of the first.
    bool isAnswered = false;
    api->getUser([&](const Ref<SarvikUser>& user) { isAnswered = user && user->login() == "manager"; });
    EXPECT_TRUE(logIn(*api, "manager"));
    EXPECT_TRUE(waitUntil([&] { return isAnswered; }))
        << "a question from before the login is answered after it";
  }

  // Of two attempts at once, only the later one counts.
  const Ref<PhpSarvikApi> api = appliance(host.address());
  api->setCredentials("operator", "harbour");
  // This attempt has the right password but is overtaken by the next one. Its success must not
  // make the API ready in the name of the refused credentials.
  api->openSession();
  EXPECT_FALSE(logIn(*api, "operator", "harbor"));
}

TEST(ScriptLogin, WhoIsShownOneDashboardNeedsNoNameAndSeesNoAlert) {
  host::TestHost host;
  Messages messages;
  HttpClient::instance().clearCookies("http://" + host.address());
  // A setting for the whole process, so it is put back below. While it is set, the wrong password
  // fails without an alert and the data variant opens with no name; afterwards the same empty
  // login fails and gives the one alert counted.
  ApplicationMode::startedWithDashboard = true;
  EXPECT_FALSE(logIn(*make<PhpSarvikApi>(host.address()), "operator", "harbor"));
  EXPECT_TRUE(logIn(*make<PhpDataApi>(host.address()), "", ""));
  ApplicationMode::startedWithDashboard = false;
  EXPECT_FALSE(logIn(*make<PhpDataApi>(host.address()), "", ""));
  EXPECT_EQ(messages.alerts.size(), 1);
}

TEST(ScriptLogin, FollowsTheConfigurationOfTheHost) {
  host::TestHost host;
  Messages messages;
  host.setFile("core/kvconfig.xml", "<config><redirect>core/other.xml</redirect></config>");
  host.setFile("core/other.xml",
               "<config><methodMode>single</methodMode><dynamicFile>true</dynamicFile>"
               "<scheduleUrl>api/plan.php</scheduleUrl><user><login>kiosk</login></user></config>");
  const auto api = make<PhpDataApi>(host.address());
  ASSERT_TRUE(logIn(*api));
  const QString root = "http://" + host.address();
  EXPECT_EQ(api->scheduleUrl(), root + "/api/plan.php");
  EXPECT_EQ(api->getResourceUrl("file:!a&b/c.png"), root + "/file.php?op=get&path=a%26b/c.png");
  EXPECT_TRUE(api->dbs().isEmpty()) << "it names no database script";
  QString login;
  api->getUser([&](const Ref<SarvikUser>& user) { login = user->login(); });
  EXPECT_EQ(login, "kiosk") << "the only user is known without a question";
  EXPECT_FALSE(SarvikSettings::showUserManager);
  // The configuration asks for single methods, so the two questions below have to make two
  // requests and not share one.
  host.resetCounts();
  int answers = 0;
  for (const char* path : {"/AHU1", "/Chillers"})
    api->dataRequest([&](const XmlView& answer) { answers += bool(answer); },
                     DataMethod("GetNode").add("path", path));
  EXPECT_TRUE(waitUntil([&] { return answers == 2; }));
  EXPECT_EQ(host.requests("/data.php"), 2);

  // A module keeps to its own folder.
  const auto module = make<MangoSarvikApi>(host.address());
  ASSERT_TRUE(logIn(*module));
  // The databases may become known after the login is ready, hence the wait.
  EXPECT_TRUE(waitUntil([&] { return module->dbs() == QStringList("building"); }));
  EXPECT_EQ(module->getResourceUrl("file:!a.png"), root + "/modules/orvalt/web/a.png");

  // The redirect must not be followed in circles. The unclosed configuration after it does not
  // stop the login either, but it gives the only alert of this test.
  host.setFile("core/kvconfig.xml", "<config><redirect>core/kvconfig.xml</redirect></config>");
  EXPECT_TRUE(logIn(*make<PhpDataApi>(host.address()))) << "a configuration that leads to itself";
  host.setFile("core/kvconfig.xml", "<config>");
  EXPECT_TRUE(logIn(*make<PhpDataApi>(host.address())));
  EXPECT_EQ(messages.alerts, QStringList("Error: Invalid config in kvconfig.xml"));
}

}  // namespace
}  // namespace sarvik
