#pragma once

#include <functional>

#include "dashboard/editing/iquillet_model.h"
#include "runtime/history/ihistory_item.h"

// What undo remembers of changes to a dashboard's tree. Each change is made to the display tree first, then
// to the tree of model nodes.

namespace sarvik {

class StructureHistoryItem : public IHistoryItem {
 public:
  bool merge(IHistoryItem&) override { return false; }
  void clear() override {}
};

// A group with its members. Both operations are the canvas's: called from the history they make no new entry,
// and write the nodes that they produce back into this one.
class GroupingHistoryItem : public StructureHistoryItem {
 public:
  using Models = std::vector<Ref<IQuilletModel>>;
  using Group = std::function<void(const Models& members, bool fromHistory, GroupingHistoryItem& entry)>;
  using Ungroup = std::function<void(IQuilletModel& group, bool fromHistory, GroupingHistoryItem& entry)>;

  GroupingHistoryItem(Models items, IQuilletModel& targetGroup, Group group, Ungroup ungroup)
      : items(std::move(items)),
        targetGroup(&targetGroup),
        group_(std::move(group)),
        ungroup_(std::move(ungroup)) {}

  Models items;
  Ref<IQuilletModel> targetGroup;

 protected:
  void group();
  void ungroup();

 private:
  Group group_;
  Ungroup ungroup_;
};

class GroupHistoryItem : public GroupingHistoryItem {
 public:
  using GroupingHistoryItem::GroupingHistoryItem;
  void undo() override { ungroup(); }
  void redo() override { group(); }
};

class UngroupHistoryItem : public GroupingHistoryItem {
 public:
  using GroupingHistoryItem::GroupingHistoryItem;
  void undo() override { group(); }
  void redo() override { ungroup(); }
};

// A component that comes and goes at one place. While it is away, its parent's DeletedObjectStorage has it;
// the entry that put it there lets it go when it leaves the history.
class PresenceHistoryItem : public StructureHistoryItem {
 public:
  PresenceHistoryItem(IQuilletModel& item, IQuilletModel& parent, int index)
      : item_(&item), parent_(&parent), index_(index) {}
  void clear() override { release(); }

 protected:
  void putIn();
  void takeOut();
  void park();

 private:
  void release();

  Ref<IQuilletModel> item_;
  Ref<IQuilletModel> parent_;
  int index_;
  bool hasParked_ = false;
};

class ObjectAddHistoryItem : public PresenceHistoryItem {
 public:
  using PresenceHistoryItem::PresenceHistoryItem;
  void undo() override { takeOut(); }
  void redo() override { putIn(); }
};

// Made when the component has been removed.
class ObjectDeleteHistoryItem : public PresenceHistoryItem {
 public:
  ObjectDeleteHistoryItem(IQuilletModel& item, IQuilletModel& parent, int index);
  void undo() override { putIn(); }
  void redo() override { takeOut(); }
};

class ParentChangeHistoryItem : public StructureHistoryItem {
 public:
  ParentChangeHistoryItem(IQuilletModel& item, IQuilletModel& oldParent, IQuilletModel& newParent,
                          int oldIndex, int newIndex)
      : item_(&item),
        oldParent_(&oldParent),
        newParent_(&newParent),
        oldIndex_(oldIndex),
        newIndex_(newIndex) {}
  void undo() override;
  void redo() override;

 private:
  Ref<IQuilletModel> item_;
  Ref<IQuilletModel> oldParent_;
  Ref<IQuilletModel> newParent_;
  int oldIndex_;
  int newIndex_;
};

}  // namespace sarvik
