/*
 * Lets the user move a position within a range by arrows, track and thumb. The parts are buttons
 * whose presses end in scrollByUser, which clamps the position and dispatches "scroll" if it has
 * changed. A change of position or range asks for a display pass, where updateDisplay places the
 * thumb anew. The owner gives the range through setRange; until then it is empty and the thumb
 * stays hidden.
 */
#include "toolkit/controls/scrolling/scroll_bar.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/scrolling/scroll_bar_skin.h"
#include "toolkit/input/follow_pointer.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

KV_REGISTER(ScrollBar, Component, "")
    .property("direction", &ScrollBar::direction, &ScrollBar::setDirection)
    .property("scrollPosition", &ScrollBar::scrollPosition, &ScrollBar::setScrollPosition)
    .changes("scroll")
    .property("minScrollPosition", &ScrollBar::minScrollPosition)
    .property("maxScrollPosition", &ScrollBar::maxScrollPosition)
    .property("pageSize", &ScrollBar::pageSize)
    .style("thickness", StyleType::Number, 14)
    .style("trackColor", StyleType::Color, 0xF1F3F3)
    .style("thumbColor", StyleType::Color, 0xB2B9BA)
    .style("trackSkin", StyleType::Class, ScrollBarSkin::staticClass())
    .style("upArrowSkin", StyleType::Class, ScrollBarSkin::staticClass())
    .style("downArrowSkin", StyleType::Class, ScrollBarSkin::staticClass())
    .style("thumbSkin", StyleType::Class, ScrollBarSkin::staticClass())
    .style("thumbIcon", StyleType::Class)
    .event("scroll");

namespace {

// Milliseconds: the longer first wait lets a short press make a single step.
constexpr double firstRepeat = 400, nextRepeat = 50;

// A button that takes its skins from styles which begin with its own name.
class ScrollBarPart : public Button {
 public:
  ScrollBarPart() {
    setTabEnabled(false);
    // The pointer's from here on: no finger scrolls the content around by dragging it.
    addEventListener("mouseDown"_n, Listener(this, [](Event& event) { event.preventDefault(); }));
  }

 protected:
  // For the part "thumb", the state "down" and the kind "Skin" this asks for "thumbDownSkin", and
  // only if that is undefined for "thumbSkin".
  Value lookFor(const QString& state, const QString& kind) const override {
    const Value own = getStyle(name() + state.front().toUpper() + state.mid(1) + kind);
    return own.isUndefined() ? getStyle(name() + kind) : own;
  }
  void updateDisplay(QSizeF size) override {
    Button::updateDisplay(size);
    drawing().clear();
    // The rectangle is fully transparent: it is there to be hit by the pointer where a skin paints
    // nothing.
    drawing().fillRect(QRectF(QPointF(), size), 0, 0);
  }
};

}  // namespace

ScrollBar::ScrollBar() {
  track_ = addPart("track");
  upArrow_ = addPart("upArrow");
  downArrow_ = addPart("downArrow");
  thumb_ = addPart("thumb");
  track_->addEventListener("buttonDown"_n, Listener(this, &ScrollBar::trackPressed));
  upArrow_->addEventListener("buttonDown"_n, Listener(this, [this](Event&) { arrowPressed(-1); }));
  downArrow_->addEventListener("buttonDown"_n, Listener(this, [this](Event&) { arrowPressed(1); }));
  thumb_->addEventListener("buttonDown"_n, Listener(this, &ScrollBar::thumbPressed));
}

// The name is also the prefix of the part's styles in lookFor, so it must match the registered
// ones, such as "thumbSkin".
Button* ScrollBar::addPart(const char* name) {
  auto part = make<ScrollBarPart>();
  part->setName(QString::fromLatin1(name));
  part->setStyleName(this);
  return addChrome(part);
}

void ScrollBar::setDirection(const QString& direction) {
  assign(direction_, direction, "direction"_n, [this] {
    invalidateSize();
    invalidateDisplay();
  });
}

void ScrollBar::setRange(double minimum, double maximum, double pageSize) {
  if (minimum == minimum_ && maximum == maximum_ && pageSize == pageSize_) return;
  minimum_ = minimum;
  // A maximum below the minimum is raised to it, as std::clamp in setScrollPosition needs ordered
  // bounds.
  maximum_ = std::max(minimum, maximum);
  pageSize_ = pageSize;
  // Clamps the old position to the new range, so this has to follow the new bounds.
  setScrollPosition(position_);
  invalidateDisplay();
}

void ScrollBar::setScrollPosition(double position) {
  assign(position_, std::clamp(position, minimum_, maximum_), "scrollPosition"_n,
         [this] { invalidateDisplay(); });
}

// --- pointer ---

