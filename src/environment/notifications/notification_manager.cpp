/*
 * Stacks notifications in the lower right corner, the newest at the bottom. items_ runs from
 * oldest to newest and holds what is on show. A new item enters through push(), which moves the
 * others up; when one changes its height, its resize event leads to restack(). An item leaves the
 * list through removeNotification(), which its own close() calls.
 */
#include "environment/notifications/notification_manager.h"

#include <algorithm>

#include "core/class_info.h"
#include "toolkit/application.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

KV_REGISTER(NotificationManager, Object, "");

static constexpr double gap = 10;

NotificationManager& NotificationManager::instance() {
  static auto& manager = *make<NotificationManager>().leak();
  return manager;
}

static void fill(NotificationItem& item, const QString& text, const QString& title, int type, int delay) {
  item.setNotificationText(text);
  item.setNotificationTitle(title);
  item.setNotificationType(type);
  item.setNotificationDelay(delay);
}

Ref<NotificationItem> NotificationManager::addNotification(const QString& text, const QString& title,
                                                           int type, int delay) {
  const auto item = make<NotificationItem>();
  updateNotification(item, text, title, type, delay);
  return item;
}

void NotificationManager::updateNotification(NotificationItem* item, const QString& text,
                                             const QString& title, int type, int delay) {
  if (!item) {
    addNotification(text, title, type, delay);
    return;
  }
  fill(*item, text, title, type, delay);
  // A listed item is refreshed in place. One that was closed before is no longer listed, so it is
  // stacked and shown anew.
  if (std::find(items_.begin(), items_.end(), item) != items_.end()) return item->update();
  push(*item);
  item->show();
}

void NotificationManager::push(NotificationItem& item) {
  const Application& application = Application::instance();
  PopUps::growWithWindow(item);
  item.move(application.width() - item.width() - gap, application.height() - item.height() - gap);
  // The new item is not in the list yet, so it stays at the bottom. With a height of 80 the others
  // move up by 90.
  for (const Ref<NotificationItem>& other : items_) other->move(other->x(), other->y() - item.height() - gap);
  items_.emplace_back(&item);
  item.addEventListener("resize"_n, Listener(this, &NotificationManager::restack));
}

void NotificationManager::removeNotification(NotificationItem& item) {
  // The listener is taken off only if the item was listed. The caller must hold a reference, as
  // close() does, because the list gives up its own before the item is used again.
  if (std::erase(items_, &item))
    item.removeEventListener("resize"_n, Listener(this, &NotificationManager::restack));
}

void NotificationManager::restack() {
  double bottom = Application::instance().height() - gap;
  // From the newest up: in an application 600 high, an item of 90 gets y = 500, and the next one
  // ends at 490.
  for (auto item = items_.rbegin(); item != items_.rend(); ++item) {
    (*item)->move((*item)->x(), bottom - (*item)->height());
    bottom = (*item)->y() - gap;
  }
}

}  // namespace sarvik
