#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// The ground of a grid's header: from the first of "headerColors" down to the second, over a line.
class DataGridHeaderBackgroundSkin : public Skin {
  KV_OBJECT(DataGridHeaderBackgroundSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

// In the skinned style it is plain "headerColor" in a frame.
class KvSkinedDataGridHeaderBGSkin : public DataGridHeaderBackgroundSkin {
  KV_OBJECT(KvSkinedDataGridHeaderBGSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
