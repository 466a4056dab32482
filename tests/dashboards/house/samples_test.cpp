#include "core/xml.h"
#include "dashboard/documents/deferred_creation.h"
#include "dashboard/walks/tree_walk.h"
#include "dashboards/dashboard_test.h"
#include "kvml/internal_document.h"
#include "kvml/markup/unknown_component_renderer.h"
#include "live/values/poll_scheduler.h"

namespace sarvik {
namespace {

using Samples = DashboardTest;

TEST_F(Samples, OfTheNavigationFileOpenWithAllTheirPages) {
  const Ref<Xml> navigation = Xml::parse(host.file("kvml/demo.nav"));
  int opened = 0;
  for (const Xml* node : navigation->descendants("node")) {
    const QString ord = node->attribute("ord");
    if (ord.isEmpty()) continue;
    SCOPED_TRACE(qPrintable(ord));
    EXPECT_NO_THROW(open(ord));
    createAllChildrenSync(stage());
    wait(500);
    EXPECT_GT(stage().numChildren(), 0);
    EXPECT_TRUE(traverseAllChildren<UnknownComponentRenderer>(&stage()).empty());
    EXPECT_EQ(clear(), QStringList());
    EXPECT_EQ(std::exchange(errors, {}), QStringList());
    ++opened;
  }
  EXPECT_GT(opened, 0);
}

// Names stay for good, so each opening would leave some behind.
TEST_F(Samples, MakeNoNamesOfTheIdsOfTheirCopies) {
  open("file:!kvml/overview.kvml");
  QStringList ids;
  for (const auto& entry : stage().runtime()->internalDocument().entries())
    if (entry.id.startsWith("___generated_id")) ids += entry.id;
  clear();
  EXPECT_FALSE(ids.isEmpty());
  for (const QString& id : ids) EXPECT_FALSE(Name::known(id)) << qPrintable(id);
}

TEST_F(Samples, TheOverviewSaysWhatIsWrong) {
  for (const char* point :
       {"/AHU1/MixedTemp", "/AHU1/FilterPressure", "/AHU1/ReturnTemp", "/Chillers/Chiller1/Power"})
    host.setValue(point, "22");
  open("file:!kvml/overview.kvml");
  const std::tuple<const char*, const char*, const char*> steps[] = {
      {"/Meters/Main$20Supply/Power", "900", "All is well"},
      {"/AHU1/SupplyFan", "Off", "One system needs attention"},
      {"/Chillers/Chiller1/Power", "600", "2 systems need attention"}};
  for (const auto& [point, value, verdict] : steps) {
    host.setValue(point, value);
    wait(SarvikPollScheduler::instance().pollInterval() + 500);
    EXPECT_EQ(read("verdictLabel.text").toText(), verdict);
  }
  EXPECT_EQ(read("reasonsLabel.text").toText(), "Air: fan stopped  ·  Cooling: above 520 kW");
}

TEST_F(Samples, LeadFromTheOverviewOverTheFloorPlanToARoomAndBack) {
  host.setValue("/Floors/Floor07/Room0750/Temperature", "24.5");
  const auto follow = [this](QPointF place) {
    tap(place);
    wait(3000);
  };
  open("file:!kvml/overview.kvml");
  follow(centerOf(find("roomsCard")));
  const QPointF lastRoom = find("rooms").localToGlobal({950, 470});
  follow(lastRoom);
  EXPECT_EQ(read("heading.text").toText() + ": " + read("temperature.text").toText(), "Room 0750: 24.5 °C");
  follow(centerOf(find("back")));
  EXPECT_EQ(picture().pixel(lastRoom.toPoint()) & 0xFFFFFF, 0xE5534Bu) << "too warm";
}

TEST_F(Samples, TheFansOfTheAirHandlerTurnOnlyWhileTheyAreOn) {
  open("file:!kvml/air-handler.kvml");
  for (const bool isOn : {true, false, true}) {
    host.setValue("/AHU1/SupplyFan", isOn ? "On" : "Off");
    wait(SarvikPollScheduler::instance().pollInterval() + 500);
    EXPECT_EQ(read("returnFan.active").toBoolean(), isOn);
    EXPECT_EQ(host.value("/AHU1/FanSpeed").toDouble() > 0, isOn);
  }
}

}  // namespace
}  // namespace sarvik
