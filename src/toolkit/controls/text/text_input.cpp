/*
 * Narrows the text control to a single line, with an optional mask for passwords.
 */
#include "toolkit/controls/text/text_input.h"

#include "core/class_info.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(TextInput, TextControl, "")
    .element("mx", "TextInput")
    .property("displayAsPassword", &TextInput::displayAsPassword, &TextInput::setDisplayAsPassword);

void TextInput::setDisplayAsPassword(bool masked) {
  const bool old = displayAsPassword();
  textField().setDisplayAsPassword(masked);
  if (old != masked) announce("displayAsPassword"_n, old, masked);
}

void TextInput::measure() {
  TextControl::measure();
  constexpr double width = 160, minWidth = 40;
  // An empty line is measured, so the height depends on the format and insets and never on what is
  // typed. It is the least height too.
  const double height = measureLine({}, textField().format()).height + textInsets().height();
  setMeasured(width, height, minWidth, height);
}

}  // namespace sarvik
