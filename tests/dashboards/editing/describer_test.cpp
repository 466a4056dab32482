/*
 * Checks the descriptions that the property inspector builds for selected widgets, panels and
 * groups. A test describes a selection, then reads the result through lines(), pages() and line(),
 * or walks it with visit(), which turns the dotted variable of a line into the object and the
 * property that it edits. commitLast() uses the same walk to set off an editor. A description
 * refers to its targets, so it is dropped before the widgets are cleared.
 */
#include "dashboards/charts/binder_test.h"
#include "inspector/facade/property_inspector_manager.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "registry/component_service.h"

namespace sarvik {
namespace {

struct Describing : BinderTest {
  Ref<Object> description;
  // The description goes first, so that it keeps no widget alive while the base class tears down.
  void TearDown() override {
    description = nullptr;
    BinderTest::TearDown();
  }

  void describe(const Value& selection) {
    description = PropertyInspectorManager::instance().propertyDescriber()->createDescription(selection);
  }
  static Value listOf(std::vector<Value> objects) { return make<List>(std::move(objects)); }
  void describeWidget() { describe(listOf({&box()})); }
  // The describer takes a selection in two forms: a bare list, as in describeWidget(), or a record
  // that holds the list as "targets".
  void select(std::vector<Value> objects) { describe(Record::of({{"targets", listOf(std::move(objects))}})); }

