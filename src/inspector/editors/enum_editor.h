#pragma once

#include "inspector/facade/editor_lines.h"
#include "toolkit/skinned/kv_skined_combo_box.h"

namespace sarvik {

// Offers a property's enumeration and commits the choice to all targets, to be undone in one step. After each
// choice it sends "result", a PropertyChangeEvent that names the property.
class EnumEditor : public KvSkinedComboBox, public IEditorLineEditor, public IMappingTableLineEditor {
  KV_OBJECT(EnumEditor)
  KV_MEMBER(Value, newValue, setNewValue)

 public:
  EnumEditor();

  void initializeEditor(const EditedTargets& targets, PropertyDescriptor* descriptor) override;
  PropertyDescriptor* propertyDescriptor() const override { return descriptor_; }
  void initializePropertyValue() override;
  bool isMultiTarget() const override { return true; }
  QString labelIfBound() const override { return {}; }

  void setInitHelper(PropertyDescriptor* descriptor) override;
  const Value& data() const { return row_; }  // of a mapping table
  void setData(const Value& row);

 protected:
  virtual QStringList makeChoices() const;
  virtual Value valueOfChoice(const Value& choice) const { return choice.toText(); }
  virtual int indexOfValue(const Value& value) const;  // -1 without it
  void keyPressed(KeyboardEvent& event) override;

 private:
  Name property() const;
  Value readTarget(Object& target) const;
  void commitChoice();

  EditedTargets targets_;
  Ref<PropertyDescriptor> descriptor_;
  Value row_;
};

}  // namespace sarvik