void ScrollBar::scrollByUser(double position) {
  // Compared after clamping, so an arrow pressed at the end of the range dispatches nothing.
  const double before = position_;
  setScrollPosition(position);
  if (position_ != before) dispatch("scroll"_n);
}

// As long as the part is held.
void ScrollBar::repeat(std::function<double()> step, double delay) {
  // Steps at once and then plans the next call, which goes on only while an arrow or the track is
  // held. `step` is evaluated anew each time.
  scrollByUser(position_ + step());
  nextStep_ = after(delay, this, [this, step] {
    if (upArrow_->isHeld() || downArrow_->isHeld() || track_->isHeld()) repeat(step, nextRepeat);
  });
}

void ScrollBar::arrowPressed(int way) {
  // Drops a step still planned by an earlier press, which would otherwise run alongside this one.
  nextStep_.cancel();
  repeat([this, way] { return way * lineScrollSize(); }, firstRepeat);
}

void ScrollBar::trackPressed() {
  nextStep_.cancel();
  // A page towards the pointer, until the thumb is under it.
  repeat(
      [this] {
        // The thumb's place is that of the last display pass, so each repetition sees where the
        // previous page has brought it.
        const double at = pointerAlong(), start = isVertical() ? thumb_->y() : thumb_->x();
        // Over the thumb the step is 0, yet the repetition goes on and pages again if the held
        // pointer moves away.
        return at < start ? -pageSize_ : at > start + thumbLength() ? pageSize_ : 0;
      },
      firstRepeat);
}

void ScrollBar::thumbPressed() {
  // `start` keeps the position at the press, so each move is reckoned from there and rounding does
  // not add up.
  followPointer(*thumb_, [this, start = position_](QPointF way) {
    // With a track of 200, a thumb of 50 and a range from 0 to 300, 30 pixels of the 150 free ones
    // scroll by 60.
    const double room = trackLength() - thumbLength();
    if (room > 0) scrollByUser(start + (isVertical() ? way.y() : way.x()) / room * (maximum_ - minimum_));
  });
}

double ScrollBar::pointerAlong() const {
  return isVertical() ? mouseY() : mouseX();
}

// --- passes ---

double ScrollBar::trackLength() const {
  // What the two arrows leave, each as long as the bar is thick; never negative in a short bar.
  return std::max(0.0, (isVertical() ? ownSize().height() : ownSize().width()) - 2 * thickness());
}

double ScrollBar::thumbLength() const {
  constexpr double least = 24;
  // The whole content is the scroll range and one page: for 0 to 300 with a page of 100 it is 400,
  // so a track of 200 gets a thumb of 50. Very long content still gets a thumb of 24 that can be
  // grasped.
  const double range = maximum_ - minimum_ + pageSize_;
  return range > 0 ? std::max(least, std::round(trackLength() * pageSize_ / range)) : 0;
}

void ScrollBar::styleChanged(Name name) {
  Component::styleChanged(name);
  const auto filter = getStyle("scrollColorFilter"_n);
  setFilters(filter.as<Filter>() ? std::vector<Ref<Filter>>{filter.as<Filter>()}
                                 : std::vector<Ref<Filter>>());
}

void ScrollBar::measure() {
  constexpr double arrows = 2, room = 30;
  // At a thickness of 14 this is 58: two arrows and 30 for the track. The minimum, 28, leaves the
  // track out.
  const double across = thickness(), along = arrows * across + room;
  if (isVertical())
    setMeasured(across, along, across, arrows * across);
  else
    setMeasured(along, across, arrows * across, across);
}

void ScrollBar::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const double across = thickness(), length = isVertical() ? size.height() : size.width();
  auto place = [&](Button& part, double start, double extent) {
    if (isVertical())
      part.setActualSize(size.width(), extent);
    else
      part.setActualSize(extent, size.height());
    if (isVertical())
      part.move(0, start);
    else
      part.move(start, 0);
  };
  place(*upArrow_, 0, across);
  place(*track_, across, trackLength());
  place(*downArrow_, length - across, across);

  const bool canScroll = maximum_ > minimum_;
  for (Button* part : {upArrow_.get(), track_.get(), downArrow_.get()})
    part->setEnabled(canScroll && enabled());
  // The thumb needs room to move. A visible one also implies a range above 0, which the division
  // below relies on.
  thumb_->setVisible(canScroll && trackLength() > thumbLength());
  const double way = trackLength() - thumbLength();
  // The reverse of the reckoning in thumbPressed: position 60 of 300 with 150 free pixels puts the
  // thumb 30 past the arrow.
  if (thumb_->visible())
    place(*thumb_, across + std::round(way * (position_ - minimum_) / (maximum_ - minimum_)), thumbLength());
}

}  // namespace sarvik
