#pragma once

#include "toolkit/lists/list_view.h"
#include "toolkit/tree/tree_data_descriptor.h"

namespace sarvik {

// "itemOpening", which can be refused, then "itemOpen" or "itemClose".
class TreeEvent : public Event {
  KV_OBJECT(TreeEvent)

 public:
  TreeEvent() = default;
  explicit TreeEvent(Name type) : Event(type, false, true) {}
  Ref<Event> clone() const override;

  Value item;
  bool opening = false;
  Ref<Component> itemRenderer;
  Ref<Event> triggerEvent;
};

// A list whose rows have depth: the children of an open item follow it. `dataProvider` is the list of the top
// items, or one root. The lists of children that are shown are followed as they change.
class Tree : public ListView {
  KV_OBJECT(Tree)
  KV_MEMBER_THEN(bool, showRoot, setShowRoot, unfold, true)  // off: a single root gives way to its children
  KV_MEMBER_THEN(Ref<TreeDataDescriptor>, dataDescriptor, setDataDescriptor, unfold)

 public:
  Tree();

  bool isItemOpen(const Value& item) const;
  void expandItem(const Value& item, bool open);        // by code: no events
  void expandChildrenOf(const Value& item, bool open);  // and all below it
  // As the user does. Nothing happens while it is disabled, or tells of another item.
  void toggleByUser(const Value& item, Event* trigger = nullptr);
  Value getParentItem(const Value& item) const;  // of an item that has a row; none for top items
  int depthOf(int index) const;                  // 1 for a top row

  Value itemToIcon(const Value& item) const override;

 protected:
  void dataProviderChanged() override;
  int successorOf(const Value& item, int) const override { return ListView::successorOf(item, -1); }
  Ref<ListData> makeListData(const ListRow& row) override;
  void drawRowBackground(Drawing& drawing, const ListRow& row) override;
  void keyPressed(KeyboardEvent& event) override;
  void addDragData(DragSource& source) override;

 private:
  struct Line {
    int depth;
    int parent;  // its row; -1 for top items
  };

  void setOpen(const Value& item, bool open);
  void unfold();  // makes the list of the rows anew
  void unfold(const Value& children, int parent, std::vector<Value>& shown);
  void follow(ObservableList& list);
  void branchChanged(CollectionEvent& event);
  bool tellOf(Name type, const Value& item, bool opening, Event* trigger);

  std::vector<Line> lines_;
  QHash<const Object*, WeakRef<Object>> open_;  // weak: an address may come again
  std::vector<WeakRef<ObservableList>> followed_;
  bool isToggling_ = false;
};

}  // namespace sarvik
