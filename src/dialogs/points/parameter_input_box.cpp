/*
 * Builds one entry field for each type in a list separated by "|" and turns what is entered into
 * text values. askFor() drops the previous fields and fills fields_ in the order of the types.
 * value() and problem() go through that whole list, while setValue() and takeKeys() serve its
 * first entry alone. The constructor already calls askFor(), so there is a field to read from the
 * start. Edits and presses of the step buttons end in touched(), whose mark lasts until the next
 * askFor().
 */
#include "dialogs/points/parameter_input_box.h"

#include "core/numbers.h"
#include "live/definitions/boolean_data_definition.h"
#include "toolkit/design/design.h"
#include "toolkit/skinned/b_text_input.h"
#include "toolkit/skinned/kv_skined_combo_box.h"
#include "toolkit/visibility.h"

namespace sarvik {

namespace {

// Of any other text, also an empty one, it is not a number.
double typedNumber(const QString& text) {
  bool isNumber = false;
  const double number = text.toDouble(&isNumber);
  return isNumber && std::isfinite(number) ? number : unset;
}

// The stored value stays "false" or "true" whatever name is shown. A point that is null or no
// boolean gives the bare words as names.
Ref<ObservableList> statesOfSwitch(const SarvikDataDefinition* point) {
  const bool isSwitch = dynamic_cast<const SarvikBooleanDataDefinition*>(point);
  const auto states = make<ObservableList>();
  for (const QString value : {"false", "true"}) {
    const QString name = isSwitch ? point->getValue(value).toText() : value;
    states->addItem(make<SarvikEnumValue>(name.isEmpty() ? value : name, value));
  }
  return states;
}

}  // namespace

ParameterInputBox::ParameterInputBox() {
  setMinWidth(0);
  setClipContent(false);
  askFor({}, nullptr);
}

void ParameterInputBox::askFor(const QString& parameterType, const SarvikDataDefinition* point) {
  removeAllChildren();
  fields_.clear();
  wasTouched_ = false;
  const auto* withStates = dynamic_cast<const SarvikEnumDataDefinition*>(point);
  const Ref<ObservableList> states = withStates ? withStates->valueList() : nullptr;
  // Splitting an empty type still yields one part, which ends in a plain input. So fields_ holds
  // at least one entry after this, as fields_.front() in setValue() needs.
  const QStringList types = parameterType.split(u'|');
  // A point's own states win over the number field when there is a single type. With several types
  // they go only to the one called "enum": for "numeric|enum" the first field is a number and the
  // second a choice.
  for (const QString& type : types) {
    if (type == u"boolean")
      addChoices(statesOfSwitch(point));
    else if (states && states->length() > 0 && (types.size() == 1 || type == u"enum"))
      addChoices(states);
    else if (type == u"numeric" || type == u"number")
      addNumber(point);
    else
      addInput(*this);
  }
}

void ParameterInputBox::takeKeys() {
  if (fields_.empty() || !textInput() || !isOnView(*this)) return;
  textInput()->setFocus();
  textInput()->selectAll();
}

void ParameterInputBox::addChoices(const Ref<ObservableList>& states) {
  ComboBox* choices = add(make<KvSkinedComboBox>());
  Design::dressField(*choices);
  choices->setLabelField("name");
  choices->setPrompt("Choose");
  choices->setDataProvider(states);
  // Nothing is chosen at first, so problem() asks for a choice instead of letting the first state
  // pass unnoticed.
  choices->setSelectedIndex(-1);
  choices->addEventListener("change"_n, {this, &ParameterInputBox::touched});
  fields_.push_back({.choices = choices});
}

TextInput& ParameterInputBox::addInput(Container& parent) {
  TextInput* input = parent.add(make<BTextInput>());
  Design::dressField(*input);
  input->addEventListener("change"_n, {this, &ParameterInputBox::touched});
  fields_.push_back({.input = input});
  return *input;
}

// Its buttons serve screens without a keyboard.
void ParameterInputBox::addNumber(const SarvikDataDefinition* point) {
  HBox* line = add(make<HBox>());
  line->setPercentWidth(100);
  line->setMinWidth(0);
  line->setClipContent(false);
  line->setStyle("verticalAlign"_n, "middle");
  TextInput* input = &addInput(*line);
  // addInput() has just appended the field, so the last entry is the one for this line.
  fields_.back().isNumber = true;
  if (point && !point->unit().isEmpty()) line->add(Design::label(point->unit(), "hint"));

  // A missing or unreadable precision compares as false here and gives whole steps.
  const double step = point && typedNumber(point->precision()) > 0 ? 0.5 : 1;
  const double least = point ? typedNumber(point->min()) : unset,
               most = point ? typedNumber(point->max()) : unset;
  for (const int way : {-1, 1}) {
    const Listener stepped(this, [=, this](Event&) {
      const double present = typedNumber(input->text()) / step;
      // Steps go to the next multiple, not by a fixed distance. With a step of 0.5, 21.3 is 42.6
      // steps: up gives 43 * 0.5 = 21.5, down gives 42 * 0.5 = 21. Text that is no number starts
      // at 0.
      double next =
          std::isnan(present) ? 0 : (way > 0 ? std::floor(present) + 1 : std::ceil(present) - 1) * step;
      // A limit that is not a number makes the comparison false, so limits apply only as a pair
      // and in order, which std::clamp requires. With 10 to 30, a start at 0 becomes 10.
      if (least < most) next = std::clamp(next, least, most);
      input->setText(numberToText(next));
      touched();
    });
    Button* button =
        line->add(Design::button(way < 0 ? QStringLiteral("\u2212") : "+", "plainButton", stepped));
    button->setStyle("fontSize"_n, Design::titleFont);
  }
}

QString ParameterInputBox::Field::text() const {
  if (input) return isNumber ? input->text().trimmed() : input->text();
  const auto* state = choices->selectedItem().as<SarvikEnumValue>();
  return state ? state->value() : QString();
}

Value ParameterInputBox::value() const {
  // One type gives a bare text, several give a List in the order of the types.
  if (fields_.size() == 1) return fields_.front().text();
  std::vector<Value> texts;
  for (const Field& field : fields_) texts.emplace_back(field.text());
  return make<List>(std::move(texts));
}

void ParameterInputBox::setValue(const Value& value) {
  const Field& field = fields_.front();
  const QString text = value.isNone() ? "" : value.toText();
  const QString bare = text.section(QStringLiteral(" {"), 0, 0);  // "1 {ok}"
  if (field.input) {
    field.input->setText(field.isNumber ? bare : text);
    return field.input->selectAll();
  }
  // A switch may report 1 or 0 while its states are kept as "true" and "false", so "1 {ok}"
  // selects "true". The bare text is compared too, for enums whose values are digits. Without a
  // match the selection stays as it is.
  const QString truth = bare == u"1" ? "true" : bare == u"0" ? "false" : bare;
  for (int index = 0; index < field.choices->itemCount(); ++index) {
    const auto* state = field.choices->items()->getItemAt(index).as<SarvikEnumValue>();
    if (state && (state->value() == bare || state->value() == truth || state->name() == bare))
      return field.choices->setSelectedIndex(index);
  }
}

QString ParameterInputBox::problem() const {
  // The first field with a problem decides the message. Plain text fields accept anything.
  for (const Field& field : fields_) {
    if (field.choices && field.choices->selectedIndex() < 0) return "Choose a value.";
    if (field.isNumber && std::isnan(typedNumber(field.text()))) return "Enter a number, such as 21.5.";
  }
  return {};
}

}  // namespace sarvik
