/*
 * Checks how a titled panel, a window that can be moved and a canvas with a background image lay
 * themselves out, answer touches and paint. A component is built, shown or popped up, changed, and
 * then given a frame, because sizes and positions are read after a frame has run. The layout
 * checks compare numbers counted inwards from the outer size, and the painting checks read single
 * pixels of a rendered picture.
 */
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/containers/title_window.h"
#include "toolkit/images/image_data.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

class PanelTest : public StageTest {};

TEST_F(PanelTest, TitleAndControlBarStandAroundTheContent) {
  auto panel = make<Panel>();
  panel->setTitle("Pump");
  panel->setWidth(200);
  panel->setHeight(150);
  Canvas* content = panel->add(make<Canvas>());
  content->setPercentHeight(100);
  auto bar = make<ControlBar>();
  bar->setHeight(30);
  panel->add(bar);
  show(panel);
  EXPECT_EQ(panel->numChildren(), 1);
  EXPECT_GT(panel->headerHeight(), 20);
  // The content starts behind a border of 1 on the left and top, and below the header.
  EXPECT_EQ(content->localToGlobal({0, 0}), QPointF(1, 1 + panel->headerHeight()));
  // Both borders, the header and the bar of 30 are taken from the 150, and the full percentage
  // takes the rest.
  EXPECT_EQ(content->height(), 150 - 2 - panel->headerHeight() - 30);
  EXPECT_EQ(bar->y(), 150 - 1 - 30);

  const double before = panel->headerHeight();
  panel->setTitleIcon(make<ImageData>(QImage(40, 40, QImage::Format_RGB32)));
  frame();
  EXPECT_GT(panel->headerHeight(), before);
  EXPECT_EQ(content->localToGlobal({0, 0}), QPointF(1, 1 + panel->headerHeight()));

  panel->setStyle("headerHeight"_n, 0);
  // Without a header the content starts right under the top border of 5, while the left and bottom
  // borders keep their 1.
  panel->setStyle("borderThicknessTop"_n, 5);
  panel->removeChild(bar);
  frame();
  EXPECT_EQ(content->localToGlobal({0, 0}), QPointF(1, 5));
  EXPECT_EQ(content->height(), 150 - 5 - 1);
  EXPECT_EQ(panel->controlBar(), nullptr);
}

TEST_F(PanelTest, AWindowIsMovedByItsTitleAndStaysWhenItsCrossIsPressed) {
  auto window = make<TitleWindow>();
  window->setTitle("Window");
  window->setShowCloseButton(true);
  window->setResizable(true);
  window->setWidth(200);
  window->setHeight(100);
  QStringList notes;
  note(window, notes, {"close"});
  PopUps::add(window);
  frame();
  auto drag = [this](QPointF from, QPointF way) {
    touch(TouchPoint::State::Pressed, from);
    touch(TouchPoint::State::Moved, from + way);
    touch(TouchPoint::State::Released, from + way);
    frame();
  };
  drag({50, 10}, {30, 40});
  EXPECT_EQ(QPointF(window->x(), window->y()), QPointF(30, 40));
  // The window now covers 30 to 230 by 40 to 140, so this point is 5 inside its lower right corner
  // and the drag resizes it.
  drag({225, 135}, {20, 10});
  EXPECT_EQ(QSizeF(window->width(), window->height()), QSizeF(220, 110));
  tap({235, 55});
  EXPECT_EQ(notes, QStringList({"close"}));
  EXPECT_TRUE(PopUps::isShown(window));
}

TEST_F(PanelTest, ABackgroundImageIsRepeatedOrStretched) {
  // The left column is red and the right one blue.
  QImage halves(2, 2, QImage::Format_ARGB32_Premultiplied);
  halves.fill(Qt::red);
  halves.setPixelColor(1, 0, Qt::blue);
  halves.setPixelColor(1, 1, Qt::blue);
  auto canvas = make<Canvas>();
  canvas->setWidth(100);
  canvas->setHeight(20);
  canvas->setStyle("backgroundImage"_n, make<ImageData>(halves));
  show(canvas);
  frame();
  // Repeated every 2 pixels, the picture puts blue at odd places such as 61 and red at even ones
  // such as 62.
  EXPECT_EQ(renderToImage(*canvas).pixelColor(61, 10), QColor(Qt::blue));
  EXPECT_EQ(renderToImage(*canvas).pixelColor(62, 10), QColor(Qt::red));
  canvas->setStyle("backgroundSize"_n, "100%");
  frame();
  EXPECT_EQ(renderToImage(*canvas).pixelColor(10, 10), QColor(Qt::red));
  EXPECT_EQ(renderToImage(*canvas).pixelColor(90, 10), QColor(Qt::blue));
}

}  // namespace
}  // namespace sarvik
