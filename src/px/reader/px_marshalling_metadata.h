#pragma once

#include "kvml/markup/marshalling_metadata_registry.h"

namespace sarvik {

// The elements of station graphics: those that classes claim with a PxElement.
struct PxMarshallingMetadata {
  static constexpr QLatin1String NAMESPACE_NAME{"com.tolvane.px.components.*"};
  static constexpr QLatin1String NAMESPACE_PREFIX{"px"};

  // Apart from that of dashboards, which has other names in the same namespace. With its first use the
  // classes register their attributes.
  static const MarshallingMetadataRegistry& registry();
};

}  // namespace sarvik
