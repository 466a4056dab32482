/*
 * Shows the toolkit's buttons in their variants: push buttons, fixed states, toggles, links,
 * styles, check boxes and radio buttons. The page constant at the end passes a function that lays
 * out rows of cards and hands each card to one of the fill functions. Those create their buttons
 * through a shared template, which adds the button first and returns it for further settings.
 */
#include "page.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/buttons/check_box.h"
#include "toolkit/controls/buttons/link_button.h"
#include "toolkit/controls/buttons/radio_button.h"
#include "toolkit/controls/text/label.h"

namespace sarvik::gallery {

namespace {

// A button that shows one state whatever the pointer does.
class ButtonInState : public Button {
 public:
  // The button is never really disabled, only cut off from mouse and Tab key. Its state therefore
  // lives in the string alone, and both overrides below have to read it from there.
  ButtonInState(const QString& state, const QString& label) : state_(state) {
    setLabel(label);
    setMinWidth(104);
    setHeight(34);
    setMouseEnabled(false);
    setTabEnabled(false);
  }

 protected:
  // The skin name asked for is dropped and the fixed one passed on, so whatever state the base
  // class computes is not shown.
  void showSkin(const QString&) override { Button::showSkin(state_); }
  uint32_t labelColor() const override {
    // The first letter is left out of the search so that it matches both "disabled" and
    // "selectedDisabled".
    return color(state_.contains(QLatin1String("isabled")) ? "disabledColor"_n : "color"_n);
  }

 private:
  QString state_;
};

// Returns the button after it has joined its parent, which keeps it alive once the temporary
// reference from make() is gone.
template <class T>
T* addButton(Box& parent, const QString& label) {
  T* button = parent.add(make<T>());
  button->setLabel(label);
  return button;
}

void fillPushButtons(Box& card) {
  Box& usual = addLine(card);
  addButton<Button>(usual, QStringLiteral("Save"));
  addButton<Button>(usual, QStringLiteral("Standard"))->setEmphasized(true);
  addButton<Button>(usual, QStringLiteral("Not now"))->setEnabled(false);

  Box& large = addLine(card);
  for (const auto& [label, icon] :
       {std::pair("Add a point", Picture::Plus), std::pair("Settings", Picture::Gear)}) {
    Button* button = addButton<Button>(large, QString::fromLatin1(label));
    button->setIcon(picture(icon));
    button->setHeight(44);
  }
  Button* above = addButton<Button>(large, QStringLiteral("Alarms"));
  above->setIcon(picture(Picture::Bell));
  above->setLabelPlacement(QStringLiteral("bottom"));
  above->setMinWidth(72);
  above->setHeight(44);
}

void fillStates(Box& card) {
  const std::pair<const char*, const char*> states[] = {
      {"up", "Up"}, {"over", "Over"}, {"down", "Down"}, {"disabled", "Disabled"}};
  Box& plain = addLine(card);
  for (const auto& [state, label] : states)
    plain.add(make<ButtonInState>(QString::fromLatin1(state), QString::fromLatin1(label)));
  Box& selected = addLine(card);
  for (const auto& [state, label] : states) {
    const QString name = QString::fromLatin1(label);
    // The capitalised label doubles as the end of the state name: "Up" gives "selectedUp".
    // Changing a label here therefore changes the skin that is asked for.
    selected.add(make<ButtonInState>(QStringLiteral("selected") + name, name));
  }
}

void fillToggles(Box& card) {
  Box& line = addLine(card);
  for (const char* label : {"Heating", "Cooling", "Ventilation"}) {
    Button* button = addButton<Button>(line, QString::fromLatin1(label));
    button->setToggle(true);
    button->setHeight(38);
    // The button is already in the line, so the count is 1 for the first one only: Heating starts
    // selected, the others do not.
    button->setSelected(line.numChildren() == 1);
  }
  Box& links = addLine(card);
  addButton<LinkButton>(links, QStringLiteral("A link"));
  LinkButton* withIcon = addButton<LinkButton>(links, QStringLiteral("Lights"));
  withIcon->setIcon(picture(Picture::Bulb));
  addButton<LinkButton>(links, QStringLiteral("Disabled"))->setEnabled(false);
}

void fillColors(Box& card) {
  Box& line = addLine(card);
  // Label, theme colour and corner radius. A radius of 17 is half the height of 34 set below,
  // which makes the ends of "Round" half circles.
  const std::tuple<const char*, uint32_t, double> looks[] = {
      {"Green", 0x3C9A46, 4}, {"Round", 0x009DFF, 17}, {"Square", 0xD9822B, 0}};
  for (const auto& [label, color, radius] : looks) {
    Button* button = addButton<Button>(line, QString::fromLatin1(label));
    button->setHeight(34);
    button->setEmphasized(true);
    button->setStyle("themeColor"_n, color);
    button->setStyle("cornerRadius"_n, radius);
  }
}

template <class T>
void fillChoices(Box& card, std::initializer_list<const char*> labels) {
  for (const char* label : labels) {
    T* choice = addButton<T>(card, QString::fromLatin1(label));
    // Compares pointers, not text, which is enough because the loop variable is a copy of the
    // list's own element. "Day" starts selected, "Week" and "Month" do not. With an empty list the
    // loop never runs, so begin() is not read.
    choice->setSelected(label == *labels.begin());
    choice->setMinHeight(28);
  }
  T* disabled = addButton<T>(card, QStringLiteral("Not available"));
  disabled->setMinHeight(28);
  disabled->setEnabled(false);
}

const Page buttonsPage(10, "Buttons", "Pressed by finger, mouse or key", [](Box& page) {
  Box& first = addRow(page);
  fillPushButtons(addCard(first, QStringLiteral("Push buttons")));
  fillStates(
      addCard(first, QStringLiteral("The eight states"), QStringLiteral("Plain above, selected below")));
  Box& second = addRow(page);
  fillToggles(addCard(second, QStringLiteral("Toggles and links")));
  fillColors(addCard(second, QStringLiteral("Styles"), QStringLiteral("themeColor and cornerRadius")));
  Box& third = addRow(page);
  fillChoices<CheckBox>(addCard(third, QStringLiteral("Check boxes")),
                        {"Follow the schedule", "Tell me about alarms"});
  fillChoices<RadioButton>(addCard(third, QStringLiteral("Radio buttons")), {"Day", "Week", "Month"});
});

}  // namespace

}  // namespace sarvik::gallery
