#pragma once

#include <functional>

#include "dashboard/contracts/icomponent_query.h"
#include "environment/navigation/inavigation_manager.h"

namespace sarvik {

// A navigation manager that can also change dashboards and the navigation file. This class itself does
// nothing: it stands in where no editor is installed.
class INavigationManagerEditable : public INavigationManager {
  KV_OBJECT(INavigationManagerEditable)

 public:
  // --- the editor's parts ---
  virtual Ref<Object> outlineView() const { return {}; }
  virtual void setOutlineView(Object*) {}
  virtual Ref<Object> propertyInspector() const { return {}; }
  virtual void setPropertyInspector(Object*) {}
  virtual Ref<Object> hierarchyNavigatorControl() const { return {}; }
  virtual void setHierarchyNavigatorControl(Object*) {}
  virtual Ref<Object> editorDragDropHandler() const { return {}; }
  virtual bool editUserMode() const { return false; }
  virtual void setEditUserMode(bool) {}

  // --- the navigation file being changed ---
  virtual Ref<Xml> currentTreeXML() const { return {}; }
  virtual void setCurrentTreeXML(const Ref<Xml>&) {}
  virtual Ref<Object> navTreeDescriptor() const { return {}; }
  virtual Ref<ObservableList> selectedNavigationItems() const { return {}; }
  virtual void setSelectedNavigationItems(const Ref<ObservableList>&) {}
  virtual int selectedNavigationItemLength() const { return 0; }
  virtual void setSelectedNavigationItemLength(int) {}
  virtual bool childInCurrentTree(const Xml& /*node*/) const { return false; }
  virtual void saveNavFile(const QString& /*ord*/ = "") {}
  virtual void checkSetDefaultNavigation() {}
  virtual void dispatchTreeUpdate() {}
  virtual void deleteSelectedItems() {}
  virtual void loadDefaultViews() {}
  virtual void loadDefaultViewsForDeveloper() {}

  // --- dashboards ---
  virtual Ref<ISarvikStageContainer> getResourceUIC(const QString& /*ord*/,
                                                    const Xml* /*options*/ = nullptr) {
    return {};
  }
  virtual Ref<ISarvikStageContainer> findStageContainer() { return {}; }
  virtual void loadResourceUIC(Container& /*container*/, const QString& /*name*/ = {}) {}
  virtual void startKioskOrDesignMode() {}
  virtual void chromeMediatorClearUnlockedCollection() {}
  // Opens the editor of an item renderer, here a copy of it, whose result goes into a property of the owner.
  virtual void initRendererComponentEditor(Container& /*copy*/, Object& /*owner*/,
                                           const QString& /*property*/, StageContainer& /*stage*/) {}

  virtual void showBindingAxisSelectorWindow(const BindingRequest&) {}

  using OrdChosen = std::function<void(const QString& ord, const QString& name)>;
  virtual void openOrdBrowser(const QString& /*title*/, const QString& /*fileFilter*/,
                              const QString& /*viewFilter*/, OrdChosen, const QString& /*startOrd*/,
                              bool /*severalAtOnce*/) {}
};

}  // namespace sarvik
