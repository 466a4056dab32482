#include "environment/preferences/pdf_settings_model.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PdfSettingsModel, StoredRecord, "")
    .property("size", &PdfSettingsModel::size, &PdfSettingsModel::setSize)
    .property("orientation", &PdfSettingsModel::orientation, &PdfSettingsModel::setOrientation)
    .property("backgroundColor", &PdfSettingsModel::backgroundColor, &PdfSettingsModel::setBackgroundColor)
    .property("textColor", &PdfSettingsModel::textColor, &PdfSettingsModel::setTextColor)
    .property("showLogo", &PdfSettingsModel::showLogo, &PdfSettingsModel::setShowLogo)
    .property("showProviderLogo", &PdfSettingsModel::showProviderLogo,
              &PdfSettingsModel::setShowProviderLogo);

}  // namespace sarvik
