#pragma once

#include "toolkit/grid/data_grid.h"

namespace sarvik {

// The grid of the product's tables. With the style "selectionColors" a selected row is painted from the
// first colour down to the second.
class KvSkinedDataGrid : public DataGrid {
  KV_OBJECT(KvSkinedDataGrid)
  // A single press then only selects.
  KV_MEMBER_THEN(bool, doubleClickToEditEnable, setDoubleClickToEditEnable, askForDoubleClicks, false)

 protected:
  Ref<DataGridHeader> makeHeader() const override;
  void drawSelectionIndicator(Drawing& drawing, const ListRow& row) override;
  virtual void drawGradientSelectionIndicator(Drawing& drawing, const QRectF& area,
                                              const std::array<uint32_t, 2>& colors);
  bool editsOnClick() const override { return !doubleClickToEditEnable_; }

 private:
  void askForDoubleClicks();
};

}  // namespace sarvik
