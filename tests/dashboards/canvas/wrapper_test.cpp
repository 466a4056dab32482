#include "canvas/binders/logic_binder_base.h"
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/properties/dynamic_property.h"
#include "canvas/widgets/component_container_property_helper.h"
#include "canvas/widgets/select_type_dlg.h"
#include "canvas/widgets/widget_chooser_helper.h"
#include "canvas/wrapper/kv_progress_bar.h"
#include "charts/widgets/kv_line_charts.h"
#include "dashboard/contracts/ichart_widget.h"
#include "dashboard/contracts/iresizable_duct.h"
#include "dashboard/palette/widget_chooser.h"
#include "dashboards/dashboard_test.h"
#include "dashboards/stage/small_editor.h"
#include "environment/preferences/local_settings.h"
#include "live/definitions/boolean_data_definition.h"
#include "live/definitions/data_definition_nodes.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/nodes/tree_node.h"
#include "live/values/value_series.h"
#include "runtime/application_mode.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {
namespace {

// Takes any number of values, as the binders of charts do.
class ListBinder : public LogicBinderBase {
 public:
  using LogicBinderBase::addDeferredProperty;
  using LogicBinderBase::LogicBinderBase;
  bool isAcceptableDataDefinition(const SarvikDataDefinition*, uint32_t) override { return true; }
  // The value goes to the end of the container's list and is not checked for duplicates or kind.
  bool bindToData(SarvikValue& value) override {
    providers()->addItem(&value);
    return true;
  }
  void unbindFromData(const Value& item) override {
    // A text instead of a value stands for everything and empties the list.
    if (item.isText()) return providers()->removeAll();
    providers()->removeItem(item);
  }

 private:
  Ref<ObservableList> providers() {
    // The container must be an ISarvikComponentContainer; with another kind the cast gives null
    // and the call through it fails.
    return dynamic_cast<ISarvikComponentContainer*>(container())->sarvikDataProviders();
  }
};

// A legend with nothing but the data provider, which is what the wrapper has to fill in.
class PlainLegend : public Component, public ILegend {
  KV_OBJECT(PlainLegend)
  KV_MEMBER(WeakRef<Object>, dataProvider, setDataProvider)
};
KV_REGISTER(PlainLegend, Component, "test");

// A chart that accepts many values, supplies its own legend and notes each stretch. stretchedFrom
// gets one entry per adjustSnappingPoints call, so its length shows how many bursts were reported
// and its numbers show from which width.
class ManyValues : public Component, public ILegendSource, public IResizableDuct {
  KV_OBJECT(ManyValues)

