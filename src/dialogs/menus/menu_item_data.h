#pragma once

#include "core/observable_list.h"
#include "dashboard/metadata/property_descriptor.h"

namespace sarvik {

// One entry of a context menu. It does nothing once its target has gone.
class MenuItemData : public Object {
  KV_OBJECT(MenuItemData)
  KV_MEMBER(QString, label, setLabel, "")
  KV_MEMBER(QString, id, setId)  // its command
  KV_MEMBER(WeakRef<Object>, target, setTarget)
  // What is committed to the property; for a command on a point or a value, the value or its chart.
  KV_MEMBER(Value, value, setValue)
  KV_MEMBER(Ref<PropertyDescriptor>, descriptor, setDescriptor)
  KV_MEMBER(QString, type, setType, "")  // "separator", "check"
  KV_MEMBER(bool, toggled, setToggled, false)
  KV_MEMBER(bool, enabled, setEnabled, true)
  KV_MEMBER(Ref<ObservableList>, children, setChildren)
  KV_MEMBER(QString, idx, setIdx)
};

// The entries of a menu or a submenu while they are gathered.
class MenuItems {
 public:
  MenuItemData& add(const QString& label, const QString& id = {}, Object* target = nullptr);
  void createSubmenuItem(const QString& label, const MenuItems& children);
  void addSeparator();  // not as the first entry
  bool isEmpty() const { return list_->length() == 0; }
  const Ref<ObservableList>& list() const { return list_; }

 private:
  Ref<ObservableList> list_ = make<ObservableList>();
};

}  // namespace sarvik
