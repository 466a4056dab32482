/*
 * Checks what drawings paint and what they report to the pointer, mostly by rendering one shape
 * into a 100 px image and reading single pixels. Tests draw on the shape's own Drawing, and a
 * render shows what it holds at that moment, so those that paint repeatedly clear it first. Dash
 * texts and brightness are checked without a shape.
 */
#include "toolkit/painting/drawing.h"

#include <gtest/gtest.h>

#include "toolkit/node.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/painting/dashes.h"
#include "toolkit/painting/paints.h"

namespace sarvik {
namespace {

class DrawingTest : public testing::Test {
 protected:
  // "#rrggbb" of an opaque pixel, "" where nothing shows.
  QString colorAt(int x, int y) const {
    const QImage image = renderToImage(*shape, {100, 100});
    return image.pixelColor(x, y).alpha() == 255 ? image.pixelColor(x, y).name() : QString();
  }

  // The order matters: drawing refers into shape, which must be constructed first.
  Ref<Shape> shape = make<Shape>();
  Drawing& drawing = shape->drawing();
};

TEST_F(DrawingTest, OverlappingFiguresOfOneFillLeaveHoles) {
  drawing.beginFill(0xFF0000);
  drawing.rect(0, 0, 40, 40);
  // This rectangle lies inside the larger one within the same fill, so its area is covered twice
  // and stays empty, for the pointer too.
  drawing.rect(10, 10, 20, 20);
  drawing.endFill();
  drawing.fillRect({50, 0, 20, 20}, 0x00FF00);
  EXPECT_EQ(colorAt(5, 5), "#ff0000");
  EXPECT_EQ(colorAt(20, 20), "");
  EXPECT_EQ(colorAt(60, 10), "#00ff00");
  EXPECT_TRUE(drawing.contains({5, 5}));
  EXPECT_FALSE(drawing.contains({20, 20}));
}

TEST_F(DrawingTest, WhatHasNoAlphaIsThereForThePointerOnly) {
  drawing.beginFill(0, 0);
  drawing.rect(10, 10, 30, 30);
  drawing.endFill();
  EXPECT_EQ(colorAt(20, 20), "");
  EXPECT_TRUE(drawing.contains({20, 20}));
  EXPECT_EQ(drawing.bounds(), QRectF(10, 10, 30, 30));
}

TEST_F(DrawingTest, LinesAlongTheAxesCoverWholePixelsAtEveryScale) {
  drawing.lineStyle(1, 0x0000FF);
  drawing.moveTo(10, 10);
  drawing.lineTo(30, 10);
  drawing.rect(10, 20, 20, 10);
  // Half of the 1 px line lies on each side of 10 and 30, so it reaches from 9.5 to 30.5, which is
  // 21.
  EXPECT_EQ(drawing.bounds(), QRectF(9.5, 9.5, 21, 21));
  EXPECT_EQ(shape->width(), 21);
  for (double scale : {1.0, 1.3, 2.0}) {
    const QImage image = renderToImage(*shape, {100, 100}, QTransform::fromScale(scale, scale));
    // Counts pixels that are neither empty nor opaque. At a scale such as 1.3 edges fall between
    // pixels and would leave some unless they are moved to whole ones.
    int soft = 0;
    for (int y = 0; y < 100; ++y)
      for (int x = 0; x < 100; ++x) soft += image.pixelColor(x, y).alpha() % 255 != 0;
    EXPECT_EQ(soft, 0) << scale;
  }
}

TEST_F(DrawingTest, AnImageThatIsNotRepeatedFillsItsOwnPlaceOnly) {
  QImage image(10, 10, QImage::Format_ARGB32);
  image.fill(Qt::red);
  for (bool repeated : {true, false}) {
    drawing.clear();
    drawing.beginImageFill(image, QTransform::fromTranslate(20, 20), repeated);
    drawing.rect(0, 0, 60, 60);
    drawing.endFill();
    EXPECT_EQ(colorAt(25, 25), "#ff0000");
    EXPECT_EQ(colorAt(45, 45), repeated ? "#ff0000" : "");
  }

  QPainter(&image).fillRect(5, 0, 5, 10, Qt::blue);
  drawing.clear();
  drawing.beginImageFill(image, QTransform::fromTranslate(20.7, 20), false);
  drawing.rect(0, 0, 60, 60);
  drawing.endFill();
  // Starting at 20.7, the image covers 0.3 of pixel 20. Its left half is red and its right half
  // blue, so blue here could only come from a repeat.
  const QColor softEdge = renderToImage(*shape, {100, 100}).pixelColor(20, 25);
  EXPECT_TRUE(softEdge.red() > 0 && softEdge.blue() == 0) << "it shows nothing of the opposite one";
}

TEST_F(DrawingTest, GradientsSpreadEntriesWithoutRatioAndSortTheOthers) {
  auto gradient = make<LinearGradient>();
  const auto paint = [&](std::vector<Value> entries) {
    gradient->setEntries(make<List>(std::move(entries)));
    drawing.clear();
    gradient->begin(drawing, {0, 0, 100, 100});
    drawing.rect(0, 0, 100, 100);
    gradient->end(drawing);
  };
  paint({make<GradientEntry>(0xFF0000), make<GradientEntry>(0x00FF00), make<GradientEntry>(0x0000FF)});
  EXPECT_GT(QColor(colorAt(50, 0)).green(), 250);
  EXPECT_GT(QColor(colorAt(99, 0)).blue(), 250);

  // Sorted by ratio, with equal ones in the order given, this runs from red to blue up to the
  // middle and jumps back to red there.
  paint({make<GradientEntry>(0x0000FF, 0.5), make<GradientEntry>(0xFF0000, 0),
         make<GradientEntry>(0xFF0000, 0.5)});
  EXPECT_GT(QColor(colorAt(48, 0)).blue(), 240) << "two at one place are a hard edge";
  EXPECT_EQ(colorAt(52, 0), "#ff0000");

  const auto copy = gradient->copy();
  int changes = 0;
  gradient->addEventListener("propertyChange"_n, Listener(gradient, [&](Event&) { ++changes; }));
  (*gradient->entries())[0].as<GradientEntry>()->setColor(0);
  EXPECT_EQ(changes, 1);
  const List& copied = *dynamic_cast<LinearGradient&>(*copy).entries();
  // Still blue, because the copy has entries of its own.
  EXPECT_EQ(copied[0].as<GradientEntry>()->color(), 0x0000FFu);
}

TEST(Dashes, AreLengthsDividedByBlanksOrCommas) {
  // An odd count is repeated to make it even, so three lengths become six. A negative or
  // unreadable part, or nothing but zeros, gives no dashes at all.
  const std::pair<const char*, std::vector<double>> cases[] = {
      {"4 2", {4, 2}}, {"4, 2.5,1", {4, 2.5, 1, 4, 2.5, 1}}, {"0,0", {}}, {"", {}}, {"4 x", {}},
      {"4,-2", {}}};
  for (const auto& [text, lengths] : cases) EXPECT_EQ(parseDashes(QLatin1String(text)), lengths) << text;
}

TEST(Colors, BrightnessMovesChannelsAndDropsFractions) {
  // Going up, a channel moves half of the way to 255: 100 + 77.5 drops to 177, which is 0xB1.
  // Going down, it moves half of the way to 0: 101 becomes 50, which is 0x32.
  EXPECT_EQ(brightness(0x64C800, 50), 0xB1E37Fu);
  EXPECT_EQ(brightness(0x65C900, -50), 0x326400u);
  EXPECT_EQ(brightness(0x123456, 0), 0x123456u);
}

}  // namespace
}  // namespace sarvik
