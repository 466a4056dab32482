/*
 * Checks the effects that play when a view stack changes its page, and those that play when a
 * component is shown or hidden. Pages of plain colors make a picture tell which page is seen
 * where: a test turns to a page, waits for part or all of the effect and compares pixels or whole
 * pictures. Many steps interrupt an effect on purpose, by a second turn, a removed page or a
 * changed effect, and then ask for the same end as without it.
 */
#include "containers/kv_view_stack.h"
#include "dashboards/dashboard_test.h"
#include "toolkit/painting/painting.h"

namespace sarvik {
namespace {

class TransitionTest : public DashboardTest {
 protected:
  // The names come from the effect list itself, so a new transition is tested without a change
  // here. The first entry is left out.
  static QStringList transitions() { return KvViewStackEffects::effectString().split(',').mid(1); }
  KvViewStack& pages() { return find<KvViewStack>("pages"); }

  // Red, green and blue.
  void showColors(const QString& attributes) {
    show(document(R"(<mx:Canvas width="100%" height="100%"><components:KvViewStack id="pages" x="10" y="10"
        width="200" height="100" )" +
                  attributes + R"(><mx:Canvas backgroundColor="0xFF0000"/>
        <mx:Canvas backgroundColor="0x00FF00"/><mx:Canvas backgroundColor="0x0000FF"/>
        </components:KvViewStack><mx:Label id="out" y="200"/></mx:Canvas>)"));
  }

  // Covers the stack, which is 200 by 100 at (10, 10), and a margin of 10 around it where nothing
  // may be painted.
  QImage shown() { return picture().copy(0, 0, 220, 120); }

  // A short wait leaves the transition in mid-course; 600 milliseconds are enough for it to end.
  void turnTo(int page, double milliseconds) {
    pages().setSelectedIndex(page);
    wait(milliseconds);
  }

