/*
 * Registers the report settings under StoredRecord, listing no property by hand.
 */
#include "environment/preferences/pdf_settings_model.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PdfSettingsModel, StoredRecord, "");

}  // namespace sarvik
