#pragma once

#include "runtime/settings/persistence_manager.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/text/text.h"
#include "toolkit/design/design.h"
#include "toolkit/design/switch.h"
#include "toolkit/images/image.h"
#include "viewer/controls/busy_indicator.h"
#include "viewer/controls/labeled_field.h"
#include "viewer/controls/labeled_mobile_combo.h"
#include "viewer/controls/navigation_top_panel.h"

namespace sarvik {

class KeyboardEvent;

// Asks for server, user and password, and fills them in from the saved logins; to somebody who is logged in
// it only offers to log out. It connects to nothing: it sends "loginHostSet", "loginStart", "loginCancel" and
// "logoutStart" (LoginEvent), and "showList" for the way back of a user who is logged in.
class NavigationLoginScreen : public VBox {
  KV_OBJECT(NavigationLoginScreen)
  KV_MEMBER_THEN(QString, host, setHost, markHost, "")
  KV_MEMBER(QString, password, setPassword)      // as last taken from its field
  KV_MEMBER(QString, extraParam, setExtraParam)  // likewise
  KV_MEMBER_THEN(bool, loginInProgress, setLoginInProgress, showProgress, false)
  KV_MEMBER_THEN(bool, loggedIn, setLoggedIn, markUsername, false)
  KV_MEMBER_THEN(bool, showExtraParam, setShowExtraParam, invalidateProperties, true)
  KV_MEMBER_THEN(QString, extraParamLabel, setExtraParamLabel, invalidateProperties, "Data Server")
  // Of the input rows, which never get too small for a finger.
  KV_MEMBER_THEN(double, minContentSize, setMinContentSize, invalidateProperties, 30)
  KV_MEMBER_THEN(double, contentFontSize, setContentFontSize, invalidateProperties, Design::bodyFont)
  KV_MEMBER_THEN(Value, kvLogoSourceBig, setKvLogoSourceBig, invalidateProperties)
  KV_MEMBER_THEN(Value, kvLogoSourceSmall, setKvLogoSourceSmall, invalidateProperties)

 public:
  NavigationLoginScreen();

  const QString& username() const { return username_; }
  void setUsername(const QString& username);  // also the same one fills in its saved password, or none
  bool saveAuthData() const;
  void setSaveAuthData(bool save);
  void setPersistenceManager(PersistenceManager* store);

  void setFocus() override;  // to the first empty field, else the password
  void submit();             // what the button does
  void enter();              // what Enter does: it logs in, but goes to an empty field first

  LabeledMobileCombo& serverComponent() const { return *server_; }
  LabeledMobileCombo& usernameComponent() const { return *user_; }
  LabeledField& passwordComponent() const { return *passwordField_; }

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  void addFields(Container& card);
  void addButtonRow(Container& card);
  void addProgressRow(Container& card);
  void showProgress();
  void showTexts();
  void applySizes();
  void applyStyles();

  void mark(bool& flag);
  void markHost() { mark(hostChanged_); }
  void markUsername() { mark(usernameChanged_); }
  void hostListChanged() { mark(hostListChanged_); }
  void applySavedLogins();
  void commitHost();
  void settle();
  void keyPressed(KeyboardEvent& event);
  void switchKeyPressed(KeyboardEvent& event);
  void cancel();

  Ref<NavigationTopPanel> topPanel_;
  Ref<Component> headroom_;
  Ref<Container> card_;
  Ref<Label> heading_;
  Ref<Text> session_;  // who is logged in, and where
  Ref<LabeledMobileCombo> server_;
  Ref<LabeledField> extraField_;
  Ref<LabeledMobileCombo> user_;
  Ref<LabeledField> passwordField_;
  Ref<Container> buttonRow_;
  Ref<Button> loginButton_;
  Ref<Container> saveRow_;
  Ref<Switch> saveOption_;
  Ref<Container> progressRow_;
  Ref<BusyIndicator> busy_;
  Ref<Image> logo_;

  Ref<PersistenceManager> store_;
  QString username_ = QStringLiteral("");
  bool hostListChanged_ = false, hostSelected_ = false, hostChanged_ = false;
  bool userSelected_ = false, usernameChanged_ = false;
  bool stylesChanged_ = true;
  bool isFilledIn_ = false;  // the password, from a saved login
};

}  // namespace sarvik
