/*
 * A small component class is registered with one feature for each rule under test, and the tests
 * then ask the service what would be stored and how an editor would describe the members. Storing
 * and describing follow separate rules: a member's display order has no effect on the order in
 * which it is stored. The last test looks at the descriptors alone, made from records and cloned.
 */
#include "registry/component_service.h"

#include <gtest/gtest.h>

#include "core/error.h"
#include "core/record.h"
#include "dashboard/metadata/script_help.h"
#include "toolkit/container.h"

namespace sarvik {
namespace {

enum class NeedleShape { Line, Arrow };
KV_ENUM(NeedleShape, "line", "arrow");

class Dial : public Container {
  KV_OBJECT(Dial)
  KV_MEMBER(double, maxValue, setMaxValue)
  KV_MEMBER(uint32_t, needleColor, setNeedleColor)
  KV_MEMBER(NeedleShape, shape, setShape)
  KV_MEMBER(bool, automatic, setAutomatic)
  KV_MEMBER(QString, script, setScript)
  KV_MEMBER(double, reading, setReading)
  KV_MEMBER(double, angle, setAngle)
};
// `maxValue` is stored only while `automatic` is off. `reading` is stored for its binding only,
// and `angle` not at all. The page "group::Dial" is tied to `font` by the enumeration of the same
// name.
KV_REGISTER(Dial, Container, "test")
    .element("test", "Dial")
    .feature(ShouldSerializeChildren{false})
    .feature(MxExcludeProperty{{"toolTip"}})
    .feature(describeMember("maxValue", storedUnless<Dial>(&Dial::automatic)))
    .feature(describeMember("shape", PropertyOrder{5}))
    .feature(describeMember("script", PropertyOrder{2}, fillScriptHelp().tip()))
    .feature(describeMember("font", PropertyType{"ExpandableGroupEditor"},
                            PropertyEnumeration{"group::Dial"}))
    .feature(PropertyPage{"group::Dial", {describeMember("scale.font", PropertyLabel{"Of the scale"})}})
    .member("reading")
    .bindingOnly()
    .member("angle")
    .transient();

TEST(ComponentService, StoresWhatTheRegistrationSays) {
  const auto dial = make<Dial>();
  const auto stored = [&] {
    QStringList names;
    // The result is null for an object that is no component, as the record below shows, so this
    // helper must only be given a component.
    for (const StoredMember& member : *ComponentService::getSerializableComponentProperties(*dial))
      names << (member.bindingOnly ? "@" : "") + member.name.text();
    return names;
  };
  // The dial's own members come in the order of their declaration, with `shape` before `script` in
  // spite of their display orders 5 and 2.
  EXPECT_EQ(stored().first(7).join(u' '), "name maxValue needleColor shape automatic script @reading");
  EXPECT_TRUE(stored().contains("label") && stored().contains("fontSize"));
  for (const char* name : {"angle", "toolTip", "id", "parent"}) EXPECT_FALSE(stored().contains(name)) << name;
  dial->setAutomatic(true);
  EXPECT_FALSE(stored().contains("maxValue"));
  EXPECT_FALSE(ComponentService::getSerializableComponentProperties(*make<Record>()));
  EXPECT_FALSE(ComponentService::shouldSerializeChildren(dial));
  EXPECT_TRUE(ComponentService::shouldSerializeChildren(make<Container>()));
}

TEST(ComponentService, DescribesMembersByTheirTypesUnlessToldMore) {
  ComponentService& service = ComponentService::instance();
  const PropertyDescriptors* lines = service.getComponentProperties("test::Dial");
  ASSERT_TRUE(lines);
  EXPECT_EQ(service.getComponentProperties("test.Dial"), lines);
  EXPECT_FALSE(service.getComponentProperties("test::Nothing"));
  QStringList told;
  for (size_t i = 0; i < 6; ++i) {
    const PropertyDescriptor& line = *lines->at(i);
    told << QStringLiteral("%1 %2 %3").arg(line.order()).arg(line.name(), line.type());
  }
  // A member without an order gets one more than the highest so far: `automatic` follows 5 with 6,
  // and `reading` gets 7 although `script` with its 2 stands between them.
  EXPECT_EQ(told.join(", "),
            "0 Max Value number, 1 Needle Color color, 5 Shape enum, 6 Automatic boolean, 2 Script string, "
            "7 Reading number");
  EXPECT_EQ(lines->at(2)->enumeration(), "line,arrow");
  EXPECT_EQ(lines->at(4)->help(), fillScriptHelp().builtIn);
  EXPECT_EQ(service.findPropertyDescriptor("test::Dial", "scale.font")->name(), "Of the scale");
}

TEST(PropertyDescriptor, IsMadeFromARecordAndClonedDeeply) {
  // `variable` must be present, but the null given below is enough.
  EXPECT_THROW(make<PropertyDescriptor>(*Record::of({{"name", "Size"}})), Error);
  const auto source = make<PropertyDescriptor>(
      *Record::of({{"variable", nullptr}, {"order", 2.9}, {"writeOnly", true}, {"icon", make<Record>()}}));
  EXPECT_EQ(source->order(), 2);
  // The record's `writeOnly` is not taken over, while its order 2.9 is cut to 2.
  EXPECT_FALSE(source->writeOnly());
  source->setGroupProperties(make<List>(std::vector<Value>{make<PropertyDescriptor>()}));
  const auto flag = make<PropertyFlag>("hidden", 1);
  source->safeAppendFlag(flag);

  const auto copy = source->clone();
  copy->safeUpdateFlag("hidden", 2);
  EXPECT_EQ(source->getFlagValue("hidden").toNumber(), 1);
  // The clone has its own flags and group descriptors, but shares the icon object.
  EXPECT_NE((*copy->groupProperties())[0].object(), (*source->groupProperties())[0].object());
  EXPECT_EQ(copy->icon().object(), source->icon().object());
  source->safeRemoveFlag(flag);
  EXPECT_FALSE(source->flags());
}

}  // namespace
}  // namespace sarvik
