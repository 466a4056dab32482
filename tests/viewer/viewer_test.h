/*
 * Gives the viewer tests a sample host, a fresh viewer and the moves of a user. A test calls
 * start() first if it needs the viewer, then usually logInAs(), and after that taps, types and
 * reads. Reading goes through the visible text fields of the stage, so a test finds what is shown
 * rather than what is stored; listed() is the exception and reads the data behind the list.
 */
#pragma once

#include <gtest/gtest.h>

#include "host/test_host.h"
#include "platform/local_store.h"
#include "rig/rig.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/effects/tween.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"
#include "toolkit/text/text_field.h"
#include "viewer/controls/labeled_mobile_combo.h"
#include "viewer/navigation/navigation_login_screen.h"
#include "viewer/selection/navigation_select_view_screen.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {

// The whole viewer before the sample host, used as a person would: by finger and keys, and by what can be
// read.
class ViewerTest : public testing::Test, public Rig {
 protected:
  // Cleared before each test, so nothing stored by an earlier one can change how the viewer
  // starts.
  ViewerTest() { LocalStore::open("KvViewerAppCache").clear(); }
  ~ViewerTest() override { OrvaltViewerMobile::defaultApi = "cobbrel"; }
  // Any error collected during a test fails it, even if its own expectations hold.
  void TearDown() override { EXPECT_EQ(errors, QStringList()); }

  // Both end the viewer that runs.
  void replaceViewer() {
    Application::close();
    // Dropped before the new one is made; in a single assignment the old viewer would still be
    // held while its successor is built.
    viewer = nullptr;
    viewer = make<OrvaltViewerMobile>();
    Application::open(viewer);
  }
  void start(const QString& launchAddress = {}) {
    replaceViewer();
    // Null means no launch at all, while an empty but non-null address is still passed on.
    if (!launchAddress.isNull()) viewer->launch(launchAddress);
    wait(100);
  }

  NavigationComponent& navigation() const { return viewer->loginComponent(); }
  NavigationLoginScreen& loginScreen() const { return *navigation().loginScreen(); }
  bool showsLogin() const { return viewer->navigation().expanded() && navigation().isLoginState(); }
  bool showsList() const { return viewer->navigation().expanded() && navigation().isViewSelectState(); }
  bool showsDashboard(const QString& name) const {
    return !viewer->navigation().expanded() && viewer->psc().ord() == "file:!kvml/" + name + ".kvml" &&
           viewer->psc().numChildren() > 0;
  }

  void fillIn(LabeledField& field, const QString& text) {
    tap(centerOf(field.textInput()));
    field.textInput().selectAll();
    press(KeyCode::Backspace);
    type(text);
  }
  void beginLogin(const QString& address, const QString& user, const QString& password) {
    fillIn(loginScreen().serverComponent(), address);
    fillIn(loginScreen().usernameComponent(), user);
    // The line break at the end submits the form.
    fillIn(loginScreen().passwordComponent(), password + '\n');
  }
  void logInAs(const QString& address, const QString& user = "operator",
               const QString& password = "harbour") {
    beginLogin(address, user, password);
    finishLogin();
  }
  void finishLogin() {
    // Ends after a refused login as well as a successful one, so callers check the outcome
    // themselves.
    EXPECT_TRUE(waitUntil([&] { return !navigation().loginInProgress(); }, 60'000));
    wait(500);
  }

  // The texts that can be seen, from the back to the front.
  static std::vector<const TextField*> textFields(const Node& node) {
    // A hidden node hides its whole subtree, so its children are not searched.
    if (!node.visible()) return {};
    if (const auto* field = dynamic_cast<const TextField*>(&node)) return {field};
    std::vector<const TextField*> fields;
    for (const auto* list : {&node.children().content, &node.children().above})
      for (const Ref<Node>& child : *list) std::ranges::copy(textFields(*child), std::back_inserter(fields));
    return fields;
  }
  static const TextField* shown(const QString& text) {
    const TextField* front = nullptr;
    // The last match wins because the fields come from back to front; null if the text is nowhere.
    for (const TextField* field : textFields(Stage::instance()))
      if (field->text() == text) front = field;
    return front;
  }
  void tapText(const QString& text) {
    // Text on a sliding panel would move away from under the tap. Tests that add single controls
    // have no viewer, hence the check for null first.
    waitUntil([&] { return !viewer || !Tween::isTweened(&viewer->navigation()); });
    const TextField* field = shown(text);
    // A failure leaves only this helper; the calling test goes on.
    ASSERT_TRUE(field) << text.toStdString();
    tap(centerOf(*field));
    wait(400);
  }
  // What the one open alert says; it is closed.
  QString dismissAlert() {
    const auto* alert = dynamic_cast<Alert*>(PopUps::topmostModal());
    // The first field found is taken as the message. With another kind of modal on top, nothing is
    // closed and the expectation below fails.
    const QString text = alert ? textFields(*alert).front()->text() : "(no alert)";
    if (alert) press(KeyCode::Escape);
    EXPECT_FALSE(PopUps::topmostModal());
    return text;
  }
  QStringList listed() const {
    QStringList names;
    const TouchList& list = navigation().selectScreen()->viewList();
    // Read from the data, so entries scrolled out of view are included.
    for (const Value& node : list.dataProvider()->toArray()) names += list.textOf(node);
    return names;
  }

  // Declared before the viewer and so destroyed after it: the host outlasts the fixture's hold on
  // the viewer.
  host::TestHost server;
  Ref<OrvaltViewerMobile> viewer;
};

}  // namespace sarvik
