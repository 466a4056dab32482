#include "stage/graphics/px_include_overlay.h"

#include "core/class_info.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "runtime/settings/settings.h"
#include "stage/graphics/px_include_component.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

KV_REGISTER(PxIncludeOverlay, IncludeOverlay, "com.tolvane.sarvik.components");

static void convertGraphicOf(PxIncludeComponent& include) {
  if (auto* canvas = findParentOrOwnerOfType<IKvAbsoluteLayoutContainer>(&include))
    return canvas->convertPxIncludeComponent(include);
  Alert::show({.text = QStringLiteral("Sorry, It's impossible to convert out of absolute layout"),
               .title = SarvikSettings::sarvikName});
}

PxIncludeOverlay::PxIncludeOverlay() {
  addButton<PxIncludeComponent>("Browse", [](PxIncludeComponent& include) { include.openPxFile(); });
  addButton<PxIncludeComponent>("Refresh", [](PxIncludeComponent& include) { include.setForceReload(true); });
  addButton<PxIncludeComponent>("Convert", convertGraphicOf);
}

}  // namespace sarvik
