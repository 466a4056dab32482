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

}  // namespace sarvik
