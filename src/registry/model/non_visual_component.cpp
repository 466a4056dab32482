/*
 * Notes the document and id of a metadata object, then hands its declared children to takeOver,
 * which runs last and so finds both already set.
 */
#include "registry/model/non_visual_component.h"

#include "core/class_info.h"

namespace sarvik::metadata {

KV_REGISTER(NonVisualComponent, Object, "ru.tavrin.liquid.lqd")
    .method("initialized", &NonVisualComponent::initialized);

void NonVisualComponent::initialized(Object* document, const QString& id) {
  document_ = document;
  id_ = id;
  isInitialized_ = true;
  if (children_) takeOver(*children_);
}

}  // namespace sarvik::metadata
