/*
 * Paints the ground behind the column headers, either as a gradient with a line below or, in the
 * skinned style, as one framed colour. The skinned painting starts from the gradient and replaces
 * it when its flag is set.
 */
#include "toolkit/grid/header_background_skins.h"

#include "core/class_info.h"
#include "toolkit/controls/border.h"

namespace sarvik {

KV_REGISTER(DataGridHeaderBackgroundSkin, Skin, "mx.skins");
KV_REGISTER(KvSkinedDataGridHeaderBGSkin, DataGridHeaderBackgroundSkin,
            "com.tolvane.sarvik.components.skined");

void DataGridHeaderBackgroundSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  std::vector<uint32_t> grounds = colors("headerColors"_n);
  if (grounds.empty()) grounds = {0xEEF1F4};
  // A corner of 8 inside a frame of 1 becomes 7; a frame thicker than the corner gives 0.
  const double radius = std::max(0.0, number("cornerRadius"_n) - frameThickness(*this));  // the grid's own
  drawing().clear();
  drawing().roundRect({QPointF(), size}, {radius, radius, 0, 0}, {grounds.front(), grounds.back()}, {1, 1});
  drawing().fillRect({0, size.height() - 1, size.width(), 1}, color("borderColor"_n));
}

void KvSkinedDataGridHeaderBGSkin::updateDisplay(QSizeF size) {
  DataGridHeaderBackgroundSkin::updateDisplay(size);
  if (!flag("isKvSkinedStyle"_n)) return;
  drawing().clear();
  drawing().lineStyle(1, color("borderColor"_n));
  drawing().beginFill(color("headerColor"_n, 0xFFFFFF));
  // For a header of 100 by 20 the frame runs from -1 to 100 across and from -1 to 20 down.
  drawing().rect(-1, -1, size.width() + 1, size.height() + 1);
  drawing().endFill();
  drawing().noLine();
}

}  // namespace sarvik
