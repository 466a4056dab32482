#pragma once

#include "toolkit/lists/list_item_renderer.h"

namespace sarvik {

class PointerEvent;
class Tree;

// What a tree tells the renderer of a row.
class TreeListData : public ListData {
  KV_OBJECT(TreeListData)

 public:
  Value item;
  Value disclosureIcon;
  double indent = 0;
  int depth = 1;  // of a top row
  bool open = false;
  bool hasChildren = false;  // it is a branch
};

// A row of a tree: behind its indent a disclosure icon, an icon and a label. All that is before the icon
// opens and closes the row, so that a finger finds it.
class TreeItemRenderer : public ListItemRenderer {
  KV_OBJECT(TreeItemRenderer)

 public:
  TreeItemRenderer();

  Node* disclosureIcon() const { return disclosureIcon_.node(); }

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  Edges insets() const override;
  virtual void disclosureMouseDownHandler(PointerEvent& event);

  TreeListData* treeData() const { return dynamic_cast<TreeListData*>(listData()); }
  sarvik::Tree* tree() const;

 private:
  void pointerActed(PointerEvent& event);
  void alignVertically(double height);

  StyledNode disclosureIcon_{Layer::Above};
};

}  // namespace sarvik
