/*
 * These tests set up labels, let `frame()` or the hand-driven clock carry each change through, and
 * then read back painted pixels, sizes or events. The layout test needs no page and works on plain
 * numbers. Pictures arrive only when a test answers the request itself.
 */
#include "px/labels/px_bound_label.h"
#include "px/panes/px_canvas_pane.h"
#include "px/px_test.h"

namespace sarvik {
namespace {

using LabelTest = PxTest;

TEST(LabelLayout, PlacesTextAndPicture) {
  // The side is where the text stands. For "top", 10 of text, a gap of 4 and 20 of picture make
  // 34, so the pair starts at (100 - 34) / 2 = 33 and the picture at 33 + 14 = 47. The unknown
  // side "odd" puts the text below, and "center" lays both over each other without the gap.
  const struct {
    const char *side, *halign, *valign;
    QPointF text, picture;
  } cases[] = {{"right", "left", "top", {24, 5}, {0, 0}},
               {"left", "right", "bottom", {40, 85}, {74, 80}},
               {"top", "center", "center", {35, 33}, {40, 47}},
               {"odd", "left", "fill", {3, 57}, {8, 33}},
               {"center", "fill", "center", {35, 45}, {40, 40}}};
  for (const auto& [side, halign, valign, text, picture] : cases) {
    const auto places = LabelLayout{{30, 10}, {20, 20}, side}.place({0, 0, 100, 100}, halign, valign, 4);
    EXPECT_EQ(std::pair(places.text, places.picture), std::pair(text, picture)) << side;
  }
}

TEST_F(LabelTest, ANumberIsSetSmallerWhereItWouldBeCut) {
  PxLabel* label = place(make<PxLabel>(), {300, 30});
  label->setText("12345.6");
  frame();
  const int whole = paintedArea(*label).width();
  label->setWidth(whole * 0.8);
  frame();
  const QRect area = paintedArea(*label);
  // The text has shrunk rather than been cut: it still fills over half its former width, yet
  // leaves the label's last pixel column empty.
  EXPECT_GT(area.width(), whole * 0.5);
  EXPECT_LT(area.right(), int(whole * 0.8) - 1) << "the end is cut";
}

TEST_F(LabelTest, TheFirstPictureShowsTheText) {
  const auto pane = make<PxCanvasPane>();
  auto* label = pane->add(make<PxLabel>());
  label->setText("one&#xA;&#xA;two");
  place(pane, {100, 100});
  EXPECT_EQ(label->text(), "one\ntwo");
  EXPECT_FALSE(paintedArea(*label).isEmpty());
}

TEST_F(LabelTest, TextWaitsWhileNobodyCanSeeIt) {
  PxLabel* label = place(make<PxLabel>(), {100, 30});
  QStringList notes;
  note(label, notes, {"textChanged"});
  QString followed;
  const Subscription binding =
      watch(label, "text", [&](const Value& text) { followed = text.isNone() ? QString() : text.toText(); });
  // Three ways to be out of sight. The number keeps counting across them, so an old text cannot
  // pass for a new one. While hidden, the text and its follower are current and only `textChanged`
  // waits, once for all three changes.
  const std::function<void(bool)> ways[] = {[&](bool shown) { page->setVisible(shown); },
                                            [&](bool shown) { page->setHeight(shown ? 300 : 0); },
                                            [&](bool shown) { label->setVisible(shown); }};
  int value = 0;
  for (const auto& reveal : ways) {
    reveal(false);
    label->setText("");
    EXPECT_EQ(followed, "") << "not what was shown before";
    for (int i = 0; i < 3; ++i) label->setText(QString::number(++value));
    clock.advance(10'000);
    EXPECT_EQ(label->text(), QString::number(value));
    EXPECT_EQ(followed, QString::number(value)) << "who reads it may be seen";
    EXPECT_EQ(notes.size(), 0);
    reveal(true);
    EXPECT_EQ(std::exchange(notes, {}).size(), 1);
  }

  page->showSilently(false);
  label->setText("late");
  clock.advance(5000);
  page->showSilently(true);
  clock.advance(3000);
  EXPECT_EQ(notes.size(), 1);
  label->setText("late");
  label->setText({});
  EXPECT_EQ(notes.size(), 1);
}

TEST_F(LabelTest, AParentThatIsAsHighAsItsTextDoesNotHoldItBack) {
  // The box is given no height, so it depends on the label. If a flat parent held the text back
  // here, as the flat page does above, neither could ever grow.
  auto* box = page->add(make<Container>());
  auto* label = box->add(make<PxLabel>());
  frame();
  label->setText("21.5");
  frame();
  EXPECT_GT(box->height(), 10);
}

TEST_F(LabelTest, TakesItsSizeFromPictureAndPaddingAndCutsWhatDoesNotFit) {
  PxBoundLabel* label = place(make<PxBoundLabel>(), {10, 10});
  label->setImage(newAddress());
  frame();
  answer(http.last(), {40, 20});
  EXPECT_EQ(paintedArea(*page), QRect(0, 0, 10, 10));
  // The two corners of the rectangle carry left 4, top 1, right 2 and bottom 3. With a 40 by 20
  // picture this gives 40 + 4 + 2 = 46 by 20 + 1 + 3 = 24.
  label->setPadding(make<Rectangle>(QRectF(QPointF(4, 1), QPointF(2, 3))));
  label->setTextIconGap(0);
  label->doAutoSize();
  frame();
  EXPECT_EQ(label->ownSize(), QSizeF(46, 24));
  EXPECT_EQ(paintedArea(*page), QRect(4, 1, 40, 20));

  for (const char* address : {"http://a:81/ord?file:^x.png", "https://a/ord?file:^x.png"}) {
    label->setImage(address);
    EXPECT_EQ(label->image(), "file:^x.png");
  }
}

TEST_F(LabelTest, BlinksHiddenFirstAndOnlyOnTheDisplay) {
  const auto label = make<PxLabel>();
  label->setBackground(PxBackgroundSkin::of("red"));
  label->setBlink(true);
  place(label, {20, 20});
  for (bool shown : {false, true, false}) {
    EXPECT_EQ(label->background()->visible(), shown);
    clock.advance(1010);
  }
  // The fourth change of the blinking hides the background again. A skin replaced in that state
  // must be handed back visible, while the new one takes over the hidden phase.
  clock.advance(1000);
  const Ref<Component> replaced = label->background();
  label->setBackground(PxBackgroundSkin::of("blue"));
  EXPECT_TRUE(replaced->visible() && !label->background()->visible());
  page->removeChild(label);
  EXPECT_TRUE(label->background()->visible());
  label->setBackgroundBlinkEnabled(false);
  page->addChild(label);
  frame();
  EXPECT_TRUE(label->background()->visible());
}

TEST_F(LabelTest, IsHighlightedUnderThePointer) {
  PxBoundLabel* label = place(make<PxBoundLabel>(), {20, 20});
  label->setBackground(PxBackgroundSkin::of("#c8c8c8"));
  label->setMouseOver("highlight");
  for (const auto& [event, color] :
       {std::pair("mouseOver", QColor(100, 100, 165)), {"mouseOut", QColor(200, 200, 200)}}) {
    label->dispatch(event);
    frame();
    EXPECT_EQ(colorAt(*page, 5, 5), color);
  }
}

}  // namespace
}  // namespace sarvik
