/*
 * Registers the grid settings and finds the default color of the grid.
 */
#include "environment/preferences/grid_settings_model.h"

#include "core/class_info.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

KV_REGISTER(GridSettingsModel, StoredRecord, "")
    .property("step", &GridSettingsModel::step, &GridSettingsModel::setStep);

uint32_t GridSettingsModel::hintColor() {
  // Looked up once, at the first call; later style changes don't reach it. Without "BaseHint" it
  // is 0.
  static const uint32_t color = [] {
    const StyleDeclaration* hint = StyleSheet::instance().find("BaseHint");
    return hint ? toColorNumber(hint->getStyle("hintColorIn"_n)) : 0;
  }();
  return color;
}

}  // namespace sarvik
