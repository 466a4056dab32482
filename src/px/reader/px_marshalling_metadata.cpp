/*
 * Builds the table from element names to classes on first use and keeps it for the life of the
 * program.
 */
#include "px/reader/px_marshalling_metadata.h"

#include "px/ipx_component.h"

namespace sarvik {

static NamespaceTable registerComponents() {
  NamespaceTable table(PxMarshallingMetadata::NAMESPACE_PREFIX, PxMarshallingMetadata::NAMESPACE_NAME);
  for (const ClassInfo* type : ClassInfo::all()) {
    const auto* element = type->ownFeatures().find<PxElement>();
    if (!element) continue;
    table.add(element->name, *type);
    // registerSetters is called on an object, so one is made for each claimed class and dropped at
    // the end of the pass.
    const Ref<Object> specimen = type->create();
    if (auto* component = dynamic_cast<IPxComponent*>(specimen.get())) component->registerSetters();
  }
  return table;
}

const MarshallingMetadataRegistry& PxMarshallingMetadata::registry() {
  // The static is filled once, by the first caller. The registry is never deleted, so references
  // to it stay valid even while the program shuts down.
  static const auto& filled = *[] {
    auto* registry = new MarshallingMetadataRegistry;
    registry->registerSingleNamespaceMarshallingMetadata(registerComponents());
    return registry;
  }();
  return filled;
}

}  // namespace sarvik
