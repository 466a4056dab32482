#pragma once

#include <QHash>
#include <functional>
#include <list>

#include "core/object.h"

namespace sarvik {

// The objects of a document by id, in the order in which they came. It owns them.
class InternalDocument : public Object {
  KV_OBJECT(InternalDocument)

 public:
  struct Entry {
    QString id;
    Value value;
  };

  const Value* find(const QString& id) const;  // none when the id isn't taken
  bool contains(const QString& id) const { return find(id); }
  void insert(const QString& id, const Value& value);  // in place of what stood there
  bool erase(const QString& id);
  void clear();
  const std::list<Entry>& entries() const { return entries_; }
  QString idOf(const Object* object) const { return ids_.value(object); }  // null without one

  // Hears of each id that is written.
  void setObserver(std::function<void(const QString& id)> observer) { observer_ = std::move(observer); }

  bool hasMember(Name name) const override { return contains(name.text()); }
  Value get(Name name) const override;
  bool set(Name name, const Value& value) override;
  bool remove(Name name) override { return erase(name.text()); }
  std::vector<Name> keys() const override;

 private:
  std::list<Entry> entries_;
  QHash<QString, std::list<Entry>::iterator> index_;
  QMultiHash<const Object*, QString> ids_;
  std::function<void(const QString&)> observer_;
};

}  // namespace sarvik
