/*
 * Checks the embedded page as a part of a stored dashboard: which address it loads, how it logs in
 * beforehand, and what is written when the dashboard is saved. The address is read from the
 * portlet's page object, and an empty one means that nothing has been loaded yet. Saving and
 * showing the result again stands for a later run, with FakeHttp and FakeSystem recording what
 * would have gone to the network or the browser. The tests with a station cover addresses that are
 * ords and their relative forms.
 */
#include <QScopedValueRollback>

#include "controls/frames/dockable_iframe.h"
#include "dashboards/dashboard_test.h"
#include "dashboards/hosts_are_stations.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context.h"
#include "platform/fake_http.h"
#include "platform/fake_system.h"
#include "runtime/settings/settings.h"

namespace sarvik {
namespace {

class Portlet : public DashboardTest {
 protected:
  void showPortlet(const QString& attributes) {
    show(storedDashboard(
        u"<components:SarvikComponentContainer width='400' height='300'>"
        "<components:IFrame id='f' %1/></components:SarvikComponentContainer>"_qs.arg(attributes)));
  }
  DockableIFrame& portlet() const { return find<DockableIFrame>("f"); }
  QString loaded() {
    wait(100);
    return portlet().page().source();
  }
  // The auth text is the base64 form of name, colon and password.
  QString credentials() const { return QByteArray::fromBase64(portlet().auth().toLatin1()); }

