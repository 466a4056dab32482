/*
 * Builds rings out of bindings, styles, children, lists, events and whole stages, and checks that
 * each comes to an end and leaves its objects usable. Errors gather in the fixture's list; the
 * tests take them out with an exchange, so that the next count starts from nothing. The last test
 * is about adding and removing children from code.
 */
#include "core/list.h"
#include "dashboards/dashboard_test.h"
#include "environment/navigation/document_navigator_viewer.h"
#include "environment/notifications/notification_item.h"
#include "toolkit/controls/tabs/positioned_tab_bar.h"

namespace sarvik {
namespace {

class Rings : public DashboardTest {
 protected:
  void showOnCanvas(const QString& content) {
    show(document("<mx:Canvas id='root'>" + content + "</mx:Canvas>"));
  }
  QString takeErrors() { return std::exchange(errors, {}).join('\n'); }
};

TEST_F(Rings, OfBindingsComeToRest) {
  showOnCanvas("<mx:Label id='a' htmlText='{b.htmlText}'/><mx:Label id='b' htmlText='{a.htmlText}'/>");
  // The value runs to b and comes back to a, where it has to stop. The second write, to b, shows
  // that neither direction is stuck afterwards.
  find("a").set("htmlText"_n, "one");
  EXPECT_EQ(read("b.text").toText(), "one");
  find("b").set("htmlText"_n, "two");
  EXPECT_EQ(read("a.text").toText(), "two");
}

TEST_F(Rings, OfStylesAndChildrenAreRefusedBeforeAnythingChanges) {
  // Two rings in one document: a takes its style from its own child b, and b wants as its icon the
  // root that contains it.
  showOnCanvas("<mx:Canvas id='a' styleName='{b}'><mx:Button id='b' icon='{root}'/></mx:Canvas>");
  const QString told = takeErrors();
  EXPECT_TRUE(told.contains("styles from itself") && told.contains("inside itself")) << qPrintable(told);
  EXPECT_TRUE(read("a.styleName").isNone());
  EXPECT_TRUE(read("root.styleName").isNone());
  EXPECT_THROW(find("a").call("addChildAt"_n, {read("root"), 0}), Error);
  EXPECT_EQ(find("root").parent(), &stage());
}

TEST_F(Rings, AndLongChainsEndInOneErrorAndLeaveTheObjectsUsable) {
  QString chain = "<mx:Canvas id='c0'/>";
  for (int i = 1; i <= 8000; ++i)
    chain += QString("<mx:Canvas id='c%1' label='{c%2.label}'/>").arg(i).arg(i - 1);
  showOnCanvas(chain);
  find("c0").set("label"_n, "far");
  EXPECT_EQ(std::exchange(errors, {}).size(), 1);
  // The one error cuts the long chain somewhere, but the elements near its start have their value
  // by then. From c7900 to c8000 it is only 100 steps, which pass without trouble.
  EXPECT_EQ(read("c400.label").toText(), "far");
  find("c7900").set("label"_n, "near");
  EXPECT_EQ(read("c8000.label").toText(), "near");

  const auto outer = make<List>(), inner = make<List>();
  // Each list holds the other twice, so a walk without a proper end would not just go deep but
  // double its work at every level.
  for (int i = 0; i < 2; ++i) {
    outer->add(inner);
    inner->add(outer);
  }
  Value(outer).toText();
  EXPECT_EQ(std::exchange(errors, {}).size(), 1);
  // Takes the ring of references apart, as the two lists would otherwise keep each other alive.
  inner->set("length"_n, 0);

  const auto source = make<Object>();
  // With two listeners that dispatch the same event again, the calls would double at each level. A
  // single error has to end them all, not one error for each branch.
  for (int i = 0; i < 2; ++i)
    source->addEventListener("echo"_n, Listener(nullptr, [&](Event&) { source->dispatch("echo"_n); }));
  source->dispatch("echo"_n);
  EXPECT_EQ(std::exchange(errors, {}).size(), 1);
}

TEST_F(Rings, ThatBindingsWroteGoWithAStageThatIsDropped) {
  auto dropped = make<StageContainer>();
  dropped->setMxml(
      "<mx:Canvas xmlns:mx='http://www.orvalt.com/kvml/mx' id='root'><mx:Canvas data='{root}'/></mx:Canvas>");
  // The reference is weak, so the test itself does not keep the root alive. What could is the
  // child's data, which the binding has pointed back at the root.
  const WeakRef<Object> root = dropped->get("root"_n).object();
  ASSERT_TRUE(root);
  dropped = nullptr;
  frame();
  EXPECT_FALSE(root);
}

using Children = DashboardTest;

TEST_F(Children, MayBeAddedAndRemovedByAnybody) {
  const auto holder = make<Container>();
  holder->add(make<Text>())->setName("last");
  EXPECT_EQ(holder->call("removeChildAt"_n, {0}).object()->get("name"_n).toText(), "last");
  EXPECT_TRUE(make<SarvikDocumentNavigatorViewer>()->call("removeChild"_n, {nullptr}).isNone());
  EXPECT_THROW(make<PositionedTabBar>()->addChild(holder), Error);

  const auto notice = make<NotificationItem>();
  const WeakRef<Node> row = notice->getChildAt(0);
  notice->removeAllChildren();
  // The row has to outlive its removal, because the update that follows still runs on the notice
  // that has lost it.
  ASSERT_TRUE(row);
  notice->update();
}

}  // namespace
}  // namespace sarvik
