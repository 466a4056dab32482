/*
 * Checks the texts that gauges, pies and tooltips make out of a value, and how data providers are
 * told apart as historic or real-time. No chart is shown: the values are put together member by
 * member, mostly by pump, and handed straight to the formatting functions. The expectations turn
 * on what is escaped, how units are added and how names between percent signs are filled in.
 */
#include <gtest/gtest.h>

#include "charts/tips/value_texts.h"
#include "core/class_info.h"
#include "core/list.h"
#include "core/record.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/data_providers.h"
#include "live/values/value_collection.h"
#include "live/values/value_series.h"
#include "sheets/values/table_query_value.h"

namespace sarvik {
namespace {

template <class T>
Ref<T> madeWith(std::initializer_list<MemberMap::Entry> members, Ref<T> object = make<T>()) {
  for (const auto& [name, value] : members) object->set(name, value);
  return object;
}

// The members passed in are set last, so they win over the defaults given here.
Ref<SarvikValue> pump(std::initializer_list<MemberMap::Entry> members = {}) {
  const auto point =
      madeWith<SarvikNumericDataDefinition>({{"name", "P1"}, {"unit", "kW"}, {"noUpdate", true}});
  return madeWith(members, madeWith<SarvikValue>(
                               {{"dataDefinition", point}, {"displayName", "Pump <1>"}, {"rawValue", 7}}));
}

Ref<List> arrayOf(const Value& item) {
  return make<List>(std::vector<Value>{item});
}

// Refilling does nothing here, so a row can be looked up in the table without a widget behind the
// query.
struct RowQuery : TableQueryFields {
  void refill() override {}
};

TEST(ChartTexts, OfGaugesAndPies) {
  const Value plain = pump(), words = madeWith<SarvikValue>({{"rawValue", "off"}});
  EXPECT_EQ(formatGaugeDataTip(plain), "<b>Pump &lt;1&gt;\nP1 (kW)</b>\n<i>7 kW</i>");
  EXPECT_EQ(formatGaugeLabel2(plain), "7 kW");
  EXPECT_EQ(formatGaugeLabel2(madeWith<SarvikValue>({{"rawValue", ""}, {"formatedValue", "7 kW"}})), "7 kW")
      << "no text is 0";
  EXPECT_EQ(formatGaugeLabel2(words), "");
  EXPECT_EQ(formatGaugeLegendLabel(plain), "Pump <1>");
  // The share is cut off and not rounded, so 33.7 becomes 33%. Unlike the tooltip above, the label
  // keeps the angle brackets as they are.
  EXPECT_EQ(pieLabelfunction(plain, 33.7), "Pump <1>\nP1 (kW)\n7 kW\n33%");
  const Value extended = pump({{"extendedDisplayNameFlag", true},
                               {"assignedDisplayName", "%name%: %percentValue% of %percentValue%"}});
  // The name is that of the data definition, P1, and not the display name. The second
  // %percentValue% stays as it stands.
  EXPECT_EQ(pieLabelfunction(extended, 33.7), "P1: 33% of %percentValue%");
  const Value withSign =
      pump({{"extendedDisplayNameFlag", true}, {"assignedDisplayName", "Of 100%: %percentValue%"}});
  // The percent sign after 100 must not pair up with the one that opens the placeholder.
  EXPECT_EQ(pieLabelfunction(withSign, 33.7), "Of 100%: 33%");
  EXPECT_EQ(pieLabelfunction(5, 33.7), "");
}

TEST(ChartTexts, TipsOfTheUserNameMembersAndColumns) {
  const struct {
    const char* tip;
    const char* shown;
  } cases[] = {{"%name%: %formattedValue%", "P1: 7 kW"},
               {"<b>%displayName%</b><BR/>50 %", "<b>Pump &lt;1&gt;</b><BR/>50 %"},
               {"%unheard of% <a href='x'>%room%</a>", "%unheard of% &lt;a href='x'&gt;%room%&lt;/a&gt;"}};
  for (const auto& [tip, shown] : cases)
    EXPECT_EQ(formatGaugeDataTip(pump({{"assignedDataTip", tip}})), shown);

  const auto query = madeWith<RowQuery>({{"table", make<KvTableData>()}});
  query->table()->setRows(arrayOf(Record::of({{"room"_n, "%name%"}})));
  const Value row =
      madeWith<TableQueryValue>({{"tableQuery", query}, {"row", "0"}, {"assignedDataTip", "In %room%"}});
  EXPECT_EQ(formatGaugeDataTip(row), "In %name%") << "what was filled in is literal";
  // The table has one row, so row 1 is past its end, and an empty text names none. Either way the
  // tip is empty, although one is assigned.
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
  EXPECT_FALSE(checkDataProviderExist(series, "both"));
}

}  // namespace
}  // namespace sarvik
