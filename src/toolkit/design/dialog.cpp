/*
 * Shows a titled window as a pop-up and lends it the keyboard while it is up. appear() remembers
 * the button that Enter pressed before and puts the dialog's main button in its place; close()
 * gives Enter back, drops the focus and sends "closed". The first addButton() has to come before
 * appear(), which is where the main button reaches the keyboard.
 */
#include "toolkit/design/dialog.h"

#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/display.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

Dialog::Dialog(const QString& title) {
  setStyleName("dialog");
  setStyle("verticalGap"_n, Design::gap);
  setTitle(title);
  setShowCloseButton(true);
  setHorizontalScrollPolicy("off");
  addEventListener("close"_n, {this, &Dialog::close});
  addEventListener("keyDown"_n, {this, &Dialog::keyPressed});
  // A press beside the fields takes the keys from them, but not from the dialog.
  addEventListener("mouseDown"_n, Listener(this, [this](Event&) {
                     if (!Stage::instance().focus()) Stage::instance().setFocus(this);
                   }));
}

Button* Dialog::addButton(const QString& label, const Listener& clicked, std::optional<Glyph> glyph) {
  if (!controlBar()) add(make<ControlBar>())->setStyleName("dialogButtons");
  // The style is chosen while mainButton_ is still empty for the first button; set earlier, it
  // would make that one plain too.
  Button* button =
      controlBar()->add(Design::button(label, mainButton_ ? "plainButton" : "blueButton", clicked));
  if (glyph) button->setIcon(glyphIcon(*glyph, 20));
  if (!mainButton_) mainButton_ = button;
  return button;
}

Container* Dialog::addField(const QString& caption, const Ref<Component>& control) {
  VBox* field = add(make<VBox>());
  field->setPercentWidth(100);
  field->setMinWidth(0);
  field->setClipContent(false);
  field->setStyle("verticalGap"_n, 3);
  field->add(Design::label(caption, "caption"));
  control->setPercentWidth(100);
  field->addChild(control);
  return field;
}

void Dialog::show(bool modal) {
  appear(modal);
  PopUps::center(this);
}

void Dialog::appear(bool modal) {
  Keyboard& keyboard = Display::instance().keyboard();
  // Showing the dialog again while it is up must not record its own button as the former one.
  if (!PopUps::isShown(this)) formerDefault_ = keyboard.defaultButton();
  PopUps::growWithWindow(*this);
  PopUps::add(this, nullptr, modal);
  keyboard.setDefaultButton(mainButton_);
  Stage::instance().setFocus(this);
}

void Dialog::close() {
  if (!PopUps::isShown(this)) return;
  // Removal may drop the last reference, and the dispatch below still needs the object.
  const Ref<Dialog> kept = this;
  Keyboard& keyboard = Display::instance().keyboard();
  // A window opened later may have set its own default button, which then stays.
  if (keyboard.defaultButton() == mainButton_) keyboard.setDefaultButton(formerDefault_);
  if (contains(Stage::instance().focus())) Stage::instance().setFocus(nullptr);
  PopUps::remove(this);
  dispatch("closed"_n);
}

void Dialog::keyPressed(KeyboardEvent& event) {
  if (takeAsDismissal(event)) close();
}

bool takeAsDismissal(KeyboardEvent& event) {
  if (event.isDefaultPrevented() || (event.keyCode() != KeyCode::Escape && event.keyCode() != KeyCode::Back))
    return false;
  // This marks the key as used, so the next caller with the same event gets false.
  event.preventDefault();
  return true;
}

}  // namespace sarvik
