/*
 * Shows containers that hold several pages and display one at a time, with tabs and without.
 * addPage serves both kinds, since it asks for no more than a ViewStack. A first card tries twelve
 * tab positions, a second has more tabs than fit, and a third moves through a plain stack with two
 * buttons.
 */
#include "page.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/tabs/positioned_tab_navigator.h"
#include "toolkit/controls/text/label.h"

namespace sarvik::gallery {

namespace {

// The label is set on the page itself, and the navigator takes the caption of the tab from there.
void addPage(ViewStack& stack, const char* label, const char* text) {
  VBox* page = stack.add(make<VBox>());
  page->setLabel(QString::fromUtf8(label));
  page->setStyle("paddingLeft"_n, 12);
  page->add(make<Label>())->setText(QString::fromUtf8(text));
}

// The position is also the text of the three pages, so each navigator says which place it
// demonstrates.
Ref<PositionedTabNavigator> makeNavigator(const char* position) {
  auto navigator = make<PositionedTabNavigator>();
  navigator->setStyle("tabPosition"_n, position);
  addPage(*navigator, "Heat", position);
  addPage(*navigator, "Light", position);
  addPage(*navigator, "Air", position);
  return navigator;
}

void fillPlaces(Box& card) {
  // Laid out as three rows of four. The first three columns hold the top, bottom and left places
  // row by row, and the last column holds the right ones from top to bottom.
  const std::array<const char*, 4> rows[] = {{"topLeft", "topCenter", "topRight", "rightTop"},
                                             {"bottomLeft", "bottomCenter", "bottomRight", "rightMiddle"},
                                             {"leftTop", "leftMiddle", "leftBottom", "rightBottom"}};
  for (const auto& places : rows) {
    HBox* row = card.add(make<HBox>());
    row->setPercentWidth(100);
    row->setStyle("horizontalGap"_n, 16);
    for (const char* place : places) {
      auto navigator = makeNavigator(place);
      navigator->setPercentWidth(100);
      navigator->setHeight(116);
      row->add(navigator);
    }
  }
}

void fillCrowded(Box& card) {
  auto navigator = make<PositionedTabNavigator>();
  // Six captions in a card of half the row's width make the tabs run out of room.
  for (const char* floor :
       {"Ground floor", "First floor", "Second floor", "Third floor", "Fourth floor", "Roof"})
    addPage(*navigator, floor, floor);
  navigator->setPercentWidth(100);
  navigator->setHeight(120);
  navigator->tabBar().setClosePolicy(QStringLiteral("on pointer over"));
  navigator->tabBar().setLabelEditEnabled(true);
  navigator->tabBar().setTabListEnabled(true);
  card.add(navigator);
}

// The stack is made first because the listeners need it, yet the line of buttons is added to the
// card before it and so stands above.
void fillStack(Box& card) {
  auto stack = make<ViewStack>();
  for (const char* page : {"One page at a time", "The others stay hidden", "And come back as they were"})
    addPage(*stack, page, page);
  stack->setPercentWidth(100);
  stack->setHeight(80);
  stack->setStyle("backgroundColor"_n, 0xF4F6F7);
  stack->setStyle("paddingTop"_n, 12);
  Box& line = addLine(card);
  card.add(stack);
  for (int way : {-1, 1}) {
    Button* button = line.add(make<Button>());
    button->setLabel(way < 0 ? QStringLiteral("Back") : QStringLiteral("Next"));
    button->setHeight(36);
    // The raw pointer holds because the card keeps the stack beside the buttons that use it.
    button->addEventListener("click"_n, Listener(stack, [stack = stack.get(), way](Event&) {
                               // Adding the number of pages before the remainder keeps the index
                               // from going negative: with three pages, Back from 0 gives (0 - 1 +
                               // 3) % 3 = 2, and Next from 2 gives 6 % 3 = 0. The stack must have
                               // at least one page.
                               stack->setSelectedIndex((stack->selectedIndex() + way + stack->numChildren()) %
                                                       stack->numChildren());
                             }));
  }
}

const Page stacksPage(35, "Stacks and tabs", "Several pages in one place", [](Box& page) {
  fillPlaces(addCard(page, QStringLiteral("Tabs in twelve places")));
  Box& row = addRow(page);
  fillCrowded(addCard(row, QStringLiteral("More tabs than room"),
                      QStringLiteral("Double click a label to change it, close a tab, or list them all")));
  fillStack(addCard(row, QStringLiteral("Without tabs"), QStringLiteral("A view stack is led by anything")));
});

}  // namespace

}  // namespace sarvik::gallery
