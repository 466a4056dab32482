#include "environment/preferences/grid_settings_model.h"

#include "core/class_info.h"
#include "toolkit/styles.h"

namespace sarvik {

KV_REGISTER(GridSettingsModel, StoredRecord, "")
    .property("visible", &GridSettingsModel::visible, &GridSettingsModel::setVisible)
    .property("type", &GridSettingsModel::type, &GridSettingsModel::setType)
    .property("color", &GridSettingsModel::color, &GridSettingsModel::setColor)
    .property("alpha", &GridSettingsModel::alpha, &GridSettingsModel::setAlpha)
    .property("thickness", &GridSettingsModel::thickness, &GridSettingsModel::setThickness)
    .property("step", &GridSettingsModel::step, &GridSettingsModel::setStep)
    .property("overlay", &GridSettingsModel::overlay, &GridSettingsModel::setOverlay)
    .property("snappingToGrid", &GridSettingsModel::snappingToGrid, &GridSettingsModel::setSnappingToGrid);

uint32_t GridSettingsModel::hintColor() {
  static const uint32_t color = [] {
    const StyleDeclaration* hint = StyleSheet::instance().find("BaseHint");
    return hint ? toColorNumber(hint->getStyle("hintColorIn"_n)) : 0;
  }();
  return color;
}

}  // namespace sarvik
