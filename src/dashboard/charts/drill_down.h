#pragma once

#include <functional>

#include "core/observable_list.h"

namespace sarvik {

class ClassInfo;
class Component;
class Container;

// What a look into a chart's item needs of the rooms above: the servers and the dock.
class DrillDownServices {
 public:
  virtual ~DrillDownServices() = default;

  // The values that a value is made of, of the same kind, from its server. Some servers never answer.
  using Reply = std::function<void(const Ref<ObservableList>& parts)>;
  virtual void getDrillDownData(const Ref<Object>& value, Reply reply) = 0;
  // Beside a tab of a dock, and selected; false when the container is no such tab.
  virtual bool addSiblingTab(Container& tab, const Ref<Container>& added, const QString& label) = 0;
  virtual void removeSiblingTab(Container& tab) = 0;
};
void setDrillDownServices(std::unique_ptr<DrillDownServices> services);

// Opens a widget with the parts of the value behind a chart's item, beside the chart or in its place.
void chartDrillDown(Component& chart, const Value& item, const ClassInfo& widget, bool inPlace);
// Opens the chart's data as a table: samples of a history, or a list of values.
void makeDataGridClick(Component& chart);

}  // namespace sarvik
