#pragma once

#include "core/observable_list.h"
#include "dashboard/contracts/idynamic_property.h"
#include "dashboard/contracts/irenderer_container.h"
#include "live/contracts/irelativizable.h"

namespace sarvik {

class IEditableRepeaterData;
class IModelContainer;
class ISarvikContainer;
class PropertyDescriptor;

// A variable of a dashboard: a named, typed value that its author added to a container.
class DynamicProperty : public Object,
                        public IDynamicProperty,
                        public virtual IRendererContainer,
                        public virtual IRelativizable {
  KV_OBJECT(DynamicProperty)
  KV_MEMBER_THEN(QString, name, setName, updateDescriptor)
  KV_MEMBER_THEN(QString, type, setType, updateDescriptor)
  KV_MEMBER_THEN(QString, displayType, setDisplayType, updateDescriptor)
  KV_MEMBER_THEN(QString, enumeration, setEnumeration, updateDescriptor)
  KV_MEMBER_THEN(QString, logic, setLogic, updateLogic)  // the operation of a logic group
  KV_MEMBER(bool, shared, setShared, false)              // mirrors the one of the same name further out
  KV_MEMBER(bool, output, setOutput, false)              // takes the value of the one further in
  KV_MEMBER(bool, inQuery, setInQuery, false)            // made from a field of a row
  KV_MEMBER(bool, writable, setWritable, false)          // older documents may carry it
  KV_MEMBER(WeakRef<Object>, parent, setParent)          // its list
  KV_MEMBER(WeakRef<DynamicProperty>, logicParent, setLogicParent)

 public:
  using Operands = std::vector<WeakRef<DynamicProperty>>;
  static const QStringList& operations();  // those offered to authors

  DynamicProperty();
  DynamicProperty(const QString& name, const QString& type, const QString& displayType, const Value& value);
  ~DynamicProperty() override;

  // Writing fires a trigger, edits the row, reaches shared copies and the logic group, and is announced last.
  const Value& value() const override { return value_; }
  void setValue(const Value& value) override;
  void destroyOwnedTable();

  bool isBasic() const;  // an operand of logic groups
  bool isGroup() const override;
  bool isTrigger() const { return type_ == u"trigger"; }
  bool isLogicGroup() const { return type_ == u"LogicGroup"; }
  bool isRowAction() const;  // a trigger that removes, adds or moves a row

  // How the inspector shows it; none until type, display type and enumeration are known.
  PropertyDescriptor* descriptor() const;
  void updateDescriptor();

  // With a container: for the copy of the property's own container.
  Ref<DynamicProperty> clone(ISarvikContainer* newContainer = nullptr);

  // The row that it edits when it changes; none for either ends that.
  void setRow(IEditableRepeaterData* rows, Object* row);

  const Operands& logicChildren() const { return logicChildren_; }
  void setLogicChildren(Operands operands);
  void updateLogic();  // on the next frame
  void doUpdateLogic();

  // A value that is the markup of a renderer is edited like a repeater's.
  Value kvItemRenderer() const override { return value_; }
  void setKvItemRenderer(const Value& markup) override { setValue(markup); }
  Ref<Object> getInitialItemRenderer() override;
  Ref<List> childRenderers() const override { return make<List>(); }
  void updateProperties(IRepeaterChildRenderer&, int) override {}

  // Only the type "ComponentOrdEditor" names something on a server.
  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

  QString describe() const override;

 private:
  bool holdsOrd() const { return type_ == u"ComponentOrdEditor"; }
  bool canBeDescribed() const;
  void change(const Value& value);
  void releaseTable(const Value& successor);
  void fire();
  void editRow();
  void passOn(IModelContainer& container);

  Value value_ = nullptr;
  Operands logicChildren_;
  WeakRef<Object> repeaterData_;
  Ref<Object> repeaterChildData_;
  mutable Ref<PropertyDescriptor> descriptor_;
  WeakRef<SarvikRuntimeContext> context_;
  bool isBeingSet_ = false;
  bool isLogicPending_ = false;
};

// The dynamic properties in a list, which may be none.
std::vector<Ref<DynamicProperty>> propertiesIn(const ObservableList* list);
DynamicProperty* firstPropertyNamed(const ObservableList* list, const QString& name);

}  // namespace sarvik
