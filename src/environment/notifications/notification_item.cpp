/*
 * Shows one message as a pop-up that closes after its delay. show() puts it on screen and update()
 * copies the members into the controls and restarts the delay. The pointer stops the delay through
 * pause(), and resume() starts it again in full. All ways of closing end in close(), which also
 * takes the item off the manager's list. The height follows the text after each layout.
 */
#include "environment/notifications/notification_item.h"

#include "core/class_info.h"
#include "environment/notifications/notification_manager.h"
#include "runtime/settings/icons.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

KV_REGISTER(NotificationItem, TitleWindow, "");

namespace {

constexpr double shortest = 80, longest = 600, margin = 5;

Ref<Component> iconFor(int type) {
  constexpr double side = 32;
  switch (type) {
    case NotificationItem::WARNING_NOTIFICATION:
      return makeIcon(Picture::Warning, side);
    case NotificationItem::INFORMATION_NOTIFICATION:
      return makeIcon(Picture::Information, side);
    case NotificationItem::SAVE_NOTIFICATION:
      return makeIcon(Picture::Save, side);
    default:
      return {};
  }
}

}  // namespace

NotificationItem::NotificationItem() : row_(add(make<HBox>())), body_(row_->add(make<Text>())) {
  setStyleName("toast");
  setWidth(250);
  setHeight(shortest);
  setArrangement("absolute");
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  setShowCloseButton(true);
  row_->setPercentWidth(100);
  row_->setStyle("horizontalGap"_n, margin);
  row_->setStyle("verticalAlign"_n, "middle");
  for (Name side : {"paddingLeft"_n, "paddingTop"_n, "paddingRight"_n, "paddingBottom"_n})
    row_->setStyle(side, margin);
  body_->setPercentWidth(100);
  addEventListener("close"_n, Listener(this, &NotificationItem::close));
  addEventListener("rollOver"_n, Listener(this, &NotificationItem::pause));
  addEventListener("rollOut"_n, Listener(this, &NotificationItem::resume));
}

void NotificationItem::show() {
  PopUps::add(this);
  update();
}

void NotificationItem::update() {
  setTitle(notificationTitle());
  setShowCloseButton(!lasting());
  body_->setText(notificationText());
  // The old icon goes first, or icons would pile up in the row with each update.
  if (icon_) row_->removeChild(icon_);
  icon_ = iconFor(notificationType());
  if (icon_) row_->addChildAt(icon_, 0);
  closing_.cancel();
  // Under the pointer no delay starts; resume() does that later.
  if (!isPaused_) closeLater();
}

// --- closing ---

void NotificationItem::closeLater() {
  if (lasting()) return;
  closing_ = after(notificationDelay(), this, [this] { close(); });
}

void NotificationItem::pause() {
  isPaused_ = true;
  closing_.cancel();
}

void NotificationItem::resume() {
  isPaused_ = false;
  // The pointer may leave after the item was closed; no delay must start then.
  if (PopUps::isShown(this)) closeLater();
}

void NotificationItem::close() {
  // The manager's list and the pop-ups may hold the last references, and both let go below.
  const Ref<NotificationItem> kept = this;
  closing_.cancel();
  // A closed item can be shown again, and would not close by itself if it still counted as paused.
  isPaused_ = false;
  NotificationManager::instance().removeNotification(*this);
  PopUps::remove(this);
}

// --- size ---

void NotificationItem::updateDisplay(QSizeF size) {
  TitleWindow::updateDisplay(size);
  // Put off until this layout is done, because fitText() sets heights itself.
  callLater([this] { fitText(); });
}

void NotificationItem::fitText() {
  // With a header of 30, a text of 90 gives 120 and a height of 130 at scale 1; a text of 20 gives
  // 50, raised to 80, and a height of 90.
  const double content = std::clamp(body_->measuredHeight() + headerHeight(), shortest, longest);
  setHeight((content + 2 * margin) * scaleY());
  row_->setHeight(ownSize().height() - headerHeight());
}

}  // namespace sarvik
