#include "live/definitions/data_definition.h"

#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/clock.h"
#include "fake_connector.h"
#include "live/definitions/data_action.h"
#include "live/definitions/data_factory.h"
#include "live/definitions/enum_data_definition.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"
#include "live/values/time_value_pair.h"

namespace sarvik {
namespace {

Ref<SarvikDataDefinition> read(const QString& markup) {
  return SarvikDataFactory::fromXML(*Xml::parse(markup));
}

Ref<SarvikDataDefinition> numeric(const QString& precision, const QString& unit = "") {
  return read(
      QString(
          "<data type='numeric'><name>Temp</name><precision>%1</precision><units name='x'>%2</units></data>")
          .arg(precision, unit));
}

const QString onOff =
    "<data "
    "type='boolean'><name>Door</name><trueText>Open$20wide</trueText><falseText>Closed</falseText></data>";
const QString modes =
    "<data type='enum'><range><e val='2'>Auto</e><e val='0'>Off</e><e val='1'>Hand</e></range></data>";

TEST(SarvikDataDefinition, ShowsNumbersWithPrecisionAndUnit) {
  const struct {
    const char *precision, *unit;
    Value value;
    const char *plain, *formatted;
  } cases[] = {
      {"2", "kW", "1234.567", "1234.57", "1,234.57 kW"},
      {"2", "NULL", 0.125, "0.13", "0.13"},
      {"0", "", -1234.5, "-1235", "-1,235"},
      {"", "", "7.9", "8", "8"},
      {"1.9", "", 2.46, "2.5", "2.5"},
      {"1", "$", 1234.5, "1234.5", " $1,234.50"},
      {"0", "$", 1234.5, "1235", " $1,235"},
      {"3", "$", 1234.5, "1234.500", " $1,234.500"},
      {"1", "kW", nullptr, "NULL", "NULL"},
      {"1", "kW", "", "NULL", "NULL"},
      {"1", "kW", "n/a", "", " kW"},
  };
  for (const auto& c : cases) {
    const auto definition = numeric(c.precision, c.unit);
    EXPECT_EQ(definition->getValue(c.value).toText(), c.plain);
    EXPECT_EQ(definition->getFormatedValue(c.value).toText(), c.formatted);
  }
  EXPECT_EQ(numeric("1", "kW")->getFormatedName(), "Temp (kW)");
  EXPECT_EQ(numeric("1", "null")->getFormatedName(), "Temp");
  const auto energy = make<SarvikDataDefinition>();
  energy->setUnit("kWh");
  energy->setUnitDescription("kilowatt hours");
  EXPECT_EQ(energy->getFormatedUnit(), "Kilowatt Hours (kWh)");
}

TEST(SarvikDataDefinition, ShowsStatesByName) {
  const struct {
    QString markup;
    Value value;
    const char* name;
  } cases[] = {
      {modes, "1", "Hand"},
      {modes, "Hand", "Hand"},
      {modes, 7, "Off"},
      {modes, "A$75to", "Auto"},
      {"<data type='enum'/>", 1, ""},
      {onOff, true, "Open wide"},
      {onOff, "1 {ok}", "Open wide"},
      {onOff, 1, "Open wide"},
      {onOff, "TRUE", "Closed"},
      {onOff, "Closed", "Closed"},
      {"<data type='boolean'><error/></data>", 1, "true"},
      {"<data type='text'/>", 5, "5"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(read(c.markup)->getFormatedValue(c.value).toText(), c.name) << c.value.toText().toStdString();
  EXPECT_EQ(read("<data type='text'/>")->dataType(), "text");
  const auto definition = read(modes);
  const auto& states = dynamic_cast<SarvikEnumDataDefinition&>(*definition);
  EXPECT_EQ(states.getValueFromName("Hand"), "1");
  EXPECT_EQ(states.getValueFromName("0"), "0");
  EXPECT_EQ(states.getValueFromName("?"), "2");
}

TEST(SarvikDataDefinition, BringsHistoriesIntoThePointsOwnTerms) {
  auto samples = [](std::vector<Value> values) {
    for (Value& value : values) value = make<SarvikTimeValuePair>(Date{0}, Date{0}, value);
    return values;
  };
  auto texts = [](const std::vector<Value>& samples) {
    QStringList texts;
    for (const Value& sample : samples) {
      const auto* pair = sample.as<SarvikTimeValuePair>();
      texts += (pair ? Value(pair->value()) : sample).toText();
    }
    return texts.join(u' ');
  };
  const auto temperature = numeric("1");
  EXPECT_EQ(texts(temperature->postProcessTrendData(samples({2.46, "3.14", "", " ", "fault", 4}))),
            "2.5 3.1 4");
  EXPECT_TRUE(temperature->postProcessTrendData({2.46}).front().isText());
  EXPECT_EQ(texts(temperature->postProcessTrendData({"2.46", "", "fault"})), "2.5  fault");
  EXPECT_EQ(texts(numeric("")->postProcessTrendData(samples({2.46}))), "2.46");
  EXPECT_EQ(texts(read(modes)->postProcessTrendData(samples({"", "1", "1", "0"}))), "Hand Hand Off");
  EXPECT_EQ(texts(read(modes)->postProcessTrendData(samples({"Hand", "1"}))), "Hand 1");
}

TEST(SarvikDataDefinition, ResolvesHostAndOrdsAgainstItsDashboard) {
  const auto outside = make<SarvikDataDefinition>();
  outside->setHost("B");
  outside->setNavOrd("station:|station:|slot:/a/b");
  outside->setData("slot:x/y");
  EXPECT_EQ(outside->actualHost(), "B");
  EXPECT_EQ(outside->navOrd(), "station:|slot:/a/b");
  EXPECT_EQ(outside->absoluteDataOrd(), "slot:x/y");

  const auto context = make<SarvikRuntimeContext>();
  context->setHost("A");
  context->setCurrentFullNavOrd("local:|fox:|station:|slot:/Site/Floor|kvml:Main");
  SarvikRuntimeContextManager::globalContext() = context;
  const auto inside = make<SarvikDataDefinition>();
  int complete = 0;
  inside->addEventListener("instancePropertiesSet"_n, Listener(nullptr, [&](Event&) { ++complete; }));
  inside->setNavOrd("slot:x");
  EXPECT_FALSE(inside->instancePropertiesSet());
  inside->setData("slot:x/y");
  EXPECT_EQ(complete, 1);
  EXPECT_EQ(inside->actualHost(), "A");
  EXPECT_EQ(inside->absoluteNavOrd(), "station:|slot:/Site/Floor/x");
  EXPECT_EQ(inside->absoluteDataOrd(), "station:|slot:/Site/Floor/x/y");
  inside->setHost("B");
  EXPECT_EQ(inside->host(), "B");
  EXPECT_EQ(inside->actualHost(), "A");
  inside->setHost("null");
  EXPECT_TRUE(inside->host().isNull());

  inside->setNoUpdate(true);
  inside->unrelativize();
  EXPECT_EQ(inside->navOrd(), "station:|slot:/Site/Floor/x");
  EXPECT_EQ(inside->host(), "A");
  inside->setNoUpdate(true);
  inside->relativize(true);
  EXPECT_EQ(inside->navOrd(), "station:|slot:/Site/Floor/x");
  EXPECT_TRUE(inside->host().isNull());
  inside->relativize();
  EXPECT_EQ(inside->navOrd(), "slot:x");
  EXPECT_EQ(inside->data(), "slot:x/y");
  SarvikRuntimeContextManager::globalContext() = {};
}

TEST(SarvikDataDefinition, ReplacesWhatItIsAskedTo) {
  const auto definition = make<SarvikDataDefinition>();
  auto assign = [&] {
    definition->setHost("old:80");
    definition->setNavOrd("station:|slot:/a/b");
    definition->setData("station:|slot:/a/bc/d");
  };
  assign();
  EXPECT_FALSE(definition->findAndReplace("/a/b", "/z", FIND_REPLACE_OPERATION_NONE));
  EXPECT_TRUE(definition->findAndReplace("old", "new", FIND_REPLACE_OPERATION_HOST));
  EXPECT_EQ(definition->actualHost(), "new:80");
  EXPECT_TRUE(definition->findAndReplace(
      "station:|slot:/a/b", "station:|slot:/z",
      FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH + FIND_REPLACE_OPERATION_DATA_STRINCT_PATH));
  EXPECT_EQ(definition->navOrd(), "station:|slot:/z");
  EXPECT_EQ(definition->data(), "station:|slot:/a/bc/d");

  definition->getRelativizableDataItems().front()->setDataOrd("slot:/other");
  EXPECT_EQ(definition->data(), "slot:/other");
}

struct UpdateTest : testing::Test {
  UpdateTest() {
    definition->setHost("points");
    definition->setNavOrd("slot:/a");
    definition->addEventListener("dataDefinitionUpdated"_n, Listener(nullptr, [this](Event&) { ++updates; }));
  }
  ManualClock clock;
  Ref<FakeConnector> connector = make<FakeConnector>("points");
  Ref<SarvikDataDefinition> definition = make<SarvikDataDefinition>();
  int updates = 0;
};

TEST_F(UpdateTest, AsksTheServerOnceAndOffersTheRightKind) {
  definition->updateDataDefinition();
  EXPECT_TRUE(definition->updateInProgress());
  FakeConnector::take(connector->definitions)(Xml::parse(QString(
      "<data "
      "type='numeric'><name>Supply/Temp</name><data>local:|history:|slot:Temp</data><precision>1</precision>"
      "<trended>true</trended><preferredColor>#FF8000</preferredColor>"
      "<actions><a><name>set</name><parameterType>control:NumericOverride</parameterType></a>"
      "<a><name>both</name><parameterType>boolean</parameterType><parameterType>number</parameterType></a>"
      "</actions></data>")));
  EXPECT_EQ(updates, 1);
  EXPECT_FALSE(definition->updateInProgress());
  EXPECT_EQ(definition->baseName(), "Supply");
  EXPECT_EQ(definition->data(), "slot:/SarvikTree/data/Temp");
  EXPECT_EQ(definition->preferredColor(), 0xFF8000u);
  EXPECT_EQ(definition->precision(), QString());  // a plain point has none

  const auto replacement = definition->refreshDataDefintionType();
  EXPECT_EQ(replacement->classInfo().shortName(), "SarvikNumericDataDefinition");
  EXPECT_EQ(replacement->precision(), "1");
  EXPECT_EQ(replacement->navOrd() + ' ' + replacement->data(), "slot:/a slot:/SarvikTree/data/Temp");
  EXPECT_EQ(replacement->actualHost(), "points");
  EXPECT_EQ(definition->refreshDataDefintionType(), definition);

  const auto& action = *replacement->actions()->getItemAt(0).as<SarvikDataAction>();
  EXPECT_EQ(action.parameterType(), "numeric");
  EXPECT_TRUE(action.useDuration());
  EXPECT_EQ(replacement->actions()->getItemAt(1).as<SarvikDataAction>()->parameterType(), "boolean|numeric");

  definition->updateDataDefinition();  // nothing changed since
  EXPECT_EQ(updates, 2);
  EXPECT_TRUE(connector->definitions.empty());
}

TEST_F(UpdateTest, AnErrorTakesNothingAway) {
  definition->setName("Temp");
  definition->setUnit("kW");
  definition->updateDataDefinition();
  FakeConnector::take(connector->definitions)(
      Xml::parse(QString("<data type='numeric'><error/><units/></data>")));
  EXPECT_EQ(definition->name(), "Temp");
  EXPECT_EQ(definition->unit(), "kW");
  EXPECT_EQ(updates, 1);
}

TEST_F(UpdateTest, CopiesCarryTheirOwnActions) {
  auto original = read(
      "<data type='boolean'><name>Fan</name><trueText>On</trueText><falseText>Off</falseText>"
      "<actions><a><name>start</name></a></actions></data>");
  original->setHost("points");
  original->setNavOrd("slot:/a");
  original->setData("slot:/a/Fan");
  const auto copy = original->clone();
  original = nullptr;
  EXPECT_EQ(copy->getValue("1").toText(), "On");
  copy->actions()->getItemAt(0).as<SarvikDataAction>()->invoke({}, 5, "60");
  EXPECT_EQ(connector->invoked, QStringList("start(5,60)"));
  copy->actions()->getItemAt(0).as<SarvikDataAction>()->clone()->invoke();
  EXPECT_EQ(connector->invoked.size(), 1);
}

}  // namespace
}  // namespace sarvik
