/*
 * Turns the markup of a station graphic into a tree of component descriptors. deserialize checks
 * the version and finds the root element, and readWidget walks down from there, storing attributes
 * on the descriptor and calling itself for nested elements. Binding elements do not become
 * children: readBinding turns each into a listener on the descriptor of the element around it, and
 * readConverter picks the converter for each bound attribute.
 */
#include "px/reader/px_deserializer.h"

#include "core/error.h"
#include "core/xml.h"
#include "kvml/markup/unknown_component_renderer.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/bindings/converters.h"
#include "px/bindings/ord_value_listener.h"
#include "px/reader/damaged_attributes.h"
#include "px/reader/px_marshalling_metadata.h"

namespace sarvik {

KV_REGISTER(PxDeserializer, IKVMLDeserializer, "com.tolvane.px.deserializer");

namespace {

using Converter = Ref<OrdListenerForSingleAttribute>;

// Turns a missing attribute into an empty text that is not null, so that converters get a text in
// either case.
QString textOf(const Xml& element, const QString& attribute) {
  const QString text = element.attribute(attribute);
  return text.isNull() ? QStringLiteral("") : text;
}

// Serves both boolean kinds: without values the converter keeps the true and false values it was
// made with.
Converter readBoolean(const std::vector<Xml*>& values, OrdValueListener& binding) {
  const auto converter = make<BooleanListener>();
  for (const Xml* value : values) {
    // Every element not named trueValue counts as the false value, and the last of several wins.
    if (value->attribute("name") == u"trueValue")
      converter->setTrueValue(textOf(*value, "value"));
    else
      converter->setFalseValue(textOf(*value, "value"));
  }
  converter->setSource(binding.getExpressionForFormat());
  converter->consult(*binding.sarvikValue());
  return converter;
}

// Maps the name of each status to a text. A name that occurs twice keeps the later text.
Converter readStatus(const Xml& element, OrdValueListener& binding) {
  const auto converter = make<StatusListener>();
  for (const Xml* value : element.elements())
    converter->statusValueMappings[value->attribute("name")] = textOf(*value, "value");
  converter->setSource(binding.getExpressionForFormat("%out.status%"));
  return converter;
}

Converter readNumeric(const QString& map, OrdValueListener& binding) {
  const auto converter = make<NumericListener>();
  // Without a map the converter is returned with no source set.
  if (map.isEmpty()) return converter;
  converter->readMap(map);
  converter->setSource(binding.getExpressionForFormat("%out.value%"));
  return converter;
}

Converter readSimple(const QString& format, OrdValueListener& binding) {
  const auto converter = make<SimpleListener>();
  // Tests for null, not for empty: a missing format takes the default expression, while format=""
  // is passed on as a format.
  converter->setSource(format.isNull() ? binding.getExpressionForFormat()
                                       : binding.getExpressionForFormat(format));
  return converter;
}

// The element name decides the kind. A null result tells readBinding to pass over the element.
Converter readConverter(const Xml& element, OrdValueListener& binding) {
  const QString& kind = element.name();
  if (kind == u"ObjectToString") return readSimple(element.attribute("format"), binding);
  if (kind == u"IBooleanToSimple") return readBoolean(element.elements(), binding);
  if (kind == u"IBooleanToBoolean") return readBoolean({}, binding);
  if (kind == u"IStatusToSimple") return readStatus(element, binding);
  if (kind == u"INumericToSimple") return readNumeric(element.attribute("map"), binding);
  return nullptr;
}

// Adds one binding to the descriptor of its parent element. Of several hyperlinks on one widget,
// the last read stays.
void readBinding(const Xml& element, KVMLComponentDescriptor& widget) {
  if (element.hasAttribute("hyperlink"))
    widget.propertyDescriptors["clickOrd"_n] = element.attribute("hyperlink");
  // A binding may consist of a hyperlink alone; without an ord there is no value to listen to.
  if (!element.hasAttribute("ord")) return;
  const auto binding = make<OrdValueListener>();
  binding->setOrd(element.attribute("ord"));
  for (const Xml* child : element.elements()) {
    const Converter converter = readConverter(*child, *binding);
    if (!converter) continue;
    converter->setAttributeName(textOf(*child, "name"));
    // The attribute as written on the widget itself goes to the converter beside the bound source.
    // The name must be set first, since it is used for this lookup.
    converter->setDocumentValue(element.parent()->attribute(converter->attributeName()));
    binding->attributeListeners.push_back(converter);
  }
  // The first binding of a widget creates the list and later ones join it, so a widget can hold
  // several.
  Value& bindings = widget.propertyDescriptors["ordValueListeners"_n];
  if (!bindings.isObject()) bindings = make<List>();
  bindings.as<List>()->add(binding);
}

}  // namespace

Ref<KVMLDeserializerResult> PxDeserializer::deserialize(const QString& markup) {
  const Ref<Xml> root = Xml::parse(markup);
  // A missing version fails here too, as it does not equal "1.0".
  if (const QString version = root->attribute("version"); version != u"1.0")
    throw Error(QStringLiteral("Incompatible Px version. Version '%1' is not supported").arg(version));
  const auto result = make<KVMLDeserializerResult>();
  for (const Xml* content : root->elements("content")) {
    // An empty content element is skipped in favour of a later one. After the first that has an
    // element the search ends, so further graphics are not read.
    if (!content->first()) continue;
    result->rootVisualComponentDescriptor = readWidget(*content->first());
    break;
  }
  return result;
}

Ref<KVMLComponentDescriptor> PxDeserializer::readWidget(const Xml& element) const {
  static const QString space = PxMarshallingMetadata::NAMESPACE_NAME;
  const MarshallingMetadataRegistry& elements = PxMarshallingMetadata::registry();
  // The placeholder stands for the whole element: its attributes and children are not read by this
  // method. With ignoreUnmappedClasses off, the lookup is left to getClass.
  if (ignoreUnmappedClasses_ && !elements.findClass(space, element.name()))
    return UnknownComponentRenderer::describe(element);
  logDamagedAttributes(element);
  const auto widget = make<KVMLComponentDescriptor>(elements.getClass(space, element.name()));
  for (const Xml::Attribute& attribute : element.attributes())
    PxAttributeValueManager::instance().setPxAttributeValueForDescriptor(*widget, Name(attribute.name),
                                                                         attribute.value);
  // Children are read after the attributes, so a hyperlink in a binding is written after the
  // widget's own values.
  for (const Xml* child : element.elements()) {
    if (child->name() == u"ValueBinding" || child->name() == u"BoundLabelBinding")
      readBinding(*child, *widget);
    else
      widget->childDescriptors.push_back(readWidget(*child));
  }
  return widget;
}

}  // namespace sarvik
