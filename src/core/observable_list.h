#pragma once

#include "core/event.h"
#include "core/list.h"

namespace sarvik {

// "collectionChange": what happened to a list.
class CollectionEvent : public Event {
  KV_OBJECT(CollectionEvent)

 public:
  enum class Kind : uint8_t {
    None,     // something: views repaint, models ignore it
    Add,      // position (-1 when unknown), items
    Remove,   // position (-1 when unknown), items
    Replace,  // position; items: the old one, the new one
    Move,     // position, oldPosition
    Update,   // items: their PropertyChangeEvents
    Refresh,  // order or filter changed
    Reset     // contents replaced
  };

  CollectionEvent() : Event("collectionChange"_n) {}
  explicit CollectionEvent(Kind kind, int position = -1, std::vector<Value> items = {}, int oldPosition = -1)
      : Event("collectionChange"_n),
        kind_(kind),
        position_(position),
        oldPosition_(oldPosition),
        items_(std::move(items)) {}

  Kind kind() const { return kind_; }
  QString kindName() const;  // "add", "remove", ...; null for None
  int position() const { return position_; }
  int oldPosition() const { return oldPosition_; }
  const std::vector<Value>& items() const { return items_; }
  Ref<Event> clone() const override;

 private:
  Kind kind_ = Kind::None;
  int position_ = -1;
  int oldPosition_ = -1;
  std::vector<Value> items_;
};

struct SortField {
  Name name;  // empty: the items themselves
  bool descending = false;
  bool caseInsensitive = false;
  bool numeric = false;
};

// A list that tells what happens to it; documents call it ArrayCollection. With a sort or a filter it shows a
// view of its source, which keeps all items in their own order. All changes of one item run through the
// virtual operations, so that a subclass sees each of them.
class ObservableList : public Object {
  KV_OBJECT(ObservableList)

 public:
  using Compare = std::function<int(const Value&, const Value&)>;
  using Filter = std::function<bool(const Value&)>;

  ObservableList();
  explicit ObservableList(std::vector<Value> items);
  ~ObservableList() override;

  virtual int length() const;
  virtual Value getItemAt(int index) const;  // an index outside is an error
  virtual void addItem(const Value& item);   // through addItemAt
  virtual void addItemAt(const Value& item, int index);
  // Returns the old item. The held object again announces nothing.
  virtual Value setItemAt(const Value& item, int index);
  virtual Value removeItemAt(int index);
  virtual void addAll(const std::vector<Value>& items);
  virtual void removeAll();
  virtual int getItemIndex(const Value& item) const;  // by identity; -1 without it
  bool contains(const Value& item) const { return getItemIndex(item) >= 0; }
  bool removeItem(const Value& item);
  std::vector<Value> toArray() const;

  // The live array underneath. A new one replaces all items; what others write into it is seen after
  // refresh().
  List* source() const { return source_; }
  virtual void setSource(List* source);

  // Both take effect with refresh().
  void setSort(std::vector<SortField> fields);
  void setCompare(Compare compare);
  const std::vector<SortField>& sort() const { return sort_; }
  void setFilter(Filter filter);
  virtual void refresh();

  // Items that are sources are listened to; plain records are told of here.
  virtual void itemUpdated(const Value& item, Name property = {}, const Value& oldValue = {},
                           const Value& newValue = {});

  // Notices are held back, then given out once as a reset.
  void holdNotices();
  void releaseNotices();

  void addEventListener(Name type, const Listener& listener, bool capture = false, int priority = 0) override;
  bool hasMember(Name name) const override;  // "0", "1", ... besides the registered ones
  Value get(Name name) const override;
  QString toText() const override;

 protected:
  void tell(CollectionEvent::Kind kind, int position = -1, std::vector<Value> items = {},
            int oldPosition = -1);

 private:
  bool isView() const { return compare_ || filter_; }
  const std::vector<Value>& shown() const { return isView() ? view_ : source_->items(); }
  int sourceIndex(int shownIndex) const;
  int placeInView(const Value& item) const;
  void follow(const Value& item);
  void unfollow(const Value& item);
  void itemChanged(PropertyChangeEvent& event);

  Ref<List> source_;
  std::vector<Value> view_;
  std::vector<SortField> sort_;
  Compare compare_;
  Filter filter_;
  int held_ = 0;
  bool changedWhileHeld_ = false;
  bool following_ = false;  // items are listened to only when somebody listens here
};

// What views accept as their data: a list itself; an array, one object or none become a list.
Ref<ObservableList> toObservableList(const Value& value);

}  // namespace sarvik
