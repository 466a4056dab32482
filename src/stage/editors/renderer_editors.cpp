#include "stage/editors/renderer_editors.h"

#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboard/walks/parent_search.h"
#include "docking/dragging/dock_manager.h"
#include "docking/panels/closable_panel.h"
#include "docking/selection/selection_manager.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "toolkit/controls/containers/canvas.h"

namespace sarvik {

namespace {

IRendererComponentEditor& contractOf(ClosablePanel& editor) {
  return dynamic_cast<IRendererComponentEditor&>(editor);
}

Ref<Container> makeVeil() {
  const auto veil = make<Canvas>();
  veil->setPercentWidth(100);
  veil->setPercentHeight(100);
  veil->setStyle("backgroundColor"_n, 0xFFFFFFu);
  veil->setStyle("backgroundAlpha"_n, 0.1);
  return veil;
}

}  // namespace

RendererEditors::RendererEditors(Container& stage) : stage_(stage) {}
RendererEditors::~RendererEditors() = default;

void RendererEditors::open(Container& renderer, Object& owner, const QString& property) {
  const Ref<ClosablePanel> editor = dynamic_cast<ClosablePanel*>(
      NavigationManagerAdapter::navigationManager()->newRendererComponentEditor().get());
  if (!editor) return;
  if (editors_.empty()) rememberSelection();
  for (const Ref<ClosablePanel>& other : std::vector(editors_))
    if (contractOf(*other).ownerObject() == &owner && contractOf(*other).propertyName() == property)
      remove(other);
  if (!veil_) veil_ = stage_.add(makeVeil());
  editors_.push_back(stage_.add(editor));
  keepOnTop();
  editor->addEventListener(CloseEditorEvent::CLOSE_EDITOR, {this, &RendererEditors::closed});
  contractOf(*editor).setOwnerObject(&owner);
  contractOf(*editor).setRendererComponent(&renderer);
  contractOf(*editor).setPropertyName(property);
  SelectionManager::instance().setSelectedPanel(editor);
}

void RendererEditors::remove(const Ref<ClosablePanel>& editor) {
  editor->removeEventListener(CloseEditorEvent::CLOSE_EDITOR, {this, &RendererEditors::closed});
  std::erase(editors_, editor);
  if (editor->parent() == &stage_) stage_.removeChild(editor);
}

void RendererEditors::closed(Event& event) {
  remove(static_cast<ClosablePanel*>(event.currentTarget()));
  if (editors_.empty()) {
    stage_.removeChild(std::exchange(veil_, nullptr));
    return restoreSelection();
  }
  keepOnTop();
  SelectionManager::instance().setSelectedPanel(editors_.back());
  DockManager::instance().lastSuccessCanvas = contractOf(*editors_.back()).rendererComponentContainer();
}

void RendererEditors::keepOnTop() {
  if (editors_.empty()) return;
  const int top = stage_.numChildren() - 1;
  if (stage_.getChildAt(top) == editors_.back() && stage_.getChildAt(top - 1) == veil_) return;
  stage_.setChildIndex(veil_, top);
  stage_.setChildIndex(editors_.back(), top);
}

void RendererEditors::rememberSelection() {
  selectedPanel_ = SelectionManager::instance().selectedPanel();
  const Ref<ISarvikDocumentNavigator>& navigator =
      NavigationManagerAdapter::instance().sarvikDocumentNavigator();
  selectedObject_ = navigator ? navigator->selectedObject() : nullptr;
}

void RendererEditors::restoreSelection() {
  if (selectedPanel_) SelectionManager::instance().setSelectedPanel(selectedPanel_);
  const Ref<Object> target = selectedObject_ ? selectedObject_->get("mainTarget"_n).object() : nullptr;
  if (auto* canvas = findParentOrOwnerOfType<IKvAbsoluteLayoutContainer>(target, true))
    canvas->selectComponent(target);
}

}  // namespace sarvik
