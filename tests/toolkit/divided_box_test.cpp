/*
 * Checks how divided boxes share their width among children and how dividers move, by call and by
 * touch. showRow() puts one box alone on the display, and widths() reads back what the layout gave
 * its children once a frame has run.
 */
#include "toolkit/controls/containers/divided_box.h"

#include "stage_test.h"

namespace sarvik {

class DividedBoxes : public StageTest {
 protected:
  using Touch = TouchPoint::State;

  // A row with 400 pixels for its children.
  DividedBox* showRow(const QList<double>& percents) {
    auto box = make<DividedBox>("horizontal");
    box->setWidth(400 + 10 * double(percents.size() - 1));
    box->setHeight(100);
    for (const double percent : percents) box->add(make<Container>())->setPercentWidth(percent);
    Application::instance().removeAllChildren();
    Application::instance().setClipContent(false);
    return show(box);
  }
  static QList<double> widths(const DividedBox& box) {
    QList<double> widths;
    for (const Component* child : inLayout(box)) widths += child->width();
    return widths;
  }
};

TEST_F(DividedBoxes, AlwaysFillTheirRoomAndKeepThePercentages) {
  // Percentages that fall short share the rest equally: 20 and 40 percent take 80 and 160, and the
  // 160 left adds 80 to each. Above 100 in sum they are scaled down, and without any the last
  // child takes everything.
  const std::pair<QList<double>, QList<double>> cases[] = {{{25, 75}, {100, 300}},
                                                           {{20, 40}, {160, 240}},
                                                           {{unset, unset}, {0, 400}},
                                                           {{100, 100, 200}, {100, 100, 200}}};
  for (const auto& [percents, expected] : cases) {
    DividedBox* box = showRow(percents);
    EXPECT_EQ(widths(*box), expected);
    EXPECT_EQ(box->numDividers(), percents.size() - 1);
    EXPECT_EQ(box->getDividerAt(0)->x(), expected[0] + 2);
    // An unset percentage is a NaN and not equal to itself, hence same().
    EXPECT_TRUE(same(inLayout(*box).back()->percentWidth(), percents.back()));
  }
}

TEST_F(DividedBoxes, ADividerPushesPastItsNeighbourUpToTheExplicitLimits) {
  DividedBox* box = showRow({100, 100, 200});
  inLayout(*box)[1]->setMinWidth(40);
  inLayout(*box)[2]->setMinWidth(50);
  box->moveDivider(0, 100);
  frame();
  // The first child gains 100: its neighbour gives 60, down to its minimum of 40, and the last
  // gives the other 40.
  EXPECT_EQ(widths(*box), (QList<double>{200, 40, 160}));
  box->moveDivider(0, 1000);
  // Three children have only the dividers 0 and 1, so index 2 moves nothing. The first child stops
  // at 400 - 40 - 50 = 310.
  box->moveDivider(2, -100);
  frame();
  EXPECT_EQ(widths(*box), (QList<double>{310, 40, 50}));
  inLayout(*box)[1]->setIncludeInLayout(false);
  EXPECT_EQ(box->numDividers(), 1);
}

TEST_F(DividedBoxes, AFingerBesideTheDividerDragsIt) {
  for (const bool isLive : {false, true}) {
    DividedBox* box = showRow({25, 75});
    box->setLiveDragging(isLive);
    QStringList events;
    note(box, events, {"dividerPress", "dividerDrag", "dividerRelease"});
    // The gap begins at 100, so this press lands 4 px outside it. Moving by 50 takes the divider
    // from 102 to 152, while the children follow before the release only when dragging is live.
    touch(Touch::Pressed, {96, 50});
    touch(Touch::Moved, {146, 50});
    frame();
    EXPECT_EQ(widths(*box).front(), isLive ? 150 : 100);
    EXPECT_EQ(box->activeDivider()->x(), 152);
    touch(Touch::Released, {146, 50});
    frame();
    EXPECT_EQ(widths(*box), (QList<double>{150, 250}));
    EXPECT_EQ(inLayout(*box).back()->percentWidth(), 500);
    EXPECT_EQ(events, (QStringList{"dividerPress", "dividerDrag", "dividerRelease"}));
    EXPECT_EQ(Cursors::shape(), std::nullopt);
  }
}

}  // namespace sarvik
