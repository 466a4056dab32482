/*
 * Fills a touch list with the bar's tabs and opens it as a pop-up beside the anchor, until a tab
 * is chosen or a press lands outside.
 */
#include "toolkit/controls/tabs/tab_list.h"

#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/controls/tabs/positioned_tab_bar.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

void openTabList(PositionedTabBar& bar, Component& anchor) {
  auto tabs = make<ObservableList>();
  for (Component* tab : inLayout(bar)) tabs->addItem(tab);
  constexpr double width = 240, rowHeight = 44;
  constexpr int mostRows = 8;
  auto list = make<TouchList>();
  list->setLabelField(QStringLiteral("label"));
  list->setDataProvider(tabs);
  list->setSelectedItem(bar.getTabAt(bar.selectedIndex()));
  list->setRowHeight(rowHeight);
  list->setWidth(width);
  // Three tabs give 3 * 44 + 2 = 134; from eight tabs on the height stays at 354.
  list->setHeight(rowHeight * std::min(tabs->length(), mostRows) + 2);
  list->setStyle("borderStyle"_n, "solid");
  list->setStyle("dropShadowEnabled"_n, true);
  // The listener belongs to the list, so it holds a plain pointer: a Ref would make the list keep
  // itself alive.
  list->addEventListener("itemChosen"_n, Listener(&bar, [&bar, list = list.get()](Event&) {
                           // The rows are the tabs themselves, so the chosen item's child index is
                           // the index to select.
                           bar.setSelectedIndex(bar.getChildIndex(list->selectedItem().as<Node>()));
                           PopUps::remove(list);
                         }));
  PopUps::add(list, &bar);
  PopUps::placeBeside(list, anchor);
  PopUps::closeOnPressOutside(
      list, [list = list.get()] { PopUps::remove(list); }, &anchor);
}

}  // namespace sarvik
