#pragma once

#include "toolkit/lists/list_view.h"

namespace sarvik {

// A pop-up of entries (see MenuEntry); one with children opens another menu. The outermost menu sends
// "itemClick" with the chosen entry of any depth, when all of them have closed, and "menuHide" before that.
class Menu : public ListView {
  KV_OBJECT(Menu)

 public:
  Menu();

  void setDataProvider(const Value& entries) override;  // an XML element stands for its children
  QString itemToLabel(const Value& item) const override;
  double usualRowHeight() const override;
  double measureHeightOfItems(int index = 0, int count = 0) override;

  // Puts it on the display, hidden, with the styles of `parent`: its size is known then.
  void prepare(Component* parent = nullptr);
  void show(double x, double y);  // of the stage; it stays inside the window
  void hide();
  bool isShown() const;
  Menu* submenu() const { return submenu_; }
  static void closeAllMenus();

 protected:
  void measure() override;
  double measureRow(ListRow& row) override;
  bool isItemSelectable(const Value& item) const override;
  void rowPressed(ListRow&, PointerEvent&) override {}
  void rowClicked(ListRow& row, PointerEvent& event) override;
  void keyPressed(KeyboardEvent& event) override;

 private:
  Menu& outermost();
  bool hasOwnRenderer() const;
  double heightOf(const Value& item) const;
  void activate(int index);
  void openSubmenu(int index);
  void closeSubmenu();
  void pressedAnywhere(Event& event);

  WeakRef<Menu> opener_;
  Ref<Menu> submenu_;
  int submenuIndex_ = -1;
  WeakRef<Component> formerFocus_;
  bool isForFinger_ = false;
};

}  // namespace sarvik
