#include "environment/navigation/document_navigator_viewer.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(SarvikDocumentNavigatorViewer, ISarvikDocumentNavigator, "");

SarvikDocumentNavigatorViewer::SarvikDocumentNavigatorViewer() {
  setLayout(std::make_unique<BoxLayout>(false));
}

void SarvikDocumentNavigatorViewer::setSarvikStageContainer(ISarvikStageContainer* stage) {
  const Ref<ISarvikStageContainer> old = stage_.get();
  if (old == stage) return;
  stage_ = stage;
  announce("sarvikStageContainer"_n, old, stage);
  announce("selectedChild"_n, old, stage);
}

void SarvikDocumentNavigatorViewer::setSelectedChild(Container* document) {
  if (auto* stage = dynamic_cast<ISarvikStageContainer*>(document)) setSarvikStageContainer(stage);
}

Node* SarvikDocumentNavigatorViewer::addChildAt(Node* child, int index) {
  constexpr double aside = 5000;
  ISarvikDocumentNavigator::addChildAt(child, index);
  child->setVisible(true);
  child->setX(aside);
  if (!selectedChild() || numChildren() == 1) setSelectedChild(dynamic_cast<Container*>(getChildAt(0)));
  return child;
}

Ref<Node> SarvikDocumentNavigatorViewer::removeChild(Node* child) {
  if (getChildIndex(child) < 0) return child;
  const Ref<Node> kept = child;
  child->setVisible(false);
  ISarvikDocumentNavigator::removeChild(child);
  if (auto* component = dynamic_cast<Component*>(child))
    for (Name effect : {"showEffect"_n, "hideEffect"_n}) component->clearStyle(effect);
  if (auto* stage = dynamic_cast<ISarvikStageContainer*>(child)) clearStageContainer(*stage);
  return child;
}

}  // namespace sarvik
