#pragma once

#include "dialogs/series/series_order.h"
#include "toolkit/tree/tree_item_renderer.h"

namespace sarvik {

class DragEvent;
class ReorderSeriesDialog;

// A row of the series tree. Other rows are dropped on it; a finger, which would scroll the tree, drags it by
// the grip at its end.
class RSTreeItemRenderer : public TreeItemRenderer {
  KV_OBJECT(RSTreeItemRenderer)

 public:
  RSTreeItemRenderer();

 protected:
  void updateDisplay(QSizeF size) override;
  Edges insets() const override;

 private:
  ReorderSeriesDialog* dialog() const;
  void pressed(PointerEvent& event);
  void detectOperation(DragEvent& event);
  void executeDropOperation(DragEvent& event);
  void offer(SeriesDrop operation);

  Ref<Component> grip_;
  SeriesDrop operation_ = SeriesDrop::Refused;
};

}  // namespace sarvik
