/*
 * Turns slider values into page numbers and back, and lays out the caption and the slider along
 * one strip. The owner calls show() with the current page, and a change of the slider goes back to
 * it through the callbacks. Vertical strips use negative values, so page 0 stands at the top.
 */
#include "tables/histories/page_strip.h"

#include "core/numbers.h"
#include "toolkit/design/design.h"
#include "toolkit/visibility.h"

namespace sarvik {

constexpr double unitsOfAPage = 100, stripThickness = Design::fingerSize;

PageStrip::PageStrip(RuleDirection direction, Object& owner, Pages pages)
    : isVertical_(direction == RuleDirection::Vertical) {
  // Rounds to the nearest page: 149 gives page 1 and 150 gives page 2. On a vertical strip, -200
  // gives page 2.
  const auto pageAt = [sign = isVertical_ ? -1 : 1](double value) {
    return sign * toInt32(std::floor(value / unitsOfAPage + 0.5));
  };
  slider_->setDirection(direction);
  slider_->setSnapInterval(unitsOfAPage);
  slider_->setStyle("thumbSize"_n, 36);
  slider_->setDataTipFormatFunction(
      make<Function>([owner = WeakRef<Object>(&owner), pageAt, pages](const Arguments& given) {
        return owner && !given.empty() ? Value(pages.textOf(pageAt(given[0].toNumber()))) : Value();
      }));
  // A plain pointer, since a counted one would let the slider keep itself alive through its own
  // listener.
  slider_->addEventListener("change"_n, Listener(&owner, [slider = slider_.get(), pageAt, pages](Event&) {
                              pages.choose(pageAt(slider->value()));
                            }));
  caption_->setStyle("fontSize"_n, Design::smallFont);
  addChrome(caption_);
  addChrome(slider_);
  if (isVertical_) {
    caption_->setRotation(270);
    setPercentHeight(100);
  } else {
    setPercentWidth(100);
  }
}

void PageStrip::show(int page, int count, const QString& text) {
  // Three pages end at 200; on a vertical strip they run from -200 to 0, and page 2 sits at -200.
  const double end = std::max(0, count - 1) * unitsOfAPage, sign = isVertical_ ? -1 : 1;
  slider_->setMinimum(isVertical_ ? -end : 0);
  slider_->setMaximum(isVertical_ ? 0 : end);
  slider_->setValue(sign * page * unitsOfAPage);
  caption_->setText(text);
  setShown(*this, count > 1);
  invalidateDisplay();
}

void PageStrip::measure() {
  const double width = isVertical_ ? stripThickness : 0, height = isVertical_ ? 0 : stripThickness;
  setMeasured(width, height, width, height);
}

void PageStrip::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  constexpr double gap = 8, mostForCaption = 0.65;
  // The three gaps lie before the caption, between the two and after the slider. A width of 424
  // leaves 400, of which the caption gets at most 260.
  const double length = std::max(0.0, (isVertical_ ? size.height() : size.width()) - 3 * gap);
  const double captionLength = std::min(caption_->preferredWidth(), length * mostForCaption);
  const double middle = std::round((stripThickness - caption_->preferredHeight()) / 2);
  caption_->setActualSize(captionLength, caption_->preferredHeight());
  if (isVertical_) {
    // The turned caption runs upward from its origin, so it is placed at its lower end.
    caption_->move(middle, gap + std::round(captionLength));
    slider_->move(0, 2 * gap + captionLength);
    slider_->setActualSize(size.width(), length - captionLength);
  } else {
    caption_->move(gap, middle);
    slider_->move(2 * gap + captionLength, 0);
    slider_->setActualSize(length - captionLength, size.height());
  }
}

}  // namespace sarvik
