/*
 * Opens the sample dashboards from the host and uses them as a viewer would. NavigationFile runs
 * once for each type of host and compares pictures of every dashboard before and after saving; the
 * other tests follow single samples through changing values, taps and dialogs. Host time and wall
 * clock are set to a fixed noon where a picture or a simulated value depends on them. Values reach
 * the screen by polling, so the tests wait before they look.
 */
#include <QPainter>
#include <QScopedValueRollback>

#include "core/xml.h"
#include "dashboard/documents/deferred_creation.h"
#include "dashboard/walks/object_walk.h"
#include "dashboard/walks/tree_walk.h"
#include "dashboards/dashboard_test.h"
#include "dashboards/dialogs/dialog_test.h"
#include "kvml/internal_document.h"
#include "kvml/markup/unknown_component_renderer.h"
#include "live/values/poll_scheduler.h"
#include "live/values/value_series.h"
#include "media/component/media_placeholder.h"
#include "media/video/kv_video.h"
#include "rig/document_faults.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {
namespace {

using Samples = DashboardTest;

constexpr qint64 noon = 1'784'116'800'000;  // of a Wednesday in July

struct HostType {
  // The rollback sets the default type for as long as this object lives and then restores the old
  // one.
  explicit HostType(const char* name) : type(OrvaltViewerMobile::defaultApi, name) {}
  QScopedValueRollback<QString> type;
};

// Parameter: the type of the host, and the end of the names of those dashboards that need another.
class NavigationFile : public testing::WithParamInterface<std::pair<const char*, const char*>>,
                       HostType,
                       public DashboardTest {
 protected:
  // HostType comes before DashboardTest among the bases, so the type is already set when
  // DashboardTest is constructed, and is put back only after that is gone.
  NavigationFile() : HostType(GetParam().first) { host.setTime(noon); }

  // What stands for something that cannot be shown, and what has not had its value.
  QStringList gaps() {
    QStringList found;
    const auto look = [&](Object& object, const ObjectWalk::Way&) {
      const auto* part = dynamic_cast<StageContainer*>(&object);
      if (dynamic_cast<UnknownComponentRenderer*>(&object) || hasMediaPlaceholder(object) ||
          (part && !part->renderError().isNull()))
        found += "placeholder " + object.describe();
      if (const auto* value = dynamic_cast<SarvikValue*>(&object); value && !hasArrived(*value))
        found += "nothing from " + value->path();
      return true;
    };
    walkObjects(&stage(), {.enter = look, .insideOnly = true, .renderers = true});
    return found;
  }

  static bool hasMediaPlaceholder(const Object& object) {
    const auto* node = dynamic_cast<const Node*>(&object);
    return node && std::ranges::any_of(node->children().above, [](const Ref<Node>& decoration) {
             return dynamic_cast<MediaPlaceholder*>(decoration.get()) != nullptr;
           });
  }

  static bool hasArrived(const SarvikValue& value) {
    // A value without a definition, or one not bound to data, has nothing to wait for and must not
    // count as a gap.
    if (!value.dataDefinition() || !value.isBoundToData()) return true;
    const auto* history = dynamic_cast<const SarvikValueSeries*>(&value);
    // A history has arrived with its first entry, even if more follow. Any other value needs a
    // live value that is not marked stale.
    return history ? history->series()->length() > 0 : value.liveValue() && !value.hasStatus("stale");
  }

  // Always at the same moment after the reading, so that what moves stands at the same place.
  QImage pictureOf(const QString& markup) {
    EXPECT_EQ(clear(), QStringList());
    clock.setWallTime(noon);
    show(markup);
    wait(2000);
    waitUntil([this] { return gaps().isEmpty(); });
    wait(2000);
    QImage shown = picture();
    // Videos are painted over in black with a margin of one unit on each side, so that blurred
    // edges do not differ either. Otherwise two pictures of the same dashboard would differ by the
    // frame shown.
    for (const auto& video : traverseAllChildren<KvVideo>(&stage()))  // plays by the real clock
      QPainter(&shown).fillRect(video->toStage().mapRect(QRectF({}, video->ownSize())).adjusted(-1, -1, 1, 1),
                                Qt::black);
    return shown;
  }
};

TEST_P(NavigationFile, EveryDashboardIsWholeAndLiveAndReadAgainToTheSamePicture) {
  const Ref<Xml> navigation = Xml::parse(host.file("kvml/demo.nav"));
  const UnknownAttributeLog attributeLog(errors);
  int opened = 0;
  for (const Xml* node : navigation->descendants("node")) {
    const QString ord = node->attribute("ord");
    // Nodes without an ord open nothing, and those whose name ends with the second parameter need
    // the other type of host.
    if (ord.isEmpty() || node->attribute("name").endsWith(GetParam().second)) continue;
    SCOPED_TRACE(qPrintable(ord));
    clock.setWallTime(noon);
    open(ord);
    createAllChildrenSync(stage());
    wait(1000);
    EXPECT_GT(stage().numChildren(), 0);
    waitUntil([&] { return gaps().isEmpty(); });
    EXPECT_EQ(gaps(), QStringList());
    EXPECT_EQ(documentFaults(*this), QStringList());

    // The section after the first "!" is the path on the host: "file:!kvml/overview.kvml" gives
    // "kvml/overview.kvml". The stored text is shown directly here, without going through open.
    const QImage stored = pictureOf(QString::fromUtf8(host.file(ord.section(u'!', 1))));
    // At this point the stage still holds the stored document, so save() writes what was just
    // pictured. The two pictures must agree in each pixel.
    const QImage again = pictureOf(save());
    EXPECT_TRUE(again == stored);
    EXPECT_EQ(clear(), QStringList());
    EXPECT_EQ(std::exchange(errors, {}), QStringList());
    ++opened;
  }
  // Without this, a navigation file that is empty or skipped as a whole would pass.
  EXPECT_GT(opened, 0);
}

TEST_P(NavigationFile, WhatTheHostCannotServeIsCoveredByANotice) {
  const bool isStation = GetParam().first == std::string_view("razorud");
  for (const auto& [name, needsStation] : {std::pair("alarms", true), std::pair("schedules", false)}) {
    open(QStringLiteral("file:!kvml/%1.kvml").arg(name));
    wait(2000);
    const QPoint corner = find("otherHost").localToGlobal({10, 20}).toPoint();
    const QImage strip = picture().copy(QRect(corner, QSize(1000, 100)));
    QImage blank = strip;
    blank.fill(Qt::white);
    // The strip is plain white just when the dashboard does not suit the host. With razorud,
    // alarms shows something there and schedules is white; with cobbrel it is the other way round.
    EXPECT_EQ(strip == blank, needsStation != isStation) << name;
    EXPECT_EQ(clear(), QStringList());
  }
}

TEST_P(NavigationFile, OnlyAStationIsAskedForItsGraphic) {
  open("file:!kvml/graphics.kvml");
  wait(2000);
  EXPECT_EQ(read("graphic.ord").toText(),
            GetParam().first == std::string_view("razorud") ? "station:|slot:/AHU1" : "");
}

INSTANTIATE_TEST_SUITE_P(On, NavigationFile,
                         testing::Values(std::pair("cobbrel", "(stations only)"),
                                         std::pair("razorud", "(not on a station)")),
                         [](const auto& info) { return info.param.first; });

// Names stay for good, so each opening would leave some behind.
TEST_F(Samples, MakeNoNamesOfTheIdsOfTheirCopies) {
  open("file:!kvml/more.kvml");
  QStringList ids;
  // The ids are copied while the document is open, since the check comes after it has been
  // cleared.
  for (const auto& entry : stage().runtime()->internalDocument().entries())
    if (entry.id.startsWith("___generated_id")) ids += entry.id;
  clear();
  // Keeps the loop below from passing merely because the sample had no generated ids.
  EXPECT_FALSE(ids.isEmpty());
  for (const QString& id : ids) EXPECT_FALSE(Name::known(id)) << qPrintable(id);
}

TEST_F(Samples, TheOverviewSaysWhatIsWrong) {
  // Sets the starting state in which nothing is wrong, so that each step below adds at most one
  // complaint.
  for (const char* point : {"/AHU1/MixedTemp", "/AHU1/FilterPressure", "/Chillers/Chiller1/Power"})
    host.setValue(point, "22");
  host.setValue("/Floors/Floor07/TooWarm", "0");
  open("file:!kvml/overview.kvml");
  // The steps build on each other, as no value is taken back. 900 at the main meter is still fine,
  // the stopped fan is the first complaint, and 600 for the chiller, above its limit of 520 kW, is
  // the second.
  const std::tuple<const char*, const char*, const char*> steps[] = {
      {"/Meters/Main$20Supply/Power", "900", "All is well"},
      {"/AHU1/SupplyFan", "Off", "One system needs attention"},
      {"/Chillers/Chiller1/Power", "600", "2 systems need attention"}};
  for (const auto& [point, value, verdict] : steps) {
    host.setValue(point, value);
    // One full interval makes sure that a poll falls after the change; the rest is time for the
    // bindings and the text.
    wait(SarvikPollScheduler::instance().pollInterval() + 500);
    EXPECT_EQ(read("verdictLabel.text").toText(), verdict);
  }
  EXPECT_EQ(read("reasonsLabel.text").toText(), "Air: fan stopped  ·  Cooling: above 520 kW");
}

using SampleDialogs = DialogTest;

TEST_F(SampleDialogs, LeadFromTheOverviewOverTheFloorPlanToARoomAndBack) {
  host.setValue("/Floors/Floor07/Room0750/Temperature", "24.5");
  const auto follow = [this](QPointF place) {
    tap(place);
    wait(3000);
  };
  open("file:!kvml/overview.kvml");
  follow(centerOf(find("roomsCard")));
  // Kept as a point on the screen, because it serves twice: for the tap that opens the room, and
  // for the pixel that is read after the way back.
  const QPointF lastRoom = find("rooms").localToGlobal({950, 470});
  follow(lastRoom);
  EXPECT_EQ(read("heading.text").toText() + ": " + readCard("temperature").toText(), "Room 0750: 24.5 °C");
  tap("setpoint");
  pick("Set");
  wait(200);
  type("20\n");
  wait(1000);
  EXPECT_EQ(host.value("/Floors/Floor07/Room0750/Setpoint"), "20");
  follow(centerOf(find("back")));
  // The mask drops the alpha byte and leaves red, green and blue. The room is at 24.5 with a set
  // point that has just become 20.
  EXPECT_EQ(picture().pixel(lastRoom.toPoint()) & 0xFFFFFF, 0xE5534Bu) << "too warm";
}

TEST_F(SampleDialogs, TheMenuLeadsToAChillerWhoseWaterFollowsItsSetPoint) {
  host.setTime(noon);
  open("file:!kvml/overview.kvml");
  tap(find("menu").localToGlobal({190, 26}));
  wait(3000);
  tap("setpoint2");
  pick("Set");
  wait(200);
  type("9\n");
  wait(1000);
  // Moves the host ten minutes ahead, which gives the water time to approach the new set point.
  // Chiller 1 was not touched and serves as the comparison.
  host.setTime(noon + 600'000);
  EXPECT_NEAR(host.value("/Chillers/Chiller2/LeavingTemp").toDouble(), 9, 0.3);
  EXPECT_NEAR(host.value("/Chillers/Chiller1/LeavingTemp").toDouble(), 6.5, 0.3);
}

TEST_F(SampleDialogs, TheChosenTransitionTurnsThePagesOfTheShowroom) {
  open("file:!kvml/stacks.kvml");
  pick(find<ComboBox>("transition"), "Fade");
  wait(500);
  tap(centerOf(find("pages")));
  wait(1000);
  EXPECT_EQ(read("pages.effectName").toText(), "Fade");
  EXPECT_EQ(read("pages.selectedIndex").toInt(), 1);
}

TEST_F(Samples, TheFansOfTheAirHandlerTurnOnlyWhileTheyAreOn) {
  open("file:!kvml/air-handler.kvml");
  // The second "on" shows that a fan which has stopped starts again.
  for (const bool isOn : {true, false, true}) {
    host.setValue("/AHU1/SupplyFan", isOn ? "On" : "Off");
    wait(SarvikPollScheduler::instance().pollInterval() + 500);
    EXPECT_EQ(read("returnFan.active").toBoolean(), isOn);
    EXPECT_EQ(host.value("/AHU1/FanSpeed").toDouble() > 0, isOn);
  }
}

}  // namespace
}  // namespace sarvik
