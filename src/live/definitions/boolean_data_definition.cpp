#include "live/definitions/boolean_data_definition.h"

#include "core/class_info.h"
#include "core/stored_unless.h"
#include "live/definitions/element_texts.h"
#include "live/definitions/enum_value.h"
#include "runtime/texts/station_escape.h"

namespace sarvik {

namespace {

Ref<ObservableList> states(const QString& off, const QString& on) {
  return make<ObservableList>(
      std::vector<Value>{make<SarvikEnumValue>(off, "0"), make<SarvikEnumValue>(on, "1")});
}

bool hasUsualStates(const SarvikBooleanDataDefinition& definition) {
  const Ref<ObservableList> list = definition.valueList();
  const auto isState = [&](int index, QStringView name) {
    const auto* state = list->getItemAt(index).as<SarvikEnumValue>();
    return state && state->name() == name && state->value() == QString::number(index);
  };
  return list && list->length() == 2 && isState(0, u"false") && isState(1, u"true");
}

}  // namespace

KV_REGISTER(SarvikBooleanDataDefinition, SarvikEnumDataDefinition, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikBooleanDataDefinition")
    .property("valueList", &SarvikEnumDataDefinition::valueList, &SarvikEnumDataDefinition::setValueList)
    .with(storedUnless<SarvikBooleanDataDefinition>(hasUsualStates));

SarvikBooleanDataDefinition::SarvikBooleanDataDefinition() {
  setDataType(QStringLiteral("boolean"));
  setValueList(states("false", "true"));
}

void SarvikBooleanDataDefinition::readFields(const Xml& element) {
  SarvikDataDefinition::readFields(element);
  setTrueText(sarvikUnescape(childText(element, "trueText")));
  setFalseText(sarvikUnescape(childText(element, "falseText")));
  setValueList(states(falseText(), trueText()));
}

QString SarvikBooleanDataDefinition::stateName(const Value& value) const {
  const QString whole = value.toText();
  const QString text = value.isText() ? whole.section(u' ', 0, 0) : whole;  // "1 {ok}"
  if (!valueList() || valueList()->length() < 2) return text;
  auto name = [this](int index) {
    auto* state = valueList()->getItemAt(index).as<SarvikEnumValue>();
    return state ? state->name() : QString("");
  };
  for (const QString& part : {whole, whole.section(QStringLiteral(" {"), 0, 0), text})
    if (part == name(0) || part == name(1)) return part;
  const bool isOn = text == u'1' || text == QLatin1String("true") || text == QLatin1String("True");
  return name(isOn);
}

}  // namespace sarvik
