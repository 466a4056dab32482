#pragma once

#include "core/clock.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/containers/title_window.h"
#include "toolkit/controls/text/text.h"

namespace sarvik {

// A short message in the corner of the application. It closes by itself, but not under the pointer. Its text
// is plain: it comes from servers.
class NotificationItem : public TitleWindow {
  KV_OBJECT(NotificationItem)
  KV_MEMBER(QString, notificationTitle, setNotificationTitle, "")
  KV_MEMBER(QString, notificationText, setNotificationText, "")
  KV_MEMBER(int, notificationType, setNotificationType, 0)       // another number has no icon
  KV_MEMBER(int, notificationDelay, setNotificationDelay, 5000)  // milliseconds
  KV_MEMBER(bool, lasting, setLasting, false)                    // it stays until close() is called

 public:
  enum Type : int { WARNING_NOTIFICATION = 1, INFORMATION_NOTIFICATION = 2, SAVE_NOTIFICATION = 3 };

  NotificationItem();
  void show();
  void update();  // shows what the members say, and begins the delay anew
  void close();

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void closeLater();
  void pause();
  void resume();
  void fitText();

  Ref<HBox> row_;
  Ref<Text> body_;
  Ref<Component> icon_;
  PendingCall closing_;
  bool isPaused_ = false;  // while the pointer is over it
};

}  // namespace sarvik
