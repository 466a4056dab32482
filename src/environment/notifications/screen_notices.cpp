/*
 * Passes messages on to an Alert or to toasts of NotificationManager. notify adds a text to the
 * latest toast or opens a new one, and latestTexts_ and latestAt_ describe that toast. The toasts
 * are held weakly, so the references here don't keep a closed one alive.
 */
#include "environment/notifications/screen_notices.h"

#include "environment/notifications/notification_manager.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

void ScreenNotices::alert(const QString& text, const QString& title, std::function<void()> closed) {
  Alert::show({.text = text, .title = title}, [closed = std::move(closed)](Alert::Answer) {
    if (closed) closed();
  });
}

// latestAt_ moves with each text, so a steady stream with gaps below 200 keeps joining, however
// long it lasts.
bool ScreenNotices::joinsLatest(const QString& title, Kind kind) const {
  constexpr double moment = 200;
  const Ref<NotificationItem> latest = latest_.get();
  return latest && PopUps::isShown(latest) && monotonicTime() - latestAt_ < moment &&
         latest->notificationTitle() == title && latest->notificationType() == int(kind);
}

void ScreenNotices::notify(const QString& text, const QString& title, Kind kind, double milliseconds) {
  constexpr int mostTexts = 4;
  constexpr double readingTime = 1000;  // of one more
  Ref<NotificationItem> item;
  if (joinsLatest(title, kind))
    item = latest_.get();
  else
    latestTexts_.clear();
  latestTexts_ += text;
  latestAt_ = monotonicTime();
  // Six texts give the first four and "and 2 more": five lines, so 4000 is added to the delay. A
  // single text adds nothing.
  QStringList lines = latestTexts_.mid(0, mostTexts);
  if (const auto more = latestTexts_.size() - lines.size(); more > 0)
    lines += QStringLiteral("and %1 more").arg(more);
  const int delay = int(milliseconds + readingTime * double(lines.size() - 1));
  NotificationManager& manager = NotificationManager::instance();
  if (item)
    manager.updateNotification(item, lines.join(u'\n'), title, int(kind), delay);
  else
    latest_ = manager.addNotification(text, title, int(kind), delay).get();
}

void ScreenNotices::showLasting(const QString& text, const QString& title) {
  Ref<NotificationItem> item = lasting_.get();
  // A new item goes through updateNotification too, which shows it.
  if (!item) item = make<NotificationItem>();
  item->setLasting(true);
  lasting_ = item.get();
  NotificationManager::instance().updateNotification(item, text, title, int(Kind::Warning));
}

void ScreenNotices::hideLasting() {
  if (const Ref<NotificationItem> item = lasting_.get()) item->close();
}

}  // namespace sarvik
