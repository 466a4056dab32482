#pragma once

#include "core/hook.h"
#include "environment/navigation/inavigation_manager_editable.h"

namespace sarvik {

class TemplateModel;

inline Hook<Ref<INavigationManager>()> makeNavigationManager("makeNavigationManager");  // asked at first use

// The one way to the navigation manager, whichever is installed. Each change of a member of the manager is
// announced here too, as "navigationXml_changed" and so on.
class NavigationManagerAdapter : public Object {
  KV_OBJECT(NavigationManagerAdapter)
  KV_MEMBER(bool, showRazorudTrees, setShowRazorudTrees, true)  // of stations, among the data trees

 public:
  static inline const QString SARVIK_VIEW = QStringLiteral("view");
  static inline const QString SARVIK_PREVIEW = QStringLiteral("design");
  static inline const QString SARVIK_DESIGN = QStringLiteral("edit");
  static inline const QString SARVIK_KIOSK = QStringLiteral("kiosk");

  static NavigationManagerAdapter& instance();
  NavigationManagerAdapter();

  static INavigationManager* navigationManager() { return instance().manager_; }
  static void setNavigationManager(const Ref<INavigationManager>& manager) { instance().follow(manager); }

  const QString& host() const { return manager_->host(); }
  void setHost(const QString& host) { manager_->setHost(host); }
  const Ref<Xml>& navigationXml() const { return manager_->navigationXml(); }
  void setNavigationXml(const Ref<Xml>& file) { manager_->setNavigationXml(file); }
  const Ref<ISarvikDocumentNavigator>& sarvikDocumentNavigator() const {
    return manager_->sarvikDocumentNavigator();
  }
  void setSarvikDocumentNavigator(const Ref<ISarvikDocumentNavigator>& navigator) {
    manager_->setSarvikDocumentNavigator(navigator);
  }
  QString applicationMode() const { return manager_->applicationMode(); }
  void registerKVMLContexts() { manager_->registerKVMLContexts(); }
  void getNavFile(const QString& ord) { manager_->getNavFile(ord); }
  QString getNodeIconPath(const QString& iconOrd) const { return manager_->getNodeIconPath(iconOrd); }
  Ref<Container> loadResource(const QString& target, const QString& name = "Document",
                              const Xml* options = nullptr,
                              const INavigationManager::Parameters& parameters = {}) {
    return manager_->loadResource(target, name, options, parameters);
  }

  // What only an editor does. Without one it returns nothing and does nothing.
  INavigationManagerEditable& editor() const { return *editor_; }
  void setApplicationMode(const QString& mode) { editor_->setApplicationMode(mode); }
  bool editMode() const { return editor_->editMode(); }
  bool designEnabled() const { return editor_->designEnabled(); }
  bool isContextMenuAllowed(Object* object) const { return editor_->isContextMenuAllowed(object); }

  static QString getViewName(const QString& ord);                  // of the dashboard that the ord leads to
  static QString getViewNameForOpenDashboard(const QString& ord);  // as the edited navigation file calls it
  static QString fixOldFormat(const QString& ord);                 // "|view:Main.kvml" is "|kvml:Main" today

  // On a new stage, which is the editor's to show.
  static Ref<ISarvikStageContainer> loadLocalDashboard(const QString& markup, const QString& name);
  static void createNewDashboard(bool withDefaultLayout = false, const TemplateModel* model = nullptr);

 private:
  void follow(const Ref<INavigationManager>& manager);
  void managerChanged(PropertyChangeEvent& event);

  Ref<INavigationManager> manager_;
  Ref<INavigationManagerEditable> editor_;
};

}  // namespace sarvik
