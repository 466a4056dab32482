/*
 * Registers the background settings under StoredRecord, listing no property by hand.
 */
#include "environment/preferences/background_settings_model.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(BackgroundSettingsModel, StoredRecord, "");

}  // namespace sarvik
