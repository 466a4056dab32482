#pragma once

#include "core/list.h"
#include "dashboard/metadata/property_flag.h"

namespace sarvik {

// Describes one editable property: what it is called, where it lives on its object, and which kind of editor
// shows it on which page.
class PropertyDescriptor : public Object {
  KV_OBJECT(PropertyDescriptor)
  KV_MEMBER(QString, srcVariable, setSrcVariable)  // as declared, when `variable` has become a path
  KV_MEMBER(QString, help, setHelp)
  KV_MEMBER(QString, name, setName)  // the label
  KV_MEMBER(int, order, setOrder)
  KV_MEMBER(bool, watchOnProperty, setWatchOnProperty)
  KV_MEMBER(Ref<List>, groupProperties, setGroupProperties)  // of PropertyDescriptor
  KV_MEMBER(QString, initialType, setInitialType)            // as declared, when `type` is another editor
  // "a,b" for the type "enum"; "a,Label;b,Label" for "StringEnumEditor" and "intEnumEditor"; the name of a
  // page for a group; else a parameter of the editor.
  KV_MEMBER(QString, enumeration, setEnumeration)
  KV_MEMBER(bool, readOnly, setReadOnly)
  KV_MEMBER(QString, toolTip, setToolTip)
  KV_MEMBER(Ref<List>, flags, setFlags)  // of PropertyFlag; none rather than an empty list
  KV_MEMBER(bool, fromDynamicProperty, setFromDynamicProperty)
  KV_MEMBER(bool, writeOnly, setWriteOnly)
  KV_MEMBER(QString, labelTooltip, setLabelTooltip)
  KV_MEMBER(Value, defaultValue, setDefaultValue, nullptr)
  KV_MEMBER(QString, readVariable, setReadVariable)
  KV_MEMBER(Value, icon, setIcon, nullptr)
  KV_MEMBER(QString, type, setType)          // the kind of editor
  KV_MEMBER(QString, variable, setVariable)  // a member's name or a dotted path; "this" for a group
  KV_MEMBER(QString, category, setCategory, "")
  KV_MEMBER(bool, serializable, setSerializable, true)

 public:
  PropertyDescriptor() = default;
  explicit PropertyDescriptor(const Object& init);  // an Error unless it has the member `variable`

  // With two flags of one name, the first counts.
  Value getFlagValue(const QString& name) const;  // null without it
  void safeUpdateFlag(const QString& name, const Value& value);
  void safeAppendFlag(const Ref<PropertyFlag>& flag);
  void safeRemoveFlag(const Ref<PropertyFlag>& flag);

  Ref<PropertyDescriptor> clone() const;  // shares nothing but the icon

 private:
  PropertyFlag* findFlag(const QString& name) const;
};

using PropertyDescriptors = std::vector<Ref<PropertyDescriptor>>;

}  // namespace sarvik
