/*
 * Decides which bars a host needs, adds or removes them as its chrome and keeps them in step with
 * the scroll position. fit() settles which bars exist, place() lays them along the content area,
 * and update() hands them range and position. A bar moved by the user goes through moved() to the
 * host's scrollBy(), and setPosition() stores the position that later moves are measured from.
 */
#include "toolkit/controls/scrolling/scroll_bars.h"

#include "toolkit/controls/border.h"
#include "toolkit/controls/scrolling/scroll_bar.h"

namespace sarvik {

static constexpr double rounding = 1e-6;  // a scaled child that fills the room comes out a hair larger

Edges ScrollBars::metrics() const {
  return {0, 0, bars_[1] ? bars_[1]->thickness() : 0, bars_[0] ? bars_[0]->thickness() : 0};
}

bool ScrollBars::fit(QSizeF extent, QSizeF area, const Policies& policies, bool mayRemove) {
  const Edges taken = metrics();
  // The area lies inside the present bars, so their thickness is added back to get the room there
  // would be without them.
  const double width = area.width() + taken.right, height = area.height() + taken.bottom;
  // With no bar present this is 0, so the room that a first bar takes is not counted until fit()
  // is called again after the new layout.
  const double bar = std::max(taken.right, taken.bottom);
  auto wants = [&](int axis, const QString& policy, double extent, double room) {
    return policy == QLatin1String("on") || (policy == QLatin1String("auto") && extent > room + rounding) ||
           (!mayRemove && bars_[axis]);
  };
  bool vertical = wants(1, policies.vertical, extent.height(), height);
  const bool horizontal = wants(0, policies.horizontal, extent.width(), width - (vertical ? bar : 0));
  // A horizontal bar takes height, which can make a vertical one necessary that was not before.
  // With bars of 16, content 95 high fits in 100 but not in the 84 that remain.
  vertical = vertical || wants(1, policies.vertical, extent.height(), height - (horizontal ? bar : 0));
  if (horizontal == bool(bars_[0]) && vertical == bool(bars_[1])) return false;
  show(0, horizontal);
  show(1, vertical);
  showCorner(horizontal && vertical);
  return true;
}

void ScrollBars::show(int axis, bool shown) {
  if (shown == bool(bars_[axis])) return;
  if (!shown) return host_.removeChrome(std::exchange(bars_[axis], nullptr));
  auto bar = make<ScrollBar>();
  bar->setDirection(axis == 0 ? QStringLiteral("horizontal") : QStringLiteral("vertical"));
  bar->setStyleName(
      host_.getStyle(axis == 0 ? "horizontalScrollBarStyleName"_n : "verticalScrollBarStyleName"_n));
  // The lambda keeps the address of this object, which must therefore stay where it is as long as
  // the bar can report scrolling.
  bar->addEventListener("scroll"_n, Listener(&host_, [this](Event&) { moved(); }));
  bars_[axis] = host_.addChrome(bar);
}

void ScrollBars::showCorner(bool shown) {
  if (shown == bool(corner_)) return;
  if (!shown) return host_.removeChrome(std::exchange(corner_, nullptr));
  auto corner = make<Shape>();
  corner->setName(QStringLiteral("whiteBox"));
  corner_ = host_.addChrome(corner);
}

void ScrollBars::moved() {
  // An axis without a bar keeps its stored position, so its part of the distance is 0.
  const QPointF position(bars_[0] ? bars_[0]->scrollPosition() : position_.x(),
                         bars_[1] ? bars_[1]->scrollPosition() : position_.y());
  host_.scrollBy(position - position_);
}

// A host that is too small for them, or has no size at all, hides them: they would stand outside it.
void ScrollBars::place(const QRectF& area) {
  const Edges taken = metrics();
  const QSizeF size = host_.ownSize();
  const bool haveRoom = area.width() >= 0 && area.height() >= 0 &&
                        area.right() + taken.right <= size.width() + rounding &&
                        area.bottom() + taken.bottom <= size.height() + rounding;
  if (ScrollBar* bar = bars_[0]) {
    // Bars without room are hidden, not removed, so metrics() stays the same.
    bar->setVisible(haveRoom);
    bar->setActualSize(area.width(), bar->thickness());
    bar->move(area.left(), area.bottom());
  }
  if (ScrollBar* bar = bars_[1]) {
    // The bar stays clear of rounded corners at both ends: a radius of 8 and a frame of 1 take 7
    // off each, so a height of 100 leaves 86.
    const double corner = std::max(0.0, host_.number("cornerRadius"_n) - frameThickness(host_));
    bar->setVisible(haveRoom);
    bar->setActualSize(bar->thickness(), std::max(0.0, area.height() - 2 * corner));
    bar->move(area.right(), area.top() + corner);
  }
  // fit() shows the corner exactly when both bars exist, which is why both can be used below
  // without a test.
  if (!corner_) return;
  corner_->setVisible(haveRoom);
  constexpr uint32_t withoutBackground = 0x505050;
  const uint32_t background = host_.color("backgroundColor"_n);
  corner_->setX(area.right());
  corner_->setY(area.bottom());
  corner_->drawing().clear();
  corner_->drawing().fillRect({0, 0, bars_[1]->thickness(), bars_[0]->thickness()},
                              background ? background : withoutBackground);
}

void ScrollBars::update(QPointF position, QPointF maximum, QSizeF area) {
  if (bars_[0]) bars_[0]->setRange(0, maximum.x(), area.width());
  if (bars_[1]) bars_[1]->setRange(0, maximum.y(), area.height());
  setPosition(position);
}

void ScrollBars::setPosition(QPointF position) {
  position_ = position;
  if (bars_[0]) bars_[0]->setScrollPosition(position.x());
  if (bars_[1]) bars_[1]->setScrollPosition(position.y());
}

}  // namespace sarvik
