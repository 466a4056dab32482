/*
 * Surrounds the user and navigation managers with fakes, so that tests need no server. The stage
 * container and Host record the calls that reach them, and tests read those records afterwards.
 * EnvironmentTest connects both to the singletons before the test body runs and removes the
 * application and the host's registration after it. press plays the user in whatever modal window
 * is on top.
 */
#pragma once

#include <gtest/gtest.h>

#include "environment/navigation/document_navigator_viewer.h"
#include "environment/navigation/istage_container.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/navigation/navigation_manager_not_visual.h"
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "platform/fake_http.h"
#include "platform/fake_system.h"
#include "runtime/application_mode.h"
#include "toolkit/application.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/containers/panel.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

// Notes what it is told.
class SarvikStageContainer : public ISarvikStageContainer {
  KV_OBJECT(SarvikStageContainer)

 public:
  QString host() const override { return host_; }
  void setHost(const QString& host) override { host_ = host; }
  QString ord() const override { return ord_; }
  void setOrd(const QString& ord) override { ord_ = ord; }
  void reloadDashboard() override {}
  void updateLabelFromOrd() override {}
  QString getURLLink() const override { return {}; }
  bool allowContextMenuInViewer() const override { return false; }
  QString file() const override { return file_; }
  void setFile(const QString& file) override { file_ = file; }
  // Loads nothing but notes the file set at this moment, so setFile has to come first.
  void invalidateFile() override { loads += file_; }
  Ref<Object> propertyBox() override { return {}; }
  void clearStageContainer() override { ++clearings; }

  QStringList loads;
  int clearings = 0;

 private:
  QString host_, ord_, file_;
};

// Notes what it is asked and answers at once with what the test has put here.
class Host : public ISarvikAPI {
 public:
  // Making a Host is enough for SarvikAPI to find it under its name; the fixture's destructor
  // removes the entry.
  explicit Host(const QString& host) : ISarvikAPI(host) { SarvikAPI::registerAPIInstance(host, this); }

  void getUser(UserReply reply, const QString&) override {
    notes += "user";
    // With onUser set, the test holds the reply and decides when to answer. Without it the reply
    // runs before getUser returns.
    if (onUser) return onUser(std::move(reply));
    reply(user);
  }
  void getNavFile(TextReply reply, const QString& ord) override {
    notes += "navigation file " + ord;
    // Not answered here: the reply waits until the test calls it. A second request overwrites the
    // first, so a test that needs both must take the first one out in between.
    navFile = std::move(reply);
  }
  void pollAlarmClasses(AlarmClassReply) override { notes += "alarms"; }
  void putUser(SarvikUser& user) override { notes += "stored " + user.toXML(); }
  QString getResourceUrl(const QString& ord, Record*) const override { return "http://host/" + ord; }
  QString getViewerUrl(const QString& file, const QString& view) const override {
    // Only a null file gets an address. For a named one a sentence comes back where a URL is
    // expected.
    return file.isNull() ? "http://host/view?" + view : "Please save dashboard first...";
  }

  QStringList notes;
  // The same object goes out with each default answer, so an acceptance set on it is still there
  // at the next start.
  Ref<SarvikUser> user = make<SarvikUser>();
  std::function<void(UserReply)> onUser;
  TextReply navFile;
};

// The button of that name in the window that waits for an answer.
inline void press(const QString& label) {
  // The cast also gives null when no modal window is open. A failed assertion leaves only this
  // function, and the calling test goes on.
  const auto* window = dynamic_cast<const Panel*>(PopUps::topmostModal());
  ASSERT_TRUE(window);
  for (Node* child : window->controlBar()->getChildren())
    if (auto* button = dynamic_cast<Button*>(child); button && button->label() == label)
      return button->dispatch("click"_n);
  FAIL() << "no button " << qPrintable(label);
}

// A viewer of 1280 by 800 after its start-up, on a host that answers.
class EnvironmentTest : public testing::Test {
 protected:
  EnvironmentTest() {
    Stage::instance().setWidth(1280);
    Stage::instance().setHeight(800);
    // Installed before the managers are wired up, so that a stage made on demand is one that
    // records.
    makeStage.install([] { return make<SarvikStageContainer>(); });
    registerContexts.install([] {});
    manager->setSarvikDocumentNavigator(navigator);
    NavigationManagerAdapter::setNavigationManager(manager);
    stage = make<SarvikStageContainer>();
    Application::instance().add(stage);
    navigator->setSarvikStageContainer(stage);
    adapter.setHost("host");
    users.setHost("host");
    Frames::instance().run();
  }
  ~EnvironmentTest() override {
    // A static flag that tests switch on; it has to be down again for the next one.
    ApplicationMode::startedWithDashboard = false;
    Application::close();
    SarvikAPI::unregisterAPIInstance("host");
  }

  // Members are built in this order. The fakes come before the singletons, which may be created
  // for the first time by the initialisers below.
  ManualClock clock;
  FakeHttp http;
  FakeSystem system;
  Ref<Host> host = make<Host>("host");
  UserManager& users = UserManager::instance();
  NavigationManagerAdapter& adapter = NavigationManagerAdapter::instance();
  Ref<NavigationManagerNotVisual> manager = make<NavigationManagerNotVisual>();
  Ref<SarvikDocumentNavigatorViewer> navigator = make<SarvikDocumentNavigatorViewer>();
  Ref<SarvikStageContainer> stage;
};

}  // namespace sarvik
