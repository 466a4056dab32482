/*
 * Shows pages with an include in them and checks what the include loads, refuses, passes on, saves
 * and sends to other servers. The fixture builds the markup for an include with the id "inc", and
 * the tests reach the document inside it through modelContainer. A test usually puts documents on
 * the test host, shows a page, lets time pass with wait() and then reads titles, properties, saved
 * text or the requests that a host has counted. Connections to further hosts sit in a registry
 * shared by the whole process, so the tests that open them take them out again at the end.
 */
#include <QScopedValueRollback>
#include <QSslCertificate>
#include <QSslConfiguration>

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/documents/document_password.h"
#include "dashboards/stage/stage_documents.h"
#include "environment/login/auto_login_manager.h"
#include "live/contracts/api.h"
#include "live/contracts/ilogin_connector.h"
#include "platform/secrets.h"
#include "runtime/settings/settings.h"
#include "stage/includes/kvml_include.h"

namespace sarvik {
namespace {

struct Includes : StageDocumentsTest {
  static QString include(const QString& ord, const QString& attributes = {}) {
    return QString(R"(<components:KVMLInclude id="inc" width="100%" height="100%" ord="%1" %2/>)")
        .arg(ord, attributes);
  }
  static QString wrapped(const QString& content) {
    return R"(<components:SarvikComponentContainer id="wrapper" width="300" height="200">)" + content +
           "</components:SarvikComponentContainer>";
  }
  KVMLInclude& inc() const { return find<KVMLInclude>("inc"); }
  KVMLIncludeStage& inner() const { return *inc().modelContainer(); }
  // Lists the properties of the wrapper around the include as name=value pairs in their order, so
  // that one comparison covers values, additions and sequence.
  QString wrapperProperties() const {
    return listed(find<ISarvikComponentContainer>("wrapper").dynamicProperties());
  }
};

TEST_F(Includes, SaysSoWhenAnAddressNamesNoHost) {
  // A scheme with nothing after it is reported inside the include, not thrown. The include stays
  // usable: the next good ord loads as usual.
  show(page("main", include("http://")));
  EXPECT_TRUE(inner().renderError().contains("no host")) << qPrintable(inner().ord());
  inc().setOrd(put("a"));
  wait(200);
  EXPECT_EQ(titleOn(inner()), "a");
}

TEST_F(Includes, RefusesEveryDocumentThatItStandsIn) {
  open(put("self", include(ordOf("self"))));
  // This one fetch is the stage's own; the include recognises the ord of the document around it
  // and sends no request.
  EXPECT_EQ(fetches("self"), 1);
  // The refused ord is hidden from readers and is no render error, yet the include still holds it.
  // That is why saving writes it out and findAndReplace can turn "self" into "other", which then
  // loads.
  EXPECT_TRUE(inc().ord().isNull());
  EXPECT_TRUE(inner().renderError().isNull());
  EXPECT_TRUE(save().contains("ord=\"" + ordOf("self") + '"')) << "it may be shown elsewhere";
  put("other");
  EXPECT_TRUE(inc().findAndReplace("self", "other", FIND_REPLACE_OPERATION_NODE_ORD));
  wait(200);
  EXPECT_EQ(titleOn(inner()), "other");

  put("b", include(ordOf("a")));
  // The circle is caught one level down: the stage shows "a", its include shows "b", and the
  // include inside "b" is refused because "a" already stands above it. Hence "a" is fetched once.
  open(put("a", include(ordOf("b"))));
  EXPECT_EQ(titleOn(inner()), "b");
  EXPECT_TRUE(find<KVMLIncludeStage>("inc.modelContainer.inc.modelContainer")
                  .renderError()
                  .contains("include itself"));
  EXPECT_EQ(fetches("a"), 1);

  // With the check switched off, the depth limit is what ends the nesting: one fetch for the stage
  // and one for each of the `deepest` levels below it.
  open(put("endless", include(ordOf("endless"), R"(skipOrdCheck="true")")));
  wait(2000);
  EXPECT_EQ(fetches("endless"), 1 + KVMLInclude::deepest);
}

TEST_F(Includes, ExchangesPropertiesWithItsWrapper) {
  // The part declares three properties to show the three directions. "in" takes the wrapper's
  // value over its own, "out" is marked as output in the wrapper and is carried outwards, and
  // "more" is unknown to the wrapper and is added to it.
  put("part", holder(property("in", R"(id="in" value="own")") +
                     property("out", R"(id="out" value="result")") + property("more", R"(value="new")")) +
                  R"(<mx:Label id="shown" text="{in.value}"/>)");
  show(page("main", wrapped(properties(property("in", R"(id="feed" value="given")") +
                                       property("out", R"(output="true")")) +
                            include(ordOf("part")))));
  EXPECT_EQ(wrapperProperties(), "in=given out=result more=new");
  EXPECT_EQ(read("inc.modelContainer.shown.text").toText(), "given");
  // The exchange goes on after loading: a change of the wrapper's input reaches the label inside,
  // and a change of the inner output reaches the wrapper.
  find<DynamicProperty>("feed").setValue("later");
  find<DynamicProperty>("inc.modelContainer.out").setValue("changed");
  wait(100);
  EXPECT_EQ(read("inc.modelContainer.shown.text").toText(), "later");
  EXPECT_EQ(wrapperProperties(), "in=later out=changed more=new");

  const QString saved = save();
  // The included document is not written into the page, but the wrapper's values are. Shown again,
  // the part is given "later" from there.
  EXPECT_FALSE(saved.contains("shown"));
  show(saved);
  EXPECT_EQ(read("inc.modelContainer.shown.text").toText(), "later");
}

TEST_F(Includes, LetsGoOfWhatLeavesItsDocument) {
  put("part", R"(<components:SarvikComponentContainer id="closed"/>)");
  show(page("main", include(ordOf("part"))));
  // A weak reference, because a counted one would itself keep the removed container alive and the
  // test could not pass.
  const WeakRef<Node> closed = &find("inc.modelContainer.closed");
  dynamic_cast<Container&>(*closed->parent()).removeChild(closed);
  // Removed containers are let go with a delay, so the check has to wait for it.
  wait(2000);
  EXPECT_TRUE(closed.expired()) << "its values would go on asking the host";
}

TEST_F(Includes, LoadsOnShowAndKeepsAHistoryOfItsOwn) {
  show(page("main", R"(<mx:Canvas id="tab" visible="false">)" + include(put("a"), R"(loadOnShow="true")") +
                        "</mx:Canvas>"));
  wait(3000);
  // Three seconds inside a hidden canvas cause no request. Showing the ancestor is enough to start
  // the load; the include's own visibility does not change.
  EXPECT_EQ(fetches("a"), 0);
  find("tab").setVisible(true);
  wait(1200);
  EXPECT_EQ(titleOn(inner()), "a");

  // The answer for "slow" is held back for 300 ms, so "b" is chosen while it is still outstanding
  // and must not be replaced when it arrives.
  host.setTrouble({.kind = host::Trouble::Kind::Slow, .address = "slow.kvml", .milliseconds = 300});
  inc().navTo(put("slow"));
  frame();
  inc().navTo(put("b"));
  frame();
  wait(200);
  EXPECT_EQ(titleOn(inner()), "b");
  // Two steps back end at "a", whether or not the overtaken address counts as a step of its own.
  inc().navBack();
  inc().navBack();
  wait(200);
  EXPECT_EQ(titleOn(inner()), "a");
  // A null ord empties the include. The stage keeps its title, so neither this nor the steps back
  // have touched the outer document.
  inc().setOrd({});
  wait(200);
  EXPECT_EQ(inner().numChildren(), 0);
  EXPECT_EQ(titleOn(stage()), "main");
}

TEST_F(Includes, ResolvesAndRelativizesItsOrdAgainstTheDashboard) {
  // Hidden and loading on show, the include requests nothing, so the ord can be examined without a
  // document behind it.
  show(page("main", include("slot:Room1|kvml:Main", R"(loadOnShow="true" visible="false")")));
  // The path of the context is what relative ords are measured from: "slot:Room1" under /Floor
  // becomes "slot:/Floor/Room1". After the replacement, relativize() takes the same path and the
  // station prefix off again and leaves "slot:Room2".
  inc().ctx()->setCurrentFullNavOrd("station:|slot:/Floor|kvml:Plan");
  inc().unrelativize();
  EXPECT_TRUE(inc().ord().endsWith("slot:/Floor/Room1|kvml:Main")) << inc().ord().toStdString();
  EXPECT_TRUE(inc().findAndReplace("Room1", "Room2", FIND_REPLACE_OPERATION_NODE_ORD));
  inc().relativize();
  EXPECT_EQ(inc().ord(), "slot:Room2|kvml:Main");
}

TEST_F(Includes, TakesTheScrollColourOfTheDashboardOnlyWhenToldTo) {
  show(page("main", holder({}, R"(scrollbarsCustomized="true")") + include(put("part"))));
  const auto colour = [this] {
    return find("inc.modelContainer.title").getStyle("scrollColorFilter").object();
  };
  ASSERT_TRUE(stage().scrollColorFilter());
  // By default the include keeps its own scroll style. Set to false, the flag hands it the filter
  // of the stage, and it follows when the stage gives its customization up.
  EXPECT_FALSE(colour());
  inc().setKeepScollbarStyle(false);
  EXPECT_EQ(colour(), stage().scrollColorFilter()->filter());
  stage().setScrollbarsCustomized(false);
  EXPECT_FALSE(colour());
}

TEST_F(Includes, StoresItsSecretsOnlyProtected) {
  // The key is a global setting, so the rollback puts the former one back however the test ends.
  const QScopedValueRollback key(SarvikSettings::documentKey, QStringLiteral("a long random text"));
  // The password contains a colon itself: after decoding, the token is split at its first colon
  // and the rest stays whole.
  const QString token = QByteArray("guest:a:secret").toBase64();
  show(page("main", include("", "auth=\"" + token + '"')));
  EXPECT_EQ(inc().password(), "a:secret");
  const QString saved = save();
  // Neither the readable password nor its base64 form may appear in the saved text, since base64
  // can be read by anyone.
  EXPECT_FALSE(saved.contains("secret") || saved.contains(token));
  show(saved);
  // After loading, auth() returns the protected form, and DocumentPassword has to open it to get
  // the token back.
  EXPECT_EQ(DocumentPassword(inc().auth()).plain(), token);
  EXPECT_TRUE(inc().auth() != token && !inc().password().contains("secret")) << "scripts could read it";
  // An unchanged secret is written back exactly as it was read, so saving twice does not alter the
  // document.
  EXPECT_EQ(save(), saved);

  // Extra characters make the value unreadable with this key. It then counts as absent for the
  // include, but the text is kept for saving.
  const QString foreign = QString(saved).replace("protected:", "protected:AAAA");
  show(foreign);
  EXPECT_TRUE(inc().auth().isNull());
  EXPECT_EQ(save(), foreign) << "the installation that can read them must still find them";
}

TEST_F(Includes, SendAProtectedPasswordToNoServerButItsOwn) {
  const QScopedValueRollback key(SarvikSettings::documentKey, QStringLiteral("a long random text"));
  host::TestHost own, thief;
  show(page("main", include("http://" + own.address() + "/ord?file:!kvml/far.kvml",
                            R"(username="operator" password="harbour")")));
  // The first page has no login type, so nothing is sent before it is saved. The type is added to
  // the saved text, which by then holds the password in its protected form.
  const QString saved = save().replace("username=", R"(autoLoginType="razorudAX" username=)");
  // Just the address in the text changes here. The protected password belongs to the address it
  // was saved with, so no login goes to the second server, while the unchanged text logs in to the
  // first.
  show(QString(saved).replace(own.address(), thief.address()));
  EXPECT_EQ(thief.requests("/kvlogin"), 0);
  show(saved);
  EXPECT_EQ(own.requests("/kvlogin"), 1);
  // Typed anew beside the new address it counts, and not the token that was saved with the old one.
  for (const QString password : {"harbour", "another"}) {
    const QRegularExpression old(R"( password="[^"]*")");
    // A plain password replaces the protected one, so it is taken as newly entered for the new
    // address. Two passwords, each shown once, make the two logins counted below.
    show(
        QString(saved).replace(own.address(), thief.address()).replace(old, " password=\"" + password + '"'));
    EXPECT_EQ(inc().password(), password);
  }
  EXPECT_EQ(thief.requests("/kvlogin"), 2);
  const DocumentPassword older("protected:" + protect("harbour", SarvikSettings::documentKey));
  EXPECT_EQ(older.plainFor("http://plant.example/"), "harbour") << "it names no server";
  // The registry would outlast the two hosts, which end with this test, and keep connections to
  // addresses where nothing answers.
  for (const host::TestHost* each : {&own, &thief}) SarvikAPI::unregisterAPIInstance(each->address());
}

TEST_F(Includes, LogsInToAnApplianceBeforeItFetchesAndTellsOfARefusal) {
  for (const QString password : {"harbour", "wrong"}) {
    host::TestHost other;
    other.setFile("kvml/far.kvml", page("far", {}).toUtf8());
    // The address in the ord points to a page for viewing, but the data is reached under a path of
    // its own. Host and path together are the name of the connection in the registry, so lookup
    // and removal both use this string.
    const QString dataHost = other.address() + "/modules/orvalt/web";
    show(page("main", include("http://" + other.address() + "/view?kvml=kvml/far.kvml",
                              R"(autoLoginType="Cobbrel" username="operator" password=")" + password + '"')));
    wait(1000);
    EXPECT_EQ(inner().host(), dataHost);
    // The first logged request shows the order: the login page comes before the document.
    EXPECT_EQ(other.log().front().path, "/orvalt/login.htm");
    const Ref<ISarvikAPI> connector = SarvikAPI::getInstance(dataHost);
    const bool isGood = password == "harbour";
    EXPECT_EQ(dynamic_cast<ILoginConnector&>(*connector).loginReady(), isGood);
    // A refusal produces exactly one notice, a success none.
    EXPECT_EQ(notices.texts.size(), isGood ? 0 : 1) << notices.texts.join('|').toStdString();
    if (isGood) {
      // Reloading after a good login must go through the same connector, because another one would
      // have to log in again.
      inc().set("forceReload", true);
      wait(500);
      EXPECT_EQ(titleOn(inner()), "far");
      EXPECT_EQ(SarvikAPI::getInstance(dataHost), connector);
    }
    SarvikAPI::unregisterAPIInstance(dataHost);
  }
}

TEST_F(Includes, LogsInToAStationOnceAndOnlyWithAToken) {
  host::TestHost other;
  other.setFile("kvml/far.kvml", page("far", {}).toUtf8());
  const QString ord = "http://" + other.address() + "/ord?file:!kvml/far.kvml";
  show(page("main", include(ord, R"(autoLoginType="razorudAX")")));
  EXPECT_EQ(other.requests("/kvlogin"), 0);
  // The page is shown twice but one login is sent: the second include finds the connection of the
  // first still registered.
  for (int i = 0; i < 2; ++i)
    show(page("main", include(ord, R"(autoLoginType="razorudAX" username="operator" password="harbour")")));
  EXPECT_EQ(other.requests("/kvlogin"), 1);
  EXPECT_EQ(titleOn(inner()), "far");
  SarvikAPI::unregisterAPIInstance(other.address());
}

TEST_F(Includes, ReachAnotherHostByTheSchemeOfTheirAddress) {
  host::TestHost other;
  other.setFile("kvml/far.kvml", page("far", {}).toUtf8());
  const auto secure = other.serveTls();
  QSslConfiguration trust = QSslConfiguration::defaultConfiguration();
  trust.addCaCertificate(QSslCertificate(secure.certificate));
  // Qt gives its default configuration to new TLS connections, so the test host's certificate has
  // to be in it before the include connects.
  QSslConfiguration::setDefaultConfiguration(trust);
  show(page("main", include(secure.address + "/ord?file:!kvml/far.kvml",
                            R"(autoLoginType="razorudAX" username="operator" password="harbour")")));
  wait(3000);
  EXPECT_EQ(titleOn(inner()), "far") << qPrintable(inner().renderError());
  SarvikAPI::unregisterAPIInstance(inner().host());
}

TEST_F(Includes, AutoLoginSendsTheLatestWishFirstAndOwnTokensOnlyToTrustedDomains) {
  const auto logins = make<AutoLoginManager>();
  QStringList heard;
  for (const char* type : {"autoLoginSuccess", "autoLoginFailure"})
    logins->addEventListener(type, Listener(nullptr, [&](Event& event) {
                               // A note joins the first four characters of the token to the event
                               // type without its nine letters "autoLogin", as in "1stFailure".
                               heard += static_cast<AutoLoginEvent&>(event).token().left(4) +
                                        event.type().text().mid(9);
                             }));
  const QString domain = AutoLoginManager::getDomainFromUrl("http://" + host.address() + "/a/b");
  const QString good = QByteArray("operator:harbour").toBase64();
  logins->setAuthForNativeDomain("mine");
  // "1st" goes out at once. "2nd" waits behind it and is replaced by the good token before its
  // turn, so it is neither sent nor reported. The native token meets a foreign domain and fails
  // without waiting. That leaves three reports, and two requests at the host.
  logins->setAuthForDomainAndAutoLogin("1st", domain);
  logins->setAuthForDomainAndAutoLogin("2nd", domain);
  logins->setAuthForDomainAndAutoLogin(good, domain);
  logins->setAuthForDomainAndAutoLogin("mine", "http://stranger");
  wait(200);
  EXPECT_EQ(heard.join(' '), "1stFailure mineFailure b3BlSuccess");
  EXPECT_EQ(host.requests("/kvlogin"), 2);
  EXPECT_EQ(logins->getAuthForDomain(domain), good);
}

}  // namespace
}  // namespace sarvik
