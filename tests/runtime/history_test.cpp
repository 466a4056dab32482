/*
 * Checks the undo list with changes that only log what is asked of them, then with real property
 * changes on a record. Adding clears what could be redone and, past the length limit, the oldest
 * change. freeze() sets a mark that undo cannot pass, and unfreeze() brings the list back to its
 * limit.
 */
#include <gtest/gtest.h>

#include "core/record.h"
#include "runtime/history/history_group.h"
#include "runtime/history/history_manager.h"
#include "runtime/history/property_history_item.h"
#include "runtime/plain_commits.h"

namespace sarvik {
namespace {

struct Change : IHistoryItem {
  Change(int number, QStringList& log) : number(number), log(log) {}
  bool merge(IHistoryItem&) override { return false; }
  void undo() override { log += QStringLiteral("undo %1").arg(number); }
  void clear() override { log += QStringLiteral("clear %1").arg(number); }
  void redo() override { log += QStringLiteral("redo %1").arg(number); }
  int number;
  QStringList& log;
};

class History : public testing::Test, PlainCommits {
 protected:
  void add(int count) {
    for (; count > 0; --count) history_->add(make<Change>(++added_, log_));
  }
  // Stands before history_ and so is destroyed after it; the changes held there refer to it.
  QStringList log_;
  int added_ = 0;
  Ref<SarvikHistoryManager> history_ = make<SarvikHistoryManager>();
};

TEST_F(History, KeepsTheLatestChanges) {
  history_->undo();
  add(11);
  EXPECT_EQ(log_, QStringList("clear 1"));
  EXPECT_EQ(history_->length(), 10);
  EXPECT_EQ(history_->pos(), 9);

  log_.clear();
  history_->undo();
  history_->undo();
  history_->redo();
  EXPECT_TRUE(history_->redoAvailible());
  add(1);
  EXPECT_EQ(log_, QStringList({"undo 11", "undo 10", "redo 10", "clear 11"}));
  EXPECT_FALSE(history_->redoAvailible());

  for (int i = 0; i < 9; ++i) history_->undo();
  log_.clear();
  // Nine undos leave only change 2 undoable. Shortening takes the newest redoable ones, 12 and
  // then 10, and keeps it.
  history_->setMaxLength(8);
  EXPECT_EQ(log_, QStringList({"clear 12", "clear 10"})) << "the oldest is the one that can still be undone";
}

TEST_F(History, StopsAtTheFreeze) {
  add(10);
  history_->freeze();
  add(2);
  history_->undo();
  history_->undo();
  history_->undo();
  EXPECT_EQ(history_->pos(), 9);
  EXPECT_FALSE(history_->undoAvailible());
  history_->redo();
  // The redo has moved to 10, one past the mark; this goes back to the mark before the two oldest
  // are dropped.
  history_->unfreeze(true);
  EXPECT_EQ(history_->pos(), 9 - 2) << "two were redoable, and the oldest two made room for them";
}

TEST_F(History, MergesChangesOfTheSameProperty) {
  auto record = make<Record>();
  const auto change = [&record](Name field, int from, int to) {
    return make<PropertyHistoryItem>(record, field, from, to);
  };
  auto step = make<HistoryGroup>();
  step->addItem(change("x", 0, 1));
  step->addItem(change("y", 0, 5));
  auto later = make<HistoryGroup>();
  later->addItem(change("x", 1, 2));
  later->addItem(change("z", 0, 3));
  // x from 0 to 1 and x from 1 to 2 become one item from 0 to 2, so three items remain and one
  // undo restores all.
  step->merge(*later);
  EXPECT_EQ(step->length(), 3);
  const auto state = [&record] {
    return QStringList{record->get("x").toText(), record->get("y").toText(), record->get("z").toText()}.join(
        ' ');
  };
  step->redo();
  EXPECT_EQ(state(), "2 5 3");
  step->undo();
  EXPECT_EQ(state(), "0 0 0");
}

}  // namespace
}  // namespace sarvik
