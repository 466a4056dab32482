/*
 * Translates the XML nodes of a data service into data definitions and tree nodes. The unit of a
 * node decides the class: unitOf() reads it, makeOfUnit() creates the object, and describe() fills
 * in the rest, with readKind() for what depends on the unit. Paths are turned into ords on the
 * way. A definition cannot change its class later, so makeOfOtherKind() builds another one when
 * the node now tells of a different kind.
 */
#include "connectors/script/data_nodes.h"

#include "live/definitions/boolean_data_definition.h"
#include "live/definitions/data_action.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/definitions/string_data_definition.h"
#include "live/ords/ord.h"

namespace sarvik::DataNodes {

namespace {

// Takes the start off once, so "//AHU1" without "/" is still "/AHU1".
QString withoutStart(const QString& text, const QString& start) {
  return text.startsWith(start) ? text.mid(start.size()) : text;
}

bool isTrue(const QString& text) {
  return text.compare(QLatin1String("true"), Qt::CaseInsensitive) == 0;
}

// "Closed,Open": off first.
Ref<ObservableList> readStates(const QString& text) {
  // The place in the text gives the value: "Closed" gets 0 and "Open" gets 1. Anything after a
  // second comma is ignored.
  return make<ObservableList>(std::vector<Value>{make<SarvikEnumValue>(text.section(u',', 0, 0), "0"),
                                                 make<SarvikEnumValue>(text.section(u',', 1, 1), "1")});
}

// "Off:0,On:1", or names that are their own values.
Ref<ObservableList> readChoices(const QString& text) {
  auto choices = make<ObservableList>();
  for (const QString& item : text.split(u',')) {
    // The search starts at the second character, so ":5" is a name and its own value, while
    // "Off:0" splits into "Off" and "0". With several colons the first one found counts, and the
    // rest belongs to the value.
    const qsizetype colon = item.indexOf(u':', 1);
    choices->addItem(colon < 0 ? make<SarvikEnumValue>(item, item)
                               : make<SarvikEnumValue>(item.left(colon), item.mid(colon + 1)));
  }
  return choices;
}

// An empty one is that of a plain number.
QString unitOf(const XmlView& node) {
  // A node without a unit element is no point and is treated as text. An element that is there but
  // empty comes back as an empty string, which makeOfUnit() takes for a number.
  return isPoint(node) ? node.child("unit").text() : QStringLiteral("string");
}

Ref<SarvikDataDefinition> makeOfUnit(const QString& unit) {
  if (unit == QLatin1String("string")) return make<SarvikStringDataDefinition>();
  if (unit == QLatin1String("boolean")) return make<SarvikBooleanDataDefinition>();
  if (unit == QLatin1String("enum")) return make<SarvikEnumDataDefinition>();
  // Units of measure such as "kW" end up here as well, not just empty ones.
  return make<SarvikNumericDataDefinition>();
}

// The definition may be of another class than the node now tells of, since describe() also runs on
// existing ones. The casts then give null and the lists are left alone.
void readKind(SarvikDataDefinition& definition, const XmlView& node) {
  const QString unit = unitOf(node);
  const XmlView states = node.child("enum");
  if (unit == QLatin1String("string")) return;
  if (unit == QLatin1String("boolean")) {
    auto* flag = dynamic_cast<SarvikBooleanDataDefinition*>(&definition);
    if (flag && states) flag->setValueList(readStates(states.text()));
  } else if (unit == QLatin1String("enum")) {
    auto* choice = dynamic_cast<SarvikEnumDataDefinition*>(&definition);
    // A boolean definition can pass the cast to an enum one too. It is told apart here, so that it
    // keeps its two states and does not get the choices.
    const bool isFlag = dynamic_cast<SarvikBooleanDataDefinition*>(choice);
    if (choice && states && !isFlag) choice->setValueList(readChoices(states.text()));
  } else {
    definition.setUnit(unit);
    definition.setUnitDescription(unit);
    const XmlView precision = node.child("precision");
    // Two decimals when the node has no precision.
    definition.setPrecision(precision ? precision.text() : QStringLiteral("2"));
  }
}

Ref<ObservableList> readActions(const XmlView& actions, SarvikDataDefinition& definition) {
  std::vector<Value> offered;
  for (const XmlView& action : actions.children())
    offered.emplace_back(make<SarvikDataAction>(action.toXml(), &definition));
  // No actions give null, not an empty list.
  return offered.empty() ? nullptr : make<ObservableList>(std::move(offered));
}

void setPlace(SarvikDataDefinition& definition, const QString& host, const QString& navOrd,
              const QString& data) {
  definition.setHost(host);
  definition.setNavOrd(navOrd);
  definition.setData(data);
}

void setPreferences(SarvikDataDefinition& definition) {
  definition.setPreferredRollup(QStringLiteral("avg"));
  definition.setPreferredInterval(QStringLiteral("hour"));
}

}  // namespace

// "slot:/AHU1", "/AHU1" and "AHU1" all become "slot:/AHU1". The scheme has to go before the slash,
// which would otherwise not be at the start.
QString dataOrd(const QString& path) {
  return QStringLiteral("slot:/") + withoutStart(withoutStart(path, "slot:"), "/");
}

// A path that is an ord already comes back unchanged: "file:!img/x.png" loses its start and gets
// it again.
QString fileOrd(const QString& path) {
  return QStringLiteral("file:!") + withoutStart(withoutStart(path, "file:!"), "/");
}

QString pathOf(const QString& ord) {
  return withoutStart(withoutStation(ord), "slot:");
}

// Paths and icons are given as ords, in the same form as in the definitions; other members keep
// the text of the node.
QString memberText(const XmlView& node, const QString& name) {
  const XmlView member = node.child(name.toUtf8());
  if (member && name == QLatin1String("path")) return dataOrd(member.text());
  if (member && name == QLatin1String("icon")) return fileOrd(member.text());
  return member.text();
}

bool isPoint(const XmlView& node) {
  return bool(node.child("unit"));
}

Ref<SarvikDataDefinition> makeDefinition(const XmlView& node, const QString& host, const QString& navOrd) {
  const Ref<SarvikDataDefinition> definition = makeOfUnit(unitOf(node));
  // The place is set here because describe() does not touch host, navOrd or data.
  setPlace(*definition, host, navOrd, dataOrd(node.child("path").text()));
  describe(*definition, node);
  return definition;
}

Ref<SarvikDataDefinition> makeOfOtherKind(const SarvikDataDefinition& definition, const XmlView& node) {
  const Ref<SarvikDataDefinition> other = makeOfUnit(unitOf(node));
  // Kinds are compared by dataType(), and null means that the definition can stay. A new one comes
  // back without host, navOrd and data, which are not copied here.
  if (other->dataType() == definition.dataType()) return nullptr;
  describe(*other, node);
  return other;
}

void describe(SarvikDataDefinition& definition, const XmlView& node) {
  readKind(definition, node);
  definition.setTrended(isTrue(node.child("hasHistory").text()));
  // Only ever switched on: a node that does not say so leaves the definition as it was. The icon
  // is likewise kept when the node has none.
  if (node.child("hasChildren").text() == QLatin1String("true")) definition.setHasChildren(true);
  if (const XmlView icon = node.child("icon")) definition.setIcon(fileOrd(icon.text()));
  definition.setName(node.child("name").text());
  setPreferences(definition);
  definition.setActions(readActions(node.child("actions"), definition));
  definition.setNoUpdate(true);
}

Ref<SarvikTreeNode> makeTreeNode(const XmlView& node, const QString& host) {
  auto made = make<SarvikTreeNode>();
  made->setDisplayName(node.child("name").text());
  made->setHasNavChildren(isTrue(node.child("hasChildren").text()));
  made->setHost(host);
  made->setNavOrd(dataOrd(node.child("path").text()));
  if (const XmlView icon = node.child("icon")) made->setNodeIcon(fileOrd(icon.text()));
  return made;
}

Ref<SarvikTreeNode> makeTreeNode(SarvikDataDefinition& definition, SarvikTreeNode& parent) {
  auto made = make<SarvikTreeNode>();
  made->setHost(definition.host());
  made->setHasNavChildren(definition.hasChildren());
  // The ord of the point itself is in data(), so that becomes the navOrd of the tree node; the
  // definition's own navOrd() is not used.
  made->setNavOrd(definition.data());
  made->setDisplayName(definition.name());
  made->setIsDataDefinition(true);
  made->setNodeIcon(definition.icon());
  made->setParentNavOrd(parent.navOrd());
  made->setSelfDataDefinition(&definition);
  made->setParentNode(&parent);
  return made;
}

std::vector<Ref<SarvikDataDefinition>> makeMetadata(const XmlView& node, const SarvikTreeNode& parent,
                                                    const QString& host) {
  // Members that say yes or no, which become boolean definitions; the others become texts.
  static const QStringList flags = {"hasChildren", "hasValue", "hasHistory"};
  std::vector<Ref<SarvikDataDefinition>> members;
  for (const XmlView& member : node.children()) {
    const QString name = member.name();
    if (name == QLatin1String("actions")) continue;
    const Ref<SarvikDataDefinition> definition =
        makeOfUnit(flags.contains(name) ? QStringLiteral("boolean") : QStringLiteral("string"));
    // Below "slot:/AHU1" the member "name" gets the data ord "slot:/AHU1/@name", while its navOrd
    // stays that of the parent.
    setPlace(*definition, host, parent.navOrd(), parent.navOrd() + QStringLiteral("/@") + name);
    definition->setIcon(parent.nodeIcon());
    definition->setName(u'@' + name);
    setPreferences(*definition);
    definition->setIsMetadata(true);
    members.push_back(definition);
  }
  return members;
}

}  // namespace sarvik::DataNodes
