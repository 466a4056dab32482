#pragma once

#include "environment/navigation/idocument_navigator.h"

namespace sarvik {

// The viewer's: it names the application's one stage and is not on the screen itself.
class SarvikDocumentNavigatorViewer : public ISarvikDocumentNavigator {
  KV_OBJECT(SarvikDocumentNavigatorViewer)

 public:
  SarvikDocumentNavigatorViewer();

  ISarvikStageContainer* sarvikStageContainer() const override { return stage_; }
  void setSarvikStageContainer(ISarvikStageContainer* stage) override;
  Container* selectedChild() const override { return stage_; }
  void setSelectedChild(Container* document) override;  // only a stage counts
  bool exists(const Node*) const override { return false; }
  QStringList getDocumentsList() const override { return {}; }
  void clearStageContainer(ISarvikStageContainer& stage) override { stage.clearStageContainer(); }
  Ref<Object> propertyMappingEditor() const override { return {}; }

  // A child stands aside of what can be seen; the first one is selected. One that leaves is cleared.
  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;

 private:
  WeakRef<ISarvikStageContainer> stage_;
};

}  // namespace sarvik
