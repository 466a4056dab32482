#pragma once

#include "dialogs/points/data_action_dlg.h"
#include "toolkit/lists/list_view.h"

namespace sarvik {

// A pop-up list of a point's actions. The chosen one is asked about beside its row.
class SarvikDataActionMenu : public ListView {
 public:
  SarvikDataActionMenu();

  Ref<SarvikValue> sarvikValue;  // of the point, when the caller has one

  // At a point of the stage. It closes with a press outside of the parent, and when that leaves the display.
  void show(Component& parent, QPointF point);
  void close();
  SarvikDataActionSubMenu* subMenu() const { return subMenu_; }  // none before the first choice

 protected:
  void measure() override;
  void keyPressed(KeyboardEvent& event) override;

 private:
  void itemClicked(ListEvent& event) { openRow(event.rowIndex); }
  void openRow(int index);

  WeakRef<Component> parentObject_;
  Ref<SarvikDataActionSubMenu> subMenu_;
};

}  // namespace sarvik
