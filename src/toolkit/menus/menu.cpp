/*
 * Shows a chain of pop-up lists, where each menu owns its open submenu and points weakly back to
 * its opener. prepare() adds a menu to the display and sizes it, show() places it and makes it
 * visible, and hide() takes it down together with its submenus. Only the outermost menu listens
 * for presses elsewhere and remembers the former focus. A choice at any depth closes the chain
 * from the outermost menu, which then sends the event.
 */
#include "toolkit/menus/menu.h"

#include "core/class_info.h"
#include "core/xml.h"
#include "toolkit/design/design.h"
#include "toolkit/input/input_events.h"
#include "toolkit/menus/menu_entry.h"
#include "toolkit/menus/menu_item_renderer.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(Menu, ListView, "")
    .method("show", &Menu::show)
    .method("hide", &Menu::hide)
    .style("dropShadowEnabled", StyleType::Boolean, true)
    .style("selectionColor", StyleType::Color, 0xE3F3FF)
    .style("paddingLeft", StyleType::Number, 0)
    .event("menuShow")
    .event("menuHide");

Menu::Menu() {
  setItemRenderer(MenuItemRenderer::staticClass());
  setVariableRowHeight(true);
  setVisible(false);
  // With a finger, submenus open through activate() on a click instead.
  addEventListener("itemRollOver"_n, Listener(this, [this](Event& event) {
                     auto* over = dynamic_cast<ListEvent*>(&event);
                     if (over && !Stage::instance().isPointerAFinger()) openSubmenu(over->rowIndex);
                   }));
}

// --- entries ---

void Menu::setDataProvider(const Value& entries) {
  ListView::setDataProvider(entries.as<Xml>() ? Value(MenuEntry(entries).children()) : entries);
}

QString Menu::itemToLabel(const Value& item) const {
  if (MenuEntry(item).isSeparator()) return QStringLiteral("");
  if (labelFunction() || !item.as<Xml>()) return ListView::itemToLabel(item);
  // Reading through MenuEntry lets a label field with a leading @ name the attribute as well.
  return labelOf(MenuEntry(item).field(labelField()), {});
}

bool Menu::isItemSelectable(const Value& item) const {
  return MenuEntry(item).isEnabled();
}

// --- sizes ---

double Menu::usualRowHeight() const {
  constexpr double forPointer = 26, forFinger = Design::fingerSize - 4;
  if (rowHeight() > 0) return ListView::usualRowHeight();
  return std::max(ListView::usualRowHeight(), isForFinger_ ? forFinger : forPointer);
}

// The heights computed here hold only for the standard renderer; with another one, the base class
// has to measure the rows.
bool Menu::hasOwnRenderer() const {
  return itemRenderer().classInfo() != &MenuItemRenderer::staticClass();
}

// Separators are low only while row heights may vary; otherwise they take a full row.
double Menu::heightOf(const Value& item) const {
  constexpr double separator = 9;
  return variableRowHeight() && MenuEntry(item).isSeparator() ? separator : usualRowHeight();
}

double Menu::measureRow(ListRow& row) {
  return hasOwnRenderer() ? ListView::measureRow(row) : heightOf(row.item());
}

// Adds up the same heights that measureRow() gives, so the menu's size matches its rows. A count
// of 0 or less means up to the last item.
double Menu::measureHeightOfItems(int index, int count) {
  if (hasOwnRenderer()) return ListView::measureHeightOfItems(index, count);
  double height = 0;
  for (int at = std::max(0, index); at < itemCount() && (count <= 0 || at - index < count); ++at)
    height += heightOf(itemAt(at));
  return height;
}

void Menu::measure() {
  ListView::measure();
  constexpr double leastWidth = 140;
  const Edges edges = viewMetrics();
  setMeasured(std::max(leastWidth, measureWidthOfItems() + edges.left + edges.right),
              measuredHeight() / scaleY());
}

// --- showing ---

