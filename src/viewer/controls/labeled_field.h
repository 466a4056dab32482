#pragma once

#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/text/text_input.h"

namespace sarvik {

class Image;
class Label;

// A line to type into, under its icon and caption.
class LabeledField : public VBox {
  KV_OBJECT(LabeledField)
  KV_MEMBER_THEN(QString, defaultLabel, setDefaultLabel, invalidateProperties)
  KV_MEMBER_THEN(Value, iconClass, setIconClass, invalidateProperties)

 public:
  explicit LabeledField(const QString& label = {}, const Value& icon = {});

  TextInput& textInput() const { return *textInput_; }

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  virtual double rowHeight() const;  // of the input; its text stands in the middle
  Container& inputContainer() const { return *inputContainer_; }

 private:
  Ref<Image> iconImage_;
  Ref<Label> caption_;
  Ref<Container> inputContainer_;
  Ref<TextInput> textInput_;
};

// Shows a component and gives it room, or neither.
void setShown(Component& component, bool shown);

}  // namespace sarvik
