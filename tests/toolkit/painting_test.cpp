#include "toolkit/painting.h"

#include <gtest/gtest.h>

#include <random>

#include "toolkit/container.h"
#include "toolkit/passes.h"
#include "toolkit/stage.h"

namespace sarvik {
namespace {

constexpr QSize windowSize(400, 300);

// A page on the stage, painted like a window.
class PaintingTest : public testing::Test {
 protected:
  PaintingTest() : surface(windowSize, QImage::Format_RGB32) {
    Stage::instance().setActualSize(windowSize.width(), windowSize.height());
    page = static_cast<Container&>(Stage::instance().layer(Stage::Layer::Application)).add(make<Container>());
    page->setWidth(windowSize.width());
    page->setHeight(windowSize.height());
    paint();
  }
  ~PaintingTest() override { page->parent()->call("removeChild"_n, {page}); }

  QRegion paint() {
    Passes::instance().run();
    return Painting::instance().paint(surface);
  }
  QImage paintWhole() {
    QImage fresh(windowSize, QImage::Format_RGB32);
    Painting::instance().repaintAll();
    Painting::instance().paint(fresh);
    return fresh;
  }

  QImage surface;
  Container* page;
};

Ref<Shape> makeBox(double x, double y, double width, double height, uint32_t color) {
  auto box = make<Shape>();
  box->drawing().fillRect({0, 0, width, height}, color);
  box->setX(x);
  box->setY(y);
  return box;
}

TEST_F(PaintingTest, RepaintsWhatHasChangedAndNothingElse) {
  Ref<Shape> box = makeBox(10, 20, 30, 10, 0xFF0000);
  page->add(make<Container>())->add(makeBox(100, 100, 50, 50, 0x00FF00));
  page->add(box);
  paint();
  EXPECT_TRUE(paint().isEmpty());

  box->drawing().clear();
  box->drawing().fillRect({0, 0, 20, 10}, 0x0000FF);
  EXPECT_EQ(paint(), QRegion(10, 20, 30, 10));
  EXPECT_EQ(surface.pixelColor(15, 25), QColor(0, 0, 255));
  EXPECT_EQ(surface.pixelColor(35, 25), QColor(Qt::white));

  box->setX(200);
  EXPECT_EQ(paint(), QRegion(10, 20, 20, 10) + QRegion(200, 20, 20, 10));
  page->removeChild(box);
  EXPECT_EQ(paint(), QRegion(200, 20, 20, 10));
}

}  // namespace
}  // namespace sarvik
