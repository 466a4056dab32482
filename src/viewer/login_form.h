#pragma once

#include "core/timer.h"
#include "live/contracts/ilogin_connector.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

class Button;
class ISarvikAPI;
class Label;
class TextInput;

// Asks for a host, a user and a password, and logs in there. "loginSuccess" tells that the connector of the
// host is registered and open; what went wrong stands under the button.
class LoginForm : public VBox {
 public:
  LoginForm();

  void fill(const QString& host, const QString& user, const QString& password = {});
  void logIn();
  QString host() const;
  bool isReady() const { return !looks_->running(); }  // nobody is being logged in
  QString message() const;

 private:
  TextInput* field(const QString& caption);
  void look();

  TextInput* host_;
  TextInput* user_;
  TextInput* password_;
  Button* button_;
  Label* message_;
  Ref<ISarvikAPI> connector_;
  Ref<Timer> looks_ = make<Timer>(200);
};

}  // namespace sarvik
