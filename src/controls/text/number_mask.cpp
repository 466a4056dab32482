/*
 * Checks edits at two moments that share beforeKey_. keyPressed() saves the text and selection,
 * inserting() tests a typed insertion before it happens, and keyReleased() uses up the saved state
 * to undo what got past that test, such as a deletion.
 */
#include "controls/text/number_mask.h"

#include <QRegularExpression>

#include "controls/text/kv_text_input.h"
#include "toolkit/text/text_event.h"

namespace sarvik {

NumberMask::NumberMask(TextControl& control) : control_(control) {
  control.addEventListener("keyDown"_n, {this, &NumberMask::keyPressed});
  control.addEventListener("textInput"_n, {this, &NumberMask::inserting});
  control.addEventListener("keyUp"_n, {this, &NumberMask::keyReleased});
}

bool NumberMask::accepts(const QString& text) {
  static const QRegularExpression number(QRegularExpression::anchoredPattern(KvTextInput::NUMBER_EXP));
  // The whole text must match: "", "-" and "12." pass, ".5" and "1e5" do not.
  return number.match(text.isNull() ? QStringLiteral("") : text).hasMatch();
}

void NumberMask::keyPressed() {
  // A held key repeats its "keyDown"; the state from before the first one is kept.
  if (!beforeKey_ && accepts(control_.text()))
    beforeKey_ = State{control_.text(), control_.selectionBegin(), control_.selectionEnd()};
}

// A text that is no number, as code may have written it, takes parts of one.
void NumberMask::inserting(TextEvent& event) {
  const QString text = control_.text();
  const QString result =
      text.left(control_.selectionBegin()) + event.text() + text.mid(control_.selectionEnd());
  if (accepts(result) || (!accepts(text) && (accepts(event.text()) || event.text() == u"."))) return;
  beforeKey_.reset();
  event.preventDefault();
}

void NumberMask::keyReleased() {
  const std::optional<State> before = std::exchange(beforeKey_, std::nullopt);
  if (!before || accepts(control_.text())) return;
  const Ref<TextControl> control = &control_;
  control->textField().setText(before->text);
  control->setSelection(before->begin, before->end);
  // The text was put back in the inner field, so listeners are told of it here.
  control->dispatch("change"_n);
}

}  // namespace sarvik
