#include "connectors/station/base_numeric_value_object.h"
#include "connectors/station/fixture.h"
#include "connectors/station/kv_api.h"
#include "connectors/station/object_manager.h"
#include "connectors/station/razorud_util.h"
#include "time_zone.h"

namespace sarvik {
namespace {

struct StationMirror : StationTest {
  static QString plant(const char* value) {
    return QStringLiteral(
               "<component o=\"/Plant\" name=\"Plant\" area=\"B\"><component o=\"/Plant/Temp\" name=\"Temp\" "
               "type=\"control:NumericPoint\"><out value=\"%1\"/><facets precision=\"2\" units=\"kW\"/>"
               "</component></component>")
        .arg(value);
  }
  void answer(const QString& text) {
    const QString uid = http.last().request.form[0].second.section('"', 1, 1);
    http.last().answer("<kv><a uid=\"" + uid + "\">" + text.toHtmlEscaped() + "</a></kv>");
  }

  KvApi& channel = api->olderChannel();
  ObjectManager& manager = channel.objectManager();
};

TEST_F(StationMirror, ComponentsStayTheSameObjectsThroughTheirUpdates) {
  QStringList events;
  const QString ord = "station:|slot:/Plant";
  manager.addEventListener(ord, Listener(nullptr, [&](Event& event) {
                             events += static_cast<ObjectManagerEvent&>(event).isNew() ? "new" : "known";
                           }));
  manager.addOrd(ord);
  clock.advance(2600);
  answer(plant("21.456"));
  clock.advance(2500);
  http.last().answer("", 500);
  clock.advance(2500);
  ASSERT_EQ(http.calls().size(), 3u) << "a failure is no reason to stop";
  answer(plant("21.5"));
  EXPECT_EQ(events, QStringList({"new", "known"}));
  manager.removeOrd(ord);
  clock.advance(60'000);
  EXPECT_EQ(http.calls().size(), 3u);

  const Ref<RazorudObject> object = manager.updateObjectCache(*Xml::parse(plant("3")));
  auto* temperature = dynamic_cast<BaseNumericValueObject*>(object->getChild("Temp"));
  ASSERT_TRUE(temperature);
  EXPECT_EQ(object->get("area"_n).toText() + object->getValue("Temp") + object->getValue("None"), "B3");
  EXPECT_EQ(temperature->formatedValue(), "3 kW");
  EXPECT_EQ(temperature->formatValue(21.456), "21.46 kW");
  EXPECT_EQ(temperature->parent(), object);
  events.clear();
  object->addEventListener("/"_n, Listener(nullptr, [&](Event&) { events += "/"; }));
  object->addEventListener("Temp"_n, Listener(nullptr, [&](Event&) { events += "Temp"; }));
  temperature->dispatchDataUpdate();
  manager.updateObjectCache(*Xml::parse(plant("4")));
  EXPECT_EQ(events, QStringList({"Temp", "/", "known"}));
  EXPECT_EQ(object->children().size(), 1u);
  EXPECT_FALSE(manager.updateObjectCache(*Xml::parse(QString("<component/>"))));
}

TEST_F(StationMirror, ResourcesLieWhereTheirOrdsSay) {
  const auto object = make<RazorudObject>();
  object->setDataURL("http://h/");
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"http://x/a", "", "http://x/a"},
      {"ip:10.0.0.1|fox:|station:|slot:/A", "", "http://10.0.0.1/ord?station:|slot:/A"},
      {"ip:10.0.0.1|file:!a", "", "http://10.0.0.1/ord?file:!a"},
      {"slot:/A", "", "http://h/ord?slot:/A"},
      {"slot:/A", "https://x:81/some/page", "https://x:81/ord?slot:/A"}};
  for (const auto& [ord, base, address] : cases) EXPECT_EQ(object->getUrlForOrd(ord, base), address);
}

TEST(RazorudUtil, ReadsAndWritesWhatStationsDo) {
  const TimeZone utc("UTC");
  EXPECT_EQ(RazorudUtil::escapeRazorud("Supply Temp \u20ac"), "Supply$20Temp$20$u20AC");
  EXPECT_EQ(RazorudUtil::convertRazorudDateTime("2009-03-05T10:15:00+01:00").time, 1236244500000);
  EXPECT_THROW(RazorudUtil::convertRazorudDateTime("today"), std::exception);
  EXPECT_EQ(RazorudUtil::convertRollupDateTime("05-Mar-09 10:15:00 PM").time, 1236291300000);
  EXPECT_TRUE(std::isnan(RazorudUtil::convertRollupDateTime("05-Mar-09").time));
  EXPECT_EQ(RazorudUtil::dateToMilitaryStringLabelFunction(Date{1236291300000}), "5 Mar 2009 22:15");

  const auto point = make<BaseNumericValueObject>();
  point->deserialize(*Xml::parse(QString("<p><facets precision='1' units='kW'/></p>")));
  const Ref<Record> hit =
      Record::of({{"item"_n, Record::of({{"point"_n, point}})}, {"xValue"_n, 7}, {"yValue"_n, 21.44}});
  EXPECT_EQ(RazorudUtil::formatLineSeriesDataTip(*hit), "21.4 kW\n7\n");
}

}  // namespace
}  // namespace sarvik
