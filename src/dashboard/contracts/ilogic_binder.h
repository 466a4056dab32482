#pragma once

#include <functional>

#include "core/observable_list.h"

namespace sarvik {

class Component;
class DragEvent;
class PropertyDescriptor;
class SarvikDataDefinition;
class SarvikTreeNode;
class SarvikValue;

// Brings values into the widget of a container: a chart's makes series and categories of them.
class ILogicBinder {
 public:
  static const ClassInfo& staticClass();
  virtual ~ILogicBinder() = default;

  // --- values ---
  virtual bool isAcceptableDataDefinition(const SarvikDataDefinition*, uint32_t /*count*/) { return false; }
  virtual bool bindToData(SarvikValue&) { return false; }  // true when the widget shows it now
  virtual void unbindFromData(const Value& /*item*/) {}    // a value, collection or series; "ALL"
  // Binds one point straight to the widget's property for its type; false when there is none.
  virtual bool addDefaultBinding(SarvikTreeNode*, SarvikDataDefinition*, const QString& /*dataType*/) {
    return false;
  }
  // What dropped points must become: "realTime", "historic", or null to ask the user.
  virtual QString determineDataDefinitionType() { return {}; }

  // --- charts ---
  using Values = std::vector<Ref<Object>>;
  virtual Component* getChart() { return nullptr; }  // none for other widgets
  virtual Ref<List> series() { return {}; }
  virtual Ref<List> availableChartXAxis() const { return {}; }  // records with the `label` of a kind of axis
  virtual Ref<List> availableChartYAxis() const { return {}; }
  // Show the names that these values have now; the same after they lost their assigned ones. Empty: all.
  virtual void updateSeriesDisplayNames(const Values& = {}) {}
  virtual void resetSeriesDisplayNames(const Values& = {}) {}
  virtual void removeUnusedAxes() {}
  virtual void doSortCategories(Object& /*categoryAxis*/) {}
  virtual void doUpdateCategoriesOrder(const Ref<List>& /*rows*/) {}

  // --- drags, which count in the editor only ---
  using DataDropped = std::function<void(const Ref<List>& definitionNodes, const QString& initiatorId)>;
  using TableDropped = std::function<void(const QString& kind, Object* holder, PropertyDescriptor* property)>;
  virtual void defaultDragEnterHandler(DragEvent&) {}
  virtual void defaultDragDropHandler(DragEvent&, const DataDropped& /*onData*/ = {},
                                      const TableDropped& /*onTable*/ = {}) {}
};

}  // namespace sarvik
