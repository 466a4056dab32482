#pragma once

#include "toolkit/tree/tree.h"

namespace sarvik {

// The base of the product's trees. It is as wide as the rows that it has made, and scrolls sideways by what
// they exceed. A server node with children that is dragged out of it carries a query over them.
class KvSkinedTree : public Tree {
  KV_OBJECT(KvSkinedTree)
  // Gets the drag data when they are filled.
  KV_MEMBER(Ref<Function>, dragSourceOverride, setDragSourceOverride)

 public:
  KvSkinedTree();

  double measureWidthOfItems(int index = 0, int count = 0) override;

 protected:
  virtual bool useOldWithMeasuring() const { return false; }  // true: all items count, not only the rows

  void updateDisplay(QSizeF size) override;
  double contentWidth() override;
  void drawSelectionIndicator(Drawing& drawing, const ListRow& row) override;
  void drawHighlightIndicator(Drawing& drawing, const ListRow& row) override;
  void addDragData(DragSource& source) override;

 private:
  struct View {
    const ObservableList* items = nullptr;
    int count = 0;
    double top = 0, height = 0;
    bool operator==(const View&) const = default;
  };

  View viewAtLayout_;
  double widthAtLayout_ = 0;
};

}  // namespace sarvik
