/*
 * Puts navigation actions behind a click and checks what reaches a fake system, a fake server or
 * the test host. The shared helper shows one action on a pad and taps it, after which a test reads
 * the opened addresses, the requests or the ord of an include. The password tests save a dashboard
 * without and then with a document key and show the saved text again, so the later expectations
 * rest on what was written. State that outlives a dashboard, such as the key and the start mode,
 * is set through rollbacks that end with the test.
 */
#include <QRegularExpression>
#include <QScopedValueRollback>

#include "behaviours/actions/open_dashboard_action.h"
#include "behaviours/actions/open_web_action.h"
#include "connectors/messages.h"
#include "dashboard/documents/document_password.h"
#include "dashboards/behaviours/behavior_test.h"
#include "live/contracts/api.h"
#include "live/ords/relativizable_data_item.h"
#include "platform/fake_http.h"
#include "platform/fake_system.h"
#include "runtime/application_mode.h"

namespace sarvik {
namespace {

class NavigationActions : public BehaviorTest {
 protected:
  // The action is the tail of a tag: it begins with the type name, since behavior() supplies what
  // goes before it, and it must close itself with a slash and bracket.
  void run(const QString& action) {
    showBehaviors(behavior("click", action));
    tap(onPad);
  }
  // The host's address carries no scheme, and the path has to bring its own leading slash.
  QString address(const char* path) const { return "http://" + host.address() + path; }

