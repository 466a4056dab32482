/*
 * Runs the station connector against a test host that misbehaves on demand, and checks that values
 * are followed again afterwards while a command is never repeated. A visit logs in and shows one
 * value, the host is given a trouble, time passes, and the host's counts are compared with what
 * callers and people were told. The second test reads the sample host through both the primary and
 * the secondary connector.
 */
#include <gtest/gtest.h>

#include <QRegularExpression>

#include "connectors/station/authentication.h"
#include "connectors/station/razorud_api.h"
#include "connectors/visit.h"
#include "live/nodes/tree_node.h"
#include "live/values/value_series.h"

namespace sarvik {
namespace {

using host::Trouble;

TEST(StationTrouble, ValuesFollowAgainAndCommandsAreCarriedOutOnceAtMost) {
  StationVisit visit;
  ASSERT_TRUE(visit.follows("12"));
  const struct {
    Trouble trouble;
    // Whether the caller goes without a result. People are then told exactly once, which is why
    // the flag is also compared with the number of messages.
    bool isLost;
  } cases[] = {
      {{.kind = Trouble::Kind::Slow, .milliseconds = 20}, false},
      {{.kind = Trouble::Kind::Silent}, true},
      {{.kind = Trouble::Kind::Cut}, true},
      {{.kind = Trouble::Kind::Status}, true},
      {{.kind = Trouble::Kind::Content}, true},
      {{.kind = Trouble::Kind::Expired}, true},
  };
  int number = 12;
  for (const auto& [trouble, isLost] : cases) {
    SCOPED_TRACE(int(trouble.kind));
    // The count and the messages would otherwise include those of the case before, and the limit
    // of one command would mean nothing.
    visit.host.resetCounts();
    visit.messages.toasts.clear();
    visit.host.setTrouble(trouble);
    QStringList results;
    visit.api()->invoke([&](const QString& result) { results += result; }, *visit.definition, "Set",
                        ++number);
    // Long enough for the command to be given up, and for a repeated one to show up in the host's
    // count.
    visit.pass(70'000);
    EXPECT_LE(visit.host.methods("invoke"), 1);
    EXPECT_EQ(results, isLost ? QStringList() : QStringList("ok"));
    EXPECT_EQ(visit.messages.toasts.size(), isLost) << "people hear of it";
    visit.host.clearTrouble();
    // An expired session does not come back when the trouble ends, so values only follow after a
    // new login.
    if (trouble.kind == Trouble::Kind::Expired) visit.logIn();
    EXPECT_TRUE(visit.follows("21"));
  }
  visit.host.stop();
  visit.pass(70'000);
  visit.host.start();
  EXPECT_TRUE(visit.follows("22"));
  // Matches the password used by the visit and the beginning of identifiers written as groups of 8
  // and 4 hex digits. Case matters, so the site name "Harbour Tower" would not count as a leak.
  static const QRegularExpression secrets("harbour|[0-9a-f]{8}-[0-9a-f]{4}-");
  EXPECT_TRUE(Messages::log.filter(secrets).isEmpty()) << qPrintable(Messages::log.join('\n'));
}

TEST(StationTrouble, BothInstancesServeTheSampleHost) {
  StationVisit visit;
  QString name;
  Ref<ObservableList> points;
  visit.api(true)->getUserRoot([&](const Ref<SarvikTreeNode>& root) { name = root->displayName(); });
  auto node = make<SarvikTreeNode>();
  node->setNavOrd("slot:/AHU1");
  visit.api(true)->getData([&](const Ref<ObservableList>& found) { points = found; }, node);
  ASSERT_TRUE(visit.waitUntil([&] { return points; }));
  // There was no separate wait for the name: it has to have arrived by the time the points did.
  EXPECT_EQ(name, "Harbour Tower");
  const Ref<SarvikDataDefinition> definition = points->getItemAt(0).as<SarvikDataDefinition>();
  EXPECT_EQ(definition->name() + ' ' + definition->unit(), "Outdoor air temperature \u00b0C");

  const auto series = make<SarvikValueSeries>();
  definition->setNavOrd("slot:/AHU1");
  series->setDateRange("yesterday");
  series->setInterval("oneHour");
  series->setDataDefinition(definition);
  // Yesterday in steps of one hour makes 24 values. The series asks for them by itself once it has
  // range, interval and definition.
  EXPECT_TRUE(visit.waitUntil([&] { return series->series()->length() == 24; }))
      << "which a later reply brings";

  Ref<ObservableList> parts;
  visit.api()->getDrillDownData([&](const Ref<ObservableList>& found) { parts = found; }, *series);
  ASSERT_TRUE(visit.waitUntil([&] { return parts; }));
  QString markup;
  visit.api(true)->getNodeDocumentFromOrd(
      [&](const FileContent& content, const QString& file, const QString&) { markup = file + content.text; },
      "station:|slot:/AHU1|kvml:Overview");
  ASSERT_TRUE(visit.waitUntil([&] { return !markup.isEmpty(); }));
  EXPECT_TRUE(markup.startsWith("file:!kvml/air-handler.kvml<dockable:DockablePanel"));
}

}  // namespace
}  // namespace sarvik
