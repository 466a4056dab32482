#pragma once

#include "connectors/notices.h"
#include "environment/notifications/notification_item.h"

namespace sarvik {

// Shows what connectors have to say. The application puts one in place at start-up.
class ScreenNotices : public Notices {
 public:
  void alert(const QString& text, const QString& title, std::function<void()> closed) override;
  void notify(const QString& text, const QString& title, Kind kind, double milliseconds) override;
  void showLasting(const QString& text, const QString& title) override;
  void hideLasting() override;

 private:
  WeakRef<NotificationItem> lasting_;
};

}  // namespace sarvik
