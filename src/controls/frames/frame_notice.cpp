#include "controls/frames/frame_notice.h"

#include "platform/addresses.h"
#include "platform/system.h"
#include "toolkit/clips/clip_text.h"
#include "toolkit/design/design.h"
#include "toolkit/design/glyph.h"

namespace sarvik {

static constexpr double pictureSide = 40;

FrameNotice::FrameNotice()
    : picture_(addChrome(makeGlyph(Glyph::Globe, pictureSide))),
      open_(
          addChrome(Design::button("Open in browser", "plainButton", {this, &FrameNotice::openInBrowser}))) {
  picture_->setStyle("color"_n, Design::outline);
}

void FrameNotice::tellOf(const QString& address) {
  address_ = isWebAddress(address) ? address : QString();
  invalidateDisplay();
}

void FrameNotice::openInBrowser() {
  if (!address_.isEmpty()) System::instance().openInBrowser(address_);
}

void FrameNotice::updateDisplay(QSizeF size) {
  constexpr double line = 24, buttonWidth = 176, edge = 8;
  Component::updateDisplay(size);
  drawing().clear();
  drawing().fillRect(QRectF(QPointF(), size), Design::ground);

  const QSizeF room = size.shrunkBy({edge, edge, edge, edge});
  double height = 0;
  const auto take = [&](bool isWanted, double part) {
    const double taken = isWanted && height + part <= room.height() ? part : 0;
    height += taken;
    return taken;
  };
  const double heading = take(true, line);
  const double button =
      take(!address_.isEmpty() && room.width() >= buttonWidth, Design::fingerSize + Design::gap);
  const double place = take(!address_.isEmpty(), line);
  const double picture = take(room.width() >= pictureSide, pictureSide + Design::gap);

  const double top = std::round((size.height() - height) / 2);
  picture_->setVisible(picture > 0);
  picture_->setActualSize(pictureSide, pictureSide);
  picture_->move(std::round((size.width() - pictureSide) / 2), top);
  heading_ = QRectF(edge, top + picture, room.width(), heading);
  place_ = QRectF(edge, heading_.bottom(), room.width(), place);
  open_->setVisible(button > 0);
  open_->setActualSize(buttonWidth, Design::fingerSize);
  open_->move(std::round((size.width() - buttonWidth) / 2), place_.bottom() + Design::gap);
}

// Of the address only the host is told: the rest may hold a password.
void FrameNotice::paint(QPainter& painter) const {
  if (!heading_.isEmpty())
    paintFitted(painter, heading_, "Web pages are not shown here",
                {.size = Design::bodyFont, .color = Design::ink, .align = TextAlign::Center});
  if (!place_.isEmpty())
    paintFitted(painter, place_, requestUrl(address_).host(),
                {.size = Design::smallFont, .color = Design::muted, .align = TextAlign::Center});
}

}  // namespace sarvik
