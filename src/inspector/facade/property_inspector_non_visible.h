#pragma once

#include "inspector/facade/iproperty_inspector.h"

namespace sarvik {

// The viewer's inspector: it shows nothing. Without a processor it reads and writes the member itself, or the
// style of that name.
class PropertyInspectorNonVisible : public IPropertyInspector {
 public:
  Value processBeforeEdit(Object* target, Name property) override;
  QString validateAndCommitProperty(Object* target, Name property, const Value& value,
                                    bool bindingExpression = false) override;

  IPropertyDescriber* propertyDescriber() const override { return describer_; }
  void setPropertyDescriber(IPropertyDescriber* describer) override { describer_ = describer; }
  IPropertyProcessor* propertyProcessor() const override { return processor_; }
  void setPropertyProcessor(IPropertyProcessor* processor) override { processor_ = processor; }
  Value data() const override { return data_; }
  void setData(const Value& data) override { data_ = data; }
  Value initialData() const override { return initialData_; }
  void setInitialData(const Value& selection) override { initialData_ = selection; }
  void ensureVisible(Object*) override {}
  Stage* stage() const override { return nullptr; }

 private:
  IPropertyDescriber* describer_ = nullptr;
  IPropertyProcessor* processor_ = nullptr;
  Value data_ = nullptr;
  Value initialData_ = nullptr;
};

IPropertyInspector& headlessInspector();  // with the property adapter as its processor
// Puts it behind the facade and behind commitProperty() and readProperty().
void installHeadlessInspector();

}  // namespace sarvik
