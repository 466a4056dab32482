/*
 * Checks where notification windows stand, when they close and which of them are merged. The
 * manager stacks single items, and ScreenNotices adds the lasting notice and the gathering of
 * messages. Time passes only through the manual clock, so delays are stepped to just before and
 * just after their end. Positions are read after settle, except where a move has to show at once.
 */
#include "environment/notifications/notification_manager.h"
#include "environment/notifications/screen_notices.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

class Notifications : public StageTest {
 protected:
  Notifications() {
    Stage::instance().setWidth(1024);
    Stage::instance().setHeight(768);
    Application::instance();
    frame();
  }
  ~Notifications() override { clock.advance(60'000); }  // all have closed
  void settle() { clock.advance(100); }
  Ref<NotificationItem> add(const QString& text) { return manager.addNotification(text, "Title"); }

  NotificationManager& manager = NotificationManager::instance();
};

TEST_F(Notifications, StackFromTheCornerUpwards) {
  const auto first = add("one line");
  EXPECT_EQ(QPointF(first->x(), first->y()), QPointF(764, 678));
  settle();
  // 668 + 90 = 758, which leaves a margin of 10 above the lower edge of the stage at 768.
  EXPECT_EQ(QPointF(first->y(), first->height()), QPointF(668, 90));
  const auto second = add("one line");
  EXPECT_EQ(first->y(), 578) << "it makes room at once";
  const auto third = add(QString("a long text ").repeated(500));
  settle();
  EXPECT_EQ(third->height(), 610);
  EXPECT_EQ(third->y() + third->height(), 758);
  EXPECT_EQ(second->y() + second->height() + 10, third->y());
  EXPECT_EQ(first->y() + first->height() + 10, second->y());

  // Closing alone does not move the others; first comes down only with the update of third.
  second->dispatch("close"_n);
  EXPECT_FALSE(PopUps::isShown(second));
  const double gap = first->y();
  manager.updateNotification(third, "short", "Title");
  settle();
  EXPECT_GT(first->y(), gap) << "the gap closes when the others are stacked anew";
  // Updating a closed item opens it again as the newest, at the bottom. third then stands at 668 -
  // 10 - 90 = 568.
  manager.updateNotification(second, "again", "Title");
  settle();
  EXPECT_TRUE(PopUps::isShown(second));
  EXPECT_EQ(second->y(), 668);
  EXPECT_EQ(third->y(), 568);
}

TEST_F(Notifications, TheLastingOneStaysUntilItIsTakenBack) {
  ScreenNotices notices;
  for (const char* text : {"lost", "still lost"}) notices.showLasting(text, "Title");
  clock.advance(3'600'000);
  // Serves as a way to the layer that holds the windows, where the lasting one is looked for.
  const auto toast = add("one line");
  settle();
  NotificationItem* lasting = nullptr;
  for (const auto& popUp : toast->parent()->children().content)
    if (auto* item = dynamic_cast<NotificationItem*>(popUp.get()); item && item != toast.get()) {
      EXPECT_FALSE(lasting) << "there is one only";
      lasting = item;
    }
  ASSERT_TRUE(lasting);
  EXPECT_EQ(lasting->notificationText(), "still lost");
  // A weak reference shows that the window is really released and not just hidden.
  const WeakRef<NotificationItem> gone = lasting;
  notices.hideLasting();
  settle();
  EXPECT_TRUE(gone.expired());
}

TEST_F(Notifications, OfOneMomentShareAWindow) {
  ScreenNotices notices;
  const auto first = add("one line");
  const auto shown = [&] {
    QStringList texts;
    for (const auto& popUp : first->parent()->children().content)
      if (auto* item = dynamic_cast<NotificationItem*>(popUp.get())) texts += item->notificationText();
    return texts;
  };
  // A hundred messages in one moment fill a single window: the first four are written out and the
  // rest become "and 96 more".
  for (int i = 1; i <= 100; ++i)
    notices.notify(QString("lost %1").arg(i), "Error", Notices::Kind::Warning, 5000);
  notices.notify("saved", "Done", Notices::Kind::Save, 5000);
  clock.advance(1000);
  notices.notify("lost 101", "Error", Notices::Kind::Warning, 5000);
  // The plain item, the merged window, the message of another kind and the one that came a second
  // later.
  ASSERT_EQ(shown().size(), 4);
  EXPECT_TRUE(shown()[1].startsWith("lost 1\nlost 2\n") && shown()[1].endsWith("lost 4\nand 96 more"));
}

TEST_F(Notifications, CloseByThemselvesButNotUnderThePointer) {
  const auto item = add("one line");
  clock.advance(4900);
  // The update starts a new delay of 7000, so the item is still there 11800 after it was added.
  manager.updateNotification(item, "still here", "Title", NotificationItem::SAVE_NOTIFICATION, 7000);
  clock.advance(6900);
  EXPECT_TRUE(PopUps::isShown(item));
  touch(TouchPoint::State::Pressed, centerOf(*item));
  clock.advance(60'000);
  EXPECT_TRUE(PopUps::isShown(item)) << "a finger holds it";
  touch(TouchPoint::State::Released, centerOf(*item));
  // Letting go starts the full 7000 again: 6900 is still too early, and 200 more make 7100.
  clock.advance(6900);
  EXPECT_TRUE(PopUps::isShown(item)) << "the whole delay again";
  clock.advance(200);
  EXPECT_FALSE(PopUps::isShown(item));
}

}  // namespace
}  // namespace sarvik
