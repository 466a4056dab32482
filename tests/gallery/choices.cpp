/*
 * Fills two pages with controls for picking a value: combo boxes, a colour picker, a stepper, a
 * menu, sliders and a rich text editor on one, two very long lists on the other. Nearly all
 * choices are handed over as a list of values, either plain ones or records with a label. The long
 * lists share one template that makes numbered rooms, and each page then adds what is special to
 * its control.
 */
#include "page.h"
#include "toolkit/choices/color_picker.h"
#include "toolkit/choices/combo_box.h"
#include "toolkit/lists/list_view.h"
#include "toolkit/lists/tile_list.h"
#include "toolkit/menus/menu_button.h"
#include "toolkit/rich_text/rich_text_editor.h"
#include "toolkit/sliders/numeric_stepper.h"
#include "toolkit/sliders/slider.h"

namespace sarvik::gallery {

namespace {

// Takes the vector by value and moves it on, so a caller can pass braces, or move in a long vector
// without copying its items.
Ref<List> listOf(std::vector<Value> items) {
  return make<List>(std::move(items));
}

void addComboBoxes(Box& card) {
  // Returns the box so that the three copies differ in one setting each: as it comes, editable and
  // disabled.
  auto addBox = [](Box& line) {
    ComboBox* box = line.add(make<ComboBox>());
    box->setDataProvider(listOf({"Off", "Low", "Medium", "High", "Automatic"}));
    box->setSelectedIndex(2);
    return box;
  };
  Box& line = addLine(card);
  addBox(line);
  addBox(line)->setEditable(true);
  addBox(line)->setEnabled(false);
  Box& others = addLine(card);
  others.add(make<ColorPicker>())->setSelectedColor(0x1E88E5);
  NumericStepper* stepper = others.add(make<NumericStepper>());
  stepper->setMaximum(30);
  stepper->setStepSize(0.5);
  // A multiple of the step, 43 times 0.5, and below the maximum set before it.
  stepper->setValue(21.5);
  MenuButton* menu = others.add(make<MenuButton>());
  menu->setLabel(QStringLiteral("Chart"));
  // Entries may be records or plain strings. "children" holds a list of the same kind, which makes
  // a submenu.
  menu->setDataProvider(
      listOf({Record::of({{"label", "Legend"}, {"type", "check"}, {"toggled", true}}),
              Record::of({{"label", "Period"}, {"children", listOf({"Today", "This week", "This year"})}}),
              Record::of({{"type", "separator"}}), Record::of({{"label", "Print"}, {"enabled", false}})}));
}

void addSliders(Box& card) {
  Box& line = addLine(card);
  Box& column = *line.add(make<VBox>());
  column.setStyle("verticalGap"_n, 12);
  column.add(make<HSlider>())->setValue(3);
  Slider* marked = column.add(make<HSlider>());
  marked->setTickInterval(1);
  marked->setSnapInterval(1);
  marked->setLabels(listOf({"Cold", "Mild", "Warm"}));
  marked->setStyle("showTrackHighlight"_n, true);
  marked->setValue(7);
  column.add(make<HSlider>())->setEnabled(false);
  Slider* upright = line.add(make<VSlider>());
  upright->setHeight(100);
  // The ticks match the labels 0, 5 and 10. No snap interval is set on this slider, and its value
  // of 4 lies between two ticks.
  upright->setTickInterval(5);
  upright->setLabels(listOf({0, 5, 10}));
  upright->setValue(4);
}

template <class T>
T* addRooms(Box& card, int count) {
  std::vector<Value> rooms;
  // All records share this one factory. A picture is asked for when the factory is called, so
  // filling 100,000 records does not take 100,000 pictures.
  const Value bulb = factoryOf([] { return Ref<Object>(picture(Picture::Bulb).object()); });
  for (int number = 1; number <= count; ++number)
    rooms.push_back(Record::of({{"label", QStringLiteral("Room %1").arg(number)}, {"icon", bulb}}));
  T* list = card.add(make<T>());
  list->setPercentWidth(100);
  list->setHeight(420);
  list->setDataProvider(listOf(std::move(rooms)));
  list->setSelectedIndex(2);
  return list;
}

const Page choicesPage(35, "Choices", "Of items, colours and numbers", [](Box& page) {
  Box& row = addRow(page);
  addComboBoxes(addCard(row, QStringLiteral("Combo boxes, colour, stepper, menu")));
  addSliders(addCard(row, QStringLiteral("Sliders")));
  // Added to the page and not to the row, so it gets the full width below the two cards.
  RichTextEditor* editor = addCard(page, QStringLiteral("Rich text editor")).add(make<RichTextEditor>());
  editor->setPercentWidth(100);
  editor->setHeight(240);
  editor->setTitle(QStringLiteral("Note for the night shift"));
  editor->setHtmlText(QStringLiteral(
      R"(<P ALIGN="CENTER"><FONT SIZE="20"><B>Chiller 2</B> is being serviced</FONT></P>)"
      R"(<LI>Keep <FONT COLOR="#1E88E5">chiller 1</FONT> under 80 %</LI><LI>Call <I>before</I> starting it</LI>)"));
});

const Page longListsPage(45, "Long lists", "Rows only for what is in view", [](Box& page) {
  Box& row = addRow(page);
  ListView* list =
      addRooms<ListView>(addCard(row, QStringLiteral("List"), QStringLiteral("100,000 items")), 100000);
  // At 36 a row, 100,000 rooms are 3,600,000 high in a list of 420. Making a row for every item
  // would be far too slow.
  list->setRowHeight(36);
  list->setAllowMultipleSelection(true);
  list->setStyle("paddingLeft"_n, 8);
  list->setStyle("alternatingItemColors"_n, listOf({0xFFFFFF, 0xF5F7F9}));
  TileList* tiles =
      addRooms<TileList>(addCard(row, QStringLiteral("Tile list"), QStringLiteral("500 items")), 500);
  // Five columns put 500 tiles into 100 rows of 70, which is 7,000 high and has to scroll as well.
  tiles->setColumnCount(5);
  tiles->setRowHeight(70);
});

}  // namespace

}  // namespace sarvik::gallery
