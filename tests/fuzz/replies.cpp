/*
 * Logs in to a test host over the real client, asks it for everything a dashboard may need, and
 * damages some replies on their way back. The damaging client stands in front of the client that
 * was installed before and draws from the same input as the choice of connector. Damage begins
 * with the login, so what follows has to cope with a session that never came about. At the end the
 * stage is drawn with whatever the replies left in it.
 */
#include "connectors/script/cobbrel_api.h"
#include "connectors/station/authentication.h"
#include "connectors/station/razorud_api.h"
#include "fuzz/closed_rig.h"
#include "fuzz/odd_values.h"
#include "fuzz/targets.h"
#include "host/test_host.h"
#include "live/nodes/tree_node.h"
#include "live/values/value_series.h"
#include "platform/compression.h"
#include "rig/documents.h"

namespace sarvik::fuzz {

namespace {

// Lets requests pass to one host only, and damages some of its replies.
class DamagingHttp : public HttpClient {
 public:
  // Installing this client returns the previous one, which gets the requests and is put back by
  // the destructor. Such clients therefore have to go in reverse order of their making.
  DamagingHttp(const QString& host, Choices& choices)
      : host_(host), choices_(choices), network_(*HttpClient::replace(this)) {}
  ~DamagingHttp() override { HttpClient::replace(&network_); }

  Ref<HttpCall> send(const HttpRequest& request, Object* receiver, Done done, Watcher watcher) override {
    HttpRequest checked = request;
    // A request for another host loses its address but is still passed on, so it takes the
    // ordinary path of a call. The slash ends the host's name: without it, port 80 would also
    // match 8080.
    if (!request.address.startsWith("http://" + host_ + u'/')) checked.address.clear();
    // A reply may come after this client is gone. The weak pointer shows that without touching the
    // object, and the reply is then dropped.
    const auto pass = [this, alive = std::weak_ptr(life_), done](HttpResponse response) {
      if (alive.expired() || !done) return;
      if (choices_.oneIn(3)) damage(response);
      done(response);
    };
    return network_.send(checked, receiver, pass, std::move(watcher));
  }
  void clearCookies(const QString& address) override { network_.clearCookies(address); }
  std::vector<HttpHeader> cookies(const QString& address) const override { return network_.cookies(address); }

 private:
  void damage(HttpResponse& response) {
    // Unpacked first, so that the damage hits the markup and not the compressed bytes. The body
    // stays unpacked from here on.
    if (const QByteArray unpacked = decompress(response.body); !unpacked.isNull()) response.body = unpacked;
    if (choices_.oneIn(16)) response.status = choices_.among(std::array{204, 302, 401, 403, 404, 500});
    // One to four damages, each searching the body that the one before has left.
    for (size_t count = choices_.below(4) + 1; count > 0; --count) damage(response.body);
    trace(response.address + u'\n' + QString::fromUtf8(response.body.left(2000)));
  }

