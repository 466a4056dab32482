#pragma once

#include "environment/navigation/istage_container.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "viewer/login_form.h"

namespace sarvik {

// The program's surface: the login, then the user's dashboards, beside the stage that shows the chosen one.
class Viewer : public HBox {
 public:
  Viewer();

  LoginForm& login() const { return *login_; }
  TouchList& dashboards() const { return *dashboards_; }
  ISarvikStageContainer& stage() const { return *stage_; }
  void open(const QString& ord);

 private:
  void loggedIn();
  void navigationArrived();
  void chosen();

  VBox* panel_;
  LoginForm* login_;
  TouchList* dashboards_;
  Ref<ISarvikStageContainer> stage_;
};

}  // namespace sarvik
