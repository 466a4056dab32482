/*
 * Sends pointer and key input to the stage and checks who hears it, in which order, and what
 * pop-ups do to it. Most tests place squares that write their name and each mouse event into
 * notes, so one list shows the order over several nodes. Keys go through the fixture's own
 * keyboard, which acts on the focus of the same stage. Many tests run a frame after a change, so
 * that positions are up to date before the next input.
 */
#include "toolkit/controls/text/text_input.h"
#include "toolkit/input/keyboard.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

using Action = PointerInput::Action;

class InputTest : public StageTest {
 protected:
  // A filled square that notes what it hears.
  Container* square(const QString& name, double x, Container& parent = Application::instance()) {
    auto* box = parent.add(make<Container>());
    box->setName(name);
    box->setX(x);
    box->setWidth(50);
    box->setHeight(50);
    box->drawing().fillRect({0, 0, 50, 50}, 0x808080);
    for (const char* type : {"mouseDown", "mouseUp", "click", "doubleClick", "rollOver", "rollOut"})
      box->addEventListener(type, Listener(box, [this](Event& event) {
                              notes += static_cast<Node*>(event.currentTarget())->name() + " " +
                                       event.type().text();
                            }));
    // Lays the box out, so that a test can press on it at once.
    Frames::instance().run();
    return box;
  }

  Keyboard keyboard{Stage::instance()};
  QStringList notes;
};

TEST_F(InputTest, ATapIsOverPressedReleasedClickedAndOut) {
  Container* outer = square("outer", 0);
  square("inner", 0, *outer);
  tap({10, 10});
  // Entering runs from the outer node to the inner one and leaving the other way round, while
  // presses and clicks rise from the inner node to its parent.
  EXPECT_EQ(notes, QStringList({"outer rollOver", "inner rollOver", "inner mouseDown", "outer mouseDown",
                                "inner mouseUp", "outer mouseUp", "inner click", "outer click",
                                "inner rollOut", "outer rollOut"}));
}

TEST_F(InputTest, AClickNeedsPressAndReleaseOnTheSameNode) {
  square("a", 0)->setDoubleClickEnabled(true);
  square("b", 100);
  pointer.handle({Action::Press, {10, 10}, true});
  pointer.handle({Action::Move, {110, 10}, true});
  pointer.handle({Action::Release, {110, 10}});
  EXPECT_FALSE(notes.contains("b click"));
  notes.clear();
  for (int i = 0; i < 3; ++i) tap({10, 10});
  // The filter minds upper and lower case, so "lick" finds both click and doubleClick. The third
  // tap starts a new count.
  EXPECT_EQ(notes.filter("lick"), QStringList({"a click", "a doubleClick", "a click"}));
}

TEST_F(InputTest, WhatAppearedUnderARestingMouseIsEnteredBeforeItIsPressed) {
  square("below", 0);
  pointer.handle({Action::Move, {10, 10}});
  square("above", 0);
  // No move comes between the new square and the press, so the press itself must first tell both
  // squares that the pointer has changed places.
  pointer.handle({Action::Press, {10, 10}, true});
  pointer.handle({Action::Move, {200, 100}, true});
  EXPECT_EQ(notes, QStringList({"below rollOver", "below rollOut", "above rollOver", "above mouseDown",
                                "above rollOut"}));
}

TEST_F(InputTest, PointerFindsWhatIsDrawnThroughScaleAndDeafness) {
  Container* outer = square("outer", 0);
  Container* inner = square("inner", 60, *outer);
  outer->setClipContent(false);
  // At twice the size outer is drawn from 0 to 100 and inner from 120 to 220. So 130 is on inner
  // and 110 falls in the gap.
  outer->setScaleX(2);
  Frames::instance().run();
  EXPECT_EQ(hitTest(Stage::instance(), {130, 10}), inner);
  // Now outer answers for what its child has drawn, even beyond its own square.
  outer->setMouseChildren(false);
  EXPECT_EQ(hitTest(Stage::instance(), {130, 10}), outer);
  EXPECT_EQ(hitTest(Stage::instance(), {110, 10}), nullptr) << "nothing is drawn there";
  outer->setEnabled(false);
  tap({130, 10});
  // A disabled node still hears the pointer come and go, but no press or click.
  EXPECT_EQ(notes, QStringList({"outer rollOver", "outer rollOut"}));
}

TEST_F(InputTest, AModalPopUpTakesAllInputAndAPressOutsideCloses) {
  Container* below = square("below", 0);
  auto popUp = make<Container>();
  popUp->setWidth(50);
  popUp->setHeight(50);
  popUp->drawing().fillRect({0, 0, 50, 50}, 0xFFFFFF);
  PopUps::add(popUp, nullptr, true);
  PopUps::center(popUp);
  Frames::instance().run();
  // Centred in a window of 400 x 300: (400 - 50) / 2 = 175 and (300 - 50) / 2 = 125.
  EXPECT_EQ(QPointF(popUp->x(), popUp->y()), QPointF(175, 125));
  bool closed = false;
  PopUps::closeOnPressOutside(popUp, [&] {
    closed = true;
    PopUps::remove(popUp);
  });
  Frames::instance().run();
  tap({180, 130});
  EXPECT_FALSE(closed);
  // The pop-up closes during this tap, yet the square below must not get the rest of it as a
  // click. The next tap reaches it as usual.
  tap({10, 10});
  EXPECT_TRUE(closed);
  EXPECT_FALSE(notes.contains("below mouseDown") || notes.contains("below click"))
      << "the blanket took the press";
  tap({10, 10});
  EXPECT_TRUE(notes.contains("below click"));
  EXPECT_EQ(PopUps::topmostModal(), nullptr);
  below->setVisible(false);
}

