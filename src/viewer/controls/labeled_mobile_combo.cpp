/*
 * Adds a drop-down list to the labelled field. Setters and clicks mostly just raise a flag and ask
 * for a commit; commitProperties works the flags off in a fixed order: choices, value, choice
 * made, opened. Earlier steps may raise the flags of later ones, so one commit carries a change
 * right through to the slide. The reveal then calls showList with each new share, which sets the
 * list's height.
 */
#include "viewer/controls/labeled_mobile_combo.h"

#include "core/class_builder.h"
#include "core/list_of.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/design/design.h"
#include "toolkit/effects/member_effects.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"
#include "toolkit/visibility.h"
#include "viewer/controls/smooth_button.h"

namespace sarvik {

KV_REGISTER(LabeledMobileCombo, LabeledField, "")
    .member("value")
    .changes("valueChanged")
    .property("dataProvider", &LabeledMobileCombo::dataProvider, &LabeledMobileCombo::setDataProvider)
    .property("opened", &LabeledMobileCombo::opened, &LabeledMobileCombo::setOpened)
    .property("showDownButton", &LabeledMobileCombo::showDownButton)
    .changes("showDownButtonChanged")
    .inheritedStyle("openButtonStyleName", StyleType::Text)
    .event("changeValue")
    .event("startSelection")
    .event("endSelection");

LabeledMobileCombo::LabeledMobileCombo(const QString& label, const Value& icon) : LabeledField(label, icon) {
  setClosedHeight(40);
  resizeEffect_ = make<Resize>();
  resizeEffect_->setDuration(Reveal::usualDuration);
  resizeEffect_->setEasing(Reveal::usualEasing);
  // Keeps the text clear of the open button, which lies over the input's right end.
  textInput().setStyle("paddingRight"_n, Design::fingerSize);
  textInput().addEventListener("focusOut"_n, {this, &LabeledMobileCombo::takeTypedText});
  addEventListener("keyDown"_n, {this, &LabeledMobileCombo::keyPressed});

  openButton_ = inputContainer().add(make<SmoothButton>("", "navigationOpenButton"));
  openButton_->setToggle(true);
  openButton_->setTabEnabled(false);  // the down key opens the list
  openButton_->setStyle("right"_n, 0);
  openButton_->setStyle("verticalCenter"_n, 0);
  openButton_->setVisible(false);
  openButton_->addEventListener("click"_n,
                                Listener(this, [this](Event&) { setOpened(openButton_->selected()); }));

  list_ = add(make<TouchList>());
  list_->setStyleName("choiceList");
  list_->setPercentWidth(100);
  list_->addEventListener("itemChosen"_n, Listener(this, [this](Event&) {
                            choiceMade_ = true;
                            invalidateProperties();
                          }));
  setShown(*list_, false);
}

// --- inputs ---

void LabeledMobileCombo::markValue() {
  // The text is set only when it differs: a value that came from takeTypedText is already there.
  if (textInput().text() != value()) textInput().setText(value());
  valueChanged_ = true;
  invalidateProperties();
}

void LabeledMobileCombo::takeTypedText() {
  if (textInput().text() != value()) setValue(textInput().text());
}

void LabeledMobileCombo::setDataProvider(ObservableList* choices) {
  const Listener edited(this, &LabeledMobileCombo::choicesEdited);
  // Taken off the old list before that is replaced, or its edits would still come here.
  if (dataProvider_) dataProvider_->removeEventListener("collectionChange"_n, edited);
  if (choices) choices->addEventListener("collectionChange"_n, edited);
  assign(dataProvider_, choices, "dataProvider"_n);
  choicesChanged_ = true;
  invalidateProperties();
}

void LabeledMobileCombo::setChoices(const QStringList& choices) {
  if (!dataProvider_) setDataProvider(make<ObservableList>());
  dataProvider_->setSource(listOf(choices));
}

void LabeledMobileCombo::choicesEdited() {
  openButton_->setVisible(showDownButton());
  if (opened_ && !showDownButton()) setOpened(false);
  dispatch("showDownButtonChanged"_n);
}

void LabeledMobileCombo::setOpened(bool opened) {
  assign(opened_, opened, "opened"_n);
  openedChanged_ = true;
  invalidateProperties();
}

// Events already dealt with elsewhere are left alone, and so are keys that mean nothing now: Down
// without choices, Escape while closed.
void LabeledMobileCombo::keyPressed(KeyboardEvent& event) {
  if (event.isDefaultPrevented()) return;
  if (event.keyCode() == KeyCode::Down && showDownButton()) {
    event.preventDefault();
    setOpened(true);
    list_->setVisible(true);  // what is hidden cannot keep the focus
    list_->setFocus();
  } else if (event.keyCode() == KeyCode::Escape && opened_) {
    event.preventDefault();
    setOpened(false);
  }
}

// --- commit ---

void LabeledMobileCombo::commitProperties() {
  LabeledField::commitProperties();
  if (const Value style = getStyle("openButtonStyleName"_n); !style.isNone())
    openButton_->setStyleName(style);
  if (std::exchange(choicesChanged_, false)) {
    list_->setDataProvider(dataProvider_);
    valueChanged_ = true;
    choicesEdited();
  }
  // Without a list of choices the flag stays up, as && skips the exchange, and the value is
  // committed once a list has come.
  if (dataProvider_ && std::exchange(valueChanged_, false)) commitValue();
  if (dataProvider_ && std::exchange(choiceMade_, false)) commitChoice();
  if (std::exchange(openedChanged_, false)) commitOpened();
}

void LabeledMobileCombo::commitValue() {
  // A value that is not among the choices clears the selection.
  list_->setSelectedItem(dataProvider_->contains(value()) ? Value(value()) : Value());
  dispatch("changeValue"_n);
}

void LabeledMobileCombo::commitChoice() {
  // Raises openedChanged_, which the same commit works off right after this.
  setOpened(false);
  // Written straight to the field, not through setValue: markValue would raise valueChanged_ and
  // bring a second "changeValue" at the next commit.
  value_ = list_->selectedItem().toText();
  textInput().setText(value_);
  setSelectedIndex(dataProvider_->getItemIndex(value_));
  for (Name event : {"valueChanged"_n, "changeValue"_n, "endSelection"_n}) dispatch(event);
}

void LabeledMobileCombo::commitOpened() {
  // The focus goes back to the input before the list slides shut and is hidden.
  if (!opened_ && Stage::instance().focus() == list_.get()) textInput().setFocus();
  setCurrentState(opened_ ? "selectState" : "");
  list_->setMouseChildren(opened_);
  if (resizeEffect_)
    reveal_.slideTo(opened_, resizeEffect_->duration(), resizeEffect_->easing());
  else
    reveal_.jumpTo(opened_);
  openButton_->setSelected(opened_);
  dispatch(opened_ ? "startSelection"_n : "endSelection"_n);
}

void LabeledMobileCombo::showList(double share) {
  constexpr double mostRows = 4.5;
  const bool isWhole = share == 1;
  const double rows = std::min<double>(mostRows, dataProvider_ ? dataProvider_->length() : 0);
  // When opening, the list is shown from share 0 on, so that it can grow; when closing, it is
  // hidden only once share 0 is reached.
  setShown(*list_, opened_ || share > 0);
  // With 3 rows of 40, half way gives round(0.5 * 3 * 40) = 60. Once whole, the limit is 4.5 * 40
  // = 180 whatever the count, so that rows added later find room.
  list_->setMaxHeight(std::round((isWhole ? mostRows : share * rows) * list_->rowHeight()));
  // While a short list slides, scrolling stays off, since its rows are cut off only for the
  // moment.
  list_->setVerticalScrollPolicy(isWhole || rows == mostRows ? "auto" : "off");
}

}  // namespace sarvik
