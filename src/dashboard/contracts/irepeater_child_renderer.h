#pragma once

#include "core/factory.h"
#include "dashboard/contracts/imodel_container.h"

namespace sarvik {

class IEditableRepeaterData;

// One of the renderers that a repeater makes. Its `data` is the chart item or the row that it renders.
class IRepeaterChildRenderer : public virtual IDataRenderer, public virtual IModelContainer {
 public:
  static const ClassInfo& staticClass();

  // Of IDynamicProperty, one a field of the row.
  virtual Ref<ObservableList> queryProperties() const = 0;
  virtual void setQueryProperties(const Ref<ObservableList>& properties) = 0;
  // Through it the renderer edits, moves and removes its own row; none when the rows cannot be changed.
  virtual void setRepeaterData(IEditableRepeaterData* rows) = 0;
  virtual Value repeaterChildData() const = 0;  // the row
  virtual void setRepeaterChildData(const Value& row) = 0;
  // Who made it: renderers are used again by their own factory only.
  virtual IFactory* factory() const = 0;
  virtual void setFactory(IFactory* factory) = 0;
};

}  // namespace sarvik
