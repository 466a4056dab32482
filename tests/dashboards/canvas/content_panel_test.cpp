/*
 * Shows a KvAbsoluteLayoutPanel inside a Canvas and checks where its children land, how far it
 * scrolls and what size it takes. Each test hands showPanel the panel's attributes and children as
 * markup, and lets a frame or some time pass where layout or scrolling needs it before reading
 * positions.
 */
#include "canvas/panels/kv_absolute_layout_panel.h"
#include "dashboards/dashboard_test.h"
#include "toolkit/controls/scrolling/scroll_bar.h"

namespace sarvik {
namespace {

class ContentPanel : public DashboardTest {
 protected:
  KvAbsoluteLayoutPanel& showPanel(const QString& attributes, const QString& children) {
    show(document(QStringLiteral(R"(<mx:Canvas width="100%" height="100%">
        <absoluteLayout:KvAbsoluteLayoutPanel id="panel" %1>%2</absoluteLayout:KvAbsoluteLayoutPanel></mx:Canvas>)")
                      .arg(attributes, children)));
    return find<KvAbsoluteLayoutPanel>("panel");
  }
};

TEST_F(ContentPanel, ArrangesByItsLayoutText) {
  auto& panel = showPanel(R"(width="100" height="110" clipContent="false")",
                          QStringLiteral(R"(<mx:Canvas width="40" height="30"/>)").repeated(5));
  // Two children of 40 and a gap of 8 fit into 100, so the fourth goes to column 40 + 8 = 48 and
  // row 30 + 6 = 36. In flowtile three rows (102 of 110) fill first, so it opens the next column.
  // The absolute case must follow leftflow: it moves nothing.
  const std::pair<const char*, QPointF> fourthChild[] = {{"htile", {48, 36}},    {"horizontal", {144, 0}},
                                                         {"flowtile", {48, 0}},  {"vertical", {0, 108}},
                                                         {"leftflow", {48, 36}}, {"absolute", {48, 36}}};
  for (const auto& [layout, place] : fourthChild) {
    panel.setArrangement(layout);
    frame();
    EXPECT_EQ(QPointF(panel.getChildAt(3)->x(), panel.getChildAt(3)->y()), place) << layout;
    EXPECT_EQ(read("panel.layout").toText(), layout);
  }
}

TEST_F(ContentPanel, BringsAChildIntoView) {
  const QString children =
      R"(<mx:Canvas x="500" width="100" height="9"/><mx:Canvas x="1000" width="450" height="9"/>
                              <mx:Canvas x="20" width="50" height="9"/>)";
  // The view is 400 wide. By default the child is centred, 550 - 200 = 350; right gives 600 - 400
  // = 200. The second child is wider than the view and shows from its left edge, the third is
  // already in view, and index 3 names no child.
  const std::pair<const char*, double> cases[] = {
      {R"(selectedIndex="0")", 350},
      {R"(selectedIndex="0" scrollHorizontalAlign="left")", 500},
      {R"(selectedIndex="0" scrollHorizontalAlign="right")", 200},
      {R"(selectedIndex="1")", 1000},
      {R"(selectedIndex="2" scrollHorizontalAlign="left")", 0},
      {R"(selectedIndex="2" scrollHorizontalAlign="left" scrollAlways="true")", 20},
      {R"(selectedIndex="3")", 0}};
  for (const auto& [attributes, position] : cases) {
    auto& panel = showPanel(QStringLiteral(R"(width="400" height="100" )") + attributes, children);
    if (position > 0) EXPECT_LT(panel.horizontalScrollPosition(), position) << "it takes a second";
    wait(700);
    EXPECT_EQ(panel.horizontalScrollPosition(), position) << attributes;
  }
}

TEST_F(ContentPanel, HidesScrollBarsThatGoOnWorking) {
  auto& panel = showPanel(R"(width="200" height="100" verticalScrollPolicy="on")",
                          R"(<mx:Canvas width="9" height="900"/>)");
  const QImage withBar = picture();
  panel.setHideScrollBars(true);
  const QImage bare = picture();
  for (int y = 0; y < 100; y += 7) EXPECT_EQ(bare.pixel(193, y), bare.pixel(50, 50));
  // Scrolling back by the same 30 lets the last picture equal the first.
  EXPECT_TRUE(panel.scrollBy({0, 30}) && panel.scrollBy({0, -30}));
  panel.setHideScrollBars(false);
  EXPECT_TRUE(picture() == withBar && withBar != bare);
}

TEST_F(ContentPanel, TakesTheSizeOfTheChildrenThatStandFree) {
  auto& panel = showPanel("", R"(<mx:Canvas id="a" x="-20" y="10" width="100" height="10"/>
      <mx:Canvas id="b" x="50" y="10" width="30" height="10"/><mx:Canvas id="c" left="300" y="40" width="5" height="10"/>)");
  panel.doAutoSize();
  frame();
  // Only a and b count for the width, -20 to 80, because c is held by left. Moving the contents by
  // 20 and -10 puts the topmost and leftmost at zero, so c ends at 30 + 10 = 40.
  EXPECT_EQ(panel.ownSize(), QSizeF(100, 40));
  EXPECT_EQ(QList<double>({find("a").x(), find("b").x(), find("c").x(), find("c").y()}),
            QList<double>({0, 70, 300, 30}));
}

}  // namespace
}  // namespace sarvik
