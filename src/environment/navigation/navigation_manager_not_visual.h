#pragma once

#include "core/hook.h"
#include "environment/navigation/inavigation_manager.h"

namespace sarvik {

// The viewer's navigation manager. It shows dashboards on the application's one stage, and has no surface of
// its own.
class NavigationManagerNotVisual : public INavigationManager {
  KV_OBJECT(NavigationManagerNotVisual)

 public:
  void setApplicationMode(const QString& mode) override;  // it stays "view"; editing ends
  bool editMode() const override { return editMode_; }
  void setEditMode(bool editMode) override { assign(editMode_, editMode, "editMode"_n); }
  bool designEnabled() const override { return designEnabled_; }
  void setDesignEnabled(bool enabled) override { assign(designEnabled_, enabled, "designEnabled"_n); }

  void registerKVMLContexts() override;
  void getNavFile(const QString& ord) override;
  void newNavFile() override;
  QString getNodeIconPath(const QString& iconOrd) const override;

  // A dashboard that already has a node in the navigation file takes the node's name and icon. When the
  // program was started with a dashboard, the opened one takes its place and the answer is none.
  Ref<Container> loadResource(const QString& target, const QString& name = "Document",
                              const Xml* options = nullptr, const Parameters& parameters = {}) override;
  // The stage, about to load the dashboard; none for what is no dashboard.
  Ref<ISarvikStageContainer> getResourceUIC(const QString& ord);
  Ref<ISarvikStageContainer> findStageContainer();  // emptied

  Ref<Object> defaultAbsoluteContainer() const override;
  bool isContextMenuAllowed(Object*) const override { return true; }

 private:
  void navFileArrived(const QString& text);
  void openInNewTab(const QString& target) const;
  Ref<ISarvikStageContainer> openDocument(const QString& ord) const;
  void fillApplication(ISarvikStageContainer& stage) const;

  bool hasRegistered_ = false;
  bool editMode_ = false;
  bool designEnabled_ = false;
  int lastRequest_ = 0;  // for a navigation file: earlier answers come too late
};

// Enters the classes of documents and their descriptions.
inline Hook<void()> registerContexts("registerContexts");

}  // namespace sarvik
