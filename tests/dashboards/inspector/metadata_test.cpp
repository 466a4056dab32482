/*
 * Tests metadata that comes from a document instead of from code. The helpers put entities,
 * property lines and their features together as markup; context shows that markup, saves it, shows
 * it again and hands out the resulting context. The tests register such contexts with the one
 * ComponentService and ask it what is saved, how lines are described, and which binder and menu a
 * class gets. The last test compares the service's lists with what the writer stores for the
 * registered classes.
 */
#include "canvas/wrapper/component_container.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboards/dashboard_test.h"
#include "registry/component_service.h"
#include "registry/icontext_menu_builder.h"
#include "registry/model/property_features.h"

namespace sarvik {
namespace {

// A class of which only a document will say anything.
class Undeclared : public Container {
  KV_OBJECT(Undeclared)
};
KV_REGISTER(Undeclared, Container, "test");

class Metadata : public DashboardTest {
 protected:
  // One property line; the features are markup too, and without any the line has only its name.
  static QString line(const QString& name, const QString& features = {}) {
    return QString(R"(<lqd:Property name="%1"><lqd:propertyFeatures><mx:Array>%2</mx:Array>
        </lqd:propertyFeatures></lqd:Property>)")
        .arg(name, features);
  }
  static QString variable(const QString& name, const QString& attributes = {}) {
    return QString(R"(<pf:PropertyVariable variable="%1" %2/>)").arg(name, attributes);
  }
  static QString entity(const QString& name, const QString& features, const QString& lines = {}) {
    // The class name is itself a feature and comes first, with the given features after it.
    return QString(R"(<kv:KvComponent><kv:entityFeatures><mx:Array><lqd:MxClass name="%1"/>%2</mx:Array>
        </kv:entityFeatures><kv:properties><mx:Array>%3</mx:Array></kv:properties></kv:KvComponent>)")
        .arg(name, features, lines);
  }
  // As it is after it was read, saved and read again.
  Ref<metadata::Context> context(const QString& entities) {
    show(document(R"(<mx:Canvas id="root"><mx:data><lqd:Context><lqd:types><mx:Array>)" + entities +
                  "</mx:Array></lqd:types></lqd:Context></mx:data></mx:Canvas>"));
    show(save());
    // The reference is taken before the data is cleared, so that the context lives on without its
    // document.
    const Ref<metadata::Context> made = &find<metadata::Context>("root.data");
    find<Container>("root").setData(nullptr);
    return made;
  }
  QString saved(const QString& name) const {
    return service.getSerializableComponentProperties(name).value().join(u' ');
  }

