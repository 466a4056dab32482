/*
 * Registers KvMediaMobile under the markup element KvMedia, with its label and inspector features,
 * and turns a widget's address into an object by asking the shared ComponentManager.
 */
#include "media/component/kv_media_mobile.h"

#include "core/class_info.h"
#include "dashboard/metadata/class_features.h"
#include "media/catalogue/component_manager.h"

namespace sarvik {

KV_REGISTER(KvMediaMobile, KvMedia, "com.tolvane.sarvik.components.kvmedia")
    .element("components", "KvMedia")
    .feature(DataBinder{})
    .feature(InspectableClass{})
    .feature(MxLabel{"Media"});

Ref<Object> KvMediaMobile::translateToSymbol(const QString& url) const {
  return ComponentManager::instance().getComponentInstance(url);
}

}  // namespace sarvik
