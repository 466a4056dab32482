/*
 * Checks labels, wrapped texts, input fields and text areas: shortening, growing, typing,
 * scrolling, opening links and leaving no objects behind. Controls are put on the application page
 * and laid out by running frames, and input is sent through a pointer and a keyboard made for the
 * stage. One test puts its own System in place for a while to catch the addresses that would be
 * opened.
 */
#include <gtest/gtest.h>

#include <QUrl>

#include "core/class_info.h"
#include "platform/system.h"
#include "toolkit/application.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/controls/text/text.h"
#include "toolkit/controls/text/text_area.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/input/keyboard.h"
#include "toolkit/input/pointer.h"
#include "toolkit/stage.h"

namespace sarvik {
namespace {

class TextControlsTest : public testing::Test {
 protected:
  TextControlsTest() {
    Stage::instance().setWidth(800);
    Stage::instance().setHeight(600);
    // The page is the application itself, so the pointer is good until the destructor closes it.
    page = &Application::instance();
  }
  ~TextControlsTest() override { Application::close(); }
  template <class T>
  T* add(Ref<T> control) {
    page->addChild(control);
    Frames::instance().run();
    return control;
  }

  ManualClock clock;
  Container* page;
};

TEST_F(TextControlsTest, ALabelShowsWhatFitsAndTellsTheRest) {
  Label* label = add(make<Label>());
  label->setText("A rather long label");
  Frames::instance().run();
  const double whole = label->width();
  EXPECT_EQ(label->textField().text(), "A rather long label");
  // One less than the natural width is enough to cut the text. The field then shows the short
  // form, while text() keeps the whole and the tool tip offers it.
  label->setWidth(whole - 1);
  Frames::instance().run();
  EXPECT_EQ(label->textField().text(), "A rather long la...");
  EXPECT_EQ(label->text(), "A rather long label");
  EXPECT_EQ(label->toolTip(), "A rather long label");
  label->setWidth(whole);
  Frames::instance().run();
  EXPECT_EQ(label->textField().text(), "A rather long label");
  EXPECT_EQ(label->toolTip(), "");
}

TEST_F(TextControlsTest, ATextGrowsWithTheWidthThatItIsGiven) {
  auto text = make<Text>();
  text->setText("one two three four");
  text->setPercentWidth(100);
  page->setWidth(60);
  add(text);
  Frames::instance().run();
  // The font size stands for the height of a line: at a width of 60 the text needs more than two,
  // and at 300 it fits on one.
  const double line = text->textField().format().size;
  EXPECT_GT(text->height(), 2 * line);
  page->setWidth(300);
  Frames::instance().run();
  // The height depends on the width that the text has been given, so it is read after a second
  // frame.
  Frames::instance().run();
  EXPECT_LT(text->height(), 2 * line);
}

TEST_F(TextControlsTest, TypingReachesAFieldInAScaledAndTurnedCanvas) {
  page->setClipContent(false);
  Container* canvas = add(make<Container>());
  canvas->setX(300);
  canvas->setScaleX(2);
  canvas->setScaleY(2);
  // Doubled and turned by 90 degrees, a point (x, y) of the canvas lands at (300 - 2y, 2x). The
  // shift to 300 keeps the field on the stage.
  canvas->setRotation(90);
  auto input = make<TextInput>();
  QStringList heard;
  for (const char* type : {"textInput", "change", "enter"})
    input->addEventListener(type, Listener(input, [&](Event& event) { heard += event.type().text(); }));
  // The listeners are already in place, and a text set by code must not reach them.
  input->setText("one two");
  canvas->addChild(input);
  Frames::instance().run();
  EXPECT_TRUE(heard.isEmpty());

  Pointer pointer(Stage::instance());
  Keyboard keyboard(Stage::instance());
  auto press = [&](PointerInput::Action action, int position) {
    // The caret's place is taken from the field and mapped to the stage, so the same positions
    // work under any scale and turn.
    const QPointF point = input->textField().localToGlobal(input->textField().caretRect(position).center());
    pointer.handle({action, point, action != PointerInput::Action::Release});
  };
  // Dragging from 4 to 7 selects "two", which the typed x replaces. The move to 0 after the
  // release must not widen the selection, or "one" would go too.
  press(PointerInput::Action::Press, 4);
  press(PointerInput::Action::Move, 7);
  press(PointerInput::Action::Release, 7);
  press(PointerInput::Action::Move, 0);
  keyboard.handle({.code = 'X', .text = "x"});
  keyboard.handle({.code = KeyCode::Enter});
  EXPECT_EQ(input->text(), "one x");
  EXPECT_EQ(heard, QStringList({"textInput", "change", "enter"}));
  // A disabled field takes no more keys.
  input->setEnabled(false);
  keyboard.handle({.code = 'Y', .text = "y"});
  EXPECT_EQ(input->text(), "one x");
}

TEST_F(TextControlsTest, AnAreaScrollsAndCountsItsLines) {
  TextArea* area = add(make<TextArea>());
  area->setText("1\n2\n3\n4\n5\n6\n7\n8");
  Frames::instance().run();
  EXPECT_EQ(area->get("numLines"_n).toInt(), 8);
  Pointer pointer(Stage::instance());
  // Far more than there is to scroll, so the position ends at its maximum.
  pointer.handle({.action = PointerInput::Action::Wheel, .position = {20, 20}, .delta = -100});
  EXPECT_GT(area->verticalScrollPosition(), 0);
  EXPECT_EQ(area->verticalScrollPosition(), area->maxVerticalScrollPosition());
  // New text without its tags is what text() returns, and the area goes back to the top.
  area->setHtmlText("<b>one</b>");
  EXPECT_EQ(area->text(), "one");
  EXPECT_EQ(area->verticalScrollPosition(), 0);
}

TEST_F(TextControlsTest, OnlyLinksToPagesMailAndTelephonesOpen) {
  class Browser : public System {
   public:
    QStringList opened;

   protected:
    bool open(const QUrl& address) override {
      opened += address.toString();
      return true;
    }
  } browser;
  // The replaced system is kept and put back at the end, because the browser lives only as long as
  // this test.
  System* before = System::replace(&browser);
  TextArea* area = add(make<TextArea>());
  Pointer pointer(Stage::instance());
  for (const char* address : {"http://host/a", "file:///etc/passwd", "mailto:a@b"}) {
    area->setHtmlText(QStringLiteral("<a href='%1'>link</a> text").arg(address));
    // The first place lies on the link and the second on the plain text behind it, so an address
    // that may open is opened once.
    for (double x : {10.0, 35.0}) {
      pointer.handle({PointerInput::Action::Press, {x, 10}, true});
      pointer.handle({PointerInput::Action::Release, {x, 10}});
    }
  }
  EXPECT_EQ(browser.opened, QStringList({"http://host/a", "mailto:a@b"}));
  System::replace(before);
}

TEST_F(TextControlsTest, NothingIsLeftAfterThem) {
  const size_t before = Object::liveCount();
  // Made by class name and filled by property name, so creation through ClassInfo is covered too.
  for (const char* name : {"Label", "Text", "TextInput", "TextArea"}) {
    const Value control = ClassInfo::find(name)->create();
    control.object()->set("text"_n, "a\nb");
    page->addChild(control.as<Node>());
    control.as<Component>()->setFocus();
    Frames::instance().run();
    page->removeChild(control.as<Node>());
  }
  // The last control still has the focus from the loop, and it is let go before counting.
  Stage::instance().setFocus(nullptr);
  EXPECT_EQ(Object::liveCount(), before) << Object::liveReport().toStdString();
}

}  // namespace
}  // namespace sarvik
