#include "environment/preferences/background_settings_model.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(BackgroundSettingsModel, StoredRecord, "")
    .property("type", &BackgroundSettingsModel::type, &BackgroundSettingsModel::setType)
    .property("color", &BackgroundSettingsModel::color, &BackgroundSettingsModel::setColor)
    .property("alpha", &BackgroundSettingsModel::alpha, &BackgroundSettingsModel::setAlpha)
    .property("patternURL", &BackgroundSettingsModel::patternURL, &BackgroundSettingsModel::setPatternURL);

}  // namespace sarvik