  // Puts the former key back when the test ends, even if the test has set another one meanwhile.
  QScopedValueRollback<QString> key_{SarvikSettings::documentKey, "a key for tests"};
};

TEST_F(Portlet, WithoutAPageOffersTheBrowserForWebAddressesOnly) {
  FakeSystem system;
  showPortlet("source='https://example.org/a'");
  const QPointF button = centerOf(portlet()) + QPointF(0, 56);
  tap(button);
  // The second tap falls on the same place but opens nothing, because the address is a local file.
  portlet().setSource("file:///etc/passwd");
  wait(100);
  tap(button);
  EXPECT_EQ(system.opened, QStringList("https://example.org/a"));
}

TEST_F(Portlet, SurvivesSavingWithItsPasswordProtected) {
  // The html holds a lone brace, which begins a binding in this markup and must come back as plain
  // text.
  showPortlet(
      "source='https://example.org/a' type='local' html='&lt;b&gt;{&lt;/b&gt;' allowScrolling='false' "
      "auth='am86czNjOnJldA=='");
  EXPECT_EQ(credentials(), "jo:s3c:ret");
  // Name and password both contain a colon now, so the joined pair alone does not tell where the
  // name ends.
  portlet().setUsername("site:jo");
  portlet().setAuth(QString(portlet().auth()));
  const QString token = portlet().auth(), saved = save();
  EXPECT_FALSE(saved.contains("s3c") || saved.contains(" auth=") || saved.contains("WebPage"))
      << qPrintable(saved);
  show(saved);
  EXPECT_EQ(portlet().auth(), token);
  // Reading the members by path gives their protected form, although auth() hands the plain pair
  // to C++ code.
  for (const char* member : {"f.auth", "f.password"})
    EXPECT_TRUE(read(member).toText().startsWith("protected:")) << member;
  EXPECT_EQ(portlet().source() + portlet().type() + portlet().html(), "https://example.org/alocal<b>{</b>");
  EXPECT_FALSE(portlet().allowScrolling());

  // Under another key the password cannot be read: it counts as empty, and the page loads without
  // waiting for a login.
  SarvikSettings::documentKey = "another key";
  show(saved);
  portlet().setType("remote");
  portlet().setAutoLoginType("razorudAX");
  EXPECT_EQ(portlet().password(), "");
  EXPECT_EQ(loaded(), "https://example.org/a");
  // What could not be read is still written back, so the password returns as soon as the first key
  // does.
  const QString savedAgain = save();
  SarvikSettings::documentKey = "a key for tests";
  show(savedAgain);
  EXPECT_EQ(credentials(), "site:jo:s3c:ret");
}

TEST_F(Portlet, SendsAProtectedPasswordToNoServerButItsOwn) {
  showPortlet("source='https://own.example/a' username='jo' password='s3cret'");
  // The login type is added to the saved text, because the portlet was shown without one.
  const QString saved = save().replace("username=", "autoLoginType=\"razorudAX\" username=");
  FakeHttp network;
  show(QString(saved).replace("own.example", "thief.example"));
  EXPECT_EQ(loaded(), "https://thief.example/a");
  EXPECT_TRUE(network.calls().empty());
  // Back at the host that the password was saved for, the login is sent and the page waits for it.
  // For the other host the page loaded with no request at all.
  portlet().setSource("https://own.example/b");
  EXPECT_EQ(loaded(), "");
  EXPECT_EQ(network.last().request.address, "https://own.example/kvlogin");
  network.last().answer("false");
}

TEST_F(Portlet, KeepsAnOrdThatItsHostHasNoPageFor) {
  showPortlet("source='slot:/AHU1|kvml:Main'");
  EXPECT_EQ(loaded(), "");
  EXPECT_TRUE(save().contains("source=\"slot:/AHU1|kvml:Main\""));
}

TEST_F(Portlet, LoadsAfterItsLoginWhateverTheAnswer) {
  showPortlet("source='https://refusing.example/a' autoLoginType='razorudAX'");
  FakeHttp network;
  // With a login type but no password yet, the page waits and nothing is sent.
  EXPECT_EQ(loaded(), "");
  portlet().setPassword("pw");
  EXPECT_EQ(loaded(), "");
  // Setting the password sends exactly one login. With no name the pair is ":pw", which is OnB3 in
  // base64.
  ASSERT_EQ(network.calls().size(), 1u);
  EXPECT_EQ(network.last().request.address + ' ' + network.last().request.form.at(0).second,
            "https://refusing.example/kvlogin OnB3");
  network.last().answer("false");
  EXPECT_EQ(loaded(), "https://refusing.example/a");
}

TEST_F(Portlet, UsesTheLoginOfItsDomainWithoutShowingStoringOrPassingItOn) {
  showPortlet("source='https://known.example/' autoLoginType='razorudAX'");
  {
    FakeHttp network([](const HttpRequest&) { return FakeHttp::text("true"); });
    portlet().setAuth("am86czNjcmV0");
    EXPECT_EQ(loaded(), "https://known.example/");
  }
  // This second portlet names no login, but takes over the type from the one that logged in to the
  // same host. The name and password do not show in its members.
  showPortlet("source='https://known.example/other'");
  EXPECT_EQ(portlet().autoLoginType(), "razorudAX");
  EXPECT_EQ(loaded(), "https://known.example/other");
  for (const char* member : {"f.auth", "f.username", "f.password"}) EXPECT_FALSE(read(member).toBoolean());
  EXPECT_FALSE(save().contains("razorudAX")) << "the next run would wait for a login that it does not have";

  FakeHttp network;
  portlet().setSource("https://thief.example/");
  EXPECT_EQ(loaded(), "https://thief.example/");
  EXPECT_TRUE(network.calls().empty());
}

// Bases are constructed in the order written, so hosts count as stations before the dashboard
// fixture is set up.
class StationPortlet : private HostsAreStations, public Portlet {};

TEST_F(StationPortlet, TakesOrdsAndKeepsRelativeOnesRelative) {
  const QString service = "http://" + host.address() + "/ord?station:|";
  showPortlet({});
  // An address without a scheme is taken as an ord, and kvml: becomes sarvikView:. The Floor7 case
  // has to stay last, because the replacements below work on the source that it leaves.
  const std::pair<QString, QString> cases[] = {
      {"http://[HOST]/help", "http://" + host.address() + "/help"},
      {"https://" + host.address() + "/ord?slot:/A", service + "slot:/A"},
      {"example.org/a", service + "example.org/a"},
      {"", ""},
      {"slot:/Tower/Floor7|kvml:Plan", service + "slot:/Tower/Floor7|sarvikView:Plan"}};
  for (const auto& [source, address] : cases) {
    portlet().setSource(source);
    EXPECT_EQ(loaded(), address);
  }
  // Floor7 is part of the ord and not of the host, so a search among hosts finds nothing to
  // replace.
  EXPECT_FALSE(portlet().findAndReplace("Floor7", "Floor8", FIND_REPLACE_OPERATION_HOST));
  EXPECT_TRUE(portlet().findAndReplace("Floor7", "Floor8", FIND_REPLACE_OPERATION_NODE_ORD));
  const Ref<RelativizableDataItem> item = portlet().getRelativizableDataItems().at(0);
  item->setHost(host.address());
  item->setNavOrd("station:|slot:/Tower/Floor9|sarvikView:Plan");

  // The ord is shortened against the current one: slot:/Tower/Floor9 seen from slot:/Tower is
  // slot:Floor9. With slot:/Annex as the current ord it leads to slot:/Annex/Floor9.
  portlet().ctx()->setCurrentFullNavOrd("station:|slot:/Tower");
  portlet().relativize(false);
  EXPECT_EQ(portlet().source(), "slot:Floor9|sarvikView:Plan");
  show(save());
  portlet().ctx()->setCurrentFullNavOrd("station:|slot:/Annex");
  EXPECT_EQ(loaded(), service + "slot:/Annex/Floor9|sarvikView:Plan");
  portlet().unrelativize();
  EXPECT_EQ(portlet().source(), portlet().actualSource());
}

TEST_F(StationPortlet, FindsItsPageAgainWhenOnlyTheHostWasLeftOut) {
  showPortlet("source='slot:/Tower/Floor7|kvml:Plan'");
  const QString address = loaded();
  portlet().ctx()->setCurrentFullNavOrd("station:|slot:/Tower");
  // With true the host alone is left out and the path stays absolute, so the page is found again
  // without the current ord.
  portlet().relativize(true);
  EXPECT_EQ(portlet().source(), "slot:/Tower/Floor7|sarvikView:Plan");
  show(save());
  EXPECT_EQ(loaded(), address);
}

}  // namespace
}  // namespace sarvik