void Menu::prepare(Component* parent) {
  // Has to be set before the rows are refreshed, because usualRowHeight() reads it.
  isForFinger_ = Stage::instance().isPointerAFinger();
  setMaxHeight(Stage::instance().height());
  refreshRows();
  PopUps::add(this, parent);
  for (int round = 0; round < 2; ++round) {  // rows that are laid out know their heights
    validateNow();
    setActualSize(preferredWidth(), preferredHeight());
  }
}

// May follow prepare(), when a caller needed the size to choose the place; otherwise it prepares
// the menu itself.
void Menu::show(double x, double y) {
  const Ref<Menu> kept = this;
  if (!PopUps::isShown(this)) prepare();
  Stage& stage = Stage::instance();
  // The limit at 0 is applied last, so a menu larger than the stage keeps its left and top edges
  // in view. On a stage 800 wide, a menu of 200 asked for at 700 goes to 600.
  move(std::max(0.0, std::min(x, stage.width() - width())),
       std::max(0.0, std::min(y, stage.height() - height())));
  setVisible(true);
  setSelectedIndex(-1);
  // A submenu skips this: it gets the focus from keyPressed() and is covered by the outermost
  // menu's listener.
  if (!opener_) {
    formerFocus_ = stage.focus();
    stage.focusByPointer(this);
    // Delayed so that a press still being handled does not close the menu it has just opened. The
    // menu may be hidden again before the call comes, hence the check.
    callLater([this] {
      if (isShown()) Stage::instance().addEventListener("mouseDown"_n, {this, &Menu::pressedAnywhere}, true);
    });
  }
  dispatch("menuShow"_n);
}

bool Menu::isShown() const {
  return PopUps::isShown(this) && visible();
}

// Does nothing on a menu that is not shown, so repeated calls send "menuHide" only once.
void Menu::hide() {
  if (!PopUps::isShown(this)) return;
  const Ref<Menu> kept = this;
  Stage& stage = Stage::instance();
  // The submenu goes first: if it has the focus, it hands it to this menu, which passes it on
  // below. In this way the focus climbs the chain and ends at the component that had it before the
  // outermost menu opened.
  closeSubmenu();
  stage.removeEventListener("mouseDown"_n, {this, &Menu::pressedAnywhere}, true);
  if (stage.focus() == this) stage.focusByPointer(opener_ ? opener_.get() : formerFocus_.get());
  setHighlighted(-1);
  setVisible(false);
  PopUps::remove(this);
  dispatch("menuHide"_n);
}

void Menu::closeAllMenus() {
  // Loops over a copy, since hiding takes menus out of the layer. Hiding one also hides its
  // submenus, for which the later call then returns at once.
  for (const Ref<Node>& popUp : std::vector(Stage::instance().layer(Stage::Layer::PopUps).children().content))
    if (auto* menu = dynamic_cast<Menu*>(popUp.get())) menu->hide();
}

void Menu::pressedAnywhere(Event& event) {
  const auto* target = dynamic_cast<const Node*>(event.target());
  if (target && target == owner()) return;  // the button that opened it closes it
  // Goes down the chain of open submenus, since a press inside one of them must not close the
  // menus above it.
  for (const Menu* menu = this; menu; menu = menu->submenu_)
    if (menu->contains(target)) return;
  hide();
}

// --- choosing ---

Menu& Menu::outermost() {
  return opener_ ? opener_->outermost() : *this;
}

void Menu::rowClicked(ListRow& row, PointerEvent&) {
  activate(row.index());
}

// An entry with children only opens its submenu and sends no event. For a check entry the state
// changes before the event, so listeners read the new one.
void Menu::activate(int index) {
  const MenuEntry entry(itemAt(index));
  if (index < 0 || !entry.isEnabled()) return;
  if (entry.children()->length() > 0) return openSubmenu(index);
  if (entry.isCheck()) entry.setToggled(!entry.isToggled());
  auto event = make<ListEvent>("itemClick"_n);
  event->rowIndex = index;
  event->item = itemAt(index);
  event->text = itemToLabel(event->item);
  // Closing the chain releases the submenus, perhaps this one too, so both ends are held until the
  // event is out.
  const Ref<Menu> kept = this, root = &outermost();
  root->hide();
  root->dispatchEvent(*event);
}

