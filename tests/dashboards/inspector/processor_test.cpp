/*
 * Tests the way of a value from the property inspector into an object and back. commit validates
 * and writes, shown reads what an editor would start with, and most tests compare the two. Widgets
 * that exist only here differ in the data they accept, and NumbersBinder ties them to numeric
 * points, so that refusals and replacements can be foreseen. Tests of bound values need the
 * dashboard from showWidget first, as bindPoint looks up its wrapper there.
 */
#include "canvas/binders/logic_binder_base.h"
#include "canvas/editing/chart_replacement.h"
#include "canvas/wrapper/component_container.h"
#include "dashboards/dashboard_test.h"
#include "inspector/facade/property_inspector_manager.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/definitions/string_data_definition.h"
#include "live/values/value_series.h"
#include "runtime/objects/list_items.h"
#include "runtime/pictures/gradient_info.h"
#include "toolkit/vector/vector_paints.h"

namespace sarvik {
namespace {

// Lists the values of numeric points as the wrapper's providers.
class NumbersBinder : public LogicBinderBase {
 public:
  explicit NumbersBinder(ISarvikComponentContainer& wrapper)
      : LogicBinderBase(wrapper), wrapper_(dynamic_cast<SarvikComponentContainer&>(wrapper)) {}

  bool isAcceptableDataDefinition(const SarvikDataDefinition* definition, uint32_t) override {
    // The cast gives null, and so a refusal, for other kinds of definition as well as for no
    // definition at all.
    return dynamic_cast<const SarvikNumericDataDefinition*>(definition);
  }
  bool bindToData(SarvikValue& value) override {
    // A value may be bound again when its definition changes; the check keeps it from being listed
    // twice.
    if (wrapper_.sarvikDataProviders()->getItemIndex(&value) < 0)
      wrapper_.sarvikDataProviders()->addItem(&value);
    return true;
  }
  void unbindFromData(const Value& item) override {
    // The wrapper may have no list of providers at this time, in which case there is nothing to
    // take out.
    if (wrapper_.sarvikDataProviders()) wrapper_.sarvikDataProviders()->removeItem(item);
  }

