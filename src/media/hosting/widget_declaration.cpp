/*
 * Turns the XML that a widget declares about itself into a WidgetDeclaration. Each property
 * element becomes a descriptor, which is then treated either as a group or as a plain property.
 * Plain ones go into a flat list, and those not hidden are also cloned into the tree that an
 * inspector lists. The reader walks the elements in document order and carries the category, the
 * running number and an open header from one to the next, so that order decides where a property
 * ends up. Features, events and the wait setting are read from the root apart from this.
 */
#include "media/hosting/widget_declaration.h"

namespace sarvik {

namespace {

// A type that is not in the table is its own editor, so "string" stays "string". "table" and
// "tableDirect" end up alike, and only the descriptor's initial type still tells them apart.
QString editorTypeOf(const QString& declared) {
  static const QHash<QString, QString> editors = {
      {"ord", "URLOrdBrowserEditor"},        {"table", "TableDataEditor"},
      {"tableDirect", "TableDataEditor"},    {"dateRange", "DateRangeEditor"},
      {"tableSheet", "RepeaterQueryEditor"}, {"itemRenderer", "ItemRendererEditor"},
      {"group", "ExpandableGroupEditor"},    {"conditionalGroup", "ConditionalGroupEditor"},
      {"TextArea", "TextAreaEditor"}};
  return editors.value(declared, declared);
}

QString attributeText(const Xml& element, const char* name) {
  return element.hasAttribute(name) ? element.attribute(name) : QStringLiteral("");
}

bool saysTrue(const Xml& element, const char* name) {
  return element.attribute(name) == u"true";
}

Ref<PropertyDescriptor> describeProperty(const Xml& element) {
  auto descriptor = make<PropertyDescriptor>();
  descriptor->setName(attributeText(element, "displayName"));
  descriptor->setVariable(attributeText(element, "variable"));
  descriptor->setInitialType(attributeText(element, "type"));
  descriptor->setType(editorTypeOf(descriptor->initialType()));
  descriptor->setEnumeration(attributeText(element, "enumeration"));
  descriptor->setReadOnly(saysTrue(element, "readOnly") || saysTrue(element, "readonly"));
  descriptor->setWriteOnly(saysTrue(element, "writeOnly") || saysTrue(element, "writeonly"));
  descriptor->setWatchOnProperty(saysTrue(element, "watchOnProperty"));
  descriptor->setToolTip(attributeText(element, "tooltip"));
  // This has to come after setType(), as isTrigger() looks at the type. A trigger is not
  // serializable whatever its element says; anything else is, unless the attribute is exactly
  // "false".
  descriptor->setSerializable(element.attribute("serializable") != u"false" && !isTrigger(*descriptor));
  descriptor->setHelp(element.childText("help"));
  return descriptor;
}

bool isConditionalGroup(const PropertyDescriptor& descriptor) {
  return descriptor.type() == u"ConditionalGroupEditor";
}

bool isGroup(const PropertyDescriptor& descriptor) {
  return descriptor.type() == u"ExpandableGroupEditor" || isConditionalGroup(descriptor);
}

// The condition of a conditional group is its tool tip. The names that it watches are a flag, for the
// script's context: they are never part of the script.
void describeGroup(PropertyDescriptor& group, const Xml& element) {
  // A group holds no value of its own and has no name in the widget, so its own "variable"
  // attribute is replaced.
  group.setVariable(QStringLiteral("this"));
  group.setGroupProperties(make<List>());
  if (!isConditionalGroup(group) && saysTrue(element, "opened"))
    group.safeUpdateFlag("defaultExpandableGroupState", 1);
  // An absent attribute, a text that is no number and "0" all give 0, and then no flag is set.
  if (const int padding = element.attribute("paddingLeft").toInt())
    group.safeUpdateFlag("editorLinePaddingLeft", padding);
  if (const int padding = element.attribute("captionPaddingLeft").toInt())
    group.safeUpdateFlag("captionPaddingLeft", padding);
  if (!isConditionalGroup(group)) return;
  // This replaces the tool tip that describeProperty() took from the "tooltip" attribute.
  group.setToolTip(attributeText(element, "expression"));
  if (const QString watched = element.attribute("watchOnProperties"); !watched.isEmpty())
    group.safeUpdateFlag("watchOnProperties", watched);
}

void addTypeFlags(PropertyDescriptor& descriptor, const Xml& element) {
  const QString& type = descriptor.type();
  if (saysTrue(element, "hidden")) descriptor.safeUpdateFlag("hidden", "true");
  // The filter takes the place of the "enumeration" attribute read earlier.
  if (type == u"URLOrdBrowserEditor" && element.hasAttribute("filter"))
    descriptor.setEnumeration(element.attribute("filter"));
  if (type == u"ItemRendererEditor" && element.hasAttribute("dataProvider"))
    descriptor.safeUpdateFlag("dataProvider", element.attribute("dataProvider"));
  if (type == u"slider" && element.attribute("liveDragging") == u"false")
    descriptor.safeUpdateFlag("liveDragging", "false");
}

// Sorts the properties into the flat list and the inspector's tree in one walk. The only state
// kept between elements is the open header, which collects the top level properties after it as
// long as they share its category.
class PropertyReader {
 public:
  explicit PropertyReader(WidgetDeclaration& declaration) : declaration_(declaration) {}

