#pragma once

#include "environment/navigation/istage_container.h"

namespace sarvik {

// Knows the documents that were opened, and which of them is shown.
class ISarvikDocumentNavigator : public Container {
  KV_OBJECT(ISarvikDocumentNavigator)
  KV_MEMBER(int, selectedIndex, setSelectedIndex, 0)
  KV_MEMBER(WeakRef<Object>, selectedObject, setSelectedObject)  // in the editor

 public:
  virtual ISarvikStageContainer* sarvikStageContainer() const = 0;  // of the shown document
  virtual void setSarvikStageContainer(ISarvikStageContainer* stage) = 0;
  virtual Container* selectedChild() const = 0;
  virtual void setSelectedChild(Container* document) = 0;
  virtual bool exists(const Node* document) const = 0;  // it is open here and can be selected again
  virtual QStringList getDocumentsList() const = 0;     // for reports
  virtual void clearStageContainer(ISarvikStageContainer& stage) = 0;
  virtual Ref<Object> propertyMappingEditor() const = 0;
};

}  // namespace sarvik
