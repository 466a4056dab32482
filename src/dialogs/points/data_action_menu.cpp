#include "dialogs/points/data_action_menu.h"

#include "toolkit/input/input_events.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

SarvikDataActionMenu::SarvikDataActionMenu() {
  setStyleName("dialogMenu");
  setStyle("paddingLeft"_n, Design::gap);
  setStyle("fontSize"_n, Design::titleFont);
  setLabelField("name");
  setRowHeight(Design::fingerSize);
  addEventListener("itemClick"_n, {this, &SarvikDataActionMenu::itemClicked});
}

void SarvikDataActionMenu::measure() {
  ListView::measure();
  if (itemCount() == 0) return setMeasured(0, 0);
  constexpr double leastWidth = 200;
  const Edges edges = borderMetrics();
  const double width = measureWidthOfItems() + edges.left + edges.right + Design::gap;
  const double height = itemCount() * usualRowHeight() + edges.top + edges.bottom;
  setMeasured(std::max(leastWidth, width), std::min(height, Stage::instance().height() / scaleY()));
}

void SarvikDataActionMenu::show(Component& parent, QPointF point) {
  const Listener gone(this, &SarvikDataActionMenu::close);
  if (parentObject_) parentObject_->removeEventListener("removedFromStage"_n, gone);
  parentObject_ = &parent;
  parent.addEventListener("removedFromStage"_n, gone);
  PopUps::growWithWindow(*this);
  PopUps::add(this);
  PopUps::closeOnPressOutside(this, whileAlive(this, [this] { close(); }), &parent);
  validateNow();
  setActualSize(preferredWidth(), preferredHeight());
  if (parent.flag("isKvSkinedStyle"_n)) point += QPointF(parent.number("menuLeft"_n), 8 - height() / 2);
  PopUps::placeAt(this, point);
  Stage::instance().focusByPointer(this);
}

void SarvikDataActionMenu::close() {
  const Ref<SarvikDataActionMenu> kept = this;
  PopUps::remove(this);
  if (subMenu_) subMenu_->close();
}

void SarvikDataActionMenu::openRow(int index) {
  const Ref<SarvikDataAction> action = itemAt(index).as<SarvikDataAction>();
  const ListRow* row = rowAt(index);
  if (!action || !row) return close();
  if (!subMenu_) {
    subMenu_ = make<SarvikDataActionSubMenu>();
    subMenu_->addEventListener("closed"_n, {this, &SarvikDataActionMenu::close});
  }
  subMenu_->action = action;
  subMenu_->sarvikValue = sarvikValue;
  subMenu_->showBeside({x(), row->localToGlobal({}).y(), width(), row->height()});
}

void SarvikDataActionMenu::keyPressed(KeyboardEvent& event) {
  if (takeAsDismissal(event)) return close();
  if (event.keyCode() != KeyCode::Enter) return ListView::keyPressed(event);
  event.preventDefault();
  openRow(selectedIndex());
}

}  // namespace sarvik