  void read(const Xml& parent, PropertyDescriptor* group) {
    // A category holds for the following siblings too, until one names another. Members of a group
    // start with the group's, which is why it is set on the descriptor before readGroup() goes
    // deeper.
    QString category = group ? group->category() : QStringLiteral("Zentra Component");
    int number = 1;
    for (const Xml* element : parent.elements("property")) {
      const Ref<PropertyDescriptor> descriptor = describeProperty(*element);
      if (const QString own = element->attribute("category"); !own.isEmpty()) category = own;
      descriptor->setCategory(category);
      const QString order = element->attribute("order");
      // Only elements without an order use up a number: three with none, "10" and none get 1, 10
      // and 2.
      descriptor->setOrder(order.isEmpty() ? number++ : order.toInt());
      if (isGroup(*descriptor))
        readGroup(descriptor, *element, group);
      else
        readProperty(descriptor, *element, group);
    }
  }

 private:
  void readGroup(const Ref<PropertyDescriptor>& descriptor, const Xml& element, PropertyDescriptor* outer) {
    describeGroup(*descriptor, element);
    // Only a group at the top level without property elements is a header. It is not placed yet,
    // so a header that gathers nothing does not show up. Any other group closes the open header.
    const bool isHeader = !outer && !element.first("property");
    header_ = isHeader ? descriptor : nullptr;
    if (isHeader) return;
    place(descriptor, outer);
    read(element, descriptor);
  }

  void readProperty(const Ref<PropertyDescriptor>& descriptor, const Xml& element,
                    PropertyDescriptor* group) {
    static const QStringList droppable = {"string", "boolean", "number", "numeric", "enum"};
    addTypeFlags(*descriptor, element);
    // Types are compared after editorTypeOf(), without regard to case. If several properties are
    // marked, the last one wins.
    if (saysTrue(element, "default") && droppable.contains(descriptor->type(), Qt::CaseInsensitive))
      declaration_.defaultProperty = descriptor->variable();
    declaration_.properties.push_back(descriptor);
    // A hidden property is still in the flat list and gets a record. It neither opens nor closes a
    // header.
    if (saysTrue(element, "hidden")) return;

    // The flat list needs the widget's own name, the inspector the path to the record. For "title"
    // the copy's variable is "editableProperties.title.value", and its source variable stays
    // "title".
    const Ref<PropertyDescriptor> copy = descriptor->clone();
    copy->setSrcVariable(descriptor->variable());
    copy->setVariable("editableProperties." + descriptor->variable() + ".value");
    // With a header in category A followed by properties in A, A and B, the first puts the header
    // into the tree and joins it, the second joins it, and the third closes it and stands at the
    // top level.
    if (header_ && header_->category() != copy->category()) header_ = nullptr;
    if (header_ && header_->groupProperties()->size() == 0) place(header_, nullptr);
    place(copy, header_ ? header_.get() : group);
  }

  void place(const Ref<PropertyDescriptor>& descriptor, PropertyDescriptor* group) {
    if (group) return group->groupProperties()->add(descriptor);
    declaration_.editable.push_back(descriptor);
  }

  WidgetDeclaration& declaration_;
  Ref<PropertyDescriptor> header_;  // a group without members of its own, which gathers those that follow it
};

}  // namespace

WidgetDeclaration WidgetDeclaration::read(const Xml& root) {
  WidgetDeclaration declaration;
  for (const Xml* feature : root.elements("feature")) {
    declaration.nonVisual |= feature->attribute("name") == u"nonVisual";
    declaration.noScale |= feature->attribute("name") == u"noScale";
  }
  PropertyReader(declaration).read(root, nullptr);
  for (const Xml* event : root.elements("event"))
    if (const QString type = event->attribute("type"); !type.isEmpty() && !type.contains(u' '))
      declaration.events += type;
  // Without this element the optional stays empty and there is no wait. With it but without
  // visible="true" the value is false: wait, and stay hidden meanwhile.
  if (const Xml* wait = root.first("waitForCompleteEvent"))
    declaration.visibleWhileWaiting = saysTrue(*wait, "visible");
  return declaration;
}

// Triggers come first, then the declared events: triggers "go" and "stop" with the event "done"
// give "go,stop,done".
QString WidgetDeclaration::customEvents() const {
  QStringList names;
  for (const Ref<PropertyDescriptor>& descriptor : properties)
    if (isTrigger(*descriptor)) names += descriptor->variable();
  names += events;
  return names.isEmpty() ? QStringLiteral("") : names.join(u',');
}

}  // namespace sarvik
