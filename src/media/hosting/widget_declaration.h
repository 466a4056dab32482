#pragma once

#include <optional>

#include "core/xml.h"
#include "dashboard/metadata/property_descriptor.h"

namespace sarvik {

// What a widget says of itself in `__kvProperties`.
struct WidgetDeclaration {
  static WidgetDeclaration read(const Xml& root);
  QString customEvents() const;  // its triggers and events, joined with commas

  bool nonVisual = false;
  bool noScale = false;
  PropertyDescriptors properties;  // all but groups, in the order of the document
  PropertyDescriptors editable;    // what an inspector lists: groups, and copies that lead to the records
  QString defaultProperty;         // takes the data that is dropped on the widget
  QStringList events;
  std::optional<bool> visibleWhileWaiting;  // set when the host is to wait until the widget is ready
};

inline bool isTrigger(const PropertyDescriptor& descriptor) {
  return descriptor.type() == u"trigger";
}

}  // namespace sarvik
