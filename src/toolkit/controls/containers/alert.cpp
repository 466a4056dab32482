#include "toolkit/controls/containers/alert.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/spacer.h"
#include "toolkit/controls/text/text.h"
#include "toolkit/design/design.h"
#include "toolkit/display.h"
#include "toolkit/images/image.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(Alert, TitleWindow, "")
    .style("paddingLeft", StyleType::Number, 16)
    .style("paddingRight", StyleType::Number, 16)
    .style("paddingTop", StyleType::Number, 16)
    .style("paddingBottom", StyleType::Number, 16)
    .style("horizontalGap", StyleType::Number, 14)
    .style("verticalAlign", StyleType::Text, "middle");

namespace {

QString usualCaption(Alert::Answer answer) {
  static const QString captions[] = {QStringLiteral("OK"), QStringLiteral("Cancel"), QStringLiteral("Yes"),
                                     QStringLiteral("No")};
  return captions[size_t(answer)];
}

}  // namespace

Alert* Alert::show(const Question& question, std::function<void(Answer)> answered, Component* parent) {
  auto alert = make<Alert>();
  alert->answered_ = std::move(answered);
  alert->previousFocus_ = Stage::instance().focus();
  alert->previousDefault_ = Display::instance().keyboard().defaultButton();
  alert->fill(question);
  PopUps::growWithWindow(*alert);
  PopUps::add(alert, parent, true);
  PopUps::center(alert);
  alert->standard_->setFocus();
  return alert;
}

void Alert::fill(const Question& question) {
  setArrangement(QStringLiteral("horizontal"));
  setStyleName("dialog");
  setTitle(question.title);
  setShowCloseButton(true);
  addEventListener("close"_n, Listener(this, [this](Event&) { answer(Answer::Cancel); }));
  addEventListener("keyDown"_n, Listener(this, &Alert::keyPressed));

  constexpr double widestText = 400, narrowestText = 240, besideText = 120;
  if (!question.icon.isNone()) add(make<Image>())->setSource(question.icon);
  Text* text = add(make<Text>());
  text->setText(question.text);
  text->setMinWidth(narrowestText);
  auto fitText = [=] {
    text->setMaxWidth(std::clamp(Stage::instance().width() - besideText, narrowestText, widestText));
  };
  fitText();
  Stage::instance().addEventListener("resize"_n, Listener(text, [fitText](Event&) { fitText(); }));

  ControlBar* bar = add(make<ControlBar>());
  bar->setStyleName("dialogButtons");
  for (const Choice& choice : question.choices) {
    Button* button = bar->add(make<Button>());
    button->setLabel(choice.caption.isNull() ? usualCaption(choice.answer) : choice.caption);
    button->setMinWidth(question.buttonWidth);
    button->setMinHeight(Design::fingerSize);
    button->setStyleName("plainButton");
    if (question.choices.size() > 2) Design::pad(*button, {8, 0, 8, 0});  // three must fit a phone
    button->addEventListener("click"_n, Listener(this, [this, choice](Event&) { answer(choice.answer); }));
    if (!standard_ || choice.answer == question.standard) standard_ = button;
  }
  if (!standard_) return;
  standard_->setEmphasized(true);
  standard_->setStyleName("blueButton");
  Display::instance().keyboard().setDefaultButton(standard_);
}

void Alert::keyPressed(KeyboardEvent& event) {
  if (event.keyCode() != KeyCode::Escape) return;
  event.preventDefault();
  answer(Answer::Cancel);
}

void Alert::answer(Answer answer) {
  if (!PopUps::isShown(this)) return;
  const Ref<Alert> kept = this;
  PopUps::remove(this);
  Display::instance().keyboard().setDefaultButton(previousDefault_);
  Stage::instance().setFocus(previousFocus_);
  if (answered_) answered_(answer);
}

}  // namespace sarvik
