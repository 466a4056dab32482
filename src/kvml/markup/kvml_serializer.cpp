/*
 * Writes the stored result of reading a document back to markup. The descriptors are walked from
 * the root down, and each class takes its element name and prefix from the marshalling registry.
 * Prefixes met on the way are gathered and declared on the root last, so every element must be
 * made before that step.
 */
#include "kvml/markup/kvml_serializer.h"

#include "core/class_info.h"
#include "core/factory.h"
#include "kvml/markup/marshalling_metadata_registry.h"
#include "kvml/markup/simple_classes.h"

namespace sarvik {

namespace {

// A value as the reader reads it.
QString textOf(const Value& value) {
  if (const auto* binding = value.as<BindingDescriptor>()) return binding->expression();
  // A factory is written as the full name of the class it makes, the kind of text that
  // propertyFromText turns into a factory.
  if (const auto* factory = value.as<ClassFactory>()) return factory->generator()->fullName();
  return value.classInfo() ? value.classInfo()->fullName() : value.toText();
}

class Writing {
 public:
  Ref<Xml> write(const KVMLComponentDescriptor& descriptor) {
    const NodeMetadata& node = registry_.getNodeMetadata(*descriptor.type);
    const Ref<Xml> element = makeElement(node.nodeName, node.namespacePrefix);
    // An id that is not marked as declared stays out of the markup.
    if (descriptor.isIdDeclared) element->setAttribute(QStringLiteral("id"), descriptor.id);
    writeMembers(*element, descriptor.propertyDescriptors);
    writeMembers(*element, descriptor.styleDescriptors);
    for (const auto& child : descriptor.childDescriptors) element->add(write(*child));
    if (isSimpleClass(*descriptor.type)) element->setText(textOf(descriptor.value));
    return element;
  }

  Ref<Xml> makeElement(const QString& name, const QString& prefix) {
    // A prefix without a registered table ends in an Error here.
    const QString& uri = registry_.getMetadataFromNamespacePrefix(prefix).uri();
    if (!namespaces_.contains({prefix, uri})) namespaces_.append({prefix, uri});
    return make<Xml>(name, uri, prefix);
  }

  void declareNamespaces(Xml& root) const {
    for (const auto& [prefix, uri] : namespaces_) root.declareNamespace(prefix, uri);
  }

 private:
  void writeMembers(Xml& element, const MemberMap& members) {
    // A nested descriptor becomes an element named after the member, with the owner's prefix,
    // around the element of the value itself. Other values become attributes.
    for (const auto& [name, value] : members)
      if (const auto* nested = value.as<KVMLComponentDescriptor>())
        element.add(makeElement(name.text(), element.prefix()))->add(write(*nested));
      else
        element.setAttribute(name.text(), textOf(value));
  }

  const MarshallingMetadataRegistry& registry_ = MarshallingMetadataRegistry::instance();
  QList<std::pair<QString, QString>> namespaces_;
};

}  // namespace

QString KVMLSerializer::serialize(IKVMLRuntime& runtime) {
  const KVMLDeserializerResult* document = runtime.deserializationResult();
  if (!document) return {};
  Writing writing;
  const Ref<Xml> root = writing.write(*document->rootVisualComponentDescriptor);
  for (const auto& object : document->rootNonVisualComponentDescriptors) root->add(writing.write(*object));
  // Only a null script is left out; an empty one still gets its element.
  if (!document->script.isNull())
    root->add(writing.makeElement(QStringLiteral("Script"), root->prefix()))
        ->add(Xml::cdata(document->script));
  writing.declareNamespaces(*root);
  return root->toMarkup();
}

}  // namespace sarvik
