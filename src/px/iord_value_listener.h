#pragma once

#include "core/list.h"

namespace sarvik {

// Feeds the attributes of a widget or shape from a live value.
class IOrdValueListener {
 public:
  virtual ~IOrdValueListener() = default;
  virtual void setWidget(Object* widget) = 0;

  static void attach(const List* listeners, Object& widget) { setWidgetOf(listeners, &widget); }
  static void detach(const List* listeners) { setWidgetOf(listeners, nullptr); }

 private:
  static void setWidgetOf(const List* listeners, Object* widget) {
    for (const Value& item : listeners ? listeners->items() : std::vector<Value>())
      if (auto* listener = item.as<IOrdValueListener>()) listener->setWidget(widget);
  }
};

}  // namespace sarvik
