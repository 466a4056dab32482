#include "environment/notifications/screen_notices.h"

#include "environment/notifications/notification_manager.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

void ScreenNotices::alert(const QString& text, const QString& title, std::function<void()> closed) {
  Alert::show({.text = text, .title = title}, [closed = std::move(closed)](Alert::Answer) {
    if (closed) closed();
  });
}

void ScreenNotices::notify(const QString& text, const QString& title, Kind kind, double milliseconds) {
  NotificationManager::instance().addNotification(text, title, int(kind), int(milliseconds));
}

void ScreenNotices::showLasting(const QString& text, const QString& title) {
  Ref<NotificationItem> item = lasting_.get();
  if (!item) item = make<NotificationItem>();
  item->setLasting(true);
  lasting_ = item.get();
  NotificationManager::instance().updateNotification(item, text, title, int(Kind::Warning));
}

void ScreenNotices::hideLasting() {
  if (const Ref<NotificationItem> item = lasting_.get()) item->close();
}

}  // namespace sarvik
