/*
 * Stands in for the dashboard editor where a test needs one. SmallEditor takes the calls that go
 * to the navigation manager and either records them, in `opened` and `bindings`, or answers at
 * once from a value that the test has set, such as `choice`. RendererPanel just holds what it is
 * given. WithSmallEditor installs the editor for the lifetime of a fixture and puts the former
 * manager back afterwards.
 */
#pragma once

#include "dashboard/contracts/icomponent_query.h"
#include "docking/panels/closable_panel.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "stage/stage_container.h"

namespace sarvik {

struct RendererPanel : ClosablePanel, IRendererComponentEditor {
  Object* ownerObject() const override { return edited; }
  void setOwnerObject(Object* owner) override { edited = owner; }
  QString propertyName() const override { return member; }
  void setPropertyName(const QString& name) override { member = name; }
  Container* rendererComponent() const override { return renderer; }
  void setRendererComponent(Container* component) override { renderer = component; }
  Container* rendererComponentContainer() const override { return nullptr; }

  // Weak, so the panel does not keep the edited object alive; `renderer` is held for as long as
  // the panel lives.
  WeakRef<Object> edited;
  QString member;
  Ref<Container> renderer;
};

struct SmallEditor : INavigationManagerEditable {
  QString applicationMode() const override { return mode; }
  void setApplicationMode(const QString& next) override { assign(mode, next, "applicationMode"_n); }
  Ref<Object> newRendererComponentEditor() override { return make<RendererPanel>(); }
  Ref<Container> loadResource(const QString& target, const QString&, const Xml*, const Parameters&) override {
    opened += target;
    return {};
  }
  void openOrdBrowser(const QString&, const QString&, const QString&, OrdChosen chosen, const QString&,
                      bool) override {
    // Answers before the call returns, so a test has to set `choice` first.
    chosen(choice, {});
  }
  void showBindingAxisSelectorWindow(const BindingRequest& request) override { bindings.push_back(request); }

  QString mode = "view";
  std::vector<BindingRequest> bindings;
  QString choice;
  QStringList opened;
};

// As the last base of a fixture. The viewer has no editor, so the tests bring a small one.
struct WithSmallEditor {
  WithSmallEditor() {
    editor->setHost(managerBefore->host());
    NavigationManagerAdapter::setNavigationManager(editor);
  }
  // Bases go in reverse order, so as the last one this hands the manager back while the others
  // still stand.
  ~WithSmallEditor() { NavigationManagerAdapter::setNavigationManager(managerBefore); }

  // Initialised before the constructor's body runs, and so it reads the former manager before the
  // editor replaces it.
  Ref<INavigationManager> managerBefore = NavigationManagerAdapter::navigationManager();
  Ref<SmallEditor> editor = make<SmallEditor>();
};

}  // namespace sarvik