 public:
  Ref<Component> createLegend() const override { return make<PlainLegend>(); }
  bool getDuctMode() const override { return true; }
  void adjustSnappingPoints(const Ref<ObservableList>&, const ResizeEvent& first) override {
    stretchedFrom += first.oldWidth();
  }
  QList<double> stretchedFrom;
};
// The registration ties the binder to the class, so a wrapper gets a ListBinder for this widget
// without the test creating one.
KV_REGISTER(ManyValues, Component, "test").feature(DataBinder{.makeBinder = binderOf<ListBinder>()});

class WidgetWrapper : public DashboardTest {
 protected:
  // The panel keeps the wrapper alive, so the returned reference is good until the wrapper is
  // removed or another document is shown. The wait lets it settle on the display first.
  SarvikComponentContainer& placeWidget() {
    show(storedDashboard(""));
    const auto wrapper = SarvikWidgetChooserHelper::createWidget(*make<ManyValues>());
    find<Container>("panel").addChild(wrapper);
    wait(200);
    return *wrapper;
  }
  // The name is also the last part of the address: FanSpeed becomes slot:/AHU1/FanSpeed, so it
  // must be a point that the host has under AHU1.
  Ref<SarvikDataDefinition> point(const QString& name) const {
    auto definition = make<SarvikNumericDataDefinition>();
    definition->setName(name);
    definition->setHost(host.address());
    definition->setNavOrd("slot:/AHU1");
    definition->setData("slot:/AHU1/" + name);
    return definition;
  }
  // Gives back the same value object that was bound, so a test can later watch it or remove it.
  Ref<SarvikValue> bind(SarvikComponentContainer& wrapper, const QString& name) const {
    auto value = make<SarvikValue>();
    value->setDataDefinition(point(name));
    EXPECT_TRUE(wrapper.addSarvikValueBinding(value));
    return value;
  }
  // The animation is looked for among the parts that lie above the content, not among the content
  // children.
  static bool isBusy(const Component& wrapper) {
    return std::ranges::any_of(wrapper.children().above,
                               [](Node* part) { return dynamic_cast<BaseLoadingAnimation*>(part); });
  }
};

TEST_F(WidgetWrapper, FindsItsWidgetAndPutsALegendUnderIt) {
  auto& wrapper = placeWidget();
  ASSERT_EQ(wrapper.getChildAt(1), wrapper.kvLegend());
  EXPECT_EQ(wrapper.kvLegend()->get("dataProvider").object(), wrapper.getChildAt(0));
  wrapper.setShowLegend(false);
  // Hidden is not enough: the legend must also give up its room in the layout.
  EXPECT_FALSE(wrapper.kvLegend()->visible() || wrapper.kvLegend()->includeInLayout());

  auto other = make<SarvikComponentContainer>();
  Node* plain = other->add(make<PlainLegend>());
  // Without a better candidate the legend counts as the chart, but it has no binder, so a value is
  // refused. The real widget added next takes over as chart and brings the binder.
  EXPECT_EQ(other->chart(), plain);
  EXPECT_FALSE(other->addSarvikValueBinding(make<SarvikValue>()));
  Node* widget = other->add(make<ManyValues>());
  EXPECT_TRUE(other->binder() && other->chart() == widget);
}

TEST_F(WidgetWrapper, IsBusyUntilTheLastFirstValueHasComeOrGone) {
  auto& wrapper = placeWidget();
  const auto first = bind(wrapper, "SupplyTemp"), second = bind(wrapper, "ReturnTemp");
  // Moves the clock without letting answers in, so the wrapper is still waiting for both values.
  clock.advance(6000);  // no answer comes meanwhile
  EXPECT_TRUE(isBusy(wrapper));
  EXPECT_TRUE(waitUntil([&] { return !isBusy(wrapper); }));
  EXPECT_TRUE(first->liveValue() && second->liveValue());

  const auto third = bind(wrapper, "MixedTemp"), fourth = bind(wrapper, "FanSpeed");
  clock.advance(6000);
  // Removing a value that never arrived must also end the waiting for it: with two pending, the
  // first removal leaves one and the wrapper busy, and the second leaves none.
  wrapper.removeDataSeries(third);
  EXPECT_TRUE(isBusy(wrapper));
  wrapper.removeDataSeries(fourth);
  EXPECT_FALSE(isBusy(wrapper));
}

TEST_F(WidgetWrapper, IsNoLongerBusyWhenAHistoryHasFailed) {
  auto& wrapper = placeWidget();
  const auto history = make<SarvikValueSeries>();
  history->setDateRange("yesterday");
  history->setInterval("oneHour");
  history->setDataDefinition(point("SupplyTemp"));
  // The definition has to be finished before the trouble starts, so that it is the history request
  // that fails and not the definition's update.
  ASSERT_TRUE(waitUntil([&] { return !history->dataDefinition()->updateInProgress(); }));
  host.setTrouble({.kind = host::Trouble::Kind::Status});
  wrapper.addSarvikValueBinding(history);
  history->reloadSeries();
  clock.advance(6000);
  ASSERT_TRUE(isBusy(wrapper));
  EXPECT_TRUE(waitUntil([&] { return !isBusy(wrapper); }));
  // The failure leaves an empty series, not a missing one.
  EXPECT_EQ(history->series()->length(), 0);
}

TEST_F(WidgetWrapper, PollsOnlyOnTheDisplay) {
  // A Ref is needed here, since the wrapper is taken out of the panel that otherwise holds it.
  const Ref<SarvikComponentContainer> wrapper = &placeWidget();
  const auto value = bind(*wrapper, "SupplyTemp");
  wait(1000);
  int cleanUps = 0;
  wrapper->chart()->addEventListener("CleanUp", Listener(nullptr, [&](Event&) { ++cleanUps; }));
  Container& panel = find<Container>("panel");
  // The two absences lie on either side of a delay of about 100 ms: after 80 the value is still
  // polled, after 120 it is switched off. Just the longer one counts as a clean-up, and coming
  // back switches polling on again.
  for (const double away : {80, 120}) {
    panel.removeChild(wrapper);
    wait(away);
    EXPECT_EQ(value->enabled(), away < 100);
    panel.addChild(wrapper);
    wait(120);
    EXPECT_TRUE(value->enabled());
  }
  EXPECT_EQ(cleanUps, 1);
  wrapper->clearAll();
  wait(200);
  EXPECT_TRUE(wrapper->isClean() && !value->enabled());
}

TEST_F(WidgetWrapper, LosesNothingToAReplacementThatFindsNoPlace) {
  show(storedDashboard(placedValue("a", {0, 0, 90, 30}, "/AHU1/SupplyTemp")));
  auto& wrapper = find<SarvikComponentContainer>("a.parent");
  // With false the new chart would go beside the old one; with true, as in the tab test, it takes
  // its place.
  EXPECT_FALSE(wrapper.replaceChart("test::ManyValues", false)) << "there is no place beside it";
  EXPECT_FALSE(wrapper.replaceChart("NoSuchWidget"));
  // The old widget must still be bound after both refusals, which a fresh value from the host
  // proves.
  host.setValue("/AHU1/SupplyTemp", "31.5");
  EXPECT_TRUE(waitUntil([&] { return read("a.text").toText() == "31.5 °C"; }));
  wrapper.clearAll();
  EXPECT_FALSE(wrapper.sarvikDataBindings());
}

TEST_F(WidgetWrapper, HandsItsDataToATabThatTakesItsPlace) {
  show(storedDashboard(""));
  auto& tabs = find<Container>("main.parent");
  const auto first = SarvikWidgetChooserHelper::createWidget(*make<ManyValues>());
  tabs.addChild(first);
  first->setLabel("Air");
  const auto value = bind(*first, "SupplyTemp");
  wait(500);
  // The third argument is appended to the old label, so Air becomes Air - Table. The very same
  // value object moves over and now has the new wrapper as parent.
  const Ref<Container> second = first->replaceChart("test::ManyValues", true, " - Table");
  wait(500);
  EXPECT_EQ(tabs.getChildren(), (std::vector<Node*>{&find("main"), second}));
  EXPECT_EQ(second->label(), "Air - Table");
  EXPECT_TRUE(value->enabled() && value->parent() == second.get());
}

TEST_F(WidgetWrapper, TakesDraggedPointsInTheEditorOnly) {
  auto& wrapper = placeWidget();
  const auto source = make<DragSource>();
  source->addData(
      make<List>(Arguments{Record::of({{"data", make<SarvikDataDefinitionNodes>(point("FanSpeed"))}})}),
      "items");
  // View comes first, while no dialog is open, so the drop in edit mode is the one that opens it.
  for (const char* mode : {"view", "edit"}) {
    ApplicationMode::name = mode;
    wrapper.dispatchEvent(*make<DragEvent>("dragDrop", &stage(), source));
    EXPECT_EQ(bool(PopUps::topmostModal()), isEditMode());
  }
  // The mode is a global, so it is put back before the dialog is closed. Closing it still binds
  // the dropped point.
  ApplicationMode::name = "view";
  PopUps::topmostModal()->dispatch("close");
  EXPECT_EQ(wrapper.sarvikDataProviders()->length(), 1);
}

// Adds a small editor that records binding requests, which the plain fixture has nobody to answer.
class EditedWrapper : public WidgetWrapper, public WithSmallEditor {};

TEST_F(EditedWrapper, AsksWhichColumnsOfADroppedTableAChartIsToShow) {
  show(storedDashboard(""));
  const auto wrapper = SarvikWidgetChooserHelper::createWidget(*make<KvLineChart>());
  find<Container>("panel").addChild(wrapper);
  wait(200);
  const auto table = make<DynamicProperty>();
  const auto line = make<PropertyDescriptor>();
  line->setType("TableDataEditor");
  const auto source = make<DragSource>();
  source->addData(table, "target");
  source->addData(line, "propertyDescriptor");
  for (const char* mode : {"edit", "view"}) {
    // The editor has its own mode besides the global one, and both have to agree. Both drops are
    // sent, but the one in edit mode alone may leave a request.
    ApplicationMode::name = editor->mode = mode;
    wrapper->dispatchEvent(*make<DragEvent>("dragDrop", &stage(), source));
  }
  ASSERT_EQ(editor->bindings.size(), 1);
  const BindingRequest asked = std::exchange(editor->bindings, {})[0];
  EXPECT_EQ(asked.dataType + ' ' + asked.state, "tabledata chartBindingState");
  EXPECT_TRUE(asked.wrapper.get() == wrapper.get() && asked.target.get() == table.get() &&
              asked.descriptor.get() == line.get());
}

TEST_F(WidgetWrapper, ShowsABarUntilAMappedValueHasComeWhenTheUserWantsIt) {
  SarvikLocalSettings::instance().setEnableDataPollingProgress(true);
  // Value requests stay unanswered, so the bar remains long enough to be measured.
  host.setTrouble({.kind = host::Trouble::Kind::Silent, .containing = "GetValue"});
  show(storedDashboard(placedValue("a", {0, 0, 200, 40}, "/AHU1/SupplyTemp")));
  // Searches anew on each call and returns null once the bar is gone, so no pointer to a removed
  // bar is kept.
  const auto bar = [&]() -> const KvProgressBar* {
    for (Node* part : find("a.parent").children().above)
      if (const auto* found = dynamic_cast<KvProgressBar*>(part)) return found;
    return nullptr;
  };
  waitUntil([&] { return bar() && bar()->getTrackSkin(); }, 6000);
  // Switched off again before the assertion, which would leave the test at once and let the
  // setting reach the next one.
  SarvikLocalSettings::instance().setEnableDataPollingProgress(false);
  ASSERT_TRUE(bar() && bar()->getTrackSkin());
  // In 200 by 40 the bar takes 160 by 6 and is centred: (200 - 160) / 2 = 20 and (40 - 6) / 2 =
  // 17.
  EXPECT_EQ(QRectF(bar()->x(), bar()->y(), bar()->width(), bar()->height()), QRectF(20, 17, 160, 6));
  EXPECT_EQ(bar()->getTrackSkin()->width(), 160);
  host.setTrouble({});
  EXPECT_TRUE(waitUntil([&] { return !bar(); }, 120'000));
}

TEST_F(WidgetWrapper, AsksWhatDroppedPointsAreToBecome) {
  auto& wrapper = placeWidget();
  wrapper.addDropDataChildren(
      make<List>(Arguments{make<SarvikDataDefinitionNodes>(point("FilterPressure"))}));
  auto* dialog = dynamic_cast<SelectTypeDlg*>(PopUps::topmostModal());
  ASSERT_TRUE(dialog);
  EXPECT_EQ(dialog->selectedType(), "realtime");
  // Nothing is bound while the question is open; the choice decides whether a single value or a
  // series is made.
  EXPECT_EQ(wrapper.sarvikDataProviders()->length(), 0);
  wait(500);
  tap(centerOf(*dialog->getChildByName("historicBtn")));
  tap(centerOf(*dialog->controlBar()->getChildByName("okButton")));
  EXPECT_FALSE(PopUps::topmostModal());
  const auto* series = wrapper.sarvikDataProviders()->getItemAt(0).as<SarvikValueSeries>();
  ASSERT_TRUE(series);
  EXPECT_TRUE(series->liveMode());
}

TEST_F(WidgetWrapper, MovesSnappingPointsOnceABurstOfResizesHasEnded) {
  auto& wrapper = placeWidget();
  wrapper.setWidth(50);
  // Settles the width of 50 before there are snapping points, so that it is the starting width of
  // the burst.
  frame();
  wrapper.setSnappingPoints(make<ObservableList>());
  // Each change starts the delay afresh, and 200 ms is too short for it to run out. It ends within
  // the further 120 ms, and the one call gets the first event of the burst, whose old width is 50
  // and not 70.
  for (const double width : {60, 70, 80}) {
    wrapper.setWidth(width);
    wait(200);
  }
  const auto& duct = dynamic_cast<ManyValues&>(*wrapper.chart());
  EXPECT_TRUE(duct.stretchedFrom.isEmpty());
  wait(120);
  EXPECT_EQ(duct.stretchedFrom, QList<double>{50});
}

TEST_F(WidgetWrapper, TurnsItsReferencesToAnotherComponent) {
  show(storedDashboard(placedValue("a", {0, 0, 90, 30}, "/Floors/Floor01/Room0101/Temperature")));
  host.setValue("/Floors/Floor02/Room0207/Temperature", "31.5");
  auto& wrapper = find<SarvikComponentContainer>("a.parent");
  // The first setting names the component that the widget already refers to; the second turns
  // references below it, so Room0101/Temperature becomes Room0207/Temperature. The station prefix
  // and the closing slash must not disturb the comparison.
  wrapper.setComponentOrd("station:|slot:/Floors/Floor01/Room0101/");
  wrapper.setComponentOrd("slot:/Floors/Floor02/Room0207");
  EXPECT_TRUE(waitUntil([&] { return read("a.text").toText() == "31.5 °C"; }));
}

TEST_F(WidgetWrapper, BindsOnePointToADefaultProperty) {
  const auto wrapper = make<SarvikComponentContainer>();
  const auto binder = make<LogicBinderBase>(*wrapper);
  const auto number = make<SarvikNumericDataDefinition>();
  const auto flag = make<SarvikBooleanDataDefinition>();
  binder->setDefaultStringProperty("text");
  binder->setDefaultBooleanProperty("selected");
  // A number fits neither the text nor the boolean default, so it is refused until the dynamic
  // property named default exists. A boolean is accepted singly but not as one of two.
  EXPECT_FALSE(binder->isAcceptableDataDefinition(number, 1) ||
               binder->addDefaultBinding(nullptr, number, ""));
  EXPECT_TRUE(binder->isAcceptableDataDefinition(flag, 1) && !binder->isAcceptableDataDefinition(flag, 2));

  wrapper->dynamicProperties()->addItem(make<DynamicProperty>("default", "number", "Number", 0));
  EXPECT_TRUE(binder->addDefaultBinding(nullptr, number, ""));
  const auto dropped = make<PropertyDescriptor>();
  // The number goes to the dynamic property, the boolean to its own default, and color, which has
  // none, falls back to the text property.
  for (const auto& [type, property] :
       {std::pair{"number", "default"}, {"boolean", "selected"}, {"color", "text"}}) {
    dropped->setType(type);
    EXPECT_EQ(binder->getDefaultPropertyName(dropped), property);
  }
}

TEST_F(WidgetWrapper, PutsOffCopiesUntilTheirDefinitionIsUpdated) {
  const auto wrapper = make<SarvikComponentContainer>();
  const auto binder = make<ListBinder>(*wrapper);
  const auto first = make<SarvikDataDefinition>(), second = make<SarvikDataDefinition>();
  const auto names = make<Record>();
  binder->addDeferredProperty(*first, *names, "series", *first, "name");
  binder->addDeferredProperty(*second, *names, "other", *second, "name");
  // This copy reads what the first one writes, so copies waiting for the same definition must run
  // in the order they were added, or legend would find no series yet.
  binder->addDeferredProperty(*first, *names, "legend", *names, "series");
  first->setName("Supply");
  first->dispatch("dataDefinitionUpdated");
  EXPECT_EQ(names->get("legend").toText(), "Supply");
  // The other definition has not reported an update, so its copy is still waiting.
  EXPECT_FALSE(names->hasMember("other"));
  second->dispatch("dataDefinitionUpdated");
  EXPECT_TRUE(names->hasMember("other"));
}

TEST_F(WidgetWrapper, CopiesWhatTheUserHasSetUpButNotThePlace) {
  show(storedDashboard(R"(
    <components:SarvikComponentContainer id="from" label="From" left="5" y="70" width="80" height="20" alpha="0.5">
      <components:dynamicProperties><datatypes:SarvikParentedCollection>
        <dynamicProperty:DynamicProperty name="limit" type="number" value="4"/>
      </datatypes:SarvikParentedCollection></components:dynamicProperties>
      <components:KvBoundLabel text="Hello" halign="left"/>
    </components:SarvikComponentContainer>
    <components:SarvikComponentContainer id="to" label="To" right="9" y="3" width="40" height="20">
      <components:KvBoundLabel id="copy"/>
    </components:SarvikComponentContainer>)"));
  auto &from = find<SarvikComponentContainer>("from"), &to = find<SarvikComponentContainer>("to");
  ComponentContainerPropertyHelper::copyComponentProperties(from, to);
  ComponentContainerPropertyHelper::copyComponentDynamicProperties(&from, &to);
  ComponentContainerPropertyHelper::copyConstraints(&from, &to);
  frame();
  // The content label keeps its id copy while taking text and alignment, and the target keeps its
  // own label.
  EXPECT_EQ(read("copy.text").toText() + read("copy.halign").toText() + to.label(), "HelloleftTo");
  EXPECT_EQ(to.alpha(), 0.5);
  EXPECT_EQ(to.id(), "to");
  // Just the constraint left="5" comes over; y, width and height stay the target's own, 3, 40 and
  // 20, not 70, 80 and 20.
  EXPECT_EQ(QRectF(to.x(), to.y(), to.width(), to.height()), QRectF(5, 3, 40, 20));
  EXPECT_EQ(read("to.dynamicProperties.0.value").toInt(), 4);
}

// A palette that answers requests by naming itself as the related object, which is how the asking
// code gets hold of it. The control it offers is given away once, so a test has to set a new one
// before each use.
class LinkingPalette : public Object, public IXMLWidgetChooser {
 public:
  Ref<Object> getWidgetById(const QString&) override { return make<Object>(); }
  Ref<Container> createWidgetControl(Object&) override { return std::exchange(control, nullptr); }
  void updateWidgetByIdWithNotification(const QString&, const Value&, Node*) override {}
  void updateLinksAfterDeletion(const QString&, int) override {}
  bool checkWidgetGroup(const QString&) override { return true; }
  WidgetLinksInfo getLinksForWidget(const QString&) override {
    WidgetLinksInfo links;
    auto link = make<Link>();
    link->setType("top");
    // The mirrored top link turns up as bottom among the icons, and the untouched link as left.
    links.addLink(link->getMirrowLink());
    links.addLink(make<Link>());
    return links;
  }
  void answer(Event& request) { request.setRelatedObject(this); }

  Ref<Container> control;
};

TEST_F(WidgetWrapper, OffersTheIconsOfItsPaletteWidget) {
  auto& wrapper = placeWidget();
  wrapper.setWidgetUid("fan");
  // With nobody answering the request on the stage there are no icons, even though the widget has
  // an id.
  EXPECT_TRUE(wrapper.getSmartIcons().empty());
  const auto palette = make<LinkingPalette>();
  wrapper.stage()->addEventListener(XMLWidgetChooserEvent::XMLWIDGETCHOOSER_REQUEST,
                                    {palette.get(), &LinkingPalette::answer});
  QStringList tags;
  for (const StateIconInfo* icon : wrapper.getSmartIcons()) tags += icon->tag;
  // The icons have an order of their own: left stands before bottom, although its link was added
  // later.
  EXPECT_EQ(tags.join(' '), "group left bottom");
}

TEST_F(WidgetWrapper, ChildrenOfTheUsersOwnMoveToTheWidgetThatReplacesTheirs) {
  show(storedDashboard(""));
  const auto palette = make<LinkingPalette>();
  Stage::instance().addEventListener(XMLWidgetChooserEvent::XMLWIDGETCHOOSER_REQUEST,
                                     {palette.get(), &LinkingPalette::answer});
  const auto groupWith = [](std::initializer_list<const char*> names) {
    const auto group = make<KvScalableAbsoluteLayoutPanel>();
    group->setWidgetUid("fan");
    group->addChild(make<KvAbsoluteLayoutPanel>());
    for (const char* name : names) group->repeaterContainer()->add(make<Button>())->setName(name);
    return group;
  };
  for (const bool paletteBringsThem : {true, false}) {
    // The palette's control shows what the widget holds when new. If it already brings children,
    // the old ones are not taken as the user's and nothing moves, not even b. If it is empty, a
    // and b move over and stand before c.
    palette->control = paletteBringsThem ? groupWith({"a"}) : groupWith({});
    const auto successor = groupWith({"c"});
    ComponentContainerPropertyHelper::checkCopyChildren(&stage(), *groupWith({"a", "b"}), *successor, {});
    QString order;
    for (const Node* child : successor->repeaterContainer()->getChildren()) order += child->name();
    EXPECT_EQ(order, paletteBringsThem ? "c" : "abc");
  }
}

TEST_F(WidgetWrapper, NamesAndDressesANewWidget) {
  const std::tuple<const char*, const char*, Name, const char*> cases[] = {
      {"KvTextIndicator", "Indicator - Text", "borderStyle", "solid"},
      {"KvAlphaNumericIndicator14", "Indicator - Alpha Numeric 1", "charHeight", "20"},
      {"KvBlackCircularGauge", "Gauge - Black", "trackMinimum", "50"},
      {"KvBlackVerticalGauge", "Gauge - Vertical", "onlyMinMaxLabels", "false"},
      {"PelmetGauge", "PelmetGauge", "alertValues", "50,70,100"}};
  for (const auto& [type, label, member, value] : cases) {
    const Ref<Object> made = ClassInfo::find(type)->create();
    auto& widget = dynamic_cast<Component&>(*made);
    const auto wrapper = SarvikWidgetChooserHelper::createWidget(widget);
    // Cuts off the last word of the label, so the comparison covers just the part that comes from
    // the widget's type. PelmetGauge has no friendlier name and keeps that of its class.
    EXPECT_EQ(wrapper->label().section(u' ', 0, -2), label);
    EXPECT_EQ(wrapper->percentWidth(), 100);
    // Some of the defaults are members and others are styles, so the style is asked when the
    // widget has no such member.
    EXPECT_EQ((widget.hasMember(member) ? widget.get(member) : widget.getStyle(member)).toText(), value)
        << type;
  }
}

}  // namespace
}  // namespace sarvik
