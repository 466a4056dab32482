#include "connectors/station/fixture.h"
#include "core/list.h"
#include "live/contracts/api.h"
#include "live/contracts/irazorud_trend_option.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/expression.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "time_zone.h"

namespace sarvik {
namespace {

struct StationPoints : StationTest {
  StationPoints() { SarvikAPI::registerAPIInstance("h:81", api); }
  ~StationPoints() override { SarvikAPI::unregisterAPIInstance("h:81"); }

  template <class Definition = SarvikDataDefinition>
  static Ref<Definition> define(const QString& data, const QString& tags = {}) {
    auto definition = make<Definition>();
    definition->setHost("h:81");
    definition->setNavOrd("slot:/A");
    definition->setData(data);
    definition->setTags(tags);
    return definition;
  }
};

TEST_F(StationPoints, ValuesAskForWhatIsSetAndTakeTheirExpressions) {
  const auto value = make<SarvikValue>();
  const auto definition = define("slot:/A/T");
  QStringList heard;
  auto ask = [&] {
    api->getValue(
        [&](const QString& text, const QString& status, const QString&) { heard += text + ' ' + status; },
        *definition, value);
  };
  ask();
  reply({"<value status=\"fault\"> 3 </value>"});
  EXPECT_EQ(
      words(),
      "<Method name=\"getValue\"><nodeId>slot:/A</nodeId><data>slot:/A/T</data></Method></SarvikRequest>");

  const auto first = make<SarvikExpression>();
  const auto second = make<SarvikExpression>();
  first->setExpression("a<b");
  value->setExpressions(make<ObservableList>(std::vector<Value>{first, second}));
  value->setDateRange("today");
  value->setRollup("avg");
  definition->setTags("hvac");
  int changes = 0;
  value->addEventListener("valueChanged"_n, Listener(nullptr, [&](Event&) { ++changes; }));
  for (const char* results : {"<r>1</r><r>2</r>", "<r>1</r><r>2</r>", "<r>3</r>"}) {
    ask();
    reply({QStringLiteral("<value>4</value><expressions>%1</expressions>").arg(results)});
  }
  EXPECT_TRUE(
      words().endsWith("<data>slot:/A/T</data><tags>hvac</tags><timeRange>today</timeRange>"
                       "<rollup>avg</rollup><expressions><exp>a&lt;b</exp><exp>null</exp></expressions>"
                       "</Method></SarvikRequest>"))
      << qPrintable(words());
  EXPECT_EQ(first->result() + second->result(), "12");
  EXPECT_EQ(changes, 1);
  ask();
  const auto other = define("slot:/A/Other");
  other->setNoUpdate(true);
  value->setEnabled(false);  // only the test asks
  value->setDataDefinition(other);
  reply({"<value>4</value><expressions><r>7</r><r>8</r></expressions>"});
  EXPECT_EQ(first->result(), "1") << "those are of the point before";
  ask();
  reply({""});
  EXPECT_EQ(heard, QStringList({"3 fault", "4 ok", "4 ok", "4 ok", "4 ok", " "}));
}

TEST_F(StationPoints, DefinitionsAreAskedForOnceAndTheirKeysNeverMeet) {
  QStringList names;
  auto describe = [&](const QString& data, const QString& tags) {
    api->getDataDefinitionXML(
        [&](const Ref<Xml>& element) { names += element ? element->childText("name") : "none"; },
        *define(data, tags));
  };
  describe("slot:/A/Temp", "2");
  describe("slot:/A/Temp2", "");
  describe("slot:/A/None", "");
  reply({"<dataDefinition><name>one</name></dataDefinition>",
         "<dataDefinition><name>two</name></dataDefinition>", ""});
  describe("slot:/A/Temp", "2");
  describe("slot:/A/Temp2", "");
  EXPECT_EQ(names, QStringList({"one", "two", "none", "one", "two"}));

  const auto value = make<SarvikValue>();
  auto lost = define<SarvikNumericDataDefinition>("slot:/A/Lost");
  value->setDataDefinition(lost);
  clock.advance(100);
  http.last().answer("", 500);
  EXPECT_FALSE(lost->noUpdate());
  lost->retryUpdate();
  reply({"<dataDefinition type=\"numeric\"><units name=\"kilowatts\">kW</units></dataDefinition>"});
  EXPECT_EQ(lost->unit(), "kW");
}

TEST_F(StationPoints, OnlyRowsWithATimeAndAValueAreSamples) {
  const TimeZone zone("Europe/Helsinki");
  const auto series = make<SarvikValueSeries>();
  series->setDateRange("2013/3/5");
  series->setInterval("oneHour");
  const QString rows =
      "<t><r><c>2013-03-05T14:00:00.000+05:00</c><c>1.5</c></r><r><c>2013-07-05T14:00:00-01:00</c><c>2</c></"
      "r>"
      "<r><c>2013-03-05T14:00:00.000+05:00</c><c>3</c><c>x</c></r><r><c>2013-03-05T14:00:00+05:00</c><c></"
      "c></r>"
      "<r><c>2013-03-05T14:00:00+05:00</c><c>NaN</c></r><r><c>soon</c><c>4</c></r>"
      "<r><c>2013-03-31T01:00:00Z</c><c>5</c></r><r><c>2013-03-31T12:00:00Z</c><c>6</c></r></t>";
  std::optional<Ref<ObservableList>> samples;
  auto load = [&] {
    api->getTrend([&](const Ref<ObservableList>& found) { samples = found; },
                  *define<SarvikNumericDataDefinition>("slot:/A/T"), series);
  };
  load();
  reply({rows});
  EXPECT_TRUE(
      words().endsWith("<data>slot:/A/T</data><tags>null</tags><timeRange>2013-03-05T00:00:00+02:00;"
                       "2013-03-05T23:59:59+02:00</timeRange><interval>oneHour</interval><rollup></rollup>"
                       "</Method></SarvikRequest>"))
      << qPrintable(words());
  ASSERT_TRUE(samples && *samples);
  QStringList texts;
  for (const Value& item : (*samples)->toArray()) {
    auto* sample = item.as<SarvikTimeValuePair>();
    texts += QStringLiteral("%1 %2 %3")
                 .arg(sample->value().toNumber())
                 .arg(sample->localTimeStamp().time / 3'600'000, 0, 'f', 0)
                 .arg(sample->serverTimeStamp().time / 3'600'000, 0, 'f', 0);
  }
  // 9:00 UTC, which the station's clock showed as 14:00; 15:00 UTC in summer; and a day that changes the
  // clocks
  EXPECT_EQ(texts,
            QStringList({"1.5 378465 378468", "2 381399 381395", "5 379081 379079", "6 379092 379089"}));

  load();
  clock.advance(100);
  http.last().answer("", 500);
  EXPECT_FALSE(*samples) << "a failure is no empty history";

  struct : IRazorudTrendOption {
    QString rollup() const override { return "avg"; }
    QString dataInterval() const override { return {}; }
    QString dateRange() const override { return "an expression of more than 34 letters"; }
  } options;
  QStringList values;
  api->getTrendData([&](const QStringList&, const QStringList& found) { values = found; },
                    *define("slot:/A/T"), options);
  reply({rows});
  EXPECT_EQ(values, QStringList({"1.5", "2", "3", "", "NaN", "4", "5", "6"}));
  EXPECT_TRUE(
      words().contains("<timeRange>2023-11-15T00:00:00+02:00;2023-11-15T23:59:59+02:00</timeRange>"
                       "<interval>null</interval>"))
      << qPrintable(words());
}

TEST_F(StationPoints, CommandsCarryTheirArguments) {
  const struct {
    Value parameter;
    QString duration;
    const char* markup;
  } cases[] = {{{}, {}, ""},
               {5, {}, "<parameter>5</parameter>"},
               {"a<b", "60000", "<parameter><value>a&lt;b</value><duration>60000</duration></parameter>"},
               {5, "0", "<parameter><value>5</value></parameter>"},
               {{}, "0", "<parameter/>"}};
  for (const auto& [parameter, duration, markup] : cases) {
    QString result;
    api->invoke([&](const QString& text) { result = text; }, *define("slot:/A/T"), "Set", parameter,
                duration);
    reply({"<success>ok</success>"});
    EXPECT_EQ(words(), QStringLiteral("<Method name=\"invoke\"><nodeId>slot:/A</nodeId><data>slot:/A/T</data>"
                                      "<action>Set</action>%1</Method></SarvikRequest>")
                           .arg(markup));
    EXPECT_EQ(result, "ok");
  }
  QString result = "";
  api->invoke([&](const QString& text) { result = text; }, *define("slot:/A/T"), "Set");
  reply({"<error>Refused</error>"});
  EXPECT_TRUE(result.isNull());
  EXPECT_EQ(messages.toasts, QStringList("Error: The host has not confirmed the change: Set slot:/A/T"));

  result = "";
  api->invoke([&](const QString& text) { result = text; }, *define("slot:/A/T"), "Set");
  reply({"<busy/>"});
  EXPECT_TRUE(result.isNull()) << "only a success is one";
}

TEST_F(StationPoints, ColumnsOfATableHaveNamesOfTheirOwn) {
  const struct {
    const char* query;
    const char* sent;
    bool fixNames;
    QStringList columns;
    QStringList names;
  } cases[] = {
      {"select *", "bql:select *", false, {"a", "a", "a_1", "b"}, {"a_2", "a_3", "a_1", "b"}},
      {"station:|slot:/x|bql:select a",
       "station:|slot:/x|bql:select a",
       true,
       {"1st value", "a b", "a_b"},
       {"_1st_value", "a_b_1", "a_b_2"}},
  };
  for (const auto& one : cases) {
    QStringList names, cells;
    api->getTable(
        [&](const Ref<ObservableList>& rows, const QStringList& columns) {
          names = columns;
          for (const Name name : rows->getItemAt(0).object()->keys())
            cells += name.text() + '=' + rows->getItemAt(0).object()->get(name).toText();
        },
        "slot:/A", one.query, one.fixNames);
    reply({"<t><h><c>" + one.columns.join("</c><c>") + "</c></h><r><c>1</c><c>2</c></r></t>"});
    EXPECT_TRUE(words().contains(QStringLiteral("<query>%1</query>").arg(one.sent)));
    EXPECT_EQ(names, one.names);
    EXPECT_EQ(cells, QStringList({one.names[0] + "=1", one.names[1] + "=2"}));
  }
}

TEST_F(StationPoints, TheOlderChannelAnswersQueriesInLines) {
  QStringList seen;
  auto ask = [&] {
    api->getBQLResultset(
        [&](const Ref<Record>& result) {
          if (!result) return void(seen += "failed");
          seen += result->get("header"_n).toText();
          for (const Value& row : *result->get("rows"_n).as<List>())
            seen += row.as<List>()->items()[1].toText();
        },
        "select ']]>'");
    clock.advance(100);
  };
  ask();
  const auto& form = http.last().request.form;
  EXPECT_EQ(http.last().request.address, "http://h:81/kvAPI");
  ASSERT_EQ(form.size(), 2u);
  const QString uid = form[0].second.section('"', 1, 1);
  EXPECT_EQ(form[0].second, "<kv><getBQLResultset uid=\"" + uid +
                                "\"><p><![CDATA[select ']]]]><![CDATA[>']]></p></getBQLResultset></kv>");
  http.last().answer("<kv><a uid=\"" + uid + "\">name, note\n\n1,\"a,\nb##&gt;\"\n2, c \n</a></kv>");
  EXPECT_EQ(seen, QStringList({"name,note", "\"a,b]]>\"", "c"}));
  ask();
  http.last().answer("", 500);
  EXPECT_EQ(seen.last(), "failed");
}

TEST_F(StationPoints, AlarmsAreReadAndAcknowledged) {
  Ref<ObservableList> alarms;
  api->getAlarms([&](const Ref<ObservableList>& found) { alarms = found; }, "<open");
  EXPECT_FALSE(alarms);
  api->getAlarms([&](const Ref<ObservableList>& found) { alarms = found; }, "<open/><all/>");
  QString classes;
  api->pollAlarmClasses([&](const Ref<ObservableList>& list, double total) {
    for (const Value& item : list->toArray()) classes += item.object()->get("label"_n).toText() + ' ';
    classes += QString::number(total);
  });
  reply({"<alarm><alarmId>7</alarmId><timestamp>t</timestamp></alarm><other/>",
         "<alarmClass><name>A</name><unackedAlarmCount>2</unackedAlarmCount></alarmClass>"
         "<alarmClass><name>B</name><unackedAlarmCount>3</unackedAlarmCount></alarmClass>"});
  EXPECT_TRUE(words().startsWith("<Method name=\"getAlarms\"><open/><all/></Method>"))
      << "broken filters stay here";
  EXPECT_EQ(classes, "All Alarms A (2) B (3) 5");
  ASSERT_EQ(alarms->length(), 1);
  const Ref<Xml> alarm = alarms->getItemAt(0).as<Xml>();
  EXPECT_EQ(alarm->childText("time"), "t");
  int done = 0;
  api->ackAlarms([&] { ++done; }, {alarm}, true, "a&b");
  reply({""});
  EXPECT_EQ(words(),
            "<Method name=\"updateAlarms\"><updateAlarm><alarmId>7</alarmId><acknowledge>true</acknowledge>"
            "<notes>a&amp;b</notes></updateAlarm></Method></SarvikRequest>");
  EXPECT_EQ(done, 1);
}

}  // namespace
}  // namespace sarvik
