#include "connectors/station/razorud_object_factory.h"

#include "connectors/station/base_numeric_value_object.h"

namespace sarvik::RazorudObjectFactory {

QString ordOf(const Xml& element) {
  const QString path = element.attribute("o");
  return path.isNull() ? path : QStringLiteral("station:|slot:") + path;
}

Ref<RazorudObject> create(const Xml& element) {
  if (element.attribute("type").contains(QLatin1String("Numeric"))) return make<BaseNumericValueObject>();
  if (element.hasAttribute("o")) return make<FXComponent>();
  return make<RazorudObject>();
}

void fill(RazorudObject& object, const Xml& element) {
  object.setOrd(ordOf(element));
  object.setName(element.name());
  for (const Xml::Attribute& attribute : element.attributes())
    if (attribute.name != QLatin1String("o")) object.set(Name(attribute.name), attribute.value);
  for (const Xml* part : element.elements()) {
    const QString name = part->attribute("name").isNull() ? part->name() : part->attribute("name");
    Ref<RazorudObject> child = object.getChild(name);
    const bool isNew = !child;
    if (isNew) child = create(*part);
    fill(*child, *part);
    child->setKvAPI(object.kvAPI());
    child->valuesUpdated();
    if (isNew) object.setChild(child);
  }
}

}  // namespace sarvik::RazorudObjectFactory
