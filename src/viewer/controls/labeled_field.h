#pragma once

#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/text/text.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/design/design.h"
#include "toolkit/images/image.h"

namespace sarvik {

// A line to type into, under its icon and caption.
class LabeledField : public VBox {
  KV_OBJECT(LabeledField)
  KV_MEMBER_THEN(QString, defaultLabel, setDefaultLabel, invalidateProperties)
  KV_MEMBER_THEN(Value, iconClass, setIconClass, invalidateProperties)
  // Of the input; its text stands in the middle.
  KV_MEMBER_THEN(double, closedHeight, setClosedHeight, invalidateProperties, Design::fingerSize)
  KV_MEMBER_THEN(double, contentFontSize, setContentFontSize, invalidateProperties, unset)  // of that text

 public:
  explicit LabeledField(const QString& label = {}, const Value& icon = {});

  TextInput& textInput() const { return *textInput_; }

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  Container& inputContainer() const { return *inputContainer_; }

 private:
  Ref<Image> iconImage_;
  Ref<Label> caption_;
  Ref<Container> inputContainer_;
  Ref<TextInput> textInput_;
};

}  // namespace sarvik
