/*
 * Shows one touch list with its standard rows and one with a row class defined here. addList
 * builds the data, the list and a label below it that reports the latest choice. CountedRow
 * narrows the text area of its base class and puts a picture and a count into the room gained. The
 * second list is given that class after it has been filled.
 */
#include "core/class_info.h"
#include "page.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/controls/scrolling/touch_list_row.h"
#include "toolkit/controls/text/label.h"

namespace sarvik::gallery {

namespace {

// A row of its own kind: a picture before the text and a count at the end.
class CountedRow : public TouchListRow {
  KV_OBJECT(CountedRow)

 public:
  // The raw pointers own nothing, so these two parts must stay with the row for as long as it
  // lives.
  CountedRow()
      : picture_(addChrome(Ref<Node>(picture(Picture::Bulb).as<Node>()))),
        count_(addChrome(make<TextField>())) {
    count_->setAutoSize(QStringLiteral("left"));
  }

 protected:
  // Takes 28 pixels from the left for the picture and 32 from the right for the count: a base area
  // from x 12 to 388 becomes 40 to 356.
  QRectF textArea(QSizeF size) const override { return TouchListRow::textArea(size).adjusted(28, 0, -32, 0); }
  void updateDisplay(QSizeF size) override {
    TouchListRow::updateDisplay(size);
    picture_->setX(14);
    // Half of the 16 pixel picture is 8. Rounding keeps it on whole pixels: a height of 45 gives
    // 14.5, hence 15.
    picture_->setY(std::round(size.height() / 2 - 8));
    const Object* item = data().object();
    // The text comes before the position, because the field sizes itself to its text and x is
    // reckoned from that width. Data that is no object leaves the count empty.
    count_->setText(item ? item->get("count"_n).toText() : QString());
    count_->setColor(0x6A7880);
    count_->setX(size.width() - count_->width() - 12);
    count_->setY(std::round((size.height() - count_->height()) / 2));
  }

 private:
  Node* picture_;
  TextField* count_;
};

KV_REGISTER(CountedRow, TouchListRow, "gallery");

TouchList* addList(Box& card, std::initializer_list<const char*> names) {
  auto items = make<ObservableList>();
  // The count uses the length before the item is added, so the rows get 1, 4, 7, 10, 2 and so on.
  for (const char* name : names)
    items->addItem(Record::of({{"name", name}, {"count", items->length() * 3 % 11 + 1}}));
  TouchList* list = card.add(make<TouchList>());
  list->setPercentWidth(100);
  list->setHeight(420);
  list->setLabelField(QStringLiteral("name"));
  list->setDataProvider(items);
  // Takes the third item, so a list needs at least three names. The listener is added later, so
  // this selection leaves the label as it is.
  list->setSelectedItem(items->getItemAt(2));
  list->setStyle("borderStyle"_n, "solid");
  list->setStyle("fontSize"_n, 15);
  Label* chosen = card.add(make<Label>());
  chosen->setText(QStringLiteral("Nothing chosen yet"));
  list->addEventListener("itemChosen"_n, Listener(chosen, [list, chosen](Event&) {
                           chosen->setText(QStringLiteral("Chosen: ") + list->textOf(list->selectedItem()));
                         }));
  return list;
}

const Page listsPage(40, "Lists", "Made for fingers", [](Box& page) {
  Box& row = addRow(page);
  addList(addCard(row, QStringLiteral("Touch list"),
                  QStringLiteral("Drag it with a swing, tap a row to choose it")),
          {"Headquarters", "Library", "North wing", "South wing", "Laboratories", "Workshop", "Canteen",
           "Greenhouse", "Garage", "Boiler house", "Cooling plant", "Solar field", "Gatehouse"});
  addList(addCard(row, QStringLiteral("With rows of its own"),
                  QStringLiteral("Rows are a class that the list is given")),
          {"Ground floor", "First floor", "Second floor", "Third floor", "Roof"})
      ->setItemRenderer(CountedRow::staticClass());
});

}  // namespace

}  // namespace sarvik::gallery
