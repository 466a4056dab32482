/*
 * Stacks an icon and caption above a text input that fills the width. A changed property asks for
 * a commit, in which commitProperties hands caption, icon, style name, height and font size to the
 * children. After that updateDisplay centres the text, as its line height depends on the font then
 * in force.
 */
#include "viewer/controls/labeled_field.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"
#include "toolkit/images/image.h"
#include "toolkit/skinned/b_text_input.h"
#include "toolkit/text/text_metrics.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(LabeledField, VBox, "")
    .style("verticalGap", StyleType::Number, 3)
    .inheritedStyle("inputStyleName", StyleType::Text);

LabeledField::LabeledField(const QString& label, const Value& icon) : defaultLabel_(label), iconClass_(icon) {
  setPercentWidth(100);
  setClipContent(false);

  HBox* labelContainer = add(make<HBox>());
  labelContainer->setStyleName("mobileNavigationBar");
  iconImage_ = labelContainer->add(make<Image>());
  iconImage_->setWidth(Design::bodyFont);
  iconImage_->setHeight(Design::bodyFont);
  caption_ = labelContainer->add(Design::label("", "caption"));

  inputContainer_ = add(make<Container>());
  inputContainer_->setPercentWidth(100);
  inputContainer_->setClipContent(false);
  textInput_ = inputContainer_->add(make<BTextInput>());
  textInput_->setPercentWidth(100);
}

void LabeledField::commitProperties() {
  VBox::commitProperties();
  caption_->setText(defaultLabel());
  iconImage_->setSource(iconClass());
  setShown(*iconImage_, !iconClass().isNone());
  // A style name already on the input, such as one set from outside, is kept.
  if (textInput_->styleName().isNone()) textInput_->setStyleName(text("inputStyleName"_n, "navigationInput"));
  textInput_->setHeight(closedHeight());
  if (contentFontSize() > 0) textInput_->setStyle("fontSize"_n, contentFontSize());
  invalidateDisplay();
}

void LabeledField::updateDisplay(QSizeF size) {
  VBox::updateDisplay(size);
  const double line = measureLine({}, TextFormat::of(*textInput_)).height + 2 * (TextField::margin + 1);
  // With a height of 40 and a line of 21, floor(19 / 2) puts 9 above and 9 below.
  const double padding = std::floor((closedHeight() - line) / 2);
  // Unchanged padding ends it here, so that a display pass does not set the styles anew each time.
  if (textInput_->number("paddingTop"_n) == padding) return;
  textInput_->setStyle("paddingTop"_n, padding);
  textInput_->setStyle("paddingBottom"_n, padding);
}

}  // namespace sarvik