 private:
  SarvikComponentContainer& wrapper_;
};

// Declares and registers a replaceable component under the prefix "views". The classes made with
// it share their binder and differ only in the accepted data and in whether they are deprecated.
#define REPLACEABLE_WIDGET(Class, dataType, isDeprecated)          \
  class Class : public Component {                                 \
    KV_OBJECT(Class)                                               \
  };                                                               \
  KV_REGISTER(Class, Component, "test")                            \
      .element("views", #Class)                                    \
      .feature(DataBinder{.makeBinder = binderOf<NumbersBinder>(), \
                          .acceptedDataType = DataType::dataType,  \
                          .replaceable = true,                     \
                          .deprecated = isDeprecated})
REPLACEABLE_WIDGET(TakesBoth, Both, false);
REPLACEABLE_WIDGET(TakesHistories, Historic, false);
REPLACEABLE_WIDGET(TakesReadings, RealTime, false);
REPLACEABLE_WIDGET(TakesBothNoLonger, Both, true);

class Processor : public DashboardTest {
 protected:
  static QString commit(Object& target, Name property, const Value& value) {
    // A null string means success; otherwise the string says why the value was refused.
    return PropertyInspectorManager::instance().validateAndCommitProperty(&target, property, value);
  }
  static Value shown(Object& target, Name property) {
    return PropertyInspectorManager::instance().processBeforeEdit(&target, property);
  }
  void showWidget(const QString& widget) {
    show(storedDashboard("<components:SarvikComponentContainer id=\"wrapper\"><views:" + widget +
                         " id=\"widget\"/></components:SarvikComponentContainer>"));
  }
  template <class Kind>
  Ref<Kind> bindPoint() {
    const auto value = make<Kind>();
    value->setDataDefinition(make<SarvikNumericDataDefinition>());
    auto& wrapper = find<SarvikComponentContainer>("wrapper");
    // The value has its numeric definition by now, which the binder needs in order to accept it.
    wrapper.addSarvikValueBinding(value);
    // Lets the adapter find the wrapper when only the value is given, as in a commit to the value
    // itself.
    PropertyInspectorAdapter::instance().registerSarvikComponentContainerForObject(wrapper, *value);
    return value;
  }
};

TEST_F(Processor, WhatIsCommittedReadsBack) {
  show(document(R"(<mx:Canvas id="box"/>)"));
  Component& box = find("box");
  box.setStyle("headerColors", make<List>(std::vector<Value>{1, 2}));
  // The number at the end of a KvValueList name counts from one: with 2, the list 1,2 becomes 1,7.
  // In fills_color_0 below, it counts from zero.
  const std::pair<Name, Value> cases[] = {{"label", "Pump"}, {"fontSize", 9},
                                          {"width", "50%"},  {"height", 30},
                                          {"anything", 1},   {"KvValueList_headerColors_2", 7}};
  for (const auto& [property, value] : cases) {
    EXPECT_TRUE(commit(box, property, value).isNull());
    EXPECT_EQ(shown(box, property).toText(), value.toText());
  }
  EXPECT_EQ(box.percentWidth(), 50);
  EXPECT_EQ(box.getStyle("headerColors").toText(), "1,7");
  // Committing null takes the style off the component instead of storing an empty value.
  commit(box, "anything", nullptr);
  EXPECT_FALSE(box.isOwnStyle("anything"));
  commit(box, "fills_color_0", 3);
  EXPECT_EQ(shown(box, "fills_color_0").object()->get("value").toNumber(), 3);
  // Neither entry is given a ratio here, yet the second of the two reads back with 1, the end of
  // the range.
  commit(box, "PelmetGauge_alertColors",
         make<List>(std::vector<Value>{make<GradientEntry>(1u), make<GradientEntry>(2u)}));
  EXPECT_EQ((*shown(box, "PelmetGauge_alertColors").as<List>())[1].as<GradientEntry>()->ratio(), 1);

  const auto value = make<SarvikValue>();
  value->setDataDefinition(make<SarvikNumericDataDefinition>());
  commit(*value, "nodeOrd", "slot:/Air handler");
  // The ord is stored with its space written as $20, while the editor is shown the plain space
  // again.
  EXPECT_EQ(value->dataDefinition()->navOrd(), "slot:/Air$20handler");
  EXPECT_EQ(shown(*value, "nodeOrd").toText(), "slot:/Air handler");

  const auto info = make<GradientInfo>();
  for (double ratio : {0.0, 128 / 255.0, 1.0}) info->addStop({.color = 9, .alpha = 0.5, .ratio = ratio});
  for (const Ref<GradientBase>& gradient :
       {Ref<GradientBase>(make<LinearGradient>()), Ref<GradientBase>(make<RadialGradientFill>())}) {
    commit(*gradient, "GradientInfo", info);
    EXPECT_TRUE(shown(*gradient, "GradientInfo").object()->equals(*info));
    // The two families keep different entries: the fills have GradientStop and the others do not,
    // though both take the same GradientInfo and give back an equal one.
    EXPECT_EQ(bool((*gradient->entries())[0].as<GradientStop>()),
              gradient->isA(GradientFillBase::staticClass()));
  }
}

TEST_F(Processor, TellsWhatCannotBeDone) {
  show(document(R"(<mx:Canvas id="box"/>)"));
  // Refusals come in two forms. A component answers with a text, for a read-only property as for a
  // fill that does not exist, while a value throws for a property it does not know. A null target
  // is no error at all.
  EXPECT_FALSE(commit(find("box"), "numChildren", 3).isNull());
  EXPECT_FALSE(commit(find("box"), "fills_color_5", 3).isNull());
  const auto value = make<SarvikValue>();
  EXPECT_THROW(commit(*value, "fontSize", 9), Error);
  EXPECT_THROW(shown(*value, "fontSize"), Error);
  EXPECT_TRUE(PropertyInspectorManager::instance().validateAndCommitProperty(nullptr, "x", 1).isNull());
}

TEST_F(Processor, ACommitEndsTheBindingAndItsMap) {
  open("file:!kvml/glance.kvml");
  Component& label = find("supply");
  const auto* wrapper = PropertyInspectorAdapter::instance().getSarvikComponentContainer(&label);
  ASSERT_EQ(wrapper->sarvikDataBindings()->length(), 1);
  commit(label, "text", "by hand");
  EXPECT_FALSE(KVMLBindingUtils::getBindingDescriptor(&label, "text"));
  // Both ends have to go: the binding on the label and its entry in the wrapper. If the entry
  // stayed, the wrapper would still list a binding that no longer exists.
  EXPECT_EQ(itemCount(wrapper->sarvikDataBindings()), 0);
}

TEST_F(Processor, RestacksWithinTheCanvas) {
  QString widgets;
  for (const char* id : {"a", "b", "c"})
    widgets +=
        QStringLiteral(
            R"(<components:SarvikComponentContainer id="%1"><mx:Label/></components:SarvikComponentContainer>)")
            .arg(id);
  show(storedDashboard(widgets));
  Component& moved = find("a");
  // The widget starts at index 0 of three. The third step asks it to go forward from the top,
  // where it has to stay at 2.
  const std::pair<Name, int> steps[] = {{"bringForwardTrigger", 1},
                                        {"bringToFrontTrigger", 2},
                                        {"bringForwardTrigger", 2},
                                        {"sendBackwardTrigger", 1},
                                        {"sendToBackTrigger", 0}};
  for (const auto& [command, index] : steps) {
    // The command runs although the value is false, and it reads back as false, so it can be given
    // again.
    commit(moved, command, false);
    EXPECT_EQ(static_cast<Container*>(moved.parent())->getChildIndex(&moved), index)
        << qPrintable(command.text());
    EXPECT_EQ(shown(moved, command).toText(), "false");
  }
}

TEST_F(Processor, AValueStaysWithItsWidgetWhenTheNewPointIsRefused) {
  showWidget("TakesReadings");
  const auto value = bindPoint<SarvikValue>();
  const auto accepted = make<SarvikNumericDataDefinition>();
  EXPECT_TRUE(commit(*value, "dataDefinition", accepted).isNull());
  // The binder takes numeric points only, so the string definition is refused. The value must then
  // keep both its earlier definition and its place among the providers.
  EXPECT_FALSE(commit(*value, "dataDefinition", make<SarvikStringDataDefinition>()).isNull());
  EXPECT_EQ(value->dataDefinition(), accepted);
  EXPECT_EQ(read("wrapper.sarvikDataProviders.0").object(), value);
  commit(*value, "deleteSarvikValue", true);
  EXPECT_EQ(itemCount(read("wrapper.sarvikDataProviders").object()), 0);
}

TEST_F(Processor, OffersReplacementsThatTakeTheSameData) {
  const auto offered = [&] {
    PropertyDescriptors lines;
    createAdditionalDescriptorsForReplacement(find("widget"), "Chart", lines);
    // The first line carries the choices as one text with commas; the filter leaves just the
    // classes declared above.
    return lines.at(0)->enumeration().split(u',').filter("Takes").join(u',');
  };
  showWidget("TakesHistories");
  // TakesReadings has no use for histories, and the deprecated widget is not offered to others.
  EXPECT_EQ(offered(), "TakesBoth,TakesHistories");
  showWidget("TakesBothNoLonger");
  // A deprecated widget is offered only where it is the current one. With no value bound, the
  // accepted type Both lets in the other three as well.
  EXPECT_EQ(offered(), "TakesBoth,TakesBothNoLonger,TakesHistories,TakesReadings");
  showWidget("TakesBoth");
  // From here on the data counts: a single live value is bound, so TakesHistories drops out
  // although the widget itself would take both.
  bindPoint<SarvikValue>();
  EXPECT_EQ(offered(), "TakesBoth,TakesReadings");
  EXPECT_EQ(shown(find("widget"), "replaceChart").toText(), "TakesBoth");
}

}  // namespace
}  // namespace sarvik
