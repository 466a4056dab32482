/*
 * Styles the controls that the header creates and stacks them in rows, from top to bottom in the
 * order of the addBar() calls. The dress helpers give fields and buttons one look, and addBar()
 * gives the controls one height. No listeners are attached here; the owner reaches the controls
 * through the public members.
 */
#include "tables/alarms/alarm_bars.h"

#include "toolkit/design/design.h"
#include "toolkit/design/flat_skin.h"
#include "toolkit/design/glyph.h"

namespace sarvik {

namespace {

constexpr double controlHeight = 40, controlGap = 8;

void dressField(TextInput& field, const QString& prompt) {
  field.setPrompt(prompt);
  field.setPercentWidth(100);
  field.setMinWidth(60);
  field.setStyle("cornerRadius"_n, 4);
  field.setStyle("paddingLeft"_n, controlGap);
}

// The main button has an accent ground, light text and no border; the others have a light ground,
// dark text and a border of 1. The label keeps its colour under the pointer because all three ink
// styles get the same value.
void dressButton(Button& button, const QString& label, Glyph icon, bool isMain = false) {
  button.setLabel(label);
  button.setIcon(glyphIcon(icon, 18));
  button.setStyle("skin"_n, FlatSkin::staticClass());
  button.setStyle("backgroundColor"_n, isMain ? Design::accent : Design::surface);
  button.setStyle("borderThickness"_n, isMain ? 0 : 1);
  button.setStyle("horizontalGap"_n, 6);
  for (const Name ink : {"color"_n, "textRollOverColor"_n, "textSelectedColor"_n})
    button.setStyle(ink, isMain ? Design::surface : Design::ink);
  Design::pad(button, {Design::gap, 0, Design::gap, 0});
}

}  // namespace

AlarmBars::AlarmBars() {
  setPercentWidth(100);
  setMinWidth(0);
  setStyle("verticalGap"_n, controlGap);
  setStyle("paddingBottom"_n, controlGap);

  dressField(*searchText, "Search...");
  // Two equal colours, both opaque, make a gradient that comes out flat.
  const Value white = make<List>(std::vector<Value>{Design::surface, Design::surface});
  for (ComboBox* choice : {alarmClass.get(), range->rangeSelector(), range->offsetUnits()}) {
    choice->setStyle("fillColors"_n, white);
    choice->setStyle("fillAlphas"_n, make<List>(std::vector<Value>{1, 1}));
    choice->setStyle("paddingLeft"_n, controlGap);
  }
  alarmClass->setPercentWidth(100);  // it gives way to the dates of a range
  alarmClass->setMinWidth(80);
  alarmClass->setMaxWidth(190);
  range->setDirection("horizontal");
  // addBar() sets the height of the picker as a whole, so the controls inside it are told theirs
  // here.
  range->setControlHeight(controlHeight);
  dressButton(*search, "Search", Glyph::Search);
  addBar({searchText, alarmClass, range, search});
  // This row gets no controls from here; it is handed to the range for its ends, between the
  // search row and the acknowledge row.
  range->showEndsIn(addBar({}));
  for (TimePicker* end : {range->fromTimePicker(), range->toTimePicker()})
    end->setStyle("paddingLeft"_n, controlGap);

  dressButton(*cancel, "Cancel", Glyph::Close);
  dressButton(*selectAll, "Select All", Glyph::Zones);
  dressField(*notes, "Notes...");
  acknowledge->setLabel("Acknowledge");
  acknowledge->setSelected(true);
  dressButton(*update, "Update", Glyph::Tick, true);
  addBar({cancel, selectAll, notes, acknowledge, update});
}

// A bar that is too narrow for its controls is moved by finger.
HBox& AlarmBars::addBar(std::initializer_list<Component*> controls) {
  HBox* bar = add(make<HBox>());
  bar->setPercentWidth(100);
  // With no minimum width the bar can become narrower than its controls and scroll, where it would
  // otherwise push its parent wider.
  bar->setMinWidth(0);
  bar->setVerticalScrollPolicy("off");
  bar->setStyle("horizontalScrollBarStyleName"_n, "hiddenScrollBar");
  bar->setStyle("horizontalGap"_n, controlGap);
  for (Component* control : controls) {
    control->setHeight(controlHeight);
    bar->addChild(control);
  }
  return *bar;
}

}  // namespace sarvik
