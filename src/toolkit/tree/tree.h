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
  bool animate = true;  // a listener of "itemOpening" may switch it off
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

  // Stands among the children of an item while these are asked for; its icon is the style "loadingIcon".
  static Value makePlaceholder();
  static bool isPlaceholder(const Value& item);

  bool isItemOpen(const Value& item) const;
  void expandItem(const Value& item, bool open, bool animate = false);  // by code: no events
  void expandChildrenOf(const Value& item, bool open);                  // and all below it
  // As the user does. Nothing happens while it is disabled, or while an item opens or closes.
  void toggleByUser(const Value& item, Event* trigger = nullptr);
  Value getParentItem(const Value& item) const;  // of an item that has a row; none for top items
  int depthOf(int index) const;                  // 1 for a top row

  QString itemToLabel(const Value& item) const override;
  Value itemToIcon(const Value& item) const override;

 protected:
  void dataProviderChanged() override;
  int successorOf(const Value& item, int) const override { return ListView::successorOf(item, -1); }
  Ref<ListData> makeListData(const ListRow& row) override;
  void drawRowBackground(Drawing& drawing, const ListRow& row) override;
  void keyPressed(KeyboardEvent& event) override;
  void addDragData(DragSource& source) override;

  void updateDisplay(QSizeF size) override;
  QSizeF contentExtent() override;
  QRectF itemRect(int index) const override;
  std::pair<int, int> itemsWithin(const QRectF& view) const override;

 private:
  struct Branch {
    WeakRef<ObservableList> children;
    int row;  // of the item that has them; -1 for the top items
  };
  // The rows below an item come to light, or go. Those of a closing item stay until it is over.
  struct Slide {
    WeakRef<Object> item;
    double shown = 0;        // 0 to 1
    int first = 0, end = 0;  // its rows
  };

  void setOpen(const Value& item, bool open);
  bool showsChildrenOf(const Value& item) const;
  void unfold();  // makes the list of the rows anew
  void unfold(const Value& children, int row, std::vector<Value>& shown, std::vector<Value>& above);
  void follow(ObservableList& list, int row);
  void branchChanged(CollectionEvent& event);
  bool changeOneRow(const CollectionEvent& event);
  int parentOf(int index) const;
  int endOfBranch(int index) const;  // one past the last row below that one
  Ref<TreeEvent> makeEvent(Name type, const Value& item, bool opening, Event* trigger) const;

  // tree_sliding.cpp
  void startSlide(const Value& item);
  void findSlidingRows();
  void endSlide();
  double slideLength() const;
  double hiddenHeight() const { return slide_ ? (1 - slide_->shown) * slideLength() : 0; }

  std::vector<int> depths_;                     // of each row
  QHash<const Object*, WeakRef<Object>> open_;  // weak: an address may come again
  std::vector<Branch> followed_;
  std::optional<Slide> slide_;
  bool isToggling_ = false;
};

}  // namespace sarvik
