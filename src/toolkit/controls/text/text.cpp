/*
 * Lets a label wrap, with a height that follows from its width. Without an explicit width it is
 * first measured unwrapped. If the layout then gives a width at which the height differs,
 * updateDisplay keeps that width and asks for another measuring.
 */
#include "toolkit/controls/text/text.h"

#include "core/class_info.h"
#include "toolkit/layout/paddings.h"

namespace sarvik {

KV_REGISTER(Text, Label, "").element("mx", "Text");

Text::Text() {
  setTruncateToFit(false);
  textField().setMultiline(true);
}

void Text::contentChanged() {
  // The kept width belonged to the old content; the new one is measured unwrapped again.
  givenWidth_ = unset;
  Label::contentChanged();
}

QSizeF Text::measureText() {
  const double width = std::isnan(explicitWidth()) ? givenWidth_ : ownSize().width();
  if (htmlText().isEmpty()) textField().setText(text());
  textField().setWordWrap(!std::isnan(width));
  if (std::isnan(width)) return textField().textSize();
  const Edges edges = paddingsOf(*this);
  textField().setWidth(std::max(0.0, width - edges.left - edges.right));
  return {textField().width() - 2 * TextField::margin, textField().textHeight()};
}

void Text::updateDisplay(QSizeF size) {
  Label::updateDisplay(size);
  textField().setWordWrap(true);
  const Edges edges = paddingsOf(*this);
  const double height = textField().textHeight() + 2 * TextField::margin + edges.top + edges.bottom;
  // The measured height includes the scale: 40 at a scaleY of 2 is compared as 20. Equal heights
  // end the cycle of measuring and layout.
  if (height == measuredHeight() / std::abs(scaleY())) return;
  givenWidth_ = size.width();
  invalidateSize();
}

}  // namespace sarvik
