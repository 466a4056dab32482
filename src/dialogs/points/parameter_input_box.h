#pragma once

#include "live/definitions/data_definition.h"
#include "toolkit/choices/combo_box.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

// Takes the argument of a point's action: a field for each of its types. States are chosen; a number is typed
// or stepped.
class ParameterInputBox : public VBox {
 public:
  ParameterInputBox();

  // The point names the states, the unit and the decimals.
  void askFor(const QString& parameterType, const SarvikDataDefinition* point);
  Value value() const;                // a text, or a List of them for several types
  void setValue(const Value& value);  // of the first field
  void takeKeys();                    // what is typed next replaces the first field's text
  bool wasTouched() const { return wasTouched_; }
  QString problem() const;  // why the value does not suit its type; null when it does

  TextInput* textInput(size_t index = 0) const { return fields_.at(index).input; }  // none for states
  ComboBox* choices(size_t index = 0) const { return fields_.at(index).choices; }

 private:
  struct Field {
    Ref<TextInput> input{};
    Ref<ComboBox> choices{};
    bool isNumber = false;

    QString text() const;
  };

  void addChoices(const Ref<ObservableList>& states);
  TextInput& addInput(Container& parent);
  void addNumber(const SarvikDataDefinition* point);
  void touched() { wasTouched_ = true; }

  std::vector<Field> fields_;
  bool wasTouched_ = false;
};

}  // namespace sarvik
