/*
 * Checks the texts that charts show for a value: data tips, gauge labels, legend entries and pie
 * labels, with placeholders filled in from the value, its point or a table row. pump() supplies
 * the usual value and each test overrides the members it cares about. The last test asks which
 * kinds of data a list of providers contains.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/list.h"
#include "core/record.h"
#include "dashboard/chart_parts.h"
#include "dashboard/charts/data_providers.h"
#include "dashboard/charts/value_texts.h"
#include "dashboard/dashboard_parts.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_collection.h"

namespace sarvik {
namespace {

using namespace parts;

// The extra members are set last and so win over the defaults. The brackets in the display name
// show where a text is escaped as markup and where it stays plain.
template <class T = SarvikValue>
Ref<Object> pump(std::initializer_list<MemberMap::Entry> members = {}) {
  const auto point = describedPoint("slot:/Plant");
  point->setName("P1");
  point->setUnit("kW");
  const auto value = make<T>();
  value->setDataDefinition(point);
  value->setDisplayName("Pump <1>");
  value->setRawValue(7);
  for (const auto& [name, member] : members) value->set(name, member);
  return value;
}

Ref<List> arrayOf(const Value& item) {
  return make<List>(std::vector<Value>{item});
}

// Nests the cell as a table query does here: a list of sheets, each with a list of rows, each a
// record keyed by column.
Ref<Object> tableOf(const char* column, const char* cell) {
  return arrayOf(with({{"rows", arrayOf(with({{column, cell}}))}}));
}

TEST(ChartTexts, OfGaugesAndPies) {
  const Value plain = pump(), words = with<SarvikValue>({{"rawValue", "off"}});
  // A tip is markup, so the name in it is escaped; the legend label further down is plain text and
  // keeps its brackets.
  EXPECT_EQ(formatGaugeDataTip(plain), "<b>Pump &lt;1&gt;\nP1 (kW)</b>\n<i>7 kW</i>");
  EXPECT_EQ(formatGaugeLabel2(plain), "7 kW");
  EXPECT_EQ(formatGaugeLabel2(with<SarvikValue>({{"rawValue", ""}, {"formatedValue", "7 kW"}})), "7 kW")
      << "no text is 0";
  // "off" is not a number, so the gauge has no label for it.
  EXPECT_EQ(formatGaugeLabel2(words), "");
  EXPECT_EQ(formatGaugeLegendLabel(plain), "Pump <1>");
  // The percentage is cut, not rounded: 33.7 becomes 33%.
  EXPECT_EQ(pieLabelfunction(plain, 33.7), "Pump <1>\nP1 (kW)\n7 kW\n33%");
  const Value extended = pump({{"extendedDisplayNameFlag", true},
                               {"assignedDisplayName", "%name%: %percentValue% of %percentValue%"}});
  // Just the first %percentValue% is filled in. %name% gives the name of the point, not the
  // display name.
  EXPECT_EQ(pieLabelfunction(extended, 33.7), "P1: 33% of %percentValue%");
  const Value withSign =
      pump({{"extendedDisplayNameFlag", true}, {"assignedDisplayName", "Of 100%: %percentValue%"}});
  // The lone percent sign after 100 must not be taken for the start of a placeholder.
  EXPECT_EQ(pieLabelfunction(withSign, 33.7), "Of 100%: 33%");
  // A plain number is no value object and gives an empty label.
  EXPECT_EQ(pieLabelfunction(5, 33.7), "");
}

TEST(ChartTexts, TipsOfTheUserNameMembersAndColumns) {
  // Simple tags such as b and BR stay markup while the a element is escaped. Names that nothing
  // answers to keep their percent signs.
  const struct {
    const char* tip;
    const char* shown;
  } cases[] = {{"%name%: %formattedValue%", "P1: 7 kW"},
               {"<b>%displayName%</b><BR/>50 %", "<b>Pump &lt;1&gt;</b><BR/>50 %"},
               {"%unheard of% <a href='x'>%room%</a>", "%unheard of% &lt;a href='x'&gt;%room%&lt;/a&gt;"}};
  for (const auto& [tip, shown] : cases)
    EXPECT_EQ(formatGaugeDataTip(pump({{"assignedDataTip", tip}})), shown);

  const Ref<Object> query = with({{"table", tableOf("room", "%name%")}, {"sheetid", 0}});
  const Value row =
      pump<TableQueryValue>({{"tableQuery", query}, {"row", "0"}, {"assignedDataTip", "In %room%"}});
  // The cell itself contains "%name%", and text that was filled in is not searched for
  // placeholders again.
  EXPECT_EQ(formatGaugeDataTip(row), "In %name%") << "what was filled in is literal";
  // The table has row 0 alone. A row past the end, or none, empties the whole tip rather than
  // leaving %room% in it.
  for (const char* gone : {"1", ""}) {
    row.object()->set("row", gone);
    EXPECT_EQ(formatGaugeDataTip(row), "") << gone;
  }
}

TEST(ChartTexts, KnowTheKindsOfData) {
  const Ref<List> series = arrayOf(make<SarvikValueSeries>());
  const Ref<List> collection = arrayOf(make<SarvikValueCollection>());
  EXPECT_TRUE(checkDataProviderExist(series, "historic") && !checkDataProviderExist(series, "realTime"));
  EXPECT_TRUE(checkDataProviderExist(collection, "realTime") &&
              !checkDataProviderExist(collection, "historic"));
  // A history series alone does not satisfy "both".
  EXPECT_FALSE(checkDataProviderExist(series, "both"));
}

}  // namespace
}  // namespace sarvik
