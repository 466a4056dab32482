/*
 * Checks looks and movements that a user would notice: chart colours, icons, the preloader, the
 * combo and the sliding panels. Controls are added straight to the application where the viewer
 * itself is not needed; the later tests call start() first and reach the parts through the viewer.
 * Results are read back from nodes, collected event names, a painted image or the frame count.
 * Movement shows only after a wait, so the lengths of the waits belong to what is tested.
 */
#include "core/frames.h"
#include "toolkit/controls/buttons/button_skin.h"
#include "toolkit/design/design.h"
#include "toolkit/design/glyph.h"
#include "toolkit/images/bitmap.h"
#include "toolkit/painting/painting.h"
#include "viewer/controls/smooth_button.h"
#include "viewer/looks/app_preloader.h"
#include "viewer/viewer_test.h"

namespace sarvik {
namespace {

TEST_F(ViewerTest, ChartsGetSeriesColoursAndOtherControlsKeepTheirLooks) {
  const StyleSheet& sheet = StyleSheet::instance();
  const auto* names = sheet.find("ColumnChart")->getStyle("chartSeriesStyles"_n).as<List>();
  // The list holds bare class names, so the lookups below put a dot in front to find the matching
  // style rule.
  ASSERT_EQ((*names)[1].toText(), "ColumnChartSeriesFill1");
  for (Name style : {"fill"_n, "stroke"_n, "lineStroke"_n, "areaFill"_n, "areaStroke"_n})
    EXPECT_TRUE(sheet.find(".ColumnChartSeriesFill1")->getStyle(style).isObject());
  EXPECT_EQ(make<Button>()->getStyle("skin"_n).classInfo(), &ButtonSkin::staticClass());
}

TEST_F(ViewerTest, AnIconFitsItsButton) {
  SmoothButton* button = Application::instance().add(make<SmoothButton>());
  button->setIcon(glyphIcon(Glyph::Menu, 16));
  button->setHeight(40);
  wait(100);
  // The glyph was made with 16, so 32 by 32 shows that this number does not settle the size in a
  // button 40 high.
  EXPECT_EQ(button->iconNode()->ownSize(), QSizeF(32, 32));

  const auto bitmap = make<Bitmap>();
  // Switched off first, so that the last expectation can hold only if addChrome() switches it on.
  bitmap->setSmoothing(false);
  button->addChrome(bitmap);
  EXPECT_TRUE(bitmap->smoothing());
}

TEST_F(ViewerTest, ThePreloaderCountsTheStepsLetsNoPressThroughAndLeaves) {
  resize({1025, 769});
  int presses = 0;
  Stage::instance().addEventListener("mouseDown"_n, Listener(&stage(), [&](Event&) { ++presses; }));
  // Filled in only after showDuring() returns, yet the steps read through it. They must therefore
  // run later, from the frames that pass during the tap and the wait.
  WeakRef<AppPreloader> preloader;
  QStringList shown;
  const auto step = [&] {
    shown += preloader->animation()->get("percentageCounter"_n).as<TextField>()->text();
    // Frames count from 1, so "0" belongs to frame 1, while "33" and "66" belong to frames 33 and
    // 66.
    EXPECT_EQ(preloader->animation()->currentFrame(), std::max(1, shown.last().toInt()));
  };
  AppPreloader::showDuring({step, step, step});
  preloader = dynamic_cast<AppPreloader*>(Stage::instance().children().above.back().get());
  // Half of 1025 by 769 is 512.5 by 384.5; the odd size shows that the place is cut to whole
  // pixels.
  EXPECT_EQ(QPointF(preloader->x(), preloader->y()), QPointF(512, 384));
  EXPECT_EQ(preloader->animation()->get("versionTxt"_n).as<TextField>()->text(), "2.5");
  tap(QPointF(5, 5));
  EXPECT_EQ(presses, 0);
  // The weak reference turns null once the preloader is destroyed, not merely hidden. The same tap
  // then counts, which proves that the listener worked all along.
  ASSERT_TRUE(waitUntil([&] { return !preloader; }, 1000));
  EXPECT_EQ(shown.join(' '), "0 33 66");
  tap(QPointF(5, 5));
  EXPECT_EQ(presses, 1);
}

TEST_F(ViewerTest, ThePreloaderCoversAWindowThatOpensAfterIt) {
  Display::instance().resize({0, 0});
  AppPreloader::showDuring({[] {}});
  Stage::instance().validateNow();
  Display::instance().resize({1280, 800});
  QImage first(1280, 800, QImage::Format_ARGB32_Premultiplied);
  // Painted with no wait after the resize, so the very first picture must be covered, even ten
  // pixels from the far corner.
  Painting::instance().paint(first, 1, true);
  EXPECT_EQ(first.pixelColor(1270, 790), QColor(Design::night));
  wait(1000);
}

TEST_F(ViewerTest, AComboTellsOfEveryChoiceAlsoOfTheSameOne) {
  auto* combo = Application::instance().add(make<LabeledMobileCombo>("Server"));
  QStringList told;
  for (Name event : {"valueChanged"_n, "changeValue"_n, "startSelection"_n, "endSelection"_n})
    combo->addEventListener(event, Listener(combo, [&](Event& one) { told += one.type().text(); }));
  combo->setValue("b");
  wait(100);
  EXPECT_EQ(told.join(' '), "valueChanged");
  combo->setChoices({"a", "b"});
  combo->setOpened(true);
  wait(300);
  tapText("b");
  // The first valueChanged is left from setValue(); the other six follow although "b" was the
  // value already.
  EXPECT_EQ(told.join(' '),
            "valueChanged changeValue startSelection valueChanged changeValue endSelection endSelection");
  EXPECT_EQ(combo->selectedIndex(), 1);

  const double closed = combo->height();
  // At 2000 ms the effect is still under way after the first 500 ms and is over after 2000 more,
  // so the middle height must lie strictly between the other two.
  combo->get("resizeEffect"_n).object()->set("duration"_n, 2000);
  combo->setOpened(true);
  wait(500);
  const double onTheWay = combo->height();
  wait(2000);
  EXPECT_TRUE(closed < onTheWay && onTheWay < combo->height());
}

TEST_F(ViewerTest, PanelMenuAndComboSlideAndThenRest) {
  start();
  Stage::instance().setFocus(nullptr);
  LabeledMobileCombo& combo = loginScreen().serverComponent();
  combo.setChoices({"a", "b"});
  wait(100);
  struct Case {
    const char* name;
    std::function<void()> toggle;
    std::function<double()> place;
  };
  const Case cases[] = {{"combo", [&] { combo.setOpened(!combo.opened()); }, [&] { return combo.height(); }},
                        {"menu", [&] { viewer->mobileMenu().changePanelState(); },
                         [&] { return viewer->mobileMenu().height(); }},
                        {"panel", [&] { viewer->navigation().changePanelState(); },
                         [&] { return centerOf(navigation()).x(); }}};
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    if (one.name == QStringLiteral("panel")) viewer->navigation().setPanelState(false);
    const double before = one.place();
    one.toggle();
    wait(80);
    const double onTheWay = one.place();
    wait(400);
    // Positive only if both stretches go the same way and neither is zero: 40, 60, 100 gives 20 *
    // 40, while a jump to the end gives 0 for the second stretch.
    EXPECT_GT((onTheWay - before) * (one.place() - onTheWay), 0);

    // Three turns and the toggle above make four, an even number, so the part must come back to
    // where it began.
    for (int turn = 0; turn < 3; ++turn) {  // also when it turns round on its way
      one.toggle();
      wait(60);
    }
    wait(12'000);  // a caret blinks for ten seconds
    EXPECT_EQ(one.place(), before);
    // An unchanged count over five seconds means that nothing asks for frames any more.
    const uint64_t frames = Frames::instance().count();
    wait(5000);
    EXPECT_EQ(Frames::instance().count(), frames);
  }
}

TEST_F(ViewerTest, TheScreensFollowTheirSizesAndIconStyles) {
  start();
  int told = 0;
  navigation().addEventListener("minContentSizeChanged"_n, Listener(viewer.get(), [&](Event&) { ++told; }));
  navigation().setMinContentSize(70);
  const Value icon = glyphIcon(Glyph::Menu, 16);
  navigation().setStyle("passwordIcon"_n, icon);
  wait(100);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(loginScreen().passwordComponent().textInput().height(), 70);
  EXPECT_TRUE(same(loginScreen().passwordComponent().iconClass(), icon));
  EXPECT_FALSE(shown("resX:"));
  navigation().showSelectView();
  wait(100);
  // The size was set before this view was shown, so it must reach the search field as well as the
  // login fields.
  EXPECT_EQ(navigation().selectScreen()->searchInput().height(), 70);
}

TEST_F(ViewerTest, TheShellOutlivesAScriptThatRemovesItsParts) {
  start();
  // Weak, so the test does not keep the field alive itself: it must survive the removal from its
  // parent through another owner.
  const WeakRef<LabeledField> password = &loginScreen().passwordComponent();
  loginScreen().removeAllChildren();
  viewer->navigation().removeAllChildren();
  viewer->mobileMenu().removeAllChildren();
  wait(100);
  ASSERT_TRUE(password);
  loginScreen().setUsername("operator");
  viewer->navigation().changePanelState();
  viewer->mobileMenu().changePanelState();
  wait(400);
  EXPECT_FALSE(viewer->navigation().expanded());
}

}  // namespace

}  // namespace sarvik
