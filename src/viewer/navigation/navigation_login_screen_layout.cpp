/*
 * Builds the login form once, in the constructor, and later only adapts it. From top to bottom
 * stand the top panel, an adjustable headroom, the card with fields and buttons, and a foot with
 * the logo. commitProperties calls showTexts, applySizes and applyStyles, which show, hide and
 * dress the same children as the login state changes. updateDisplay then fits headroom and card to
 * the size at hand.
 */
#include "core/numbers.h"
#include "toolkit/controls/spacer.h"
#include "toolkit/design/design.h"
#include "toolkit/design/glyph.h"
#include "toolkit/design/switch.h"
#include "toolkit/images/image.h"
#include "toolkit/visibility.h"
#include "viewer/controls/busy_indicator.h"
#include "viewer/controls/labeled_mobile_combo.h"
#include "viewer/controls/navigation_top_panel.h"
#include "viewer/controls/smooth_button.h"
#include "viewer/navigation/navigation_login_screen.h"

namespace sarvik {

static constexpr double loginCardWidth = 420, loginLogoHeight = 64;

NavigationLoginScreen::NavigationLoginScreen() {
  setPercentWidth(100);
  setPercentHeight(100);
  setMinWidth(0);
  setMinHeight(0);
  setHorizontalScrollPolicy("off");
  addEventListener("keyDown"_n, {this, &NavigationLoginScreen::keyPressed});

  topPanel_ = add(make<NavigationTopPanel>());
  topPanel_->setShowLeftButton(false);
  topPanel_->setStyle("backgroundAlpha"_n, 0);
  topPanel_->setRightButtonLabel("List");
  topPanel_->addEventListener("clickRightButton"_n,
                              Listener(this, [this](Event&) { dispatch("showList"_n); }));
  // Its height is set in updateDisplay, which moves the card up or down.
  headroom_ = add(make<Spacer>());

  card_ = add(make<VBox>());
  card_->setClipContent(false);
  card_->setStyle("backgroundColor"_n, Design::surface);
  card_->setStyle("cornerRadius"_n, 2 * Design::radius);
  card_->setStyle("verticalGap"_n, 16);
  Design::pad(*card_, {24, 24, 24, 24});
  heading_ = card_->add(Design::label("", "heading"));
  session_ = card_->add(Design::paragraph("", "hint"));
  addFields(*card_);
  addButtonRow(*card_);
  addProgressRow(*card_);
  // Needs both rows and the busy indicator, so it comes after they are added. It puts the initial
  // state on the screen, with the progress row hidden.
  showProgress();

  Container* foot = add(make<Container>());
  foot->setPercentWidth(100);
  foot->setPercentHeight(100);
  // The foot takes the height that is left over, but keeps room for the logo with a margin above
  // and below.
  foot->setMinHeight(loginLogoHeight + 2 * Design::margin);
  foot->setClipContent(false);
  logo_ = foot->add(make<Image>());
  logo_->setStyle("horizontalCenter"_n, 0);
  logo_->setStyle("verticalCenter"_n, 0);
}

void NavigationLoginScreen::addFields(Container& card) {
  server_ = card.add(make<LabeledMobileCombo>("Server"));
  server_->textInput().setPrompt("For example plant:8080");
  // Made without a label, since showTexts gives it the one from extraParamLabel.
  extraField_ = card.add(make<LabeledField>());
  user_ = card.add(make<LabeledMobileCombo>("Username"));
  passwordField_ = card.add(make<LabeledField>("Password"));
  passwordField_->textInput().setDisplayAsPassword(true);
  for (LabeledField* field : {extraField_, passwordField_})
    field->addEventListener("focusIn"_n, {this, &NavigationLoginScreen::settle});

  // hostSelected_ marks a choice made in the combo, and is what has applySavedLogins send
  // LOGIN_HOST_SET. A host that comes in through setHost alone does not send it.
  server_->addEventListener("changeValue"_n, Listener(this, [this](Event&) {
                              setHost(server_->value());
                              mark(hostSelected_);
                            }));
  // Only marked here: applySavedLogins reads the name from the combo and looks up the password
  // saved for it in the same pass.
  user_->addEventListener("changeValue"_n, Listener(this, [this](Event&) { mark(userSelected_); }));
  // Each combo is paired with the other one, so that starting a selection in one closes the
  // other's list.
  for (const auto& [combo, other] :
       {std::pair(server_.get(), user_.get()), std::pair(user_.get(), server_.get())}) {
    combo->setValue("");
    combo->addEventListener("startSelection"_n,
                            Listener(other, [other = other](Event&) { other->setOpened(false); }));
  }
}

static HBox* addLoginRow(Container& parent, const char* styleName = "loginPanel") {
  HBox* row = parent.add(make<HBox>());
  row->setStyleName(styleName);
  row->setPercentWidth(100);
  row->setClipContent(false);
  return row;
}

// The save row sits inside the button row, so showProgress hides both at once, while showTexts can
// hide the save row alone and leave the button for logging out.
void NavigationLoginScreen::addButtonRow(Container& card) {
  buttonRow_ = addLoginRow(card);
  const auto button = make<SmoothButton>("", "blueButton");
  button->shadeLabel();
  loginButton_ = buttonRow_->add(button);
  loginButton_->setMinWidth(120);
  loginButton_->addEventListener("click"_n, {this, &NavigationLoginScreen::submit});
  saveRow_ = addLoginRow(*buttonRow_, "savePanel");
  // The label acts as part of the switch: a click turns it over and gives it the focus, so the
  // keyboard can go on from there.
  saveRow_->add(Design::label("Save password", "hint"))
      ->addEventListener("click"_n, Listener(this, [this](Event&) {
                           setSaveAuthData(!saveAuthData());
                           saveOption_->setFocus();
                         }));
  saveOption_ = saveRow_->add(make<Switch>());
  // Set on the switch itself, so that Enter is dealt with before the event reaches the screen's
  // own keyDown listener.
  saveOption_->addEventListener("keyDown"_n, {this, &NavigationLoginScreen::switchKeyPressed}, false, 2);
  // The event carries no value. The switch holds the setting, and saveAuthData() reads it from
  // there.
  saveOption_->addEventListener("valueCommit"_n,
                                Listener(this, [this](Event&) { dispatch("saveAuthDataChanged"_n); }));
}

void NavigationLoginScreen::addProgressRow(Container& card) {
  progressRow_ = addLoginRow(card);
  busy_ = progressRow_->add(make<BusyIndicator>());
  // The text takes the row's spare width, which puts the Cancel button at the far end.
  progressRow_->add(Design::label("Logging in…", "caption"))->setPercentWidth(100);
  progressRow_->add(Design::button("Cancel", "plainButton", {this, &NavigationLoginScreen::cancel}));
}

// Exactly one of the two rows is shown. During a login the button and the save option are
// therefore out of reach, and Cancel takes their place.
void NavigationLoginScreen::showProgress() {
  setShown(*buttonRow_, !loginInProgress());
  setShown(*progressRow_, loginInProgress());
  busy_->setRunning(loginInProgress());
}

void NavigationLoginScreen::showTexts() {
  topPanel_->setVisible(loggedIn());
  topPanel_->setKvLogoSourceSmall(kvLogoSourceSmall());
  heading_->setText(loggedIn() ? "You are logged in" : "Welcome");
  loginButton_->setLabel(loggedIn() ? "Log out" : "Log in");
  // For user "ann" and host "plant:8080" this reads "ann on plant:8080". It is set even while
  // hidden, so it is right when the login state changes.
  session_->setText(username() + " on " + host());
  extraField_->setDefaultLabel(extraParamLabel());
  setShown(*session_, loggedIn());
  for (Component* part : std::initializer_list<Component*>{server_, user_, passwordField_, saveRow_})
    setShown(*part, !loggedIn());
  // Kept out of the loop above because it also depends on showExtraParam.
  setShown(*extraField_, showExtraParam() && !loggedIn());
  logo_->setSource(kvLogoSourceBig());
  // updateDisplay looks at loggedIn() as well, so a change of the login state needs a new layout.
  invalidateDisplay();
}

void NavigationLoginScreen::applySizes() {
  // A minContentSize below fingerSize has no effect; a larger one makes the rows higher.
  const double rowHeight = std::max(Design::fingerSize, minContentSize());
  topPanel_->setContentSize(rowHeight);
  topPanel_->setContentFontSize(toInt32(contentFontSize()));
  for (LabeledField* field :
       std::initializer_list<LabeledField*>{server_, extraField_, user_, passwordField_}) {
    field->setClosedHeight(rowHeight);
    field->setContentFontSize(contentFontSize());
  }
}

void NavigationLoginScreen::styleChanged(Name name) {
  VBox::styleChanged(name);
  // Whichever style changed, all of them are read again in the next pass. The flag starts as true,
  // so the first pass applies them too.
  mark(stylesChanged_);
}

void NavigationLoginScreen::applyStyles() {
  // A style that is not given falls back to a built-in glyph. The login button's icon has no such
  // fallback and is passed on even when it is none.
  auto icon = [this](Name style, Glyph otherwise) {
    const Value given = getStyle(style);
    return given.isNone() ? glyphIcon(otherwise, Design::bodyFont) : given;
  };
  server_->setIconClass(icon("serverIcon"_n, Glyph::Server));
  // Reads back what the line above has set, so the order matters: both server fields show the same
  // icon.
  extraField_->setIconClass(server_->iconClass());
  user_->setIconClass(icon("usernameIcon"_n, Glyph::User));
  passwordField_->setIconClass(icon("passwordIcon"_n, Glyph::Lock));
  loginButton_->setIcon(getStyle("loginIcon"_n));
  loginButton_->setStyleName(text("loginButtonStyleName"_n, "blueButton"));
}

// The card stands high, clear of a keyboard on the screen, and does not move when a list opens.
void NavigationLoginScreen::updateDisplay(QSizeF size) {
  constexpr double usualContent = 620, shareAbove = 0.4;
  const double spare = size.height() - usualContent;
  // While nobody is logged in the panel is invisible, but given enough height it still takes its
  // room, so the card does not jump when it appears. On a low screen that room goes to the form.
  topPanel_->setIncludeInLayout(loggedIn() || spare > 0);
  // At a height of 1020 the spare is 400 and the headroom 160. At 500 the spare is -120, and the
  // headroom is held at the gap.
  headroom_->setHeight(std::max(Design::gap, std::round(spare * shareAbove)));
  // At most 420 wide; on a narrower panel the card leaves one gap on either side.
  card_->setWidth(std::min(loginCardWidth, size.width() - 2 * Design::gap));
  // Comes last, because it arranges the children by the sizes set above.
  VBox::updateDisplay(size);
}

}  // namespace sarvik