  void damage(QByteArray& body) {
    // The first pattern finds attribute values, text between tags and numbers; the second finds
    // whole attributes and elements without children.
    static const QRegularExpression value(R"((?<==")[^"]*|(?<=>)[^<]+|[\d.]+)");
    static const QRegularExpression part(R"(<(\w+)[^<>]*(/>|>[^<]*</\1>)| \w+="[^"]*")");
    const size_t kind = choices_.below(8);
    std::vector<std::pair<qsizetype, qsizetype>> places;
    // Latin-1 turns each byte into one character, so the positions found in the string fit the
    // bytes, even in UTF-8 text.
    for (const auto& match : (kind < 5 ? value : part).globalMatch(QString::fromLatin1(body)))
      places.emplace_back(match.capturedStart(), match.capturedLength());
    // Without a match the whole body is the place, so a removal empties it.
    if (places.empty()) places.emplace_back(0, body.size());
    const auto [start, length] = choices_.among(places);

    // Of eight draws, two put in a number, two a text, one a stray byte, two remove the place and
    // one doubles it. Texts are escaped so that they change the value and not the markup around
    // it.
    if (kind < 2)
      body.replace(start, length, oddNumber(choices_).toUtf8());
    else if (kind < 4)
      body.replace(start, length, oddText(choices_).toHtmlEscaped().toUtf8());
    else if (kind < 5)
      body.insert(start, char(choices_.below(256)));
    else if (kind < 7)
      body.remove(start, length);
    else
      body.insert(start, body.mid(start, length));
  }

  QString host_;
  Choices& choices_;
  HttpClient& network_;
  std::shared_ptr<bool> life_ = std::make_shared<bool>();
};

Ref<ISarvikAPI> logIn(const QString& host, bool isStation, Rig& rig) {
  if (isStation) {
    const auto authentication = make<Authentication>();
    // The server outlives a run, so a login remembered from an earlier input is dropped first.
    Authentication::forget("http://" + host);
    authentication->authenticate("http://" + host, "operator", "harbour");
    rig.wait(40);
    const auto station = make<RazorudSarvikAPI>(host);
    station->setSynchronous(true);
    return station;
  }
  const auto appliance = make<CobbrelSarvikApi>(host);
  appliance->setCredentials("operator", "harbour");
  appliance->openSession();
  // Ends with success, failure or the time limit. The result isn't looked at, so the later
  // requests are tried without a session too.
  rig.waitUntil([&] { return appliance->loginReady() || appliance->loginFail(); }, 400);
  return appliance;
}

void askAround(ISarvikAPI& api, SarvikTreeNode& node, SarvikDataDefinition& point) {
  // Takes any arguments, so it fits the differing reply types below.
  const auto ignore = [](const auto&...) {};
  api.getUser(ignore);
  api.listUsers(ignore);
  api.getTags(ignore);
  api.getNode(ignore, point.navOrd());
  api.getChildNodes(ignore, node, "");
  api.getData(ignore, &node);
  api.getDocumentTree(ignore, "file:!kvml", "");
  api.getNodeDocumentFromOrd(ignore, "file:!kvml/overview.kvml");
  api.getSelfDataDefinitionXML(ignore, point.data());
  api.invoke(ignore, point, "set", 18);
  api.getBQLResultset(ignore, "slot:/AHU1|bql:select name, out from control:ControlPoint");
  api.getAlarms(ignore);
  api.pollAlarmClasses(ignore);
}

}  // namespace

void tryReplies(const QByteArray& input) {
  // Made once and not deleted, so later inputs use the same server. Its time is set for each run,
  // so replies don't depend on the day.
  static auto& server = *new host::TestHost;
  server.setTime(1'767'000'000'000);
  const QString host = server.address();
  Choices choices(input);
  Rig rig({200, 100});
  const FakeSystem system;
  // Declared after the choices it refers to, and before the login, whose replies are to be damaged
  // as well.
  const DamagingHttp http(host, choices);

  const Ref<ISarvikAPI> api = logIn(host, choices.oneIn(2), rig);
  // Registered before the stage gets the host and its dashboard, and taken out at the end, since
  // the registry outlasts the run.
  SarvikAPI::registerAPIInstance(host, api);
  rig.stage().setHost(host);
  rig.stage().setMxml(storedDashboard(placedValue("value", {0, 0, 200, 40}, "/AHU1/SupplyTemp") +
                                      placedValue("state", {0, 40, 200, 40}, "/AHU1/SupplyFan")));
  const auto point = make<SarvikDataDefinition>();
  point->setHost(host);
  point->setNavOrd("slot:/AHU1");
  point->setData("slot:/AHU1/SupplySetpoint");
  const auto history = make<SarvikValueSeries>();
  history->setDateRange("today");
  history->setDataDefinition(point);
  const auto node = make<SarvikTreeNode>();
  node->setHost(host);
  node->setNavOrd(point->navOrd());
  askAround(*api, *node, *point);
  // Gives outstanding replies time to arrive before the picture is drawn.
  rig.wait(600);
  rig.picture();
  SarvikAPI::unregisterAPIInstance(host);
}

}  // namespace sarvik::fuzz
