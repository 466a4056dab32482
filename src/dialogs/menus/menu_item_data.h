#pragma once

#include "core/observable_list.h"

namespace sarvik {

// One entry of a context menu, with what choosing it does.
class MenuItemData : public Object {
  KV_OBJECT(MenuItemData)
  KV_MEMBER(QString, label, setLabel, "")
  KV_MEMBER(QString, id, setId)
  KV_MEMBER(QString, idx, setIdx)
  KV_MEMBER(QString, type, setType, "")  // "separator", "check"
  KV_MEMBER(bool, toggled, setToggled, false)
  KV_MEMBER(bool, enabled, setEnabled, true)
  KV_MEMBER(Ref<ObservableList>, children, setChildren)

 public:
  std::function<void()> command;
};

// The entries of a menu or a submenu while they are gathered.
class MenuItems {
 public:
  MenuItemData& add(const QString& label, const QString& id = {}, std::function<void()> command = {});
  void addSubmenu(const QString& label, const MenuItems& children);
  void addSeparator();  // not as the first entry
  bool isEmpty() const { return list_->length() == 0; }
  const Ref<ObservableList>& list() const { return list_; }

 private:
  Ref<ObservableList> list_ = make<ObservableList>();
};

}  // namespace sarvik
