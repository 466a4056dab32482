/*
 * Checks brushes and borders by what they paint. A text is decoded into a skin, the skin is placed
 * on the fixture's page, and single pixels or the painted area are read back. Pictures are
 * requested through the fixture's fake HTTP, so a test decides when and in which order the answers
 * come, and its clock moves only when told to. Two further groups look at decoded values and at
 * the addresses a skin refers to.
 */
#include "live/ords/relativizable_data_item.h"
#include "px/brushes/px_border_skin.h"
#include "px/brushes/px_brush.h"
#include "px/px_test.h"

namespace sarvik {
namespace {

using BrushTest = PxTest;

TEST_F(BrushTest, TextsNameColoursAndGradients) {
  // "#f80" doubles each digit to FF8800; eight digits begin with the alpha. A 0 means that nothing
  // was painted, as for "Red", a bare number or a gradient with a single stop. The pixel read is
  // near the top left corner, which lies in the later, blue part of both gradients.
  const std::pair<const char*, QRgb> cases[] = {
      {"#f80", 0xFFFF8800},
      {"#80ff0000", 0x80FF0000},
      {"#", 0xFF000000},
      {"red", 0xFFFF0000},
      {"Red", 0},
      {"16711680", 0},
      {"linearGradient( stop(0%  red) )", 0},
      {"linearGradient( angle(90) stop(0% red) stop(50% red) stop(51% blue) )", 0xFF0000FF},
      {"radialGradient( stop(0% red) stop(50% blue) )", 0xFF0000FF}};
  for (const auto& [text, color] : cases)
    EXPECT_EQ(colorAt(*place(PxBackgroundSkin::of(text), {20, 20}), 2, 2).rgba(), color) << text;

  // The second stop at 0% replaces the first, so two entries remain and the red is gone. 50
  // without a percent sign still means 0.5.
  const auto entries = PxBrush::parseGradient("stop(0% red) stop(50 blue) stop(0% 255)").entries;
  ASSERT_EQ(entries.size(), 2u);
  EXPECT_EQ(std::pair(entries[0].color.rgb, entries[1].ratio), std::pair(255u, 0.5));
}

TEST_F(BrushTest, PicturesAreTiledAndAligned) {
  const QString address = newAddress();
  auto* skin =
      place(PxBackgroundSkin::of(QStringLiteral("image(source(%1) tile(false))").arg(address)), {100, 50});
  EXPECT_TRUE(skin->isBitmapLoading());
  answer(http.last(), {40, 20});
  // The picture is 40 by 20 in an area of 100 by 50. Centred it starts at (100 - 40) / 2 = 30 and
  // (50 - 20) / 2 = 15; tiling along x widens it to the full 100 but keeps the 15. The unknown
  // "odd" does not tile.
  const std::pair<const char*, QRect> cases[] = {{"", {30, 15, 40, 20}},
                                                 {"tile(true)", {0, 0, 100, 50}},
                                                 {"tile(x)", {0, 15, 100, 20}},
                                                 {"tile(y) halign(right)", {60, 0, 40, 50}},
                                                 {"tile(odd) halign(fill) valign(bottom)", {0, 30, 40, 20}}};
  for (const auto& [settings, area] : cases) {
    // The source stays the same, so the picture already loaded is used and no further answer is
    // needed.
    skin->decodeFromString(QStringLiteral("image( source(%1) %2 )").arg(address, settings));
    frame();
    EXPECT_EQ(paintedArea(*skin), area) << settings;
  }
  // One tile is centred at 30, 15 and whole tiles are added around it until the area is covered:
  // from 30 - 40 = -10 to 110 across, and from 15 - 20 = -5 to 55 down.
  EXPECT_EQ((ImageLayout{.tile = "true", .forceCenterAlign = true}.cover({40, 20}, {0, 0, 100, 50})),
            QRectF(-10, -5, 120, 60));
}

TEST_F(BrushTest, APictureWaitsForAHostThatIsInTrouble) {
  auto* skin = place(make<PxBackgroundSkin>(), {10, 10});
  skin->setSource(newAddress());
  frame();
  http.last().answer("", 503);
  // After the 503 the skin has to ask again by itself; the answer below is meant for that later
  // request.
  clock.advance(31'000);
  answer(http.last(), {10, 10}, Qt::blue);
  EXPECT_EQ(colorAt(*skin, 5, 5), Qt::blue);
}

TEST_F(BrushTest, ASlowPictureDoesNotReplaceANewerOne) {
  auto* skin = place(make<PxBackgroundSkin>(), {10, 10});
  for (int i = 0; i < 2; ++i) {
    skin->setSource(newAddress());
    frame();
  }
  // The newer request is answered first. The older answer then arrives for a source the skin no
  // longer has and must be dropped.
  answer(*http.calls()[1], {10, 10}, Qt::blue);
  answer(*http.calls()[0], {10, 10}, Qt::red);
  EXPECT_EQ(colorAt(*skin, 5, 5), Qt::blue);
}

TEST_F(BrushTest, OffTheDisplayItLetsGoUnlessLocked) {
  // The limit lies between 299 and 301. A locked skin keeps its fill beyond it.
  for (const auto& [away, locked, keeps] :
       {std::tuple(299, false, true), {301, false, false}, {301, true, true}}) {
    const Ref<PxBackgroundSkin> skin = place(PxBackgroundSkin::of("red"), {10, 10});
    if (locked) skin->lock();
    page->removeChild(skin);
    clock.advance(away);
    page->addChild(skin);
    // More time passes back on the page, so a countdown begun while away must have been cancelled.
    clock.advance(1000);
    EXPECT_EQ(skin->fill() != nullptr, keeps) << away;
  }
}

TEST(ImageAddress, IsOneOfTheDocumentsReferences) {
  // The part after "ord?" becomes the ord; an address without it has a host only.
  const struct {
    const char *source, *host, *ord;
  } cases[] = {{"http://a:81/ord?file:^x.png", "[HOST]", "file:^x.png"},
               {"https://b:81/ord?file:^x.png", "b", "file:^x.png"},
               {"http://c/x.png", "c", ""}};
  const auto skin = make<PxBackgroundSkin>();
  EXPECT_TRUE(skin->getRelativizableDataItems().empty());
  for (const auto& [source, host, ord] : cases) {
    skin->setSource(source);
    const auto item = skin->getRelativizableDataItems().at(0);
    EXPECT_EQ(std::pair(item->host(), item->navOrd()), std::pair(QString(host), QString(ord)));
  }
  EXPECT_FALSE(skin->findAndReplace("x", "y", FIND_REPLACE_OPERATION_HOST));
  EXPECT_TRUE(skin->findAndReplace("x", "y", FIND_REPLACE_OPERATION_NODE_ORD));
  EXPECT_EQ(skin->source(), "http://c/y.png");
}

TEST_F(BrushTest, BorderTexts) {
  const struct {
    const char *text, *encoded;
    // A groove is 2 wide and an inset 1, whatever number is given. A side after a double space or
    // without its closing bracket is lost, while the sides before it stay. Borders given side by
    // side encode as "null", and the brush is missing from the encoded text.
    std::array<double, 4> widths;  // left, top, right, bottom
  } cases[] = {{"0.5 solid red", "0.5 solid ", {0.5, 0.5, 0.5, 0.5}},
               {"1 solid", "null", {}},
               {"3 groove red", "2 groove ", {2, 2, 2, 2}},
               {"top(1 solid linearGradient( stop(0% red) )) bottom(3 dashed blue) left(9 inset )",
                "null",
                {1, 1, 0, 3}},
               {"top(1 solid red)  left(2 solid red)", "null", {0, 1, 0, 0}},
               {"right(4 solid red) left(2 solid red", "null", {0, 0, 4, 0}},
               {"top", "null", {}}};
  for (const auto& [text, encoded, widths] : cases) {
    const PxBorderSkin* border = place(PxBorderSkin::of(text), {100, 50});
    const Edges edges = border->widths();
    EXPECT_EQ((std::array{edges.left, edges.top, edges.right, edges.bottom}), widths) << text;
    EXPECT_EQ(border->encodeToString(), encoded);
  }
}

TEST_F(BrushTest, BordersAreDrawn) {
  // The right line of a 100 wide border lies at x = 100, just outside the area. A dash 2 wide
  // covers x = 15 but not 16, and the next one has begun by 20. Groove and outset paint greys or
  // white and need no brush, while a solid border without one paints nothing.
  const struct {
    const char* text;
    QPoint at;
    QRgb color;
  } cases[] = {{"1 solid red", {100, 20}, 0xFFFF0000},
               {"1 solid red", {99, 20}, 0},
               {"1 solid ", {0, 20}, 0},
               {"2 dashed red", {15, 1}, 0xFFFF0000},
               {"2 dashed red", {16, 1}, 0},
               {"2 dashed red", {20, 1}, 0xFFFF0000},
               {"1 groove red", {0, 20}, 0xFF666666},
               {"1 groove red", {1, 20}, 0xFFFFFFFF},
               {"1 outset ", {20, 49}, 0xFF666666},
               {"2 solid linearGradient( stop(50% red) stop(51% blue) )", {0, 10}, 0xFF0000FF}};
  for (const auto& [text, at, color] : cases)
    EXPECT_EQ(colorAt(*place(PxBorderSkin::of(text), {100, 50}), at.x(), at.y()).rgba(), color) << text;

  const PxBorderSkin* border = place(PxBorderSkin::of("2 solid red"), {100, 50});
  // Changing the colour inside the existing fill has to reach the border by the next frame,
  // without a new brush being set.
  static_cast<SolidColor*>(border->brush()->fill())->setColor(0x0000FF);
  frame();
  EXPECT_EQ(colorAt(*border, 0, 20), Qt::blue);
}

}  // namespace
}  // namespace sarvik
