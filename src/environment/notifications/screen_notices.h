#pragma once

#include "connectors/notices.h"
#include "environment/notifications/notification_item.h"

namespace sarvik {

// Shows what connectors have to say. The application puts one in place at start-up. What comes at the same
// moment, as after an action on a hundred points, shares a window.
class ScreenNotices : public Notices {
 public:
  void alert(const QString& text, const QString& title, std::function<void()> closed) override;
  void notify(const QString& text, const QString& title, Kind kind, double milliseconds) override;
  void showLasting(const QString& text, const QString& title) override;
  void hideLasting() override;

 private:
  bool joinsLatest(const QString& title, Kind kind) const;

  WeakRef<NotificationItem> lasting_;
  WeakRef<NotificationItem> latest_;
  QStringList latestTexts_;
  double latestAt_ = 0;
};

}  // namespace sarvik
