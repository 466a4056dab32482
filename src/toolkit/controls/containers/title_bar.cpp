/*
 * Sets an icon, a title and a close button in a row. measure() asks for room for the whole title;
 * updateDisplay() places the icon from the left and the button from the right, and cuts the title
 * to what remains between them. The full title stays in its own field, so a bar that grows can
 * show more of it again. A click on the button is passed on as "close" and changes nothing here.
 */
#include "toolkit/controls/containers/title_bar.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/close_button.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(TitleBar, Component, "")
    .style("fontWeight", StyleType::Text, "bold")
    .style("horizontalGap", StyleType::Number, 6)
    .style("paddingLeft", StyleType::Number, 10)
    .style("paddingRight", StyleType::Number, 4)
    .style("paddingTop", StyleType::Number, 6)
    .style("paddingBottom", StyleType::Number, 6)
    .event("close");

TitleBar::TitleBar() : textField_(make<TextField>()) {
  addChrome(textField_);
}

void TitleBar::setTitle(const QString& title) {
  // The text field is not touched here, as updateDisplay() gives it the cut text.
  title_ = title;
  invalidateSize();
  invalidateDisplay();
}

void TitleBar::setIcon(const Value& icon) {
  icon_.show(*this, icon, QStringLiteral("titleIcon"));
  invalidateSize();
  invalidateDisplay();
}

void TitleBar::setHasCloseButton(bool shown) {
  // Asking twice must not add a second button with a second listener.
  if (shown == hasCloseButton()) return;
  if (shown) {
    closeButton_ = addChrome(make<CloseButton>());
    // A new button has missed earlier style changes, so it gets its style name at once.
    closeButton_->setStyleName(getStyle("closeButtonStyleName"_n));
    closeButton_->addEventListener("click"_n, Listener(this, [this](Event&) { dispatch("close"_n); }));
  } else {
    // The pointer is cleared before the button is removed, so it does not outlast the node it
    // points to.
    removeChrome(std::exchange(closeButton_, nullptr));
  }
  invalidateSize();
  invalidateDisplay();
}

void TitleBar::styleChanged(Name name) {
  Component::styleChanged(name);
  // Measuring and cutting both read the format from the text field, so it has to follow the styles
  // of the bar.
  textField_->setFormat(TextFormat::of(*this));
  if (closeButton_) closeButton_->setStyleName(getStyle("closeButtonStyleName"_n));
}

void TitleBar::measure() {
  Component::measure();
  const LineMetrics line = measureLine(title_, textField_->format());
  const QSizeF icon = icon_.preferredSize();
  // Rounded up so that a fraction of a pixel does not cut the title at its preferred width: 61.3
  // asks for 62. An icon of 16 with a gap of 6 adds another 22.
  double width =
      number("paddingLeft"_n) + number("paddingRight"_n) + std::ceil(line.width) + 2 * TextField::margin;
  double height = line.height + 2 * TextField::margin;
  if (icon_.node()) width += icon.width() + number("horizontalGap"_n);
  if (closeButton_) width += closeButton_->preferredWidth() + number("horizontalGap"_n);
  // The taller of title and icon decides. The button has no say; updateDisplay() limits it to the
  // height of the bar instead.
  height = std::max(height, icon.height()) + number("paddingTop"_n) + number("paddingBottom"_n);
  setMeasured(width, height);
}

void TitleBar::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  drawing().clear();
  drawing().fillRect(QRectF(QPointF(), size), 0, 0);  // takes the pointer
  const double gap = number("horizontalGap"_n);
  double left = number("paddingLeft"_n), right = size.width() - number("paddingRight"_n);
  // Rounded to whole pixels: 17 in a bar of 30 starts at 7, not 6.5.
  auto inTheMiddle = [&](double height) { return std::round((size.height() - height) / 2); };
  if (icon_.node()) {
    const QSizeF icon = icon_.preferredSize();
    icon_.place({QPointF(left, inTheMiddle(icon.height())), icon});
    left += icon.width() + gap;
  }
  if (closeButton_) {
    const double side = std::min(closeButton_->preferredHeight(), size.height());
    closeButton_->setActualSize(closeButton_->preferredWidth(), side);
    // In a bar of 200 with a right padding of 4, a button of 16 stands at 180, and with a gap of 6
    // the title has to end at 174.
    closeButton_->move(right - closeButton_->width(), inTheMiddle(side));
    right -= closeButton_->width() + gap;
  }
  const double height = measureLine(title_, textField_->format()).height + 2 * TextField::margin;
  textField_->setX(left);
  textField_->setY(inTheMiddle(height));
  // In a narrow bar the icon and the button can pass each other, which would make the width
  // negative.
  textField_->setWidth(std::max(0.0, right - left));
  textField_->setHeight(height);
  // Cut to the width just set, less the margins that the text field keeps on both sides.
  textField_->setText(cutToWidth(title_, textField_->format(), textField_->width() - 2 * TextField::margin));
}

}  // namespace sarvik
