#pragma once

#include "canvas/wrapper/component_container.h"

namespace sarvik {

// A class feature, which the classes below it share: what a widget of the class is given when it is placed.
struct InitialStyles {
  std::function<void(Component& widget)> apply;
};

// Turns a widget that has just been made into one that can be placed.
class SarvikWidgetChooserHelper {
 public:
  // In a wrapper of full size, labelled by its kind and a running number.
  static Ref<SarvikComponentContainer> createWidget(Component& widget, bool fill = true);
  static Component& initStyles(Component& widget);

  // By the name of a class, with or without its package.
  static QString getComponentName(const QString& className);  // what the palette calls it; null when unknown
  static QString generateLabel(const QString& className);

 private:
  static inline int numWindows = 0;
};

}  // namespace sarvik
