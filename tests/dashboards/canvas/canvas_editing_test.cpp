/*
 * Edits a stored dashboard through its canvas and checks that the components on view and the
 * canvas's own tree of nodes stay in agreement. Components are found by id, nodes are asked from
 * the canvas for a component, and operations such as grouping, reordering or replacing take one or
 * the other. The tests then compare order, places and selection on both sides. Around this lie
 * snapping, linking, docking, undoing and the constraints that a node keeps up to date. Some tests
 * change global state, the navigation manager or the start mode, and put it back before they end.
 */
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/model/quillet_model_impl.h"
#include "canvas/root/kv_absolute_layout_container_view.h"
#include "canvas/widgets/widget_chooser_helper.h"
#include "dashboard/editing/ioutline_view.h"
#include "dashboard/palette/link.h"
#include "dashboards/dashboard_test.h"
#include "docking/boxes/dockable_canvas.h"
#include "environment/navigation/ihierarchy_navigator_control.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "inspector/history/structure_history_items.h"
#include "runtime/application_mode.h"
#include "toolkit/controls/containers/canvas.h"

namespace sarvik {
namespace {

class CanvasEditing : public DashboardTest {
 protected:
  // The label repeats the id, which lets order() spell out a sequence of components as one word.
  static QString box(const char* id, const QString& attributes = {}, const QString& members = {}) {
    return QStringLiteral(R"(<components:SarvikComponentContainer id="%1" label="%1" %2>%3
        <components:KvBoundLabel text="%1"/></components:SarvikComponentContainer>)")
        .arg(id, attributes, members);
  }
  // The children live in an inner panel whose id is that of the group with "Content" added. Tests
  // that mean the inside of a group use that id.
  static QString groupOf(const char* id, const QString& attributes, const QString& content) {
    return QStringLiteral(R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel id="%1" label="%1" %2>
        <absoluteLayout:KvAbsoluteLayoutPanel id="%1Content">%3</absoluteLayout:KvAbsoluteLayoutPanel>
        </absoluteLayout:KvScalableAbsoluteLayoutPanel>)")
        .arg(id, attributes, content);
  }
  static QRectF placeOf(const Node& node) { return {node.x(), node.y(), node.width(), node.height()}; }

  KvAbsoluteLayoutContainerView& canvas() const { return find<KvAbsoluteLayoutContainerView>("canvas"); }
  // Asks anew on each call, so a node that was replaced by an edit is not kept by mistake.
  IQuilletModel* node(const char* id) const { return canvas().getModel(&find(id)); }

