/*
 * Drives the controls that choose a value by touches, keys and a clock moved by hand, and checks
 * the value, the events and their order. The drop-downs and menus open above the page, so their
 * rows are tapped there, and the tests also check that they go away again. The fixture supplies
 * the stage, the pointer and the clock; note() collects the names of events in a list that is
 * compared as one string.
 */
#include "../stage_test.h"
#include "core/xml.h"
#include "toolkit/choices/color_picker.h"
#include "toolkit/menus/menu_button.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/pop_ups.h"
#include "toolkit/skinned/kv_skined_combo_box.h"
#include "toolkit/sliders/numeric_stepper.h"
#include "toolkit/sliders/slider.h"

namespace sarvik {
namespace {

using Choices = StageTest;

// The data run from 1 to 3 while the indices run from 0 to 2, so a value taken from the index by
// mistake would show.
Ref<List> speeds() {
  return make<List>(std::vector<Value>{Record::of({{"label"_n, "Low"}, {"data"_n, 1}}),
                                       Record::of({{"label"_n, "Medium"}, {"data"_n, 2}}),
                                       Record::of({{"label"_n, "High"}, {"data"_n, 3}})});
}

TEST_F(Choices, AComboBoxIsChosenFromByFingerAndByKeys) {
  ComboBox* box = show(make<ComboBox>());
  box->setDataProvider(speeds());
  frame();
  QStringList heard;
  note(box, heard, {"open", "change", "close"});
  tap(*box);
  ASSERT_TRUE(box->dropDown());
  // A row has to be high enough for a finger, 44 at the least.
  EXPECT_GE(box->dropDown()->rowAt(0)->height(), 44);
  tap(*box->dropDown()->rowAt(1));
  EXPECT_EQ(heard.join(' '), "open change close");
  EXPECT_EQ(box->value().toNumber(), 2);
  EXPECT_EQ(box->textInput().text(), "Medium");

  // Both rounds move one down from "Medium"; Escape drops that move and Enter takes it.
  for (const int key : {KeyCode::Space, KeyCode::Down, KeyCode::Escape}) pressKey(key);
  EXPECT_EQ(box->text(), "Medium");
  for (const int key : {KeyCode::Space, KeyCode::Down, KeyCode::Enter}) pressKey(key);
  EXPECT_EQ(box->text(), "High");

  // The old index, 2, would lie beyond the end of the new list of two; the box must come out at 0,
  // where "High" now stands.
  box->setDataProvider(make<List>(std::vector<Value>{"High", "Off"}));
  EXPECT_EQ(box->selectedIndex(), 0);
}

TEST_F(Choices, ADropDownGoesWithAPressElsewhereAndWithItsControl) {
  ComboBox* box = show(make<KvSkinedComboBox>());
  box->setStyle("isKvSkinedStyle"_n, true);
  box->setDataProvider(speeds());
  frame();
  EXPECT_EQ(box->height(), 21);
  tap(*box);
  ASSERT_TRUE(box->dropDown());
  tap({390, 290});
  EXPECT_FALSE(box->dropDown());
  box->open();
  // The box itself stays visible; hiding an ancestor has to close its list as well.
  Application::instance().setVisible(false);
  EXPECT_FALSE(box->dropDown());
  Application::instance().setVisible(true);
  box->open();
  // The Ref keeps the list alive once its box is gone, so that isShown() can still be asked about
  // it.
  const Ref<ListBase> list = box->dropDown();
  Application::instance().removeChild(box);
  EXPECT_FALSE(PopUps::isShown(list));
}

TEST_F(Choices, AreDrawnAgainInANewBorderColor) {
  for (const Ref<Component>& choice :
       std::initializer_list<Ref<Component>>{make<ComboBox>(), make<ColorPicker>(), make<NumericStepper>()}) {
    show(choice);
    const QImage before = renderToImage(*choice);
    choice->setStyle("borderColor"_n, 0xFF0000);
    frame();
    EXPECT_NE(renderToImage(*choice), before) << choice->describe().toStdString();
  }
}

TEST_F(Choices, AColorIsPickedFromTheSwatches) {
  ColorPicker* picker = show(make<ColorPicker>());
  // One color is given as text and the other as a number; both forms are accepted in a list.
  picker->setDataProvider(make<List>(std::vector<Value>{"#FF0000", 0x00FF00}));
  tap(*picker);
  ASSERT_TRUE(picker->dropDown());
  tap(picker->dropDown()->localToGlobal(picker->dropDown()->swatchRect(1).center()));
  EXPECT_EQ(picker->selectedColor(), 0x00FF00u);
  EXPECT_FALSE(picker->dropDown());
}

TEST_F(Choices, ASliderChangesWhenItIsLetGoOrWhileItIsDragged) {
  Slider* slider = show(make<HSlider>());
  // The value is set before its range and must still be -20 after the frame, when the range
  // includes it.
  slider->setValue(-20);
  slider->setMinimum(-50);
  slider->setMaximum(50);
  slider->setSnapInterval(10);
  slider->setWidth(114);  // a pixel a unit
  frame();
  EXPECT_EQ(slider->value(), -20);
  QStringList heard;
  note(slider, heard, {"thumbPress", "thumbDrag", "change", "thumbRelease"});
  // The value -20 is 30 units above the minimum and the thumb's centre starts 7 in, so it stands
  // at 7 + 30 = 37. Moved by 42 to 79 it points at 22, which snaps to 20. The y of 60 shows that
  // the drag goes on when the finger strays sideways.
  touch(TouchPoint::State::Pressed, {37, 5});
  touch(TouchPoint::State::Moved, {79, 60});
  EXPECT_EQ(slider->value(), -20);
  touch(TouchPoint::State::Released, {79, 60});
  EXPECT_EQ(slider->value(), 20);
  EXPECT_EQ(heard.join(' '), "thumbPress thumbDrag change thumbRelease");

  // The thumb now stands at 77, for the value 20. With live dragging the value changes before the
  // release, and a finger far past the end gives the maximum.
  slider->setLiveDragging(true);
  touch(TouchPoint::State::Pressed, {77, 5});
  touch(TouchPoint::State::Moved, {300, 5});
  EXPECT_EQ(slider->value(), 50);
  // The finger is still down, so the touch has to be ended here.
  pointer.cancel();
}

TEST_F(Choices, AVerticalSliderHasItsMinimumAtTheBottom) {
  Slider* slider = show(make<VSlider>());
  tap({5, 2});
  EXPECT_EQ(slider->value(), 10);
}

TEST_F(Choices, AStepperStepsByFractionsAndRepeatsWhileHeld) {
  NumericStepper* stepper = show(make<NumericStepper>());
  stepper->setStepSize(0.1);
  stepper->setMaximum(1);
  // Adding 0.1 three times in doubles gives slightly more than 0.3, and the text must not show it.
  for (int taps = 0; taps < 3; ++taps) tap(stepper->upButton());
  EXPECT_EQ(stepper->textInput().text(), "0.3");
  touch(TouchPoint::State::Pressed, centerOf(stepper->upButton()));
  // From 0.3 to 1 takes seven steps; holding on longer must not go beyond the maximum.
  clock.advance(3000);
  touch(TouchPoint::State::Released, centerOf(stepper->upButton()));
  EXPECT_EQ(stepper->value(), 1);

  stepper->setFocus();
  stepper->textInput().selectAll();
  // The insertion replaces the selected text, and Enter brings -7 up to the minimum, 0.
  stepper->textInput().textField().editor().insert("-7");
  pressKey(KeyCode::Enter);
  EXPECT_EQ(stepper->textInput().text(), "0");
}

TEST_F(Choices, AMenuTellsOfAnEntryOfAnyDepth) {
  const Ref<Xml> entries = Xml::parse(QStringLiteral(R"(<menu><item label="Print" enabled="false"/>
    <item type="separator"/><item label="View"><item label="Legend" type="check"/></item></menu>)"));
  MenuButton* button = show(make<MenuButton>());
  button->setDataProvider(entries);
  QString chosen;
  button->addEventListener("itemClick"_n,
                           Listener(button, [&](Event& event) { chosen = event.get("text"_n).toText(); }));
  Menu& menu = button->menu();
  tap(*button);
  ASSERT_TRUE(menu.isShown());
  EXPECT_FALSE(menu.verticalScrollBar());
  // "Print" is disabled, so this tap chooses nothing and leaves the menu open for the next one.
  // Row 1 is the separator, which makes "View" row 2.
  tap(*menu.rowAt(0));
  tap(*menu.rowAt(2));
  ASSERT_TRUE(menu.submenu());
  tap(*menu.submenu()->rowAt(0));
  EXPECT_EQ(chosen, "Legend");
  EXPECT_EQ(entries->descendants("item").back()->attribute("toggled"), "true");
  EXPECT_FALSE(menu.isShown());

  tap(*button);
  // One Down comes to "View", since the disabled entry and the separator are passed over; Right
  // opens its submenu. Choosing the check entry again turns its attribute back.
  for (const int key : {KeyCode::Down, KeyCode::Right, KeyCode::Down, KeyCode::Enter}) pressKey(key);
  EXPECT_EQ(entries->descendants("item").back()->attribute("toggled"), "false");
}

}  // namespace
}  // namespace sarvik