  // A negative way moves the finger to the left, which leads to the next page. The finger goes in
  // quarters: -200 gives -50, -100, -150 and -200.
  void swipe(double way) {
    const QPointF middle = centerOf(pages());
    touch(TouchPoint::State::Pressed, middle);
    for (int step = 1; step <= 4; ++step)
      touch(TouchPoint::State::Moved, middle + QPointF(way * step / 4, 0));
    touch(TouchPoint::State::Released, middle + QPointF(way, 0));
  }
};

TEST_F(TransitionTest, EachStaysInsideItsStackAndEndsOnTheRealPageHoweverItEnds) {
  // Without an effect the pages change at once, which gives the pictures that the transitions must
  // end on.
  showColors({});
  const QImage red = shown();
  turnTo(1, 50);
  const QImage green = shown();
  turnTo(2, 50);
  const QImage blue = shown();

  for (const QString& name : transitions()) {
    SCOPED_TRACE(name.toStdString());
    showColors(QString(R"(effectName="%1" effectEasing="Linear.easeIn")").arg(name));
    turnTo(1, 230);
    const QImage underWay = shown();
    EXPECT_EQ(underWay.copy(0, 0, 220, 10), red.copy(0, 0, 220, 10));
    EXPECT_EQ(underWay.copy(0, 0, 10, 120), red.copy(0, 0, 10, 120));
    EXPECT_TRUE(underWay != red && underWay != green);
    // Begins while the first change is still running, so the stack has to drop that one and end on
    // the blue page.
    turnTo(2, 600);
    EXPECT_EQ(shown(), blue) << "a second change";
    EXPECT_TRUE(pages().selectedChild()->visible());

    // This easing runs past both ends of its range. Painting at several moments makes the
    // transition draw with such values too.
    pages().setEffectEasing("Elastic.easeInOut");
    turnTo(0, 0);
    for (int step = 0; step < 6; ++step) {
      wait(60);
      shown();
    }
    // The red page goes while it is coming in. Green then has index 0 and blue index 1, which is
    // why page 1 is blue below.
    pages().removeChildAt(0);
    wait(600);
    EXPECT_EQ(shown(), green) << "the page that was coming is removed";

    turnTo(1, 100);
    pages().setEffectName("none");
    EXPECT_EQ(shown(), blue) << "the transition is taken away";
    pages().setEffectName(name);
    turnTo(0, 100);  // and the document goes in mid-course
  }
}

TEST_F(TransitionTest, SlidesAndListsGoTheWayTheyAreTold) {
  // The points lie close inside the edges of the stack, which runs from 10 to 210 across and from
  // 10 to 110 down. Halfway through, the new page has reached one of them and the old page still
  // covers the opposite one.
  const QPoint left(20, 60), right(200, 60), top(110, 15), bottom(110, 105);
  const std::tuple<const char*, int, QPoint, QPoint> cases[] = {
      // to which page from the middle one; where the new page is seen first, where the old one last
      {R"(effectName="Slide")", 2, top, bottom},
      {R"(effectName="Slide" slideEffectDirection="right")", 2, left, right},
      {R"(slideEffectDirection="horizontal" effectName="Slide")", 2, right, left},
      {R"(effectName="Slide" slideEffectDirection="horizontal")", 0, left, right},
      {R"(effectName="Slide" slideEffectDirection="vertical")", 0, bottom, top},
      {R"(effectName="List")", 0, left, right},
      {R"(effectName="List" listEffectDirection="vertical")", 2, bottom, top},
      {R"(effectName="Grid")", 2, right, left},
      {R"(effectName="Grid" effectNumColumn="0")", 2, bottom, top}};
  for (const auto& [attributes, page, first, last] : cases) {
    showColors(QString(R"(defaultIndex="1" %1)").arg(attributes));
    turnTo(page, 200);
    EXPECT_EQ(shown().pixelColor(first), page == 0 ? Qt::red : Qt::blue) << attributes;
    EXPECT_EQ(shown().pixelColor(last), Qt::green) << attributes;
  }
}

TEST_F(TransitionTest, APageThatIsBuiltOnTheWayComesWithItsContent) {
  show(document(R"(<components:KvViewStack id="pages" width="220" height="120" effectName="Fade"><mx:Canvas/>
      <mx:Canvas backgroundColor="0xFFFFFF"><components:KvBoundLabel text="█" fontSize="200" color="0"
      width="220" height="120"/></mx:Canvas></components:KvViewStack>)"));
  turnTo(1, 250);
  // The glyph fills the label with black on a white page. If the page came without its content,
  // the middle would stay white, about 255, instead of an intermediate grey.
  EXPECT_NEAR(qGray(shown().pixel(110, 60)), 90, 60);
  wait(400);
  EXPECT_EQ(shown().pixelColor(110, 60), Qt::black);
}

TEST_F(TransitionTest, APageThatHasLeftCostsNoPainting) {
  show(document(R"(<components:KvViewStack id="pages" width="220" height="120" effectName="Fade">
      <mx:Canvas><mx:Label id="gone" text="Here"/></mx:Canvas><mx:Canvas/></components:KvViewStack>)"));
  picture();
  turnTo(1, 600);
  QImage surface = picture().copy();
  // Moving and retyping a label on the page that has left must give no area to repaint, so paint()
  // returns an empty region.
  find("gone").setX(40);
  find("gone").set("text"_n, "There");
  Passes::instance().run();
  EXPECT_TRUE(Painting::instance().paint(surface).isEmpty());
}

TEST_F(TransitionTest, AStackThatNobodySeesTurnsAtOnce) {
  showColors(R"(effectName="Fade")");
  pages().setVisible(false);
  // After 50 milliseconds a fade would still mix red and green; a hidden stack must already show
  // pure green.
  turnTo(1, 50);
  pages().setVisible(true);
  EXPECT_EQ(shown().pixel(100, 50), 0xFF00FF00u);
}

TEST_F(TransitionTest, InTheLobbyASwipeTurnsThePageAndSoDoesTimeAlsoAfterSaving) {
  open("file:!kvml/lobby.kvml");
  for (const char* state : {"as stored", "saved"}) {
    SCOPED_TRACE(state);
    for (const QString& name : transitions()) {
      pages().setEffectName(name);
      pages().setAutocyclingDelay(8);  // a whole period from now
      // Counts round the three pages, so a swipe from the last one leads to the first.
      const int next = (pages().selectedIndex() + 1) % 3;
      swipe(-200);
      wait(300);
      EXPECT_EQ(pages().selectedIndex(), next) << name.toStdString();
      EXPECT_TRUE(pages().transitionEffect()->isPlaying()) << name.toStdString();
      wait(600);
    }
    const int before = pages().selectedIndex();
    wait(8000);
    EXPECT_EQ(pages().selectedIndex(), (before + 1) % 3);
    swipe(200);
    wait(200);
    swipe(200);
    wait(200);
    // One turn forward by time and two swipes back make one step back, which among three pages is
    // the same as two forward.
    EXPECT_EQ(pages().selectedIndex(), (before + 2) % 3) << "the second swipe came in mid-course";
    EXPECT_TRUE(waitUntil([&] { return read("energy.text").toText().contains("kW"); }));
    show(save());
    // The effect set last in the loop is the one that must come back from the saved markup.
    EXPECT_EQ(pages().effectName(), "Squash");
  }
}

TEST_F(TransitionTest, ATriggeredEffectIsSeenAndLeavesItsComponentAsItWas) {
  for (const char* name : {"Blur", "Dissolve", "Fade", "Glow", "Iris", "Rotate", "WipeDown", "WipeLeft",
                           "WipeRight", "WipeUp"}) {
    SCOPED_TRACE(name);
    show(
        document(QString(R"(<mx:Canvas width="100%" height="100%"><mx:Canvas id="box" x="60" y="30" width="90"
        height="60" backgroundColor="0xFF0000" showEffect="%1" hideEffect="%1"/></mx:Canvas>)")
                     .arg(name)));
    const QImage before = shown();
    find("box").setVisible(false);
    wait(600);
    const QImage hidden = shown();
    EXPECT_EQ(hidden.pixelColor(100, 60), Qt::white);
    find("box").setVisible(true);
    wait(100);
    EXPECT_TRUE(shown() != before && shown() != hidden);
    // Hides the box while it is still appearing and shows it again while it is still disappearing.
    // The final picture must equal the first, with no trace of either broken-off effect.
    find("box").setVisible(false);
    wait(100);
    find("box").setVisible(true);
    wait(600);
    EXPECT_EQ(shown(), before);
  }
}

}  // namespace
}  // namespace sarvik
