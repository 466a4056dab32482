/*
 * Lays out the form and logs in through a CobbrelSarvikApi. logIn registers and opens the
 * connector and starts a timer; look asks the connector at every tick until it is ready or has
 * failed. The running timer is also the form's only mark of being busy, and nothing here limits
 * how long it runs.
 */
#include "viewer/login_form.h"

#include "connectors/script/cobbrel_api.h"
#include "live/contracts/api.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/controls/text/text_input.h"

namespace sarvik {

LoginForm::LoginForm() {
  setPercentWidth(100);
  setStyleName("viewerForm");
  host_ = field("Host");
  user_ = field("User");
  password_ = field("Password");
  password_->setDisplayAsPassword(true);
  button_ = add(make<Button>());
  button_->setLabel("Log in");
  button_->setPercentWidth(100);
  button_->setHeight(44);
  button_->setEmphasized(true);
  message_ = add(make<Label>());
  message_->setPercentWidth(100);
  for (Component* source :
       {static_cast<Component*>(host_), static_cast<Component*>(user_), static_cast<Component*>(password_)})
    source->addEventListener("enter"_n, {this, &LoginForm::logIn});
  button_->addEventListener("click"_n, {this, &LoginForm::logIn});
  looks_->addEventListener("timer"_n, {this, &LoginForm::look});
}

// The caption also becomes the input's name.
TextInput* LoginForm::field(const QString& caption) {
  Label* label = add(make<Label>());
  label->setText(caption);
  TextInput* input = add(make<TextInput>());
  input->setName(caption);
  input->setPercentWidth(100);
  input->setHeight(38);
  return input;
}

// Leaving out the password empties its field.
void LoginForm::fill(const QString& host, const QString& user, const QString& password) {
  host_->setText(host);
  user_->setText(user);
  password_->setText(password);
}

QString LoginForm::host() const {
  return host_->text().trimmed();
}

QString LoginForm::message() const {
  return message_->text();
}

void LoginForm::logIn() {
  // Enter still arrives while the button is disabled, so this check is what keeps a second login
  // from replacing connector_ midway.
  if (looks_->running() || host().isEmpty()) return;
  const auto connector = make<CobbrelSarvikApi>(host());
  connector_ = connector;
  SarvikAPI::registerAPIInstance(host(), connector);
  connector->setCredentials(user_->text(), password_->text());
  connector->openSession();
  message_->setText("Logging in...");
  button_->setEnabled(false);
  looks_->start();
}

void LoginForm::look() {
  const auto* login = dynamic_cast<const ILoginConnector*>(connector_.get());
  if (!login->loginReady() && !login->loginFail()) return;
  // Stopped before the event below, so that a listener finds isReady() true and may log in again.
  looks_->stop();
  button_->setEnabled(true);
  const QString reason = login->loginFailReason();
  // Readiness outranks a failure, and a failure without a reason gets a general text.
  message_->setText(login->loginReady() ? "" : reason.isEmpty() ? "The host refused the login." : reason);
  if (!login->loginReady()) return;
  // Cleared on success only; after a failure the password stays in its field for another try.
  password_->setText("");
  dispatch("loginSuccess"_n);
}

}  // namespace sarvik
