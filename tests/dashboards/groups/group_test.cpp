/*
 * Builds small dashboards from markup with one or a few groups in them and checks what shows from
 * outside: painted pixels, values read by path, reported errors and saved text. Many tests send
 * the dashboard through show(save()) and look again, because a state that holds while running can
 * still be lost, or made permanent by mistake, in the stored document. Work that the groups put
 * off needs a wait() before the check. Errors gather in the fixture until reportedOnce() takes
 * them.
 */
#include "dashboards/groups/group_test.h"

#include <QScopedValueRollback>

#include "core/xml.h"
#include "dashboard/documents/document_password.h"
#include "runtime/settings/settings.h"

#include "behaviours/maps/property_value.h"
#include "behaviours/maps/typed_maps.h"
#include "live/nodes/tree_node.h"

namespace sarvik {
namespace {

QString redBox(const QString& attributes) {
  return R"(<mx:Canvas backgroundColor="#FF0000" )" + attributes + "/>";
}

TEST_F(GroupTest, ScalesItsContentByMode) {
  // The view size is 100x50 in a group of 400x200, so a stretched axis grows by 4. An unstretched
  // axis is centred, as in (400 - 100) / 2 = 150 and (200 - 50) / 2 = 75, and gets the policy
  // "auto". "100%" differs: it stays unscaled at the top left with both policies off.
  const struct {
    const char* mode;
    QRectF box;
    const char* policies;
  } cases[] = {{"100%", {0, 0, 100, 50}, "off off"},
               {"none", {150, 75, 100, 50}, "auto auto"},
               {"fit", {0, 0, 400, 200}, "off off"},
               {"fitWidth", {0, 75, 400, 50}, "off auto"},
               {"fitHeight", {150, 0, 100, 200}, "auto off"}};
  for (const auto& [mode, box, policies] : cases) {
    showOnCanvas(markup::group(
        QStringLiteral(R"(id="g" width="400" height="200" viewSizeWidth="100" viewSizeHeight="50" )"
                       R"(contentScaleMode="%1")")
            .arg(mode),
        markup::panel(redBox(R"(id="box" width="100" height="50")"))));
    EXPECT_EQ(find("box").toStage().mapRect(QRectF(0, 0, 100, 50)), box) << mode;
    EXPECT_EQ(text("g.horizontalScrollPolicy") + ' ' + text("g.verticalScrollPolicy"), policies) << mode;
    // copy() makes a deep copy, so the comparison does not depend on what happens to the first
    // image when the saved dashboard is shown.
    const QImage before = picture().copy();
    show(save());
    EXPECT_EQ(picture(), before) << mode;
  }
}

TEST_F(GroupTest, KeepsAScrollPolicyThatItsModeDoesNotBring) {
  // The mode "none" alone brings "auto auto". The vertical "off" is set by hand and has to survive
  // the round trip, while the horizontal one still comes from the mode.
  showOnCanvas(markup::group(R"(id="g" contentScaleMode="none" verticalScrollPolicy="off")"));
  show(save());
  EXPECT_EQ(text("g.horizontalScrollPolicy") + ' ' + text("g.verticalScrollPolicy"), "auto off");
}

TEST_F(GroupTest, ShowsItsContentUnscaledWithoutAViewSize) {
  showOnCanvas(
      markup::group(R"(width="200" height="100" contentScaleMode="fitRatio")",
                    markup::panel(R"(<mx:Canvas width="20" height="20" backgroundColor="0xFF0000"/>)")));
  // The box is 20 wide, so x = 15 lies inside it and x = 25 outside. Red at 25 would mean that the
  // content was stretched although there is no view size to scale from.
  EXPECT_EQ(picture().pixelColor(15, 15), Qt::red);
  EXPECT_NE(picture().pixelColor(25, 15), Qt::red);
}

TEST_F(GroupTest, ReportsAnImpossibleViewSizeAndKeepsIt) {
  for (const QString width : {"-5", "Infinity", "0"}) {
    showOnCanvas(markup::group(
        R"(id="g" width="200" height="100" contentScaleMode="fit" viewSizeWidth=")" + width + '"',
        markup::panel(redBox(R"(width="20" height="20")"))));
    // A second change of size must not bring a second report, which is why the width changes
    // before the errors are counted.
    group("g").setWidth(300);
    EXPECT_EQ(picture().pixelColor(15, 15), Qt::red);
    EXPECT_TRUE(reportedOnce({group("g").describe(), "view width", width}));
    show(save());
    EXPECT_EQ(text("g.viewSizeWidth"), width);
    // reportedOnce() has emptied the list, but loading the saved dashboard meets the same bad
    // width again. Whatever that reports must not count for the next width.
    errors.clear();
  }
}

TEST_F(GroupTest, SavesNoReadablePasswordInRenderersAndSymbols) {
  // Three ways to hold a password: as an attribute, as a binding, and as a nested element. The
  // binding is no secret itself and has to stay readable.
  const QString holders = markup::group("", markup::panel(R"(
      <components:KVMLInclude username="ann" password="secret"/><components:KVMLInclude password="{a.text}"/>
      <components:KVMLInclude><components:password><mx:String>secret</mx:String></components:password>
      </components:KVMLInclude>)"));
  // Puts the same markup one level deeper, so that a renderer within stored widget markup is
  // searched as well.
  const QString nested = markup::group(markup::holding("kvItemRenderer", holders));
  const QString harmless = markup::group("label = 'as typed'");
  showOnCanvas(markup::group(R"(id="rows")" + markup::holding("kvItemRenderer", holders)) +
               markup::group(markup::holding("widgetKvml", nested)) +
               markup::group(R"(id="plain")" + markup::holding("kvItemRenderer", harmless)));
  EXPECT_FALSE(save().contains("secret")) << "without a key";

  // The key has to stay set until the end of the test, because the passwords are turned back into
  // plain text below. The rollback then restores the former key for the tests that follow.
  const QScopedValueRollback key(SarvikSettings::documentKey, QStringLiteral("a long random text"));
  const QString saved = save();
  EXPECT_FALSE(saved.contains("secret"));
  // Two secrets in the renderer of "rows" and two in the nested one make 4. A count of 6 would
  // mean that the bindings were protected too.
  EXPECT_EQ(saved.count("protected:"), 4);
  show(saved);
  // Markup without a password must come back letter by letter, with its odd spacing and quotes,
  // and not as rewritten XML.
  EXPECT_EQ(text("plain.kvItemRenderer"), document(harmless));
  QStringList passwords;
  const Ref<Xml> renderer = Xml::parse(text("rows.kvItemRenderer"));
  // The third password was stored as a nested element and is read here as an attribute, so saving
  // may change its form but not its value or place in the order.
  for (const Xml* include : renderer->descendants("KVMLInclude"))
    passwords += DocumentPassword(include->attribute("password")).plain();
  EXPECT_EQ(passwords, QStringList({"secret", "{a.text}", "secret"}));
}

TEST_F(GroupTest, StopsATextThatIsJoinedToItself) {
  // The text is bound to its own result on both sides of an "x". A result of length n thus leads
  // to one of 2n + 1, which gives 1, 3, 7, 15 and so on, until a limit on the length ends it.
  const QString itself = markup::property("itself", "string", R"(value="{joined.value}")");
  showOnCanvas(markup::group(
      R"(id="g")",
      markup::properties(markup::property("joined", "LogicGroup", R"(id="joined" logic="concat")") + itself +
                         markup::property("x", "string", R"(value="x")") + itself)));
  wait(1000);
  EXPECT_TRUE(reportedOnce({"\"g\"", "joined", "too long"}));
}

TEST_F(GroupTest, TakesItsSizeFromItsContent) {
  const QString content = markup::panel(redBox(R"(x="10" y="10" width="100" height="50")"));
  showOnCanvas(
      markup::group(R"(id="plain" width="400" height="200")", content) +
      markup::group(R"(id="fitted" width="400" height="200" contentScaleMode="fit" viewSizeWidth="NaN")",
                    content));
  EXPECT_TRUE(reportedOnce({"fitted", "view width", "NaN"}));
  // Without a view size of its own, the group answers with its actual width.
  EXPECT_EQ(text("plain.viewSizeWidth"), "400");
  group("plain").doAutoSize();
  group("fitted").doAutoSize();
  wait(100);
  // Sizing to the content depends on the mode. The plain group shrinks to the 100x50 of the box,
  // without counting its offset of 10. The scaled group keeps its 400x200 and takes 100x50 as its
  // view size, which also replaces the NaN.
  EXPECT_EQ(group("plain").ownSize(), QSizeF(100, 50));
  EXPECT_EQ(group("fitted").ownSize(), QSizeF(400, 200));
  EXPECT_EQ(text("fitted.viewSizeWidth") + 'x' + text("fitted.viewSizeHeight"), "100x50");

  Group& plain = group("plain");
  plain.setLimitActions(true);
  plain.move(100, 0);
  // A negative width reaches back from the left edge: from x = 100 a width of -50 ends at 50, so
  // the group lands at x = 50 with a width of 50.
  plain.setActualSize(-50, 20);
  EXPECT_EQ(QPointF(plain.x(), plain.width()), QPointF(50, 50));
}

TEST_F(GroupTest, MergesStoredPanelsAndStrayChildren) {
  // Stored are two content panels with a loose child between them. The first panel stays and takes
  // in the rest in document order, hence a, b, c.
  showOnCanvas(markup::group(R"(id="g")", markup::panel(redBox(R"(id="a")"), R"(id="first" name="content")") +
                                              redBox(R"(id="b")") +
                                              markup::panel(redBox(R"(id="c")"), R"(name="content")")));
  EXPECT_EQ(group("g").getChildren(), std::vector<Node*>{&find("first")});
  EXPECT_EQ(group("g").contentPanel()->getChildren(),
            (std::vector<Node*>{&find("a"), &find("b"), &find("c")}));

  // A panel that is added later is not merged into the present one but takes its place as the only
  // child.
  const auto later = make<KvAbsoluteLayoutPanel>();
  group("g").addChild(later);
  EXPECT_EQ(group("g").getChildren(), std::vector<Node*>{later});
}

TEST_F(GroupTest, StaysHiddenWhateverVisibleSays) {
  showOnCanvas(markup::group(R"(id="g" kvVisible="false")") + R"(<mx:Label id="l" text="{g.visible}"/>)");
  show(save());
  EXPECT_FALSE(group("g").visible());
  // The label is bound to "visible", so it shows that the stored value was still true while the
  // group was hidden.
  group("g").setKvVisible(true);
  EXPECT_EQ(text("l.text"), "true") << "saving must not make the hiding last";

  for (bool wanted : {false, true}) {
    group("g").setKvVisible(false);
    // While kvVisible is false, the wish is merely remembered. It takes effect once kvVisible is
    // true again.
    group("g").setVisible(wanted);
    EXPECT_FALSE(group("g").visible());
    // Saving has to happen while the group is hidden, since the question is whether the remembered
    // wish, and not the present hiding, gets into the document.
    const QString saved = save();
    group("g").setKvVisible(true);
    EXPECT_EQ(group("g").visible(), wanted);
    show(saved);
    group("g").setKvVisible(true);
    EXPECT_EQ(group("g").visible(), wanted) << "after saving";
  }
}

TEST_F(GroupTest, FollowsThePointer) {
  showOnCanvas(
      markup::group(R"(id="all" x="100" y="100" width="50" height="50" bindableMousePosition="all")") +
      markup::group(R"(id="in" x="100" y="100" width="50" height="50" bindableMousePosition="boundary")"));
  drag({20, 20}, {40, 300});
  // Both groups start at (100, 100), so the end of the drag at (40, 300) is (-60, 200) for "all".
  // "boundary" holds each number within 0 to 50, which gives (0, 50).
  EXPECT_EQ(text("all.bindableMouseX") + ',' + text("all.bindableMouseY"), "-60,200");
  EXPECT_EQ(text("in.bindableMouseX") + ',' + text("in.bindableMouseY"), "0,50");
  group("all").setBindableMousePosition("none");
  drag({20, 20}, {90, 90});
  // With "none" the last position stays as it was instead of being reset.
  EXPECT_EQ(text("all.bindableMouseX"), "-60");
  // -64000 is still accepted, while 64001 is ignored and not cut down to the limit; otherwise the
  // second call would have left 64000.
  for (double x : {-64000, 64001}) group("all").setBindableMouseX(x);
  EXPECT_EQ(text("all.bindableMouseX"), "-64000");
}

TEST_F(GroupTest, KnowsItsPlaceAmongItsSiblings) {
  showOnCanvas(redBox(R"(id="a")") + markup::group(R"(id="g")") +
               R"(<mx:Label id="l" text="{g.indexPosition}"/>)");
  EXPECT_EQ(text("l.text"), "1");
  find<Container>("a.parent").removeChild(&find("a"));
  // Removing an earlier sibling has to notify the binding at once, as there is no wait before this
  // check.
  EXPECT_EQ(text("l.text"), "0");
}

TEST_F(GroupTest, IsMaskedByAnother) {
  const QString box = markup::panel(redBox(R"(width="100%" height="100%")"));
  showOnCanvas(markup::group(R"(id="a" width="100" height="100" maskComp="{b}")", box) +
               markup::group(R"(id="b" width="40" height="40")", box) + markup::group(R"(id="c")"));
  // Masks refer to other components by id, so they must find each other again after loading.
  show(save());
  EXPECT_EQ(picture().pixelColor(20, 20), Qt::red);
  EXPECT_NE(picture().pixelColor(70, 70), Qt::red);
  EXPECT_EQ(group("b").maskTarget(), &group("a"));

  // A group that gets a mask stops being one itself. "a" therefore loses its mask along with the
  // bitmap caching, and its corner outside the 40x40 of "b" is painted again.
  group("b").setMaskComp(&group("c"));
  wait(100);
  EXPECT_FALSE(group("a").maskComp() || group("a").cacheAsBitmap() || group("b").maskTarget());
  EXPECT_EQ(picture().pixelColor(70, 70), Qt::red);
  show(save());
  EXPECT_EQ(group("b").maskComp(), &group("c"));
  EXPECT_FALSE(group("a").maskComp());
}

TEST_F(GroupTest, RefusesItsAncestorAsMask) {
  showOnCanvas(
      markup::group(R"(id="outer" width="100" height="100")",
                    markup::panel(markup::group(R"(id="inner" width="50" height="50" maskComp="{outer}")",
                                                markup::panel(redBox(R"(width="50" height="50")"))))));
  // The binding to the ancestor is reported and has no effect on the picture, yet it is saved as
  // written.
  EXPECT_TRUE(reportedOnce({"inner", "outer"}));
  EXPECT_EQ(picture().pixelColor(20, 20), Qt::red);
  EXPECT_TRUE(save().contains(R"(maskComp="{outer}")"));
}

TEST_F(GroupTest, PutsTheColoursOfItsTransformBeforeItsFilters) {
  showOnCanvas(markup::group(
      R"(id="g")", markup::member("sarvikFilters", R"(<filters:SarvikFilterCollection><filters:KvBlurFilter/>
                                   <filters:KvGlowFilter id="glow"/></filters:SarvikFilterCollection>)") +
                       markup::member("transformManager", R"(<uiHelpers:TransformManager hue="40"/>)")));
  // Two filters come from the collection and one from the transform. The colour filter comes first
  // although the transform stands after the collection in the markup.
  ASSERT_EQ(group("g").filters().size(), 3u);
  EXPECT_EQ(group("g").filters()[0].get(), group("g").transformProxy()->colorMatrixFilter());
  read("glow").object()->set("enabled", false);
  wait(100);
  EXPECT_EQ(group("g").filters().size(), 2u);
}

TEST_F(GroupTest, ClearsItselfOffTheStageUnlessItOnlyMoved) {
  showOnCanvas(markup::group(R"(id="g")") + R"(<mx:Label id="l" text="a"/>)");
  // The reference keeps the group alive while it has no parent.
  const Ref<Group> g = &group("g");
  const auto source = make<PropertyValue>(&find("l"), "text");
  g->addMap(source, *make<StringMap>());
  auto& panel = find<Container>("g.parent");
  panel.removeChild(g);
  // Cleaning is put off after a removal. Back within 60 ms, the group counts as moved and keeps
  // its parts, even 500 ms later; after 120 ms away it is cleaned, and the source of its map is
  // switched off.
  wait(60);
  panel.addChild(g);
  wait(500);
  EXPECT_FALSE(g->isClean());

  panel.removeChild(g);
  wait(120);
  EXPECT_TRUE(g->isClean());
  EXPECT_FALSE(g->sarvikDataBindings() || g->sarvikBehaviors() || source->enabled());
  stage().remove("g");
}

TEST_F(GroupTest, TurnsWhatItHoldsToAnotherComponent) {
  showOnCanvas(
      markup::group(R"(id="g" componentOrd="station:|slot:/a/ahu1//")",
                    markup::properties(
                        markup::property("in", "ComponentOrdEditor", R"(id="in" value="slot:/a/ahu1/fan")") +
                        markup::property("out", "ComponentOrdEditor", R"(id="out" value="slot:/a/ahu10")"))));
  EXPECT_EQ(text("g.componentOrd"), "slot:/a/ahu1");
  // An ord that is no slot path must not break the chain: "in" still has to be led from /a/ahu1 to
  // /b/ahu3 by the later calls.
  group("g").setComponentOrd("file:^x");
  group("g").setComponentOrd("slot:/a/ahu2");
  group("g").setComponentOrd("slot:/b/ahu3");
  wait(100);
  // "out" stays as it is because /a/ahu1 has to match whole path steps. A plain comparison of
  // beginnings would turn /a/ahu10 into /b/ahu30.
  EXPECT_EQ(text("in.value") + ' ' + text("out.value"), "slot:/b/ahu3/fan slot:/a/ahu10");

  EXPECT_TRUE(group("g").findAndReplace("/b", "/c", FIND_REPLACE_OPERATION_NODE_ORD));
  wait(100);
  EXPECT_EQ(text("g.componentOrd") + ' ' + text("in.value"), "slot:/c/ahu3 slot:/c/ahu3/fan");

  const auto node = make<SarvikTreeNode>();
  node->setNavOrd("station:|slot:/d");
  const auto dragged = make<DragSource>();
  dragged->addData(make<List>(std::vector<Value>{node}), "treeItems");
  // Dropping a tree node has the same effect as setting its ord, and the "station:|" in front
  // falls away here too.
  group("g").dispatchEvent(*make<DragEvent>("dragDrop"_n, nullptr, dragged));
  wait(100);
  EXPECT_EQ(text("in.value"), "slot:/d/fan");
}

TEST_F(GroupTest, MakesNoPartsThatNobodyAsksFor) {
  showOnCanvas(markup::group(R"(id="g")"));
  // Saving comes before the checks because it must not create the parts either.
  save();
  const Group& g = group("g");
  EXPECT_TRUE(g.lacksDynamicProperties() && g.lacksBehaviors() && g.lacksFilters() &&
              g.lacksTransformProxy());
  // The getters create the missing part on first use, even through a const reference, so the
  // checks for absence have to come before them.
  EXPECT_EQ(g.sarvikBehaviors()->target(), &g);
  EXPECT_EQ(g.transformProxy()->target(), &g);
}

TEST_F(GroupTest, LocksAndSelects) {
  const auto g = make<Group>();
  QStringList heard;
  for (Name type : {"updateQuilletModel"_n, "commonLockedChanged"_n, "groupLockedChanged"_n})
    g->addEventListener(type, {nullptr, [&](Event& event) { heard += event.type().text(); }});
  for (bool on : {true, true}) g->setCommonLocked(on);
  // Four calls bring three events: the second setCommonLocked(true) changes nothing, and
  // setMouseChildren(true) does not lift the lock, as groupLocked() confirms.
  for (bool on : {false, true}) g->setMouseChildren(on);
  EXPECT_EQ(heard.join(' '), "updateQuilletModel commonLockedChanged groupLockedChanged");
  EXPECT_TRUE(g->groupLocked());

  const auto click = make<Event>("click"_n);
  // The selection flips once per event object. The same click seen again, or a null event, leaves
  // it selected, while another click of the same type clears it. The order of the calls matters.
  EXPECT_TRUE(g->checkSelected(click) && g->checkSelected(click) && g->checkSelected(nullptr));
  EXPECT_FALSE(g->checkSelected(make<Event>("click"_n)));
}

}  // namespace
}  // namespace sarvik
