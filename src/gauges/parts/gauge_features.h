#pragma once

#include "dashboard/metadata/class_features.h"

namespace sarvik {

// For the registration of a widget that shows one number in its `value`.
inline constexpr auto takesOneNumber = [](auto& builder) {
  builder.feature(DataBinder{.defaultNumericProperty = "value", .acceptedDataType = DataType::RealTime})
      .feature(InspectableClass{});
};

// And of one that shows any point in its `text`.
inline constexpr auto takesOneText = [](auto& builder) {
  builder
      .feature(DataBinder{.defaultStringProperty = "text",
                          .defaultNumericProperty = "text",
                          .defaultEnumProperty = "text",
                          .defaultBooleanProperty = "text",
                          .acceptedDataType = DataType::RealTime})
      .feature(InspectableClass{});
};

}  // namespace sarvik
