#pragma once

#include "environment/notifications/notification_item.h"

namespace sarvik {

// The stack of toasts in the lower right corner of the application, the newest at the bottom.
class NotificationManager : public Object {
  KV_OBJECT(NotificationManager)

 public:
  static NotificationManager& instance();

  Ref<NotificationItem> addNotification(const QString& text, const QString& title, int type = 0,
                                        int delay = 5000);
  // Changes a toast, which comes back when it has closed; without one there is a new one.
  void updateNotification(NotificationItem* item, const QString& text, const QString& title, int type = 0,
                          int delay = 5000);
  void removeNotification(NotificationItem& item);  // the others stay where they are

 private:
  void push(NotificationItem& item);
  void restack();

  std::vector<Ref<NotificationItem>> items_;  // oldest first
};

}  // namespace sarvik