TEST_F(InputTest, KeysGoToTheFocusAndTabMovesIt) {
  Container* a = square("a", 0);
  Container* b = square("b", 100);
  Container* c = square("c", 200);
  for (Container* box : {a, b, c}) box->setTabEnabled(true);
  c->setTabIndex(0);
  const KeyInput tab{.code = KeyCode::Tab};
  QStringList order;
  for (int i = 0; i < 4; ++i) {
    keyboard.handle(tab);
    order += Stage::instance().focus()->name();
  }
  // Index 0 puts c first, the boxes without an index follow in the order they were added, and then
  // it starts again.
  EXPECT_EQ(order, QStringList({"c", "a", "b", "c"}));
  c->addEventListener("keyDown"_n, Listener(c, [](Event& event) { event.preventDefault(); }));
  EXPECT_TRUE(keyboard.handle(tab));
  EXPECT_EQ(Stage::instance().focus(), c) << "it kept the key";
  // The same box has the focus and is the default button, and Enter must click it only once.
  keyboard.setDefaultButton(b);
  b->setFocus();
  keyboard.handle({.code = KeyCode::Enter});
  EXPECT_EQ(notes, QStringList({"b click"}));
}

TEST_F(InputTest, KeysDoNotReachAFieldThatTheUserCannotReach) {
  // The modal pop-up must stay the last way. It remains open after the loop and would keep a later
  // round from typing its first letter.
  const std::function<void(Container&)> ways[] = {
      [](Container& box) { box.setVisible(false); },
      [](Container& box) { box.setEnabled(false); },
      [](Container& box) { Application::instance().removeChild(&box); },
      [](Container&) { PopUps::add(make<Container>(), nullptr, true); },
  };
  for (const auto& putAway : ways) {
    // The reference keeps the box alive when it is taken off the application.
    const Ref<Container> box = square("box", 0);
    auto* input = box->add(make<TextInput>());
    input->setFocus();
    keyboard.setDefaultButton(box);
    keyboard.handle({.text = "a"});
    putAway(*box);
    keyboard.handle({.text = "b"});
    keyboard.handle({.code = KeyCode::Enter});
    EXPECT_EQ(input->text(), "a") << &putAway - ways;
    // Enter must not click the default button either, since that is the box that was put away.
    EXPECT_EQ(Stage::instance().focus(), nullptr);
    EXPECT_EQ(notes, QStringList());
  }
  auto above = make<TextInput>();
  PopUps::add(above);
  above->setFocus();
  keyboard.handle({.text = "c"});
  EXPECT_EQ(above->text(), "c") << "what is opened over a modal pop-up is within reach";

  const auto question = make<Container>();
  PopUps::add(question, nullptr, true);
  // This letter is lost because the question lies over the field. When it is removed, the field
  // takes keys again without a new setFocus.
  keyboard.handle({.text = "d"});
  PopUps::remove(question);
  keyboard.handle({.text = "e"});
  EXPECT_EQ(above->text(), "ce") << "the focus comes back";
}

TEST_F(InputTest, PopUpsStayInsideAWindowThatIsTurned) {
  const Ref<Container> dialog = square("dialog", 0), menu = square("menu", 340);
  frame();
  dialog->setWidth(360);
  PopUps::add(dialog, nullptr, true);
  PopUps::center(dialog);
  PopUps::add(menu);
  const auto placeIn = [&](double width, double height) {
    Stage::instance().setWidth(width);
    Stage::instance().setHeight(height);
    frame();
    return QRectF(dialog->x(), dialog->y(), dialog->width(), dialog->height());
  };
  // The dialog wants 360 but the window has 300, so it fills the width, and the menu moves in to
  // 300 - 50 = 250. The wanted width is not forgotten: at 400 the dialog is 360 wide again.
  EXPECT_EQ(placeIn(300, 400), QRectF(0, 175, 300, 50));
  EXPECT_EQ(menu->x(), 250);
  EXPECT_EQ(placeIn(400, 300), QRectF(20, 125, 360, 50));
  PopUps::growWithWindow(*dialog);
  // Both sides grow by 1.25, from 360 x 50 to 450 x 62.5. The middle would be at y 368.75, and the
  // fraction is dropped.
  EXPECT_EQ(placeIn(1280, 800), QRectF(415, 368, 450, 62.5));
  EXPECT_EQ(placeIn(400, 300), QRectF(20, 125, 360, 50));
}

TEST_F(InputTest, ATallInputHasItsLineInTheMiddleAndATextCursor) {
  auto input = make<TextInput>();
  input->setHeight(60);
  show(input);
  const TextField& field = input->textField();
  // The caret is measured within the text field, so the place of the field is added to compare it
  // with half the height of 60.
  EXPECT_NEAR(field.y() + field.caretRect(0).center().y(), 30, 1);
  const auto cursorAt = [&](QPointF point) {
    // The cursor depends on where the pointer was last, so it is moved there first. The second
    // point, at y 90, is below the input.
    pointer.handle(PointerInput{.action = Action::Move, .position = point});
    return pointer.cursor();
  };
  EXPECT_EQ(cursorAt({20, 30}), Qt::IBeamCursor);
  EXPECT_EQ(cursorAt({20, 90}), Qt::ArrowCursor);
}

}  // namespace
}  // namespace sarvik