// Closes the one of another entry, also when this entry has none.
void Menu::openSubmenu(int index) {
  // Moving within the same row must not close and rebuild its open submenu.
  if (submenu_ && submenuIndex_ == index) return;
  closeSubmenu();
  const MenuEntry entry(itemAt(index));
  const Ref<ListRow> row = rowAt(index);
  const bool hasOne = row && entry.isEnabled() && entry.children()->length() > 0;
  setSelectedIndex(hasOne ? index : -1);
  if (!hasOne) return;
  const Ref<Menu> menu = make<Menu>();
  submenu_ = menu;
  submenuIndex_ = index;
  // Set before show(), which would otherwise treat the submenu as an outermost menu, with focus
  // and listener of its own.
  menu->opener_ = this;
  menu->setStyleName(this);
  menu->setLabelField(labelField());
  menu->setLabelFunction(labelFunction());
  menu->setItemRenderer(itemRenderer());
  menu->setRowHeight(rowHeight());
  menu->setVariableRowHeight(variableRowHeight());
  menu->setDataProvider(entry.children());
  menu->setScaleX(scaleX());
  menu->setScaleY(scaleY());
  // Prepared only after the settings are copied, since they decide its size, and before placing,
  // which needs its width.
  menu->prepare(this);
  // Opens to the left when the right side lacks room, overlapping by one pixel. On a stage 800
  // wide, a menu at 500 with width 200 and a submenu of 140 would reach 840, so it goes to 361.
  const bool fitsRight = x() + width() + menu->width() <= Stage::instance().width();
  menu->show(fitsRight ? x() + width() - 1 : x() - menu->width() + 1, row->localToGlobal({}).y() - 1);
}

// The field is emptied before hiding, so anything that runs during hide() finds no submenu here.
// submenuIndex_ keeps its old value and counts only together with submenu_.
void Menu::closeSubmenu() {
  if (const Ref<Menu> menu = std::exchange(submenu_, nullptr)) menu->hide();
}

void Menu::keyPressed(KeyboardEvent& event) {
  const Ref<Menu> kept = this;
  const int key = event.keyCode();
  event.preventDefault();
  if (key == KeyCode::Escape || key == KeyCode::Tab) return outermost().hide();
  if (key == KeyCode::Left && opener_) return opener_->closeSubmenu();
  if (key == KeyCode::Up || key == KeyCode::Down) {
    // Going up adds count - 1 and takes the remainder, which avoids negative numbers: of 5
    // entries, 0 leads to 4. With nothing selected, Down goes from -1 to 0, and Up starts at 0 to
    // reach the last.
    const int count = itemCount(), way = key == KeyCode::Up ? count - 1 : 1;
    int index = selectedIndex() < 0 && key == KeyCode::Up ? 0 : selectedIndex();
    // Skips separators and disabled entries, and gives up after one full round if none is enabled.
    for (int tries = 0; tries < count; ++tries) {
      index = (index + way) % count;
      if (!MenuEntry(itemAt(index)).isEnabled()) continue;
      closeSubmenu();
      scrollToIndex(index);
      return setSelectedIndex(index);
    }
  }
  if (key == KeyCode::Right && selectedIndex() >= 0 && MenuEntry(selectedItem()).children()->length() > 0)
    openSubmenu(selectedIndex());
  if (key == KeyCode::Enter || key == KeyCode::Space) activate(selectedIndex());
  // Later keys then go to the submenu. After a choice that closed the chain, submenu_ is empty and
  // the focus stays where hide() put it.
  if (submenu_) Stage::instance().focusByPointer(submenu_);
}

}  // namespace sarvik
