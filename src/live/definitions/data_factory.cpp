/*
 * Chooses a definition's class by the element's type, fills it from the element, and passes
 * through an answer that already is a definition.
 */
#include "live/definitions/data_factory.h"

#include "live/definitions/boolean_data_definition.h"
#include "live/definitions/element_texts.h"
#include "live/definitions/numeric_data_definition.h"

namespace sarvik::SarvikDataFactory {

static Ref<SarvikDataDefinition> makeOfType(const QString& type) {
  if (type == QLatin1String("numeric")) return make<SarvikNumericDataDefinition>();
  if (type == QLatin1String("enum")) return make<SarvikEnumDataDefinition>();
  if (type == QLatin1String("boolean")) return make<SarvikBooleanDataDefinition>();
  return make<SarvikDataDefinition>();
}

Ref<SarvikDataDefinition> fromXML(const Xml& element) {
  const QString type = attributeText(element, "type");
  Ref<SarvikDataDefinition> definition = makeOfType(type);
  definition->read(element);
  // Set last, so the element's own word replaces what the constructor or the read put there. A
  // type such as "text" gives a plain definition that still carries "text".
  definition->setDataType(type);
  return definition;
}

Ref<SarvikDataDefinition> fromAnswer(const Ref<Object>& answer) {
  if (auto* element = dynamic_cast<Xml*>(answer.get())) return fromXML(*element);
  return dynamic_cast<SarvikDataDefinition*>(answer.get());
}

}  // namespace sarvik::SarvikDataFactory
