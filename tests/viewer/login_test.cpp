/*
 * Plays logins from start to end against a test host: right and wrong passwords, logouts, launch
 * addresses, saved logins, TLS and failing servers. EachHostTest repeats the basic cases for
 * several kinds of host, and the other tests use the default one. A typical test sets up the
 * server or the store, calls start(), fills in the login screen and then asks which screen or
 * alert is shown. Saved logins and cookies outlast start(), and several tests depend on that.
 */
#include <QDirIterator>
#include <QSslConfiguration>

#include "live/contracts/api.h"
#include "rig/documents.h"
#include "runtime/application_mode.h"
#include "viewer/feedback/feedback_form.h"
#include "viewer/viewer_test.h"

namespace sarvik {
namespace {

using TroubleKind = host::Trouble::Kind;

// One kind of host to log in to. A null marker leaves the server's kind as it is, and defaultType
// is the API that the viewer assumes at first.
struct HostKind {
  const char* name;
  const char* marker;
  const char* defaultType;
  bool scram = false;
};

class EachHostTest : public ViewerTest, public testing::WithParamInterface<HostKind> {
 protected:
  void SetUp() override {
    // The server and the default API have to be set before start(), which makes the viewer that
    // will use them.
    if (GetParam().marker) server.setKind(GetParam().marker);
    if (GetParam().scram) server.useScram();
    OrvaltViewerMobile::defaultApi = GetParam().defaultType;
    start();
  }
};

INSTANTIATE_TEST_SUITE_P(, EachHostTest,
                         testing::Values(HostKind{"Appliance", nullptr, "cobbrel"},
                                         HostKind{"DataService", "phpData", "cobbrel"},
                                         HostKind{"FileService", "php", "cobbrel"},
                                         HostKind{"StationByToken", nullptr, "razorud"},
                                         HostKind{"StationByScram", nullptr, "razorud", true}),
                         [](const auto& info) { return info.param.name; });

TEST_P(EachHostTest, TakesOnlyTheRightPasswordAlsoAfterALogout) {
  // The address is typed with a blank, a scheme and a slash, and the field must afterwards hold
  // the bare address.
  logInAs(" http://" + server.address() + "/", "operator", "wrong");
  EXPECT_EQ(dismissAlert(), "Invalid username or password");
  EXPECT_EQ(loginScreen().serverComponent().value(), server.address());

  type("harbour\n");  // in place of the wrong one, which has the keys
  finishLogin();
  ASSERT_TRUE(showsList());
  tapText("Overview");
  EXPECT_TRUE(showsDashboard("overview"));

  press(KeyCode::Escape);
  tapText("Logout");
  ASSERT_TRUE(showsLogin());
  EXPECT_EQ(loginScreen().passwordComponent().textInput().text(), "");
  // The session before was a good one, so a host or viewer that still relied on it would let this
  // password pass.
  type("wrong\n");
  finishLogin();
  EXPECT_EQ(dismissAlert(), "Invalid username or password");
}

TEST_P(EachHostTest, AButtonOfADashboardLogsOutAsTheMenuDoes) {
  // A dashboard whose only button has a LogoutAction bound to its click.
  server.setFile("kvml/out.kvml", R"(<components:SarvikComponentContainer
    xmlns:components="com.tolvane.sarvik.components.*" xmlns:datatypes="com.tolvane.sarvik.datatypes.*">
  <components:sarvikBehaviors><datatypes:SarvikBehaviorCollection>
    <datatypes:SarvikBehavior event="click">
      <datatypes:action><datatypes:LogoutAction/></datatypes:action>
    </datatypes:SarvikBehavior>
  </datatypes:SarvikBehaviorCollection></components:sarvikBehaviors>
  <components:KvButton label="Good night" width="200" height="50"/>
</components:SarvikComponentContainer>)");
  start("orvalt://" + server.address() + "/?kvml=kvml/out.kvml");
  logInAs(server.address());
  ASSERT_TRUE(showsDashboard("out"));
  tapText("Good night");
  EXPECT_TRUE(showsLogin());
  EXPECT_EQ(viewer->psc().numChildren(), 0);
  // Empties the log, so that what is counted after the wait came after the logout. Polling that
  // went on would show up here.
  server.resetCounts();
  wait(30'000);
  EXPECT_EQ(server.log().size(), 0u);
  logInAs(server.address());
  EXPECT_TRUE(showsList());
}

// A launch address names a dashboard but proves nothing about the user: the wrong password is
// refused, and the dashboard opens only after the right one.
TEST_P(EachHostTest, LetsNobodyInOnALaunchAddressOrAnEarlierSession) {
  start("orvalt://" + server.address() + "/?kvml=kvml/meters.kvml");
  logInAs(server.address(), "operator", "wrong");
  EXPECT_EQ(dismissAlert(), "Invalid username or password");
  logInAs(server.address());
  ASSERT_TRUE(showsDashboard("meters"));

  press(KeyCode::Escape);
  start();  // the cookies stay, as after a logout
  // Empty credentials come with the cookies of the earlier session, which must not be enough.
  logInAs(server.address(), "", "");
  EXPECT_EQ(dismissAlert(), "Invalid username or password");
}

TEST_P(EachHostTest, IsReachedByTheRig) {
  // The rig has a login of its own, apart from the viewer, which throws where the viewer would
  // show an alert.
  EXPECT_THROW(logIn(server.address(), "operator", "wrong"), Error);
  EXPECT_NO_THROW(logIn(server.address(), "operator", "harbour"));
}

TEST_P(EachHostTest, IsToldNothingWhenItsCertificateIsNotTrusted) {
  logInAs(server.serveTls().address);
  EXPECT_TRUE(dismissAlert().contains("certificate"));
  // The connection fails before a request is sent, so neither a name nor a password reaches the
  // host.
  EXPECT_EQ(server.log().size(), 0u);
}

TEST_P(EachHostTest, IsReachedOnlyByHttpsOnceItsProbeWasSentThere) {
  const auto secure = server.serveTls();
  server.insistOnTls();
  // The certificate has to be trusted before the login opens its first connection. The default
  // configuration holds for the whole process.
  QSslConfiguration trust = QSslConfiguration::defaultConfiguration();
  trust.addCaCertificate(QSslCertificate(secure.certificate));
  QSslConfiguration::setDefaultConfiguration(trust);
  tapText("Save password");
  logInAs(server.address());
  // The screen takes over the address to which the probe was sent on, and that one is saved as
  // well.
  EXPECT_EQ(loginScreen().serverComponent().value(), secure.address);
  tapText("Overview");
  // The second start uses the saved login and must go straight to the secure address.
  start();
  finishLogin();
  EXPECT_TRUE(showsDashboard("overview"));
  EXPECT_EQ(viewer->persistenceManager().lastDashboardHost(), secure.address);
  EXPECT_GE(server.requests("plain probe"), 1) << "a login repeats one that has not been answered yet";
  // Requests other than the probe are counted here, and none may have gone out unencrypted.
  EXPECT_EQ(server.requests("plain"), 0);
}

// The probe decides how and where to log in, so while it is unanswered the login page may not be
// asked for. Once patience is longer, the same login goes on to its end.
TEST_F(ViewerTest, NoPasswordLeavesWhileTheProbeRuns) {
  http.patience = 20;
  server.setTrouble({.kind = TroubleKind::Silent, .address = "kvAuth.xml"});
  start();
  viewer->logIn({server.address(), "operator", "harbour"});
  wait(3900);
  EXPECT_EQ(server.requests("/cobbrel/login.htm"), 0);
  http.patience = 3000;
  finishLogin();
  EXPECT_TRUE(showsList());
}

TEST_F(ViewerTest, SaysWhyALoginFailsAndStaysUsable) {
  start();
  const QString silence = "Server doesn't respond.";
  // Each trouble hits one step of the login, or any request where no address is given. A host that
  // is silent, cut off or answers with an error status counts as not responding, while an answer
  // without sense has its own message.
  const std::pair<host::Trouble, QString> cases[] = {
      {{.kind = TroubleKind::Status}, silence},
      {{.kind = TroubleKind::Cut, .address = "session.php"}, silence},
      {{.kind = TroubleKind::Silent, .address = "login.htm"}, silence},
      {{.kind = TroubleKind::Status, .address = "data.php"}, silence},  // no record of the user
      {{.kind = TroubleKind::Content, .address = "login.htm", .content = ""}, "Server error."},
      {{.kind = TroubleKind::Content, .content = "rubbish"},
       "The server refused the login, and its answers cannot be read.\nInvalid config in kvconfig.xml"}};
  for (const auto& [trouble, message] : cases) {
    // A silent host is given up by patience alone, so it is kept short there and long for the
    // cases that do answer.
    http.patience = trouble.kind == TroubleKind::Silent ? 200 : 3000;
    server.setTrouble(trouble);
    logInAs(server.address());
    EXPECT_EQ(dismissAlert(), message) << int(trouble.kind) << trouble.address.toStdString();
  }
  logInAs("localhost:1");
  EXPECT_TRUE(dismissAlert().contains("127.0.0.1"));
  // A user name and password inside the address are refused with a message of their own.
  logInAs("operator:harbour@" + server.address());
  EXPECT_TRUE(dismissAlert().contains("without a user name"));
  logInAs("");
  EXPECT_TRUE(dismissAlert().contains("server"));
  // The same screen, after all these failures, must still be able to log in.
  server.clearTrouble();
  logInAs(server.address());
  EXPECT_TRUE(showsList());
}

TEST_F(ViewerTest, ACancelledLoginComesToNothing) {
  start();
  beginLogin(server.address(), "manager", "harbour");
  wait(500);  // the host has taken him; his record is asked for a second later
  tapText("Cancel");
  // Long enough for late answers to arrive; none of them may open a screen or a dialog.
  wait(30'000);
  EXPECT_TRUE(showsLogin());
  EXPECT_FALSE(navigation().loggedIn() || PopUps::topmostModal());
}

TEST_F(ViewerTest, RefusingTheAgreementEndsTheLogin) {
  start();
  // This user is shown the agreement first, and "Logout" there declines it.
  logInAs(server.address(), "newcomer");
  tapText("Logout");
  // Starts the count anew, so that a request sent after the refusal would be seen.
  server.resetCounts();
  wait(30'000);
  EXPECT_TRUE(showsLogin());
  EXPECT_FALSE(navigation().loggedIn() || PopUps::topmostModal());
  EXPECT_EQ(server.log().size(), 0u);
}

TEST_F(ViewerTest, DialogsStayInTheMiddleOfADeviceThatIsTurned) {
  // Turns the device upright and then on its side. The topmost dialog must follow each time, to
  // within 2 px of the middle.
  auto turn = [&] {
    for (const QSize size : {QSize(400, 800), QSize(800, 400)}) {
      resize(size);
      wait(100);
      const Component& dialog = *PopUps::topmostModal();
      EXPECT_LT((centerOf(dialog) - QRectF({}, size).center()).manhattanLength(), 2) << size.width();
    }
  };
  // An unreadable address brings up an alert, the first of the two dialogs that are turned. The
  // agreement is the second.
  start("no address");
  turn();
  dismissAlert();
  resize({400, 800});
  wait(100);
  logInAs(server.address(), "newcomer");
  turn();
  tapText("I Agree");
  EXPECT_FALSE(PopUps::topmostModal());
}

// Follows one user through restarts: the last dashboard opened from the list or a link is where
// the next start begins, and a lost server is waited for.
TEST_F(ViewerTest, BeginsWhereItEndedAndKeepsNoReadablePassword) {
  start();
  tapText("Save password");
  logInAs(server.address(), "manager");
  EXPECT_TRUE(showsDashboard("overview")) << "his default";
  EXPECT_FALSE(isViewerMode());
  // The host is the one already logged in to, so no login screen comes between.
  viewer->launch("orvalt://" + server.address() + "/?kvml=kvml/floor.kvml");
  wait(3000);
  EXPECT_TRUE(showsDashboard("floor")) << "his session is open";
  press(KeyCode::Escape);
  tapText("Daily work");
  tapText("Meters");
  EXPECT_TRUE(showsDashboard("meters"));
  tapText("Alarms");  // a link of the dashboard's own
  wait(1000);
  EXPECT_EQ(viewer->psc().address(), "file:!kvml/alarms.kvml");
  // Both pages are visited after "alarms", the second with parameters, yet the later starts open
  // "alarms". Neither may be stored as the last dashboard.
  for (const auto& [name, parameters] : {std::pair("gone", Ref<Record>()), {"room", make<Record>()}}) {
    viewer->psc().navTo(QString("file:!kvml/%1.kvml").arg(name), parameters);
    wait(1000);
  }
  EXPECT_TRUE(showsDashboard("room")) << "which would begin without its parameters";

  replaceViewer();
  // Only the host is given; the name and the password have to come from the store.
  viewer->logIn({.host = server.address()});
  wait(100);
  finishLogin();
  EXPECT_TRUE(showsDashboard("alarms")) << "started with the name of that host";

  start();
  EXPECT_TRUE(shown("Cancel"));
  finishLogin();
  EXPECT_TRUE(showsDashboard("alarms"));
  EXPECT_TRUE(isViewerMode());
  // With the stage empty and nobody at a login screen, hardly a frame should be drawn, so the
  // count is compared before and after the wait.
  const uint64_t frames = Frames::instance().count();
  viewer->psc().clearStage();
  wait(3000);
  EXPECT_LT(Frames::instance().count() - frames, 10u) << "no work without a login screen";

  server.stop();
  // Twice, because the first failure must not make the viewer forget the saved login.
  for (int attempt = 0; attempt < 2; ++attempt) {
    start();
    finishLogin();
    EXPECT_EQ(dismissAlert(), "Server doesn't respond.") << attempt;
  }
  ASSERT_TRUE(showsLogin());
  server.start();
  tapText("Welcome");     // which takes no keys
  press(KeyCode::Enter);  // all is filled in
  finishLogin();
  EXPECT_TRUE(showsDashboard("alarms"));

  // The server is down at the start and comes back later. Once the saved login is used, which
  // leads to "alarms", and once one given by the program, which leads to the user's default.
  for (const bool isNamed : {false, true}) {
    server.stop();
    start();
    if (isNamed) replaceViewer();
    if (isNamed) viewer->startWith([&] { viewer->logIn({server.address(), "manager", "harbour"}); });
    wait(60'000);
    EXPECT_TRUE(shown("Server doesn't respond."));
    server.start();
    const auto isOpen = [&] { return showsDashboard(isNamed ? "overview" : "alarms"); };
    EXPECT_TRUE(waitUntil(isOpen, 60'000)) << "though nobody is there";
    EXPECT_FALSE(PopUps::topmostModal());
  }

  // Looks through all files below the data directory for the password in clear.
  for (QDirIterator files(qEnvironmentVariable("XDG_DATA_HOME"), QDir::Files, QDirIterator::Subdirectories);
       files.hasNext();) {
    QFile file(files.next());
    EXPECT_FALSE(file.open(QFile::ReadOnly) && file.readAll().contains("harbour"));
  }
}

TEST_F(ViewerTest, ALaunchAddressMovesTheFocusOnFromTheServerThatItFillsIn) {
  start();
  viewer->launch("orvalt://" + server.address() + "/?kvml=kvml/meters.kvml");
  wait(100);
  // The address has filled in the server, so typing begins in the user name. Each line end moves
  // on, and the last one sends the form.
  type("operator\nharbour\n");
  finishLogin();
  EXPECT_TRUE(showsDashboard("meters"));
}

TEST_F(ViewerTest, OpensWhatALaunchAddressNames) {
  const QString address = "orvalt://" + server.address() + "/?kvml=kvml/";
  start(address + "meters.kvml");
  ASSERT_TRUE(showsLogin());
  type("operator\nharbour\n");
  finishLogin();
  EXPECT_TRUE(showsDashboard("meters"));

  // The first Escape leaves the dashboard for the list and the second the list for the login
  // screen. The session stays open, so the launch below needs no password.
  for (int i = 0; i < 2; ++i) {
    press(KeyCode::Escape);
    wait(1000);
  }
  ASSERT_TRUE(showsLogin());
  viewer->launch(address + "floor.kvml");
  wait(1000);
  EXPECT_TRUE(showsDashboard("floor"));
  press(KeyCode::Escape);
  wait(1000);
  EXPECT_TRUE(showsList());
  tapText("Viewer");
  // Each address fails in another way: no host, a broken escape and a foreign scheme. The alert
  // shows the expected form, and the open dashboard stays.
  for (const char* rubbish : {"orvalt://", "orvalt://%zz/?kvml=a", "ftp://plant/"}) {
    viewer->launch(rubbish);
    wait(100);
    EXPECT_TRUE(dismissAlert().contains("orvalt://server")) << rubbish;
    EXPECT_TRUE(showsDashboard("floor"));
  }

  // Takes scheme and host and drops the last character. The open session may not be used for a
  // host just because its address begins the same way.
  viewer->launch(address.section('/', 0, 2).chopped(1) + "/?kvml=kvml/meters.kvml");  // its name begins alike
  wait(100);
  // The user logs in to another server than the launch address named, so its dashboard is not
  // opened and the list appears.
  logInAs(server.address());
  EXPECT_TRUE(showsList());
  EXPECT_FALSE(isViewerMode());
}

TEST_F(ViewerTest, FillsInSavedLoginsAndPassesOverDamagedOnes) {
  PersistenceManager store;
  store.saveAuthData("a.invalid", "anna", "one");
  // Saved under the same server as the next entry, which must replace it, so two servers remain in
  // the list.
  store.saveAuthData("b.invalid", "old", "replaced");
  store.saveAuthData("b.invalid", "bob", "two", "data server");
  // Neither value has the type that is expected under its name, a number for a login and a record
  // for a host. The screen has to fill in the others all the same.
  store.setProperty("damaged", 7);
  store.setProperty("lastDashboardHost", make<Record>());
  http.patience = 0;
  start();
  // Server, user, password and extra parameter with blanks between them; an empty one leaves just
  // its blank.
  auto fields = [&] {
    wait(100);
    return loginScreen().host() + ' ' + loginScreen().username() + ' ' +
           loginScreen().passwordComponent().textInput().text() + ' ' + loginScreen().extraParam();
  };
  EXPECT_EQ(fields(), "a.invalid anna one ");
  EXPECT_EQ(loginScreen().serverComponent().dataProvider()->length(), 2);

  loginScreen().usernameComponent().setOpened(true);
  wait(100);
  // Opening one list has to close the other.
  loginScreen().serverComponent().setOpened(true);
  wait(100);
  EXPECT_FALSE(loginScreen().usernameComponent().opened());
  tapText("b.invalid");
  EXPECT_EQ(fields(), "b.invalid bob two data server");
  // For an unknown server the user name stays, but the password and the extra parameter are
  // emptied.
  fillIn(loginScreen().serverComponent(), "c.invalid");
  press(KeyCode::Tab);
  EXPECT_EQ(fields(), "c.invalid bob  ") << "which is not told the password of another server";
  fillIn(loginScreen().usernameComponent(), "carl");
  press(KeyCode::Tab);
  EXPECT_EQ(fields(), "c.invalid carl  ");
}

// The script climbs its parents as far as they go and writes down the last one. That has to be the
// stage container, though the viewer's own screens lie around it.
TEST_F(ViewerTest, ADashboardSeesNothingOfTheScreensAroundIt) {
  server.setFile("kvml/overview.kvml", storedDashboard(R"(
      <absoluteLayout:KvScalableAbsoluteLayoutPanel id="climber" script="
          var top = parent;
          while (top.parent) top = top.parent;
          parent.toolTip = String(top);"/>)")
                                           .toUtf8());
  start();
  tapText("Save password");
  logInAs(server.address());
  tapText("Overview");
  wait(1000);
  const Ref<Object> climber = viewer->psc().get("climber"_n).object();
  EXPECT_EQ(climber->get("toolTip"_n).toText(), "[object SarvikStageContainer]");

  press(KeyCode::Escape);
  wait(1000);
  type("secret");  // begins a search
  EXPECT_EQ(navigation().selectScreen()->searchInput().text(), "secret");
  const auto focus = [&] {
    return climber->get("stage"_n).object()->get("focus"_n);
  };  // as a binding reads it
  // The search field has the focus, but a dashboard that asks for it must get null, and the same
  // goes for the feedback form.
  EXPECT_TRUE(focus().isNull());
  const Ref<SarvikFeedbackForm> dialog = SarvikFeedbackForm::showFeedBack();
  EXPECT_TRUE(dialog->contains(Stage::instance().focus()) && focus().isNull());
  dialog->close();
  // With a dashboard still open the saved password is not put into the field. It returns after the
  // logout has cleared the stage.
  navigation().showLogin();
  wait(1000);
  EXPECT_EQ(loginScreen().passwordComponent().textInput().text(), "") << "while a dashboard is open";
  tapText("Log out");
  EXPECT_EQ(loginScreen().passwordComponent().textInput().text(), "harbour");
  EXPECT_EQ(viewer->psc().numChildren(), 0);

  // Nor can it make any of its own, by the name of a renderer for instance.
  for (const char* name : {"OrvaltViewerMobile", "NavigationComponent", "NavigationLoginScreen"})
    EXPECT_FALSE(ClassInfo::find(name)->create()) << name;
}

TEST_F(ViewerTest, SaysThatASavedPasswordCannotBeRead) {
  PersistenceManager store;
  // Stores a text that cannot be read back as a password. The remaining settings point to this
  // login, so the start tries to use it.
  store.setProperty(server.address(), Record::of({{"operator"_n, "under another key"}}));
  store.setLastDashboardHost(server.address());
  store.setLastDashboardUser("operator");
  store.setLastDashboardState("");
  start();
  EXPECT_TRUE(dismissAlert().contains("cannot all be read"));
  // Server and user are still filled in and the password field has the keys, so the password alone
  // is enough.
  type("harbour\n");
  finishLogin();
  EXPECT_TRUE(showsList());
}

TEST_F(ViewerTest, TheSaveSwitchFollowsTapsAndSwipes) {
  start();
  // The switch sits to the right of the middle of its row, and a swipe runs 10 px to either side
  // of it.
  const QPointF middle = centerOf(*shown("Save password")->parent()) + QPointF(82, 0), way(10, 0);
  // Direction 0 is a tap, which turns the switch over; 1 swipes to on and -1 to off. A repeated
  // swipe changes nothing, so the state goes on, on, off, off, on and, with the last tap, off.
  const std::pair<double, bool> steps[] = {{0, true},   {1, true}, {-1, false},
                                           {-1, false}, {1, true}, {0, false}};
  for (const auto& [direction, isOn] : steps) {
    drag(middle - way * direction, middle + way * direction);
    EXPECT_EQ(loginScreen().saveAuthData(), isOn) << direction;
  }
}

}  // namespace

}  // namespace sarvik