  // The labels of a container's children, which its nodes must agree with.
  QString order(const char* id = "panel") const {
    // Children that are no dashboard components, such as a plain mx:Label, have no node and are
    // skipped; otherwise the two texts could not agree. Every call thus also compares view and
    // nodes.
    QString shown, known;
    for (Node* child : find<Container>(id).getChildren())
      if (canvas().isSarvikComponent(child)) shown += static_cast<Container*>(child)->label();
    for (const auto& child : node(id)->childModels())
      known += static_cast<Container*>(child->uicomponent())->label();
    EXPECT_EQ(shown, known);
    return shown;
  }
};

TEST_F(CanvasEditing, ReordersComponentsWithTheirNodes) {
  show(storedDashboard(box("a") + "<mx:Label/>" + box("b") + box("c") + groupOf("g", "", box("d"))));
  // "a" is already the hindmost component and "g" the foremost, so neither call moves anything,
  // and neither may select.
  canvas().sendBackward(node("a"));
  canvas().bringForward(node("g"));
  EXPECT_FALSE(canvas().hasSelection());
  // One step forward has to pass the next component and not just the plain label between them, or
  // "a" would seem not to move.
  canvas().bringForward(node("a"));
  EXPECT_EQ(order(), "bacg");
  EXPECT_EQ(canvas().getSelectedComponet(), &find("a"));
  // From bacg, "g" goes to the back, giving gbac, and then "b" to the front, giving gacb.
  canvas().sendToBack(node("g"));
  canvas().bringToFront(node("b"));
  EXPECT_EQ(order(), "gacb");

  const auto outline = make<ISarvikOutlineView>();
  canvas().registerOutline(outline);
  EXPECT_EQ(outline->visualComponentsTree(), node("panel"));
  // Sends a request as the outline would, so the canvas is reached through its listeners and not
  // by a direct call.
  auto ask = [&](Name type, Ref<Object> handle) {
    outline->dispatchEvent(*make<OutlineViewEvent>(type, handle));
  };
  // Each item goes in at position 0 in turn: first "a" before "d", then "c" before "a". That is
  // why the list a, c ends up as "cad".
  ask("reparent", Record::of({{"newParent", node("gContent")},
                              {"position", 0},
                              {"items", make<List>(Arguments{node("a"), node("c"), node("g")})}}));
  EXPECT_EQ(order("gContent"), "cad") << "a group does not go into itself";
  ask("removeItem", node("b"));
  EXPECT_EQ(order(), "g");
  canvas().unregisterOutline();
  EXPECT_FALSE(outline->visualComponentsTree() || canvas().hasSelection());
}

TEST_F(CanvasEditing, GroupsAndUngroups) {
  // "a" spans -10 to 10 across and 5 to 25 down, "b" 30 to 40 and 40 to 50. Together they are 50
  // wide and 45 high.
  show(storedDashboard(box("a", R"(x="-10" y="5" width="20" height="20")") +
                       box("b", R"(x="30" y="40" width="10" height="10")")));
  // The nodes are given in reverse, yet the stacking order must remain the one on the canvas, as
  // the ungrouping below shows.
  const Ref<Container> group = canvas().group({node("b"), node("a")});
  frame();
  // The left edge would be -10 and is held at 0. Inside the group the members keep their
  // distances: "b" is 30 + 10 = 40 from the left and 40 - 5 = 35 from the top.
  EXPECT_EQ(placeOf(*group), QRectF(0, 5, 50, 45));
  EXPECT_EQ(placeOf(find("a")), QRectF(0, 0, 20, 20));
  EXPECT_EQ(placeOf(find("b")), QRectF(40, 35, 10, 10));
  EXPECT_EQ(group->get("contentScaleMode").toText(), "fitRatio");
  canvas().selectComponent(&find("b"), false);
  EXPECT_EQ(canvas().getSelectedComponet(), group) << "it is locked";

  group->move(100, 50);
  canvas().ungroup(group);
  EXPECT_EQ(order(), "ab");
  // The group's new place is added to that within it: 100 + 40 and 50 + 35.
  EXPECT_EQ(placeOf(find("b")), QRectF(140, 85, 10, 10));
}

TEST_F(CanvasEditing, UngroupingLeavesNoNodesOfBefore) {
  show(storedDashboard(groupOf("g", "", box("a") + "<mx:Label/>" + box("b")) + box("c")));
  // Selects a member first, so that ungrouping has a selection to clear that belongs to a node of
  // the old group.
  canvas().selectComponent(&find("a"), false);
  canvas().ungroup(&find("g"));
  EXPECT_FALSE(canvas().hasSelection());
  EXPECT_EQ(node("panel")->childModels().size(), 3u) << "the label has none";
  // The members come out in front of "c", although their group lay behind it.
  EXPECT_EQ(order(), "cab");
}

TEST_F(CanvasEditing, SelectsAndHighlightsWhatTheNavigatorNames) {
  show(storedDashboard(box("a") + groupOf("g", "", box("b")) +
                       R"(<components:KvViewStack id="stack" width="90" height="90">)" + box("first") +
                       box("second") + "</components:KvViewStack>"));
  // Answers nothing of its own; the canvas needs it only as the sender of events.
  class Navigator : public IHierarchyNavigatorControl {
    Ref<Object> absoluteLayoutContainer() const override { return {}; }
    void setAbsoluteLayoutContainer(Object*) override {}
    bool thereIsSelection() const override { return false; }
    void setThereIsSelection(bool) override {}
  };
  const auto navigator = make<Navigator>();
  canvas().registerHierarchyNavigatorControl(navigator);
  // The inner panel of a group cannot be selected, so naming it selects the group. "second" lies
  // on the closed page of the stack, which has to be opened for it.
  for (const auto& [named, selected] :
       {std::pair("a", "a"), {"gContent", "g"}, {"b", "b"}, {"second", "second"}}) {
    navigator->dispatchEvent(*make<HierarchyNavigatorControlEvent>(&find(named)));
    EXPECT_EQ(canvas().getSelectedComponet(), &find(selected)) << named;
  }
  EXPECT_EQ(read("stack.selectedIndex").toInt(), 1);

  canvas().highlightComponent(&find("a"), true, true);
  EXPECT_TRUE(node("a")->highlight() && node("a")->highlightWithEffect());
  EXPECT_EQ(node("a")->highlightedLabelText(), "a");
  // Highlighting another component takes the marks off the former one, and without the two flags
  // neither effect nor label is asked for.
  canvas().highlightComponent(&find("b"));
  EXPECT_FALSE(node("a")->highlight() || node("a")->proposedContainer());
  EXPECT_TRUE(node("b")->highlight() && node("b")->highlightedLabelText().isEmpty());
}

TEST_F(CanvasEditing, MeasuresAWidgetThatHasNoSizeYet) {
  show(storedDashboard(""));
  // The widget has no size, only its inner canvas has one, so the measure must come from the
  // content.
  const auto measured = [&](QSizeF content) {
    const auto widget = make<Canvas>();
    auto* inner = widget->add(make<Canvas>());
    inner->setWidth(content.width());
    inner->setHeight(content.height());
    const auto wrapper = SarvikWidgetChooserHelper::createWidget(*widget);
    const QSizeF size = canvas().measureWidget(*wrapper);
    EXPECT_EQ(widget->percentWidth(), 100);
    // Measuring leaves the wrapper on the canvas, so it is taken off again before the next one.
    canvas().removeChild(wrapper);
    return size;
  };
  EXPECT_EQ(measured({70, 40}), QSizeF(70, 40));
  // One side that is too small is enough to replace both: 5 by 40 becomes 50 by 50, not 50 by 40.
  EXPECT_EQ(measured({5, 40}), QSizeF(50, 50));
  // A container without a widget has nothing to measure and is refused with an Error.
  EXPECT_THROW(canvas().measureWidget(*make<SarvikComponentContainer>()), Error);
}

TEST_F(CanvasEditing, ATabTakesOthersInOnlyWhileDesigning) {
  class Designing : public INavigationManagerEditable {
    bool designEnabled() const override { return true; }
  };
  show(storedDashboard(box("a")));
  auto& main = find<SarvikComponentContainer>("main");
  const auto chart = SarvikWidgetChooserHelper::createWidget(*make<Canvas>());
  EXPECT_FALSE(main.allowDockIn(chart));
  // The manager is shared by the whole program. The usual one is kept and put back below, or later
  // tests would run in design mode.
  const Ref<INavigationManager> usual = NavigationManagerAdapter::navigationManager();
  NavigationManagerAdapter::setNavigationManager(make<Designing>());
  EXPECT_TRUE(main.allowDockIn(chart));
  // A canvas that docks others is not taken in itself.
  EXPECT_FALSE(main.allowDockIn(SarvikWidgetChooserHelper::createWidget(*make<DockableCanvas>())));
  EXPECT_FALSE(find<SarvikComponentContainer>("a").allowDockIn(chart)) << "it is no tab";
  NavigationManagerAdapter::setNavigationManager(usual);
  EXPECT_EQ(main.createDockCanvas(), &canvas());

  auto& tabs = find<Container>("main.parent");
  // Once the chart is a tab of its own, asking it for a canvas makes a new tab just before it, at
  // index 1, and opens that.
  tabs.addChild(chart);
  const Container* made = chart->createDockCanvas();
  // The lines below follow this pointer, so the test must stop here if there is none.
  ASSERT_TRUE(made);
  EXPECT_EQ(tabs.getChildren(), (std::vector<Node*>{&main, made->parent(), chart}));
  EXPECT_EQ(tabs.get("selectedIndex").toInt(), 1);
}

TEST_F(CanvasEditing, GroupingIsUndoneAndRedoneWithTheSameGroupAndLivingMembers) {
  show(storedDashboard(placedValue("a", {10, 20, 90, 20}, "/AHU1/SupplyTemp") +
                       box("b", R"(x="30" y="60" width="10" height="10")")));
  // The id "a" belongs to the value inside a container, hence the step to its parent. The nodes
  // are looked up at each call, since grouping and ungrouping change where the members hang.
  const auto members = [&] { return GroupingHistoryItem::Models{node("a.parent"), node("b")}; };
  const auto join = [&](const auto& models, bool, GroupingHistoryItem& entry) {
    // Hands the former group back to the canvas, so that a redo fills the same object. On the very
    // first time targetGroup would be the place for a new one.
    entry.targetGroup = canvas().getModel(canvas().group(models, entry.targetGroup));
    entry.items = members();
  };
  const auto part = [&](IQuilletModel& group, bool, GroupingHistoryItem& entry) {
    canvas().ungroup(group.uicomponent());
    // The entry must hold the present nodes, which the next undo or redo will work on.
    entry.items = members();
  };
  const Ref<Container> group = canvas().group(members());
  int reading = 70;
  const auto expectGrouped = [&](bool grouped) {
    // A fresh number for each check, so the text cannot be a remnant: it proves that the value
    // still listens to its point after being moved.
    host.setValue("/AHU1/SupplyTemp", QByteArray::number(++reading));
    wait(6000);  // past the sweep
    EXPECT_TRUE(read("a.text").toText().startsWith(QString::number(reading)));
    EXPECT_EQ(group->contains(&find("b")), grouped);
    EXPECT_EQ(node("panel")->childModels().size(), grouped ? 1u : 2u);
    // The group starts at (10, 20), so "b" at (30, 60) lies at (20, 40) within it.
    EXPECT_EQ(placeOf(find("b")), grouped ? QRectF(20, 40, 10, 10) : QRectF(30, 60, 10, 10));
    EXPECT_TRUE(find("b").stage());
  };
  const auto grouping = make<GroupHistoryItem>(members(), *canvas().getModel(group), join, part);
  // The second round catches entries that work once but keep nodes from before the first undo.
  for (int round = 0; round < 2; ++round) {
    grouping->undo();
    expectGrouped(false);
    grouping->redo();
    expectGrouped(true);
  }
  // Keeps the group's node alive after the group has been dissolved, as the entry for ungrouping
  // is built from it.
  const Ref<IQuilletModel> dissolved = grouping->targetGroup;
  canvas().ungroup(group);
  const auto ungrouping = make<UngroupHistoryItem>(members(), *dissolved, join, part);
  ungrouping->undo();
  expectGrouped(true);
  ungrouping->redo();
  expectGrouped(false);
}

TEST_F(CanvasEditing, HasNoNodesInAViewerThatWasStartedWithADashboard) {
  show(storedDashboard(box("a")));
  // Set after the dashboard is shown, so the component exists and the three calls have something
  // they could change. All three must do nothing.
  ApplicationMode::startedWithDashboard = true;
  canvas().selectComponent(&find("a"));
  canvas().highlightComponent(&find("a"));
  canvas().removeComponent(find("a"));
  ApplicationMode::startedWithDashboard = false;
  EXPECT_FALSE(canvas().hasSelection());
  EXPECT_EQ(find("a").parent(), &find("panel"));
}

// Its grid moves everything to (10, 10), and other components move that one to the right.
struct SnappingCanvas : KvAbsoluteLayoutContainerView {
  struct Surface : IAppEditor {
    // A missing grid result counts as (0, 0), so the shift to the right is visible with or without
    // the grid.
    static Snap aside(Snap grid) { return grid.value_or(QPointF()) + QPointF(1, 0); }
    Snap snapComponentsToGrid(IQuilletModel&, std::optional<QRectF>, QPointF, QPointF) override {
      return QPointF(10, 10);
    }
    Snap snapGlobalPointToGrid(IQuilletModel&, QPointF) override { return QPointF(10, 10); }
    Snap snapComponentsToOtherComponents(IQuilletModel&, QRectF, QPointF, QPointF, Snap grid) override {
      return aside(grid);
    }
    Snap snapPointToOtherComponents(IQuilletModel&, QPointF, int, Snap grid) override { return aside(grid); }
  };
  // The canvas asks here for the surface that does its snapping, which is how the fixed answers
  // get in.
  Ref<IAppEditor> makeSurface() const override { return make<Surface>(); }
};

TEST_F(CanvasEditing, SnapsToTheGridAndThenToOtherComponents) {
  show(storedDashboard(box("plain") + box("duct", "", R"(<components:snappingPoints><mx:ArrayCollection>
      <model:SnappingPoint x="4" y="1"/></mx:ArrayCollection></components:snappingPoints>)")));
  const QPointF free(7, 7);
  // The grid alone gives (10, 10), other components alone (0, 0) + (1, 0), and both (11, 10), so
  // the sum shows that the grid comes first. What is not held stays at (7, 7). "duct" has snapping
  // points of its own and passes over other components unless these points are ignored.
  const struct {
    const char* id;
    bool toGrid, toOthers, ignoresPoints, isHeld;
    QPointF expected;
  } cases[] = {{"plain", false, false, false, true, free},  {"plain", true, false, false, true, {10, 10}},
               {"plain", false, true, false, true, {1, 0}}, {"plain", true, true, false, true, {11, 10}},
               {"plain", false, true, false, false, free},  {"duct", true, true, false, true, {10, 10}},
               {"duct", true, true, true, true, {11, 10}}};
  for (const auto& each : cases) {
    SCOPED_TRACE(&each - cases);
    const auto editing = make<SnappingCanvas>();
    editing->setGridSettings(make<GridSettingsModel>());
    editing->gridSettings()->setSnappingToGrid(each.toGrid);
    editing->setSnappingToComponents(each.toOthers);
    editing->setIgnoreSnappingPoints(each.ignoresPoints);
    // Something that is not held has no rectangle, and for a point the same is said with -1.
    const auto rect = each.isHeld ? std::optional(QRectF(0, 0, 5, 5)) : std::nullopt;
    EXPECT_EQ(editing->snapComponents(*node(each.id), rect, {}, free), each.expected);
    EXPECT_EQ(editing->snapPoint(*node(each.id), free, each.isHeld ? 0 : -1), each.expected);
  }
}

TEST_F(CanvasEditing, ReplacesAndLinksWidgets) {
  const QString points =
      R"(<components:snappingPoints><mx:ArrayCollection><model:SnappingPoint x="40" y="10"/>
      <model:SnappingPoint x="0" y="4"/></mx:ArrayCollection></components:snappingPoints>)";
  show(storedDashboard(box("a", R"(x="100" y="100" width="40" height="20")", points) +
                       box("b", R"(left="7" y="9")") + box("c", R"(width="30" height="30")", points)));
  // A widget that is itself a canvas does not stay a tab when it is placed: it has to arrive as a
  // group.
  auto wrapper = SarvikWidgetChooserHelper::createWidget(*make<KvAbsoluteLayoutContainerView>());
  const Component* group = canvas().replace(*node("b"), *wrapper, false)->uicomponent();
  frame();
  EXPECT_TRUE(dynamic_cast<const KvScalableAbsoluteLayoutPanel*>(group));
  // The left constraint of "b" gives x, and its y is kept; the size is that of the new group.
  EXPECT_EQ(placeOf(*group), QRectF(7, 9, 400, 300));
  EXPECT_EQ(node("panel")->childModels()[1]->uicomponent(), group);

  // The canvas lets go of the duct in the next line, so this reference keeps it for the linking.
  const Ref<Component> duct = &find("c");
  canvas().removeComponent(*duct);
  auto link = make<Link>();
  // Each component has points 0 and 1, so index 2 names none and the link must be refused.
  link->setI1(2);
  EXPECT_FALSE(canvas().placeFromLink(*node("a"), *duct, *link));
  // "1st" is read as 1.
  link->fromXML(Xml::parse(QStringLiteral(R"(<link i1="0" i2="1st"/>)")));
  EXPECT_TRUE(canvas().placeFromLink(*node("a"), *duct, *link));
  // Point 0 of "a" lies at (100 + 40, 100 + 10). Point 1 of the duct must meet it, and being 4
  // below the duct's top it puts the duct at (140, 106).
  EXPECT_EQ(placeOf(*duct), QRectF(140, 106, 30, 30));
}

TEST_F(CanvasEditing, LetsAGroupLeaveAsACanvasOfItsOwn) {
  show(storedDashboard(groupOf(
      "g", R"(width="100" height="50" contentScaleMode="fit" viewSizeWidth="200" viewSizeHeight="100")",
      box("a"))));
  // The copy comes first, as moving takes the group off the canvas.
  for (const bool isCopy : {true, false}) {
    const Ref<Component> tab = isCopy ? canvas().cloneComponent(find("g"), &stage(), {})
                                      : canvas().moveComponent(find("g"), &stage(), {});
    const auto& own =
        dynamic_cast<KvAbsoluteLayoutContainerView&>(*dynamic_cast<SarvikComponentContainer&>(*tab).chart());
    // The new canvas takes the view size of the group, 200 by 100, and not the 100 by 50 that it
    // filled.
    EXPECT_EQ(QSizeF(own.contentWidth(), own.contentHeight()), QSizeF(200, 100));
    EXPECT_EQ(own.scaleMode(), "fit");
    EXPECT_EQ(own.rootPanel()->numChildren(), 1);
    // Only a move brings the original "a" along; a copy has another component in its place.
    EXPECT_EQ(own.contains(&find("a")), !isCopy);
    EXPECT_EQ(order(), isCopy ? "g" : "");
  }
}

TEST_F(CanvasEditing, KeepsConstraintsInStepWithWhatIsWrittenThroughANode) {
  auto parent = stage().add(make<Canvas>());
  parent->setScaleX(-2);
  parent->setWidth(200);
  auto box = make<Canvas>();
  box->setWidth(20);
  box->setStyle("right", 0);
  auto model = make<QuilletModelImpl>(box);
  // Two writes without a parent: the constraint cannot be worked out yet and stays 0, and the
  // later value, 30, is the one that must count.
  model->setX(99);
  model->setX(30);
  EXPECT_EQ(box->number("right"), 0) << "it has no parent yet";
  parent->addChild(box);
  // The scale of -2 halves the width inside the parent, 200 / 2 = 100, its sign playing no part.
  // The distance to the right is then 100 - 30 - 20 = 50.
  EXPECT_EQ(box->number("right"), 50);
  // Only a constraint that was set is kept up to date; no new one appears.
  EXPECT_TRUE(box->getStyle("left").isUndefined());

  box->setStyle("horizontalCenter", 0);
  model->setDragMode(true);
  model->setX(10);
  model->setWidth(21);
  // The middle of the box is 10 + 21 / 2 = 20.5 and that of the parent 50. The difference of -29.5
  // is expected as -30.
  EXPECT_EQ(box->number("horizontalCenter"), -30);
  // During a drag the node holds its own x, so moving the component does not change what the node
  // reports.
  box->move(70, 8);
  EXPECT_EQ(model->x(), 10);
  model->setDragMode(false);
  // Ending the drag writes the node's x back over the 70, while y, which the node never set, keeps
  // the 8.
  EXPECT_EQ(QPointF(box->x(), box->y()), QPointF(10, 8));
  stage().removeChild(parent);
}

}  // namespace
}  // namespace sarvik
