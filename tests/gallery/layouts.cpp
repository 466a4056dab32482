/*
 * Compares three layouts on the same content and adds a form. addArea makes a canvas around a
 * given layout, and addWords puts the same eight boxes into it, so what differs between the areas
 * comes from the layout alone. The form needs no such area and goes straight into its card.
 */
#include "page.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/containers/form.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/layout/flow_layout.h"
#include "toolkit/layout/tile_layout.h"

namespace sarvik::gallery {

namespace {

// The canvas takes over the layout. The reference returned is to a child of the card and must not
// be used after the card is gone.
Container& addArea(Box& card, std::unique_ptr<Layout> layout) {
  Canvas* area = card.add(make<Canvas>());
  area->setLayout(std::move(layout));
  area->setPercentWidth(100);
  area->setHeight(190);
  // Gaps and paddings are the same for each layout under comparison.
  const std::pair<Name, Value> styles[] = {
      {"backgroundColor"_n, 0xF4F6F7}, {"horizontalGap"_n, 8}, {"verticalGap"_n, 8},
      {"paddingLeft"_n, 10},           {"paddingTop"_n, 10},   {"paddingRight"_n, 10},
      {"paddingBottom"_n, 10}};
  for (const auto& [name, value] : styles) area->setStyle(name, value);
  return *area;
}

// The words differ much in length, from "Fan" to "Return temperature", which brings out how a
// layout treats unequal widths.
void addWords(Container& area) {
  for (const char* word :
       {"Pump", "Outside air", "Valve 3", "Boiler", "Return temperature", "Fan", "Solar field", "Light"}) {
    VBox* box = area.add(make<VBox>());
    box->add(make<Label>())->setText(QString::fromLatin1(word));
    box->setStyle("backgroundColor"_n, 0xCFE6F6);
    box->setStyle("cornerRadius"_n, 4);
    for (Name side : {"paddingLeft"_n, "paddingRight"_n}) box->setStyle(side, 8);
    for (Name side : {"paddingTop"_n, "paddingBottom"_n}) box->setStyle(side, 6);
  }
}

void fillForm(Box& card) {
  Form* form = card.add(make<Form>());
  form->setPercentWidth(100);
  form->setStyle("verticalGap"_n, 12);
  // Captions of unequal length show that the inputs still begin at one common edge.
  for (const char* caption : {"Address of the host", "User name", "Password"}) {
    FormItem* item = form->add(make<FormItem>());
    item->setLabel(QString::fromLatin1(caption));
    item->setPercentWidth(100);
    TextInput* input = item->add(make<TextInput>());
    input->setPercentWidth(100);
    input->setHeight(34);
  }
}

const Page layoutsPage(32, "Layouts", "Tiles, words and forms", [](Box& page) {
  Box& first = addRow(page);
  // The flag is the one difference between the two tile areas: true goes with rows, false with
  // columns.
  addWords(addArea(addCard(first, QStringLiteral("Tiles in rows")), std::make_unique<TileLayout>(true)));
  addWords(addArea(addCard(first, QStringLiteral("Tiles in columns")), std::make_unique<TileLayout>(false)));
  Box& second = addRow(page);
  addWords(addArea(addCard(second, QStringLiteral("Flow")), std::make_unique<FlowLayout>()));
  fillForm(
      addCard(second, QStringLiteral("Form"), QStringLiteral("The captions have a column of their own")));
});

}  // namespace

}  // namespace sarvik::gallery