  FakeSystem system;
};

TEST_F(NavigationActions, OpenOnlyWebAddresses) {
  // Five addresses in two modes make ten taps. "httpd" begins like a web address but has no
  // scheme, so a test of the first letters alone would let it through.
  for (const char* url :
       {"https://example.org/a?b=1", "file:///etc/passwd", "mailto:a@example.org", "", "httpd"})
    for (const char* mode : {"", R"(openInBrowserTab="true")"})
      run(QString(R"(OpenWebAction url="%1" %2/>)").arg(url, mode));
  // Just the https address counts, once for each mode, with its query intact.
  EXPECT_EQ(system.opened, QStringList(2, "https://example.org/a?b=1"));

  // A file ord has to be turned into an address on the host before the system can open it. The
  // capital letters of the ending matter, as the PDF must be recognised in spite of them.
  run(R"(OpenDashboardAction ord="file:!kvml/Manual.PDF"/>)");
  EXPECT_TRUE(system.opened.back().startsWith(address("/")) && system.opened.back().contains("Manual.PDF"));
  // These have nothing to open, close or reload here, so the pad must still be on the stage after
  // the tap.
  for (const char* idle : {"OpenDashboardAction/>", "CloseDashboardAction/>", "RefreshBrowserAction/>"}) {
    run(idle);
    EXPECT_TRUE(find("pad").stage()) << idle;
  }
}

TEST_F(NavigationActions, KeepTheBeginningOfACommandsReply) {
  // The degree sign takes two bytes in UTF-8, so the reply is 600,000 bytes long. The limit is
  // counted in characters: 1000 signs are kept, not 500.
  host.setFile("long.txt", QString(300'000, u'°').toUtf8());
  host.setFile("short.txt", "done");
  showBehaviors(behavior("click", R"(OpenWebAction id="command" isCommand="true"/>)"));
  // The order of the rows matters. The missing page and the file address must leave the earlier
  // reply alone, so they expect the "done" of the row before them.
  for (const auto& [url, reply] : {std::pair(address("/long.txt"), QString(1000, u'°')),
                                   {address("/short.txt"), "done"},
                                   {address("/missing.txt"), "done"},
                                   {"file:///etc/passwd", "done"}}) {
    find<OpenWebAction>("command").setUrl(url);
    tap(onPad);
    EXPECT_EQ(read("command.returnValue").toText(), reply);
  }
  // A command is fetched for its reply and must not open a browser as well.
  EXPECT_EQ(system.opened, QStringList());
}

TEST_F(NavigationActions, LogInBeforeAPageWithAPasswordThatNoDocumentShows) {
  const QString action =
      behavior("click", R"(OpenWebAction id="web" url="https://sky:8443/api/demo" auth="skyspark"
      usr="a&amp;b" pwd="secret"/>)");
  {
    // The collector lives only in this block, so the toast counted below belongs to the save
    // without a key.
    Messages messages;
    showBehaviors(action);
    // Without a key the attribute is left out altogether, and the user is told once.
    EXPECT_FALSE(save().contains("pwd"));
    EXPECT_EQ(messages.toasts.size(), 1) << "without a key";
  }
  // The key is global. The rollback puts the old value back however the test ends.
  const QScopedValueRollback key(SarvikSettings::documentKey, QStringLiteral("a long random text"));
  showBehaviors(action);
  const QString saved = save();
  EXPECT_FALSE(saved.contains("secret"));
  // From here on the action works with the password read back from the saved text, so the login
  // below also proves that it survived the round trip.
  show(saved);

  FakeHttp server;
  find<OpenWebAction>("web").execute(nullptr);
  // The project name "demo" moves from the page's path into the login's path, and the ampersand of
  // the user name must be escaped or it would split the query.
  EXPECT_EQ(server.last().request.address, "https://sky:8443/auth/demo/salt?a%26b");
  // The second line of this answer, 42, must come back as the nonce of the next request.
  server.last().answer("pepper\n42");
  const decltype(HttpRequest::form) proof{
      {"username", "a&b"}, {"nonce", "42"}, {"digest", "FohAu4VWpwDrZNv0t301pgbIjCo="}};
  EXPECT_EQ(server.last().request.form, proof);
  // The page has to wait until the login is answered.
  EXPECT_EQ(system.opened, QStringList());
  // A refused login still leads to the page.
  server.last().answer("refused", 403);
  EXPECT_EQ(system.opened, QStringList("https://sky:8443/api/demo"));
}

TEST_F(NavigationActions, NoPasswordIsSavedReadableFromAPageThatWasNeverOpened) {
  // Each holder carries the password three times: on the include, as an attribute of one action
  // and as a child element of another.
  const auto holders = [](const QString& id) {
    return QString(R"(<mx:Canvas><components:KVMLInclude id="%1" username="u" password="secret"/>
        <components:SarvikComponentContainer><components:sarvikBehaviors><datatypes:SarvikBehaviorCollection>%2
        </datatypes:SarvikBehaviorCollection></components:sarvikBehaviors></components:SarvikComponentContainer></mx:Canvas>)")
        .arg(id, behavior("click", R"(OpenWebAction pwd="secret" url="http://plant.example/"/>)") +
                     behavior("click", R"(OpenWebAction url="http://plant.example/"><datatypes:pwd><mx:String
                         >secret</mx:String></datatypes:pwd></datatypes:OpenWebAction>)"));
  };
  // The stack shows "near" first, so "far" is saved without its page having been opened.
  const QString markup = storedDashboard(R"(<components:KvViewStack id="stack">)" + holders("near") +
                                         holders("far") + "</components:KvViewStack>");
  {
    Messages messages;
    show(markup);
    EXPECT_FALSE(save().contains(QRegularExpression("secret|protected")));
    EXPECT_EQ(messages.toasts.size(), 1) << "without a key";
  }
  const QScopedValueRollback key(SarvikSettings::documentKey, QStringLiteral("a long random text"));
  show(markup);
  const QString saved = save();
  EXPECT_FALSE(saved.contains("secret"));
  // What precedes the first match is dropped. Two holders with two actions each leave four pieces;
  // the includes write "password=" and are not among them.
  const QStringList passwords = saved.split("pwd=\"").mid(1);
  ASSERT_EQ(passwords.size(), 4);
  for (const QString& each : passwords) {
    const DocumentPassword password(each.section(u'"', 0, 0));
    // A saved password is bound to its site: another path on the same host gets it, another host
    // gets null.
    EXPECT_EQ(password.plainFor("http://plant.example/b"), "secret");
    EXPECT_TRUE(password.plainFor("http://thief.example/").isNull());
  }
  show(saved);
  // The members of "far" are read below, so its page is opened first.
  find("stack").set("selectedIndex"_n, 1);
  frame();
  for (const char* member : {"near.password", "far.password"})
    EXPECT_EQ(DocumentPassword(read(member).toText()).plain(), "secret") << member;
}

TEST_F(NavigationActions, LeadOnInsideTheIncludeThatTheyLieIn) {
  // The first page leads to the second and the second leads back, both with self="true".
  for (const auto& [name, leads] : {std::pair("one", R"(ord="file:!two.kvml")"), {"two", R"(type="back")"}})
    host.setFile(
        name + QString(".kvml"),
        document(
            QString(R"(<components:SarvikComponentContainer width="400" height="300">
        <components:sarvikBehaviors><datatypes:SarvikBehaviorCollection>%1</datatypes:SarvikBehaviorCollection>
        </components:sarvikBehaviors><components:KvBoundLabel text="%2" width="100%" height="100%"/>
        </components:SarvikComponentContainer>)")
                .arg(behavior("click", QString(R"(OpenDashboardAction self="true" %1/>)").arg(leads)), name))
            .toUtf8());
  show(document(
      R"(<mx:Canvas><components:KVMLInclude id="include" ord="file:!one.kvml" width="400" height="300"/>
      </mx:Canvas>)"));
  // The first tap goes from one to two and the second returns. Reading the include's own ord shows
  // that the step happened inside it and not in the whole dashboard.
  for (const char* shown : {"file:!two.kvml", "file:!one.kvml"}) {
    tap("include");
    wait(1000);
    EXPECT_EQ(read("include.ord").toText(), shown);
  }
}

TEST_F(NavigationActions, LogOutWithTheWayBackOfAProgramForOneDashboard) {
  struct Connector : ISarvikAPI {
    // Keeps plain pointers, which are compared by identity and never followed.
    void logout(const QString&, Record* parameters) override { wayBack.push_back(parameters); }
    std::vector<Record*> wayBack;
  };
  showBehaviors(behavior("click", "LogoutAction/>"));
  const auto connector = make<Connector>();
  // The connector is registered under the host's address before the first tap, so that the logout
  // finds it.
  SarvikAPI::registerAPIInstance(host.address(), connector);
  stage().setPendingProperties(Record::of({{"room", "7"}}));
  tap(onPad);
  const QScopedValueRollback mode(ApplicationMode::startedWithDashboard, true);
  tap(onPad);
  // The first tap passes null although properties are pending; the second, in the mode for one
  // dashboard, passes the stage's own record.
  EXPECT_EQ(connector->wayBack, (std::vector<Record*>{nullptr, stage().pendingProperties()}));
}

TEST_F(NavigationActions, RelativizeSlotOrdsOnly) {
  showBehaviors(behavior("click", R"(OpenDashboardAction id="open" ord="slot:/AHU1/Fan|kvml:Detail"/>)"));
  auto& open = find<OpenDashboardAction>("open");
  open.ctx()->setCurrentFullNavOrd("station:|slot:/AHU1");
  open.relativize(true);
  EXPECT_EQ(open.ord(), "slot:/AHU1/Fan|kvml:Detail");
  // With /AHU1 as the base, /AHU1/Fan shrinks to Fan, while the view after the bar stays as it is.
  open.relativize();
  EXPECT_EQ(open.getRelativizableDataItems().at(0)->navOrd(), "slot:Fan|kvml:Detail");
  // The relative form no longer contains AHU1, so the full ord has to be restored before anything
  // can be replaced in it.
  open.unrelativize();
  EXPECT_FALSE(open.findAndReplace("AHU1", "AHU2", FIND_REPLACE_OPERATION_DATA));
  EXPECT_TRUE(open.findAndReplace("AHU1", "AHU2", FIND_REPLACE_OPERATION_NODE_ORD));
  EXPECT_TRUE(open.ord().endsWith("slot:/AHU2/Fan|kvml:Detail"));
  // The file name contains the text looked for, yet an ord that is no slot is left alone.
  open.setOrd("file:!AHU2.kvml");
  EXPECT_FALSE(open.findAndReplace("AHU2", "AHU3", FIND_REPLACE_OPERATION_NODE_ORD));
}

}  // namespace
}  // namespace sarvik
