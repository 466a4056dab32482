#pragma once

#include <optional>

#include "core/object.h"

namespace sarvik {

// Whether the address names a widget file. Those are programs for another runtime and are never fetched.
bool isWidgetFile(const QString& url);
QString widgetNameOf(const QString& url);  // "file:!widgets/Gauges/HighTechGauge.wmod": "HighTechGauge"

// The catalogue of built-in widgets, by the names of the files that they stand for.
class ComponentManager {
 public:
  struct Entry {
    QString name;
    QString symbol;  // of its class, which the program may lack
  };

  static const ComponentManager& instance();

  std::optional<Entry> getComponentDescription(const QString& url) const;
  Ref<Object> getComponentInstance(const QString& url) const;  // none without entry or class

 private:
  ComponentManager();

  QHash<QString, QString> symbols_;
};

}  // namespace sarvik
