/*
 * Lets a panel be closed, moved and resized by the pointer. A press on the title bar or the grip
 * starts followPointer(), and each step works out position or size from the values at the press
 * plus the way gone since. The title bar's "close" is sent again from the window, so listeners
 * need not know the bar.
 */
#include "toolkit/controls/containers/title_window.h"

#include "core/class_info.h"
#include "toolkit/input/follow_pointer.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

KV_REGISTER(TitleWindow, Panel, "")
    .property("showCloseButton", &TitleWindow::showCloseButton, &TitleWindow::setShowCloseButton)
    .property("resizable", &TitleWindow::resizable, &TitleWindow::setResizable);

namespace {

// Three lines in the corner, on ground that takes a finger.
class Grip : public Component {
 public:
  static constexpr double side = 24;

 protected:
  void updateDisplay(QSizeF) override {
    drawing().clear();
    drawing().fillRect({0, 0, side, side}, 0, 0);
    drawing().lineStyle(1, brightness(color("borderColor"_n), -15));
    constexpr double edge = side - 4;
    // With the edge at 20, the shortest line runs from (16, 20) to (20, 16) and the longest from
    // (8, 20) to (20, 8).
    for (double length : {4.0, 8.0, 12.0}) drawing().polyline({{edge - length, edge}, {edge, edge - length}});
    drawing().noLine();
  }
};

}  // namespace

TitleWindow::TitleWindow() {
  titleBar().addEventListener("close"_n, Listener(this, [this](Event&) { dispatch("close"_n); }));
  titleBar().addEventListener("mouseDown"_n, Listener(this, &TitleWindow::titlePressed));
}

bool TitleWindow::showCloseButton() const {
  return titleBar().hasCloseButton();
}

void TitleWindow::setShowCloseButton(bool shown) {
  // The title bar alone holds this state, so the old value has to be read before it is changed.
  const bool old = showCloseButton();
  titleBar().setHasCloseButton(shown);
  if (old != shown) announce("showCloseButton"_n, old, shown);
}

void TitleWindow::setResizable(bool resizable) {
  if (resizable == this->resizable()) return;
  if (resizable) {
    // The grip is also the state: resizable() is true as long as there is one.
    grip_ = addChrome(make<Grip>());
    grip_->addEventListener("mouseDown"_n, Listener(this, &TitleWindow::gripPressed));
  } else {
    removeChrome(std::exchange(grip_, nullptr));
  }
  announce("resizable"_n, !resizable, resizable);
}

void TitleWindow::titlePressed(Event& event) {
  // Only a window shown as a pop-up moves; one placed inside other content stays where its layout
  // puts it. A press on the close button is left to the button.
  if (!PopUps::isShown(this) || dynamic_cast<Button*>(event.target())) return;
  event.preventDefault();
  // The start is copied at the press. From 100, ways of 30 and then 50 lead to 130 and 150; adding
  // them to the current position would count the first one twice.
  followPointer(*this, [this, start = QPointF(x(), y())](QPointF way) {
    move(start.x() + way.x(), start.y() + way.y());
  });
}

void TitleWindow::gripPressed(Event& event) {
  event.preventDefault();
  followPointer(*this, [this, start = QSizeF(width(), height())](QPointF way) {
    // A width of 300 dragged by -250 stops at a minimum of 120. std::clamp requires that the
    // minimum is not above the maximum.
    setWidth(std::clamp(start.width() + way.x(), minWidth(), maxWidth()));
    setHeight(std::clamp(start.height() + way.y(), minHeight(), maxHeight()));
  });
}

void TitleWindow::layoutChrome(QSizeF size) {
  Panel::layoutChrome(size);
  if (!grip_) return;
  grip_->setActualSize(Grip::side, Grip::side);
  // Placed by the full size of the window, so the grip covers the frame in that corner too.
  grip_->move(size.width() - Grip::side, size.height() - Grip::side);
}

}  // namespace sarvik
