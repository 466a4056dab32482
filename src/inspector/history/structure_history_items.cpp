/*
 * Replays changes of a dashboard's structure for undo and redo, keeping the display tree and the
 * model tree in step. Entries for added or deleted items also park the absent component in its
 * parent's storage, while grouping entries call the operations that they were given.
 */
#include "inspector/history/structure_history_items.h"

#include "inspector/history/deleted_object_storage.h"
#include "toolkit/container.h"

namespace sarvik {

namespace {

// If the parent's component is no Container, only the model tree changes.
void removeFromTrees(IQuilletModel& item, IQuilletModel& parent) {
  if (auto* container = dynamic_cast<Container*>(parent.uicomponent()))
    container->removeChild(item.uicomponent());
  parent.removeChildModel(&item);
}

// Others may have removed children meanwhile.
void insertIntoTrees(IQuilletModel& item, IQuilletModel& parent, int index) {
  // Each tree has its own limit, as their lengths can differ: index 5 becomes 3 in a container
  // that has 3 children left.
  if (auto* container = dynamic_cast<Container*>(parent.uicomponent()))
    container->addChildAt(item.uicomponent(), std::min(index, container->numChildren()));
  parent.addChildModelAt(&item, std::min(index, parent.children()->length()));
}

}  // namespace

// Both pass copies: the operation writes into this entry.
void GroupingHistoryItem::group() {
  group_(Models(items), true, *this);
}

void GroupingHistoryItem::ungroup() {
  // The temporary Ref keeps the old group alive until the call returns, even if `targetGroup` is
  // overwritten meanwhile.
  ungroup_(*Ref<IQuilletModel>(targetGroup), true, *this);
}

void PresenceHistoryItem::putIn() {
  release();
  insertIntoTrees(*item_, *parent_, index_);
}

void PresenceHistoryItem::takeOut() {
  removeFromTrees(*item_, *parent_);
  park();
}

void PresenceHistoryItem::park() {
  DeletedObjectStorage::instanceFor(*parent_->uicomponent()).storeObject(*item_->uicomponent());
  hasParked_ = true;
}

void PresenceHistoryItem::release() {
  // Only the entry that parked the component may let it go. Clearing an old add entry must not
  // drop a component that a later delete entry has parked.
  if (!std::exchange(hasParked_, false)) return;
  DeletedObjectStorage::instanceFor(*parent_->uicomponent()).removeObject(*item_->uicomponent());
}

ObjectDeleteHistoryItem::ObjectDeleteHistoryItem(IQuilletModel& item, IQuilletModel& parent, int index)
    : PresenceHistoryItem(item, parent, index) {
  // The item has already left both trees, so takeOut() would remove it a second time.
  park();
}

// Removal comes first, so when both parents are the same the index counts the children without the
// item.
void ParentChangeHistoryItem::undo() {
  removeFromTrees(*item_, *newParent_);
  insertIntoTrees(*item_, *oldParent_, oldIndex_);
}

void ParentChangeHistoryItem::redo() {
  removeFromTrees(*item_, *oldParent_);
  insertIntoTrees(*item_, *newParent_, newIndex_);
}

}  // namespace sarvik
