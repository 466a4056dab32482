/*
 * Runs the login form: it fills in saved logins and turns keys and clicks into events. Setters and
 * listeners mostly just raise flags, and commitProperties then applies them from the host down to
 * the password, as each step needs the one before. settle() forces this pass at once, so focus,
 * Enter and submit work with what was typed last.
 */
#include "viewer/navigation/navigation_login_screen.h"

#include "core/class_builder.h"
#include "toolkit/design/switch.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"
#include "viewer/controls/labeled_mobile_combo.h"
#include "viewer/hosts/navigation_events.h"

namespace sarvik {

KV_REGISTER(NavigationLoginScreen, VBox, "")
    .abstract()  // for documents
    .member("host")
    .changes("hostChanged")
    .member("password")
    .changes("passwordChanged")
    .style("horizontalAlign", StyleType::Text, "center")
    .style("verticalGap", StyleType::Number, 0)
    .style("verticalScrollBarStyleName", StyleType::Text, "hiddenScrollBar")
    .inheritedStyle("serverIcon", StyleType::Object)
    .inheritedStyle("usernameIcon", StyleType::Object)
    .inheritedStyle("passwordIcon", StyleType::Object)
    .inheritedStyle("loginIcon", StyleType::Object)
    .inheritedStyle("loginButtonStyleName", StyleType::Text)
    .event("usernameChanged")
    .event("saveAuthDataChanged");

// Several changes before the next pass are handled together in it, since each flag is only raised
// here and is taken back where it is applied.
void NavigationLoginScreen::mark(bool& flag) {
  flag = true;
  invalidateProperties();
}

void NavigationLoginScreen::setUsername(const QString& username) {
  username_ = username;
  user_->setValue(username);
  markUsername();
  dispatch("usernameChanged"_n);
}

bool NavigationLoginScreen::saveAuthData() const {
  return saveOption_->selected();
}

void NavigationLoginScreen::setSaveAuthData(bool save) {
  saveOption_->setSelected(save);
}

void NavigationLoginScreen::setPersistenceManager(PersistenceManager* store) {
  store_ = store;
  if (store_) store_->addEventListener("hostListChange"_n, {this, &NavigationLoginScreen::hostListChanged});
  hostListChanged();
}

// --- saved logins ---

void NavigationLoginScreen::commitProperties() {
  VBox::commitProperties();
  showTexts();
  applySizes();
  if (std::exchange(stylesChanged_, false)) applyStyles();
  // Without a store the flags stay raised, so changes made before setPersistenceManager are
  // applied once it has given one.
  if (store_) applySavedLogins();
}

// Each flag is cleared before its step runs, so a step can raise a later one and have it handled
// in the same pass: setHost leads to commitHost, and setUsername to the password. The save option
// changes only when isFilledIn_ does: from no saved password to one it goes on, from one to none
// it goes off, and from one to another it keeps what the user chose.
void NavigationLoginScreen::applySavedLogins() {
  if (std::exchange(hostListChanged_, false)) {
    server_->setChoices(store_->hostList());
    user_->setChoices(store_->userList());
    if (host().isEmpty()) setHost(store_->hostList().value(0, ""));
  }
  if (std::exchange(hostSelected_, false) && !host().isEmpty())
    dispatchEvent(*make<LoginEvent>(LoginEvent::LOGIN_HOST_SET, host()));
  if (std::exchange(hostChanged_, false)) commitHost();
  if (std::exchange(userSelected_, false)) setUsername(user_->value());
  if (!std::exchange(usernameChanged_, false)) return;
  // Nobody needs a password here while dashboards are open, which may be curious.
  const QString saved = loggedIn() ? QString() : store_->getPass(store_->selectedHost(), user_->value());
  passwordField_->textInput().setText(saved);
  setPassword(passwordField_->textInput().text());
  // A new password replaces the one that was filled in, but another user does not take its place unasked.
  if (isFilledIn_ == saved.isEmpty()) setSaveAuthData(isFilledIn_ = !saved.isEmpty());
  extraField_->textInput().setText(store_->getExtraParams(store_->selectedHost(), user_->value()));
  setExtraParam(extraField_->textInput().text());
}

void NavigationLoginScreen::commitHost() {
  server_->setValue(host());
  // The store has to know the host first, since password and extra parameter are looked up under
  // its selectedHost().
  store_->setSelectedHost(host());
  const QStringList users = store_->userList();
  user_->setChoices(users);
  // A name set in the same pass wins: after setHost and setUsername together, the given user stays
  // and the first saved one is not taken.
  if (!users.isEmpty() && !usernameChanged_) setUsername(users.first());
  if (isFilledIn_) markUsername();  // a saved password is for its own server only
}

// What was typed above takes its effects now: a frame later they would wipe what is typed below.
void NavigationLoginScreen::settle() {
  server_->takeTypedText();
  user_->takeTypedText();
  (parent() ? parent() : this)->validateNow();
}

// --- what the user does ---

void NavigationLoginScreen::setFocus() {
  if (loggedIn()) return;  // there is nothing to type
  // Comes before the choice of a field, because it may fill in the user and so move the focus on
  // to the password.
  settle();
  LabeledField* first = server_->value().isEmpty() ? server_.get()
                        : user_->value().isEmpty() ? user_.get()
                                                   : passwordField_.get();
  first->textInput().setFocus();
  // Typing then replaces a password that was filled in.
  first->textInput().selectAll();
}

void NavigationLoginScreen::submit() {
  if (loginInProgress()) return;
  settle();
  if (!loggedIn()) {
    // The event below names only host and user, so a listener has to read password() and
    // extraParam() from the screen.
    setPassword(passwordField_->textInput().text());
    setExtraParam(extraField_->textInput().text());
  }
  dispatchEvent(
      *make<LoginEvent>(loggedIn() ? LoginEvent::LOGOUT_START : LoginEvent::LOGIN_START, host(), username()));
}

void NavigationLoginScreen::cancel() {
  dispatchEvent(*make<LoginEvent>(LoginEvent::LOGIN_CANCEL));
}

void NavigationLoginScreen::keyPressed(KeyboardEvent& event) {
  if (event.isDefaultPrevented()) return;
  // Escape is taken only while a login runs; otherwise it is left for others to handle.
  if (event.keyCode() == KeyCode::Escape && loginInProgress()) {
    event.preventDefault();
    return cancel();
  }
  if (event.keyCode() != KeyCode::Enter || loggedIn()) return;
  event.preventDefault();
  enter();
}

void NavigationLoginScreen::enter() {
  if (loggedIn()) return;
  settle();
  // Enter in the password field counts even when it is empty, so a user without a password can log
  // in. From the server field with no password, Enter goes to setFocus instead. settle() had to
  // run first, as it may have filled in a saved password.
  const bool isComplete =
      passwordField_->contains(Stage::instance().focus()) || !passwordField_->textInput().text().isEmpty();
  if (isComplete) return submit();
  setFocus();
}

// Enter logs in from here as well; Space turns the switch over.
void NavigationLoginScreen::switchKeyPressed(KeyboardEvent& event) {
  if (event.keyCode() != KeyCode::Enter) return;
  keyPressed(event);
  // keyPressed has already acted on this Enter, so listeners further on must not get it as well.
  event.stopImmediatePropagation();
}

}  // namespace sarvik
