/*
 * Draws the panel's frame in edit mode or when its background has some opacity, and otherwise
 * draws nothing.
 */
#include "canvas/panels/kv_absolutelayout_panel_skin.h"

#include "core/class_info.h"
#include "runtime/application_mode.h"

namespace sarvik {

KV_REGISTER(KvAbsolutelayoutPanelSkin, PanelSkin, "com.tolvane.sarvik.components.absoluteLayout");

void KvAbsolutelayoutPanelSkin::updateDisplay(QSizeF size) {
  if (isEditMode() || number("backgroundAlpha"_n) > 0) return PanelSkin::updateDisplay(size);
  // Clearing also removes what an earlier pass has drawn.
  drawing().clear();
}

}  // namespace sarvik
