/*
 * Translates between the values that a server sends for a point's states and the names that people
 * read. The states come from the element's range, in its order, and lookups walk that list through
 * findState, so the first of several equal states wins. Single values go through stateName, which
 * falls back to some state while there is one. Histories lose their gaps first and then get the
 * same translation.
 */
#include "live/definitions/enum_data_definition.h"

#include "core/class_info.h"
#include "live/definitions/element_texts.h"
#include "live/definitions/enum_value.h"
#include "live/values/time_value_pair.h"
#include "runtime/texts/station_escape.h"

namespace sarvik {

KV_REGISTER(SarvikEnumValue, Object, "com.tolvane.sarvik.datatypes").element("datatypes", "SarvikEnumValue");

KV_REGISTER(SarvikEnumDataDefinition, SarvikDataDefinition, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikEnumDataDefinition")
    .method("getValueName", &SarvikEnumDataDefinition::getValueName)
    .method("getValueFromName", &SarvikEnumDataDefinition::getValueFromName);

SarvikEnumDataDefinition::SarvikEnumDataDefinition() {
  setDataType(QStringLiteral("enum"));
}

// The first state that passes the test; none otherwise.
template <class Test>
SarvikEnumValue* SarvikEnumDataDefinition::findState(const Test& test) const {
  // There is no list until an element was read or a list assigned; lookups then find nothing, and
  // the callers turn that into "".
  if (!valueList()) return nullptr;
  for (const Value& item : valueList()->source()->items())
    if (auto* state = item.as<SarvikEnumValue>(); state && test(*state)) return state;
  return nullptr;
}

void SarvikEnumDataDefinition::readFields(const Xml& element) {
  SarvikDataDefinition::readFields(element);
  // A new list is assigned even when the element has no range, so no states of an earlier read
  // survive.
  auto states = make<ObservableList>();
  if (const Xml* range = element.first("range"))
    for (const Xml* state : range->elements())
      states->addItem(make<SarvikEnumValue>(sarvikUnescape(textOf(*state)), attributeText(*state, "val")));
  setValueList(states);
}

void SarvikEnumDataDefinition::copyTo(SarvikDataDefinition& target) const {
  SarvikDataDefinition::copyTo(target);
  auto* other = dynamic_cast<SarvikEnumDataDefinition*>(&target);
  if (!other || !valueList()) return;
  // The copy gets states of its own, so changing a state there does not change it here.
  auto states = make<ObservableList>();
  for (const Value& item : valueList()->source()->items())
    if (auto* state = item.as<SarvikEnumValue>())
      states->addItem(make<SarvikEnumValue>(state->name(), state->value()));
  other->setValueList(states);
}

QString SarvikEnumDataDefinition::getValueName(const QString& value) const {
  const auto* state = findState([&](const SarvikEnumValue& state) { return state.value() == value; });
  return state ? state->name() : QString("");
}

// Names are tried before values. With Off as 0 and On as 1, "On" gives "1", "1" stays "1", and
// "Auto" gives the first state's "0". Without states the result is "".
QString SarvikEnumDataDefinition::getValueFromName(const QString& name) const {
  if (const auto* state = findState([&](const SarvikEnumValue& state) { return state.name() == name; }))
    return state->value();
  if (findState([&](const SarvikEnumValue& state) { return state.value() == name; })) return name;
  const auto* first = findState([](const SarvikEnumValue&) { return true; });
  return first ? first->value() : QString("");
}

// A text that is a state's name already stays; an unknown value shows as the state of "0", else as the first.
QString SarvikEnumDataDefinition::stateName(const Value& value) const {
  const QString text = value.toText();
  // Names were unescaped when the element was read, so a value that arrives escaped matches only
  // after the same treatment.
  const QString readable = sarvikUnescape(text);
  const auto* state = findState(
      [&](const SarvikEnumValue& state) { return state.name() == text || state.name() == readable; });
  // Values come after names: if one state is named "1" and another has the value "1", the text "1"
  // stays as the name.
  if (!state) state = findState([&](const SarvikEnumValue& state) { return state.value() == text; });
  if (!state) state = findState([](const SarvikEnumValue& state) { return state.value() == u'0'; });
  if (!state) state = findState([](const SarvikEnumValue&) { return true; });
  return state ? state->name() : QString("");
}

// A sample without a value, which would read as "Off".
static bool isGap(const Value& item) {
  const auto* sample = item.as<SarvikTimeValuePair>();
  return sample && (sample->value().isNone() ||
                    (sample->value().isText() && sample->value().toText().trimmed().isEmpty()));
}

std::vector<Value> SarvikEnumDataDefinition::postProcessTrendData(std::vector<Value> samples) const {
  // Done before the front item is examined below, because that item must have a value to judge by.
  // Items that are not samples are never gaps and stay.
  std::erase_if(samples, isGap);
  if (samples.empty()) return samples;
  auto* first = samples.front().as<SarvikTimeValuePair>();
  const Value probe = first ? first->value() : samples.front();
  // The front item speaks for the whole list: if it already reads as its state's name, the list
  // counts as translated and is returned without looking at the rest.
  if (looselyEqual(stateName(probe), probe)) return samples;

  QString latest, latestName;  // states last: most samples repeat the one before
  auto nameOf = [&](const Value& value) {
    const QString text = value.toText();
    // Null means that nothing was looked up yet; testing for an empty text would not do, as
    // stateName gives "" without states. For 0, 0, 0, 1 the loop looks up twice.
    if (latestName.isNull() || text != latest) {
      latest = text;
      latestName = stateName(value);
    }
    return latestName;
  };
  // Plain values are replaced in the list. In a list of samples, an item of another kind is left
  // as it is.
  for (Value& item : samples) {
    if (!first)
      item = nameOf(item.toText());
    else if (auto* sample = item.as<SarvikTimeValuePair>())
      sample->setValue(nameOf(sample->value()));
  }
  return samples;
}

}  // namespace sarvik
