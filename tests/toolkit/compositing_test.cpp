/*
 * Checks masks, snapshots, filters and colour matrices by their pixels. Most tests put a white
 * square on a page, render it into an image and compare the alpha at points chosen inside or
 * outside the square. An alpha of 0 means that nothing was painted there. The colour matrix test
 * needs no nodes and applies its filter to a single pixel.
 */
#include "toolkit/painting/compositing.h"

#include <gtest/gtest.h>

#include "toolkit/container.h"
#include "toolkit/filters/bevel_filter.h"
#include "toolkit/filters/blur_filter.h"
#include "toolkit/filters/color_matrix_filter.h"
#include "toolkit/filters/drop_shadow_filter.h"
#include "toolkit/filters/glow_filter.h"

namespace sarvik {
namespace {

Ref<Container> makePage() {
  auto page = make<Container>();
  page->setClipContent(false);
  return page;
}

// A white square from 20 to 60 on both axes.
Ref<Shape> makeSquare() {
  auto square = make<Shape>();
  square->drawing().fillRect({20, 20, 40, 40}, 0xFFFFFF);
  return square;
}

int alphaAt(const Node& node, int x, int y) {
  return renderToImage(node, {100, 100}).pixelColor(x, y).alpha();
}

TEST(Masks, AComponentMasksByItsAlphaAndAPlainNodeByItsShape) {
  const auto page = makePage();
  const auto square = page->add(makeSquare());
  const auto shape = page->add(make<Shape>());
  // An alpha of 0 paints nothing, yet the strip still masks, as only its outline counts. Moved to
  // x 30 it reaches to 40, so 35 is inside and 45 is not.
  shape->drawing().fillRect({0, 0, 10, 100}, 0, 0);
  shape->setX(30);
  const auto veil = page->add(make<Container>());
  veil->drawing().fillRect({0, 0, 100, 40}, 0, 0.5);

  square->setMask(shape);
  EXPECT_EQ(alphaAt(*page, 35, 50), 255);
  EXPECT_EQ(alphaAt(*page, 45, 50), 0);
  square->setMask(veil);
  // Half of 255 is about 128. The veil ends at y 40, so below it the square vanishes.
  EXPECT_NEAR(alphaAt(*page, 45, 30), 128, 1);
  EXPECT_EQ(alphaAt(*page, 45, 50), 0);
  EXPECT_EQ(alphaAt(*page, 80, 10), 0) << "the mask itself is not painted";

  const auto other = page->add(makeSquare());
  other->setMask(veil);
  EXPECT_EQ(square->mask(), nullptr) << "one partner each";
  page->setMask(other);
  EXPECT_EQ(page->mask(), nullptr) << "descendants are refused";
  // Freed from its partner, the veil is painted again itself, and the first square, which lost its
  // mask to the other, shows in full.
  other->setMask(nullptr);
  EXPECT_EQ(alphaAt(*page, 45, 50), 255);
  EXPECT_NEAR(alphaAt(*page, 80, 10), 128, 1);
}

TEST(Snapshots, ShowHiddenNodesInTheirOwnCoordinates) {
  const auto square = makeSquare();
  square->setVisible(false);
  square->setX(500);
  // Position and visibility are ignored, and the picture reaches from the origin to the far edge
  // of the drawing, 20 + 40 = 60.
  EXPECT_EQ(renderToImage(*square).size(), QSize(60, 60));
  EXPECT_EQ(alphaAt(*square, 30, 30), 255);
  EXPECT_TRUE(renderToImage(*make<Shape>()).isNull());
}

// The alpha of a filtered square at its middle, just outside its right edge, and further out below right.
TEST(Filters, DrawBesideAndInsideThePicture) {
  const auto with = [](auto filter, auto change) {
    change(*filter);
    return filter;
  };
  const auto plain = [](auto&) {};
  struct Case {
    const char* name;
    Ref<Filter> filter;
    bool inside, edge, corner;
  } cases[] = {
      {"blur", make<BlurFilter>(), true, true, false},
      {"glow", with(make<GlowFilter>(), plain), true, true, false},
      {"glow alone", with(make<GlowFilter>(), [](auto& glow) { glow.setKnockout(true); }), false, true,
       false},
      {"inner glow", with(make<GlowFilter>(), [](auto& glow) { glow.setInner(true); }), true, false, false},
      {"shadow without blur",
       with(make<DropShadowFilter>(),
            [](auto& shadow) {
              // Without blur the shadow is a plain copy of the square moved by 10 px, which must
              // cover the pixel at (66, 66), 6 px past the corner both ways.
              shadow.setBlurX(0);
              shadow.setBlurY(0);
              shadow.setDistance(10);
            }),
       true, true, true},
      {"inner bevel", make<BevelFilter>(), true, false, false},
      {"outer bevel", with(make<BevelFilter>(), [](auto& bevel) { bevel.setType(QStringLiteral("outer")); }),
       true, true, false},
  };
  for (const Case& one : cases) {
    const auto page = makePage();
    page->add(makeSquare())->setFilters({one.filter});
    EXPECT_EQ(alphaAt(*page, 40, 40) > 0, one.inside) << one.name;
    EXPECT_EQ(alphaAt(*page, 61, 40) > 0, one.edge) << one.name;
    EXPECT_EQ(alphaAt(*page, 66, 66) > 0, one.corner) << one.name;
  }
}

// The source is (200, 100, 50). Tinting scales each channel, so green becomes 100 * 128 / 255 =
// 50, and inverting afterwards gives 55, 205, 255; the other order would give 55, 78, 0. Without
// saturation all channels meet at 118, which colorize puts into green alone. Three hue turns of
// 120 degrees make a full circle.
TEST(ColorMatrix, StepsFollowEachOtherAndTheirDefaultsChangeNothing) {
  const std::pair<ColorMatrix, QColor> cases[] = {
      {ColorMatrix().tint(0xFFFFFF).brightness(0).contrast(0).saturation(0).hue(0), {200, 100, 50}},
      {ColorMatrix().tint(0xFF8000), {200, 50, 0}},
      {ColorMatrix().invert(), {55, 155, 205}},
      {ColorMatrix().tint(0xFF8000).invert(), {55, 205, 255}},
      {ColorMatrix().brightness(100), {255, 255, 255}},
      {ColorMatrix().contrast(-100), {128, 128, 128}},
      {ColorMatrix().saturation(-100), {118, 118, 118}},
      {ColorMatrix().colorize(0x00FF00), {0, 118, 0}},
      {ColorMatrix().hue(120).hue(120).hue(120), {200, 100, 50}},
  };
  for (const auto& [matrix, expected] : cases) {
    QImage image(1, 1, QImage::Format_ARGB32_Premultiplied);
    image.fill(QColor(200, 100, 50));
    ColorMatrixFilter(matrix).apply(image, 1);
    const QColor color = image.pixelColor(0, 0);
    EXPECT_NEAR(color.red(), expected.red(), 1) << &matrix - &cases[0].first;
    EXPECT_NEAR(color.green(), expected.green(), 1);
    EXPECT_NEAR(color.blue(), expected.blue(), 1);
  }
}

}  // namespace
}  // namespace sarvik
