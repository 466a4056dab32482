/*
 * Tests buttons and radio buttons on a stage with simulated mouse, finger and key input. Each test
 * shows its controls, feeds input to them and then compares the skin, the selection or the events
 * collected in notes. A skin is looked at after a frame has run, and notes keeps growing until a
 * test clears it.
 */
#include "core/class_info.h"
#include "toolkit/controls/buttons/check_box.h"
#include "toolkit/controls/buttons/radio_button_group.h"
#include "toolkit/controls/skin.h"
#include "toolkit/input/keyboard.h"
#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

class ButtonTest : public StageTest {
 protected:
  // Hides the base's show and listens before the button is on the stage, so events from its first
  // frames would be noted as well.
  Button* show(const QString& label) {
    auto button = make<Button>();
    button->setLabel(label);
    note(button, notes, {"buttonDown", "click", "change", "valueCommit"});
    return StageTest::show(button);
  }
  QString skinOf(const Button* button) {
    frame();
    return button->skin()->name();
  }

  Keyboard keyboard{Stage::instance()};
  QStringList notes;
};

// Leaving with the mouse held down shows the up skin, not the over skin, and coming back presses
// it again. In the notes, setSelected from code adds a valueCommit but no change.
TEST_F(ButtonTest, ShowsTheSkinOfItsStateWhileTheMousePressesIt) {
  using Action = PointerInput::Action;
  Button* button = show("Start");
  const QPointF inside = centerOf(*button), outside(390, 290);
  EXPECT_EQ(skinOf(button), "upSkin");
  pointer.handle({Action::Move, inside});
  EXPECT_EQ(skinOf(button), "overSkin");
  pointer.handle({Action::Press, inside, true});
  EXPECT_EQ(skinOf(button), "downSkin");
  pointer.handle({Action::Move, outside, true});
  EXPECT_EQ(skinOf(button), "upSkin") << "dragged off it";
  pointer.handle({Action::Move, inside, true});
  EXPECT_EQ(skinOf(button), "downSkin") << "and back";
  pointer.handle({Action::Release, inside});
  EXPECT_EQ(skinOf(button), "overSkin");
  button->setSelected(true);
  button->setEnabled(false);
  EXPECT_EQ(skinOf(button), "selectedDisabledSkin");
  EXPECT_EQ(notes, QStringList({"buttonDown", "click", "valueCommit"}));
}

// A finger gives buttonDown ahead of the other events, keys do not. The button is selected after
// the tap, so Enter turns it off and Space on again, with the same events both ways.
TEST_F(ButtonTest, IsPressedByFingerAndKeys) {
  Button* button = show("Start");
  button->setToggle(true);
  const QStringList pressed{"click"}, turnedOver{"change", "valueCommit", "click"};
  tap(*button);
  EXPECT_EQ(notes, QStringList({"buttonDown"}) + turnedOver);
  EXPECT_TRUE(button->selected());
  EXPECT_EQ(skinOf(button), "selectedUpSkin") << "a finger that has left is not over it";

  for (int key : {int(KeyCode::Enter), int(KeyCode::Space)}) {
    notes.clear();
    button->setFocus();
    keyboard.handle({.code = key});
    keyboard.handle({.pressed = false, .code = key});
    EXPECT_EQ(notes, turnedOver) << key;
  }
  notes.clear();
  button->setEnabled(false);
  tap(*button);
  keyboard.handle({.code = KeyCode::Enter});
  EXPECT_EQ(notes, QStringList());
}

class OtherSkin : public Skin {
  KV_OBJECT(OtherSkin)
};
KV_REGISTER(OtherSkin, Skin, "test");

TEST_F(ButtonTest, TakesSkinsByStyleForOneStateOrForAll) {
  Button* button = show("Start");
  button->setStyle("overSkin"_n, OtherSkin::staticClass());
  frame();
  // The mouse is not over the button yet, so the style for that state must not show.
  EXPECT_EQ(dynamic_cast<OtherSkin*>(button->skin()), nullptr);
  pointer.handle({PointerInput::Action::Move, centerOf(*button)});
  frame();
  EXPECT_NE(dynamic_cast<OtherSkin*>(button->skin()), nullptr);
  button->setStyle("overSkin"_n, nullptr);
  frame();
  EXPECT_EQ(button->skin(), nullptr) << "an explicit none draws nothing";
}

TEST_F(ButtonTest, OfRadioButtonsOneIsSelectedInEachContainer) {
  auto addButtons = [this](const char* group) {
    std::vector<RadioButton*> buttons;
    auto box = make<Container>();
    // Puts the second box 100 below the first, so that taps on one do not reach the other.
    box->setY(100.0 * Application::instance().numChildren());
    for (int i = 0; i < 3; ++i) {
      buttons.push_back(box->add(make<RadioButton>()));
      buttons[size_t(i)]->setX(100 * i);
      buttons[size_t(i)]->setValue(i);
      buttons[size_t(i)]->setGroupName(group);
    }
    StageTest::show(box);
    return buttons;
  };
  const auto first = addButtons("speed"), second = addButtons("speed");
  note(first[1], notes, {"change"});
  tap(*first[0]);
  tap(*second[2]);
  tap(*first[1]);
  tap(*first[1]);
  // The first two taps select other buttons, the third selects first[1] and gives the one change,
  // and the fourth alters nothing.
  EXPECT_EQ(notes, QStringList({"change"})) << "the selected one stays selected";
  EXPECT_EQ(RadioButtonGroup(*first[0]->parent(), "speed").selectedValue().toInt(), 1);
  // Both groups are called "speed", yet the taps in the first box leave the choice in the second
  // as it was.
  EXPECT_EQ(RadioButtonGroup(*second[0]->parent(), "speed").selection(), second[2]);
}

}  // namespace
}  // namespace sarvik