  ComponentService& service = ComponentService::instance();
};

TEST_F(Metadata, OfADocumentIsInheritedExcludedAndDescribed) {
  // Pump names its two bases in both spellings, with a dot and with a double colon. It excludes
  // Old, and its own Speed and the inherited Again stand for the same variable, speed.
  const auto first = context(
      entity("doc::Pump",
             R"(<cf:MxExtends classes="doc.Base,doc::Later"/><cf:MxExcludeProperty properties="Old"/>)",
             line("Speed", variable("speed") + R"(<pf:PropertyOrder order="5"/>)") + line("plain") +
                 line("Hours", variable("hours", R"(readOnly="true")")) +
                 line("Tint", variable("tintColor") + "<pf:Serializable/><pf:Inspectable/>")) +
      entity("doc::Base", {},
             line("Old", variable("old")) + line("Again", variable("speed")) +
                 line("Mode", variable("mode") + R"(<pf:PropertyType component="enum"/>
                     <pf:PropertyEnumeration enumeration="a,b"/><pf:PropertyFlags><pf:flags><mx:Array>
                     <pf:PropertyFlag name="includeInMenu" value="true"/></mx:Array></pf:flags></pf:PropertyFlags>)")));
  // This context has a second doc::Base, which must not disturb the one registered before it in
  // the same call.
  const auto second =
      context(entity("doc::Later", {}, line("late")) + entity("doc::Base", {}, line("other")));
  service.registerContexts({first, second});

  // Speed appears once although two lines name it. Hours is missing because it is read-only, and
  // Old because it is excluded; plain has no variable and is listed under its own name.
  EXPECT_EQ(saved("doc::Pump"), "speed plain @@nserializable@tintColor mode");
  QStringList told;
  // The class is asked for with a dot here, though its entity was declared with a double colon.
  // The record supplies a current value for speed only.
  const PropertyDescriptors& lines = *service.getComponentProperties("doc.Pump", Record::of({{"speed", 3}}));
  for (const auto& each : lines)
    told << QString("%1 %2 %3").arg(each->order()).arg(each->name(), each->type());
  // The order starts at the 5 given for Speed and counts on from there. The 3 in the record makes
  // both lines of speed a number, while Hours has no value and stays "default". No line is made
  // for plain, which names no variable.
  EXPECT_EQ(told.join(", "), "5 Speed number, 6 Hours default, 7 Tint color, 8 Again number, 9 Mode enum");
  EXPECT_TRUE(lines.back()->getFlagValue("includeInMenu").toBoolean());

  EXPECT_EQ(saved("doc::Base"), "old speed mode");
  // With true as the second argument the new entity takes the place of the registered one, so none
  // of the old lines remain.
  service.registerContext(*second, true);
  EXPECT_EQ(saved("doc::Base"), "other");
}

TEST_F(Metadata, OfADocumentGivesAClassItsBinderAndMenu) {
  const auto widget = make<Undeclared>();
  service.registerContext(
      *context(entity("test::Undeclared", R"(<cf:MxContainer/><cf:ShouldSerializeChildren value="false"/>
      <cf:DataBinder binderClass="PieChartBinder" acceptedDataType="realTime"/>
      <cf:MxContextMenu contextMenuBuilderClass="ChartMenuBuilder"/>)")),
      true);
  // The wrapper is made only after the registration, so the binder it gets comes from the
  // document. The widget is older than the metadata and is still covered by it.
  const auto wrapper = make<SarvikComponentContainer>();
  wrapper->addChild(widget);
  EXPECT_EQ(wrapper->binderDescriptor()->acceptedDataType, DataType::RealTime);
  EXPECT_EQ(dynamic_cast<Object&>(*wrapper->binder()).classInfo().shortName(), "PieChartBinder");
  EXPECT_TRUE(ComponentService::checkContainer(widget));
  EXPECT_FALSE(ComponentService::shouldSerializeChildren(widget));
  // The builder named in the document has to be the very one that the line chart uses.
  EXPECT_EQ(ComponentService::getContextMenuBuilder(widget),
            ComponentService::getContextMenuBuilder(ClassInfo::find("KvLineChart")->defaultInstance()));
}

TEST_F(Metadata, MakesAnEntityOfTheMembersOfAGroup) {
  const auto made = context(entity("doc::Fan", {}, line("x")) +
                            entity("doc::Size", {}, line("w", variable("w")) + line("x")));
  auto &fan = *metadata::firstOf<metadata::KvComponent>(made->types()),
       &size = *(*made->types())[1].as<metadata::KvComponent>();
  // The group borrows the lines of Size and is then attached to Fan, whose own x must not be
  // doubled by the x of the group: the result is "x w".
  const auto group = make<metadata::PropertyGroup>();
  group->setProperties(size.properties());
  group->declare(metadata::featureFrom<metadata::PropertyVariable>(PropertyVariable{"this"}));
  group->declare(metadata::featureFrom<metadata::PropertyType>(PropertyType{"ExpandableGroupEditor"}));
  fan.attachGate(group);
  service.registerContext(*made, true);
  EXPECT_EQ(saved("doc::Fan"), "x w");
  EXPECT_TRUE(service.findPropertyDescriptor("doc::Fan", "w"));
  // Attaching the group leaves the features of Fan alone; the single one is its class name.
  EXPECT_EQ(fan.getFeaturesByClass(&metadata::Feature::staticClass())->size(), 1u);
  EXPECT_EQ(fan.getFirst(&metadata::MxClass::staticClass())->component().toText(), "doc::Fan");
}

TEST_F(Metadata, OfEveryElementListsWhatTheWriterSaves) {
  for (const ClassInfo* type : ClassInfo::all()) {
    const auto* members = serializableMembers(*type);
    // Classes without a list of stored members are not compared.
    if (!members) continue;
    const QStringList listed = service.getSerializableComponentProperties(type->qualifiedName()).value();
    for (const StoredMember& member : *members)
      EXPECT_EQ(listed.contains(member.name.text()), !member.bindingOnly)
          << qPrintable(type->shortName() + u'.' + member.name.text());
  }
}

}  // namespace
}  // namespace sarvik