  PropertyDescriptors lines() const {
    PropertyDescriptors found;
    for (const Value& line : itemsOf(memberOf(description, "propertyDescriptors"_n)))
      found.emplace_back(line.as<PropertyDescriptor>());
    return found;
  }
  QString pages() const {
    QStringList names;
    for (const auto& line : lines()) names += line->category();
    names.removeDuplicates();
    // The text is removed as one literal run, so the three pages vanish only when they follow one
    // another in this order. "Layout|Dynamic Properties" stays as it is.
    return names.join(u'|').remove("|Dynamic Properties|Behaviors|Filters");
  }
  // Gives null when no line has that variable, which is how tests check that a line is absent.
  Ref<PropertyDescriptor> line(const QString& variable) const {
    return ComponentService::instance().getPropertyDescriptor(lines(), variable);
  }
  static Ref<Object> follow(Ref<Object> object, const QStringList& steps) {
    for (const QString& step : steps)
      if (step != u"this") object = memberOf(object, Name(step));
    return object;
  }
  // Calls with each line that edits something, and the object that it edits.
  static void visit(const PropertyDescriptors& lines, const Ref<Object>& root,
                    const std::function<void(const PropertyDescriptor&, Object*, Name)>& call) {
    for (const auto& line : lines) {
      if (line->variable().isEmpty() || line->type() == u"null") continue;
      QStringList steps = line->variable().split(u'.');
      // The whole variable of a group names an object, and the variables of the lines inside are
      // relative to it. The walk therefore goes on from that object.
      if (line->type().endsWith("GroupEditor")) {
        visit(ComponentService::instance().linesInGroup(*line), follow(root, steps), call);
        continue;
      }
      // Taking the last step off leaves the path to the owner: "panel.frameless" follows "panel"
      // and calls with "frameless".
      const Name last(steps.takeLast());
      call(*line, follow(root, steps), last);
    }
  }
  Ref<Object> target() const { return itemAt(memberOf(description, "targets"_n), 0).object(); }
  void expectEveryLineHasItsObject() const {
    visit(lines(), target(), [](const PropertyDescriptor& line, Object* object, Name) {
      EXPECT_TRUE(object) << line.variable().toStdString();
    });
  }
  // Commits the last line of the given type in the order of the walk. The object is held by a
  // reference while the commit changes the widget.
  void commitLast(const QString& type) {
    std::pair<Ref<Object>, Name> last;
    visit(lines(), target(), [&](const PropertyDescriptor& line, Object* object, Name property) {
      if (line.type() == type) last = {object, property};
    });
    // A failed assertion leaves this method only; the calling test goes on.
    ASSERT_TRUE(last.first);
    PropertyInspectorAdapter::instance().validateAndCommitProperty(last.first, last.second, true);
    frame();
  }
};

TEST_F(Describing, EachKindOfWidgetHasItsPagesAndCanDeleteItsData) {
  // An asterisk in the pages stands for any text. The line chart gets a series for each of the two
  // histories, while the column charts hold both values in one.
  const struct {
    const char* element;
    bool takesHistories;
    const char* pages;
  } cases[] = {{"KvLineChart", true, "Panel|Component|Axis 1 *|Axis 2 *|Series (1)-*|Series (2)-*"},
               {"KvColumnChart", false, "Panel|Component|Axis 1 *|Axis 2 *|Series (1)-*"},
               {"KvColumnChart3D", false, "Panel|Component|Axis 1 *|Axis 2 *|Series (1)-*"},
               {"KvRadarChart", false, "Panel|Component|Axis 1 *|Axis 2 *|Series (1)-*"},
               {"KvPieChart", false, "Panel|Component|Series|Data Provider"},
               {"KvPieChart3D", false, "Panel|Component|Series|Data Provider"},
               {"KvMultipleBlackCircularGauge", false, "Panel|Component|Data Provider|Needles"},
               {"KvValueList", false, "Panel|Header|Component|Data Provider"},
               {"KvHistoryTable", true, "Panel|Component|Data Provider"},
               {"KvHistoryTable2", true, "Panel|Header|Component|Data Provider"}};
  for (const auto& [element, takesHistories, expected] : cases) {
    SCOPED_TRACE(element);
    showChart(element);
    for (const char* point : {"/Chillers/Chiller1/Power", "/Chillers/Chiller2/Power"})
      if (takesHistories)
        bind<SarvikValueSeries>(point);
      else
        bind<SarvikValue>(point);
    wait(1500);
    describeWidget();
    EXPECT_EQ(memberOf(description, "mainTarget"_n).get(), box().chart());
    // escape() turns the asterisk into "\*", which then becomes ".*"; the brackets of "Series (1)"
    // and the bars remain literal.
    const QString pattern = QRegularExpression::escape(expected).replace("\\*", ".*");
    EXPECT_TRUE(QRegularExpression('^' + pattern + '$').match(pages()).hasMatch()) << pages().toStdString();
    expectEveryLineHasItsObject();
    // Chiller2 was bound last, so deleting the last entry must lower the number of times its name
    // is saved.
    const qsizetype before = save().count("Chiller2");
    commitLast("deleteSeriesEditor");
    EXPECT_LT(save().count("Chiller2"), before);
    description = nullptr;
    EXPECT_EQ(clear(), QStringList());
  }
}

TEST_F(Describing, APieDescribesTwelveOfItsValues) {
  showChart("KvPieChart");
  // 101 to 115 makes 15 values. The converted text is a temporary that lives until the bind() call
  // has returned.
  for (int tenant = 101; tenant <= 115; ++tenant)
    bind<SarvikValue>(QString("/Meters/Tenant%1/Power").arg(tenant).toUtf8().constData());
  wait(1500);
  describeWidget();
  EXPECT_EQ(std::ranges::count(lines(), "Data Provider", [](const auto& each) { return each->category(); }),
            12);
  // The limit of 12 is for the described lines; there are still fills for all 15 slices.
  EXPECT_GE(itemCount(dynamic_cast<Component&>(*follow(target(), {"series"})).getStyle("fills"_n).object()),
            15);
}

TEST_F(Describing, EveryWidgetOfTheSamplesIsDescribed) {
  // Held in a std::function captured by reference, so that it can call itself. Containers inside a
  // wrapper are searched too.
  const std::function<void(Node&)> describeAll = [&](Node& node) {
    if (auto* wrapper = dynamic_cast<SarvikComponentContainer*>(&node); wrapper && wrapper->chart()) {
      SCOPED_TRACE(wrapper->chart()->classInfo().shortName().toStdString());
      describe(listOf({wrapper}));
      EXPECT_NE(textOf(description, "label"_n), "");
      expectEveryLineHasItsObject();
    }
    if (auto* container = dynamic_cast<Container*>(&node))
      for (int i = 0; i < container->numChildren(); ++i) describeAll(*container->getChildAt(i));
  };
  for (const QString name : {"tenant-power", "cost", "trends", "cooling-desk", "glance"}) {
    SCOPED_TRACE(name.toStdString());
    open("file:!kvml/" + name + ".kvml");
    describeAll(stage());
    // The description was reset after the previous dashboard, so this proves that the current one
    // had a widget to describe.
    EXPECT_TRUE(description);
    description = nullptr;
  }
}

TEST_F(Describing, SelectionsOfNoneOneAndSeveral) {
  // The id belongs to the inner component and not to its wrapper, so read("a") gives the
  // component. The chart "bare" has no wrapper at all.
  const auto placed = [](const QString& id, const QString& element) {
    return QString(
               R"(<components:SarvikComponentContainer><components:%2 id="%1"/></components:SarvikComponentContainer>)")
        .arg(id, element);
  };
  show(storedDashboard(placed("a", "KvMedia") + placed("b", "KvMedia") + placed("field", "KvTextInput") +
                       placed("grid", "KvTableDataGrid") + R"(<components:KvLineChart id="bare"/>)"));
  // Neither nothing nor a chart without a wrapper can be described; both give just an empty label.
  // An empty list and an object of an unknown kind have labels of their own, checked below.
  for (const Value& selection : {Value(nullptr), listOf({read("bare")})}) {
    describe(selection);
    EXPECT_EQ(description->keys(), std::vector<Name>{"label"_n});
    EXPECT_EQ(textOf(description, "label"_n), "");
  }
  describe(listOf({}));
  EXPECT_EQ(textOf(description, "label"_n), "Property Inspector");
  select({make<Record>()});
  EXPECT_EQ(textOf(description, "label"_n), "No Properties");

  select({read("field")});
  EXPECT_EQ(pages(), "Layout|Panel|Component");
  EXPECT_TRUE(line("sarvikComponentContainer.sarvikBehaviors")->enumeration().endsWith("tap,change,enter"));
  EXPECT_TRUE(line("sarvikComponentContainer.verticalScrollPolicy"));
  EXPECT_EQ(line("sarvikComponentContainer.label")->order(), 2);
  EXPECT_FALSE(line("panel.frameless"));

  select({read("grid")});
  EXPECT_TRUE(line("addColumn"));
  read("grid").object()->set("showHeaders"_n, false);
  // Selected again to get a new description, since the headers were switched off after the last
  // one was made.
  select({read("grid")});
  EXPECT_FALSE(line("addColumn"));

  select({read("a"), read("b")});
  EXPECT_EQ(pages(), "Layout|Panel|Component");
  // For several widgets of one kind the first of them is the target whose values are shown.
  EXPECT_EQ(follow(target(), {"chart"}).get(), read("a").object());
  select({read("a"), read("field")});
  // Different kinds share no component page. Behaviors and Filters are missing as well, so pages()
  // leaves the remaining name in.
  EXPECT_EQ(pages(), "Layout|Dynamic Properties");
}

TEST_F(Describing, APanelStandsForItsWidgetAndItsTabsDecideItsStyling) {
  const QString tab =
      R"(<components:SarvikComponentContainer><components:KvButton/></components:SarvikComponentContainer>)";
  for (const auto& [tabs, expected] : {std::pair(1, "2,4,5,6,7"), std::pair(2, "1,3,4,5,6,7")}) {
    show(document(
        R"(<dockable:DockablePanel id="dock" width="100%" height="100%"><dockable:DockableTabNavigator>)" +
        tab.repeated(tabs) + "</dockable:DockableTabNavigator></dockable:DockablePanel>"));
    describe(listOf({read("dock")}));
    // The label is that of the button inside, not of the docking panel that was selected.
    EXPECT_EQ(textOf(description, "label"_n), "Button");
    QStringList orders;
    // The first line is a group, so its own lines have to be asked for.
    for (const auto& each : ComponentService::instance().linesInGroup(*lines().at(0)))
      if (each->order() < 8) orders += QString::number(each->order());  // the others are the border skin's
    EXPECT_EQ(orders.join(u','), expected);
    description = nullptr;
  }
}

TEST_F(Describing, AGroupInSymbolModeKeepsOnlyWhatEveryContainerHas) {
  show(storedDashboard(R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel id="group"/>)"));
  select({read("group")});
  EXPECT_TRUE(line("symbolMode"));
  // Twenty commas separate 21 behaviors.
  EXPECT_EQ(line("sarvikBehaviors")->enumeration().count(u','), 20);
  read("group").object()->set("symbolMode"_n, true);
  // The mode decides which lines are made, so the group is described again after the change.
  select({read("group")});
  EXPECT_EQ(pages(), "Layout");
  EXPECT_EQ(lines().size(), 4u);
}

TEST_F(Describing, GroupsOfEqualFieldsShareTheirState) {
  PropertyInspectorAdapter& adapter = PropertyInspectorAdapter::instance();
  const auto group = make<PropertyDescriptor>();
  group->setName("Some group");
  // -1 means that no state is stored. The adapter is a shared instance, so this needs a name that
  // was not used before.
  EXPECT_EQ(adapter.getExpandableGroupState(*group), -1);
  adapter.setExpandableGroupState(*group, false);
  // A clone finds the state 0 that was set through the original, so the fields are compared and
  // not the object. Another category makes it an unknown group again.
  EXPECT_EQ(adapter.getExpandableGroupState(*group->clone()), 0);
  group->setCategory("Another page");
  EXPECT_EQ(adapter.getExpandableGroupState(*group), -1);
}

}  // namespace
}  // namespace sarvik
