#include "host/station_methods.h"

#include "host/answers.h"

namespace sarvik::host {

namespace {

// Names of states go out as slot names do: all but plain characters as "$" and two digits.
QString slotName(const QString& name) {
  return QString::fromLatin1(name.toLatin1().toPercentEncoding({}, "~")).replace('%', '$');
}

QString given(const Element& method, const QString& name) {
  const QString text = method.value(name);
  return text == "null" ? QString() : text;  // what clients write for an argument that is not set
}

template <class Visit>
void visit(const Node& node, const Visit& each) {
  each(node);
  for (const auto& child : node.children) visit(*child, each);
}

constexpr QLatin1String belowTheNode("slot:/SarvikTree/data/");  // begins a place below the given node

const Node* firstPointWithin(const Building& building, const Node& node, const QString& place) {
  if (const Node* own = building.find(node.path + "/" + place); own && own->point) return own;
  for (const auto& child : node.children)
    if (const Node* found = child->point ? nullptr : firstPointWithin(building, *child, place)) return found;
  return nullptr;
}

QByteArray nodeMarkup(const Node& node) {
  const bool hasFolders = std::ranges::any_of(node.children, [](const auto& child) { return !child->point; });
  return "<node>" + tag("nodeId", "slot:" + (node.path.isEmpty() ? "/" : node.path)) +
         tag("name", node.name) + tag("icon", "file:!packs/icons/f/folder-horizontal.png") +
         tag("pathFromParent", "") + flag("hasChildNodes", hasFolders) + "</node>";
}

QByteArray documentMarkup(const QString& name, const QString& file) {
  return "<document type=\"wendaxsarvik:SarvikView\" ord=\"file:!" + escaped(file) + "\">" + escaped(name) +
         "</document>";
}

QByteArray definitionMarkup(const Node& point, const QString& data) {
  const PointType& type = *point.point;
  QByteArray kind = "string";
  QByteArray own;
  switch (type.kind) {
    case PointType::Kind::Number:
      kind = "numeric";
      own = tag("precision", QString::number(type.precision)) + "<units name=\"" + escaped(type.unitName) +
            "\">" + escaped(type.unit) + "</units>";
      break;
    case PointType::Kind::Flag:
      kind = "boolean";
      own = tag("trueText", slotName(type.states[1].name)) + tag("falseText", slotName(type.states[0].name));
      break;
    case PointType::Kind::Choice:
      kind = "enum";
      for (const PointType::State& state : type.states)
        own += "<state val=\"" + escaped(state.value) + "\">" + escaped(slotName(state.name)) + "</state>";
      own = "<range>" + own + "</range>";
      break;
    case PointType::Kind::Text:
      break;
  }
  return "<dataDefinition type=\"" + kind + "\">" + tag("name", point.name) +
         tag("icon", "file:!packs/icons/c/control-stop-square.png") + tag("data", data) +
         tag("description", point.name + " of " + point.parent->name) + tag("preferredRollup", "avg") +
         tag("preferredInterval", "oneHour") + tag("preferredColor", "#3366CC") +
         flag("trended", type.hasHistory) + actionsMarkup(point) + own + "</dataDefinition>";
}

// A field's name, or a format as graphics write them: "Valve %out.value% {%out.status%}".
QString evaluate(const Building& building, const Node& point, QString format, qint64 now) {
  if (!format.contains('%')) return fieldOf(building, point, format, now);
  const Reading reading = building.read(point, now);
  const QString status = '{' + reading.status + '}';
  const double number = building.number(point, now);
  const bool isNumber = point.point->kind == PointType::Kind::Number;
  return format.replace("%out.status%", status)
      .replace("%out.value%", isNumber ? QString::number(number, 'f', point.point->precision) : reading.value)
      .replace("%displayName%", point.name)
      .replace("%parent.displayName%", point.parent->name)
      .replace("%out.valueToString%", reading.formatted)
      .replace("%.%", reading.formatted + ' ' + status);
}

QByteArray weatherMarkup(const Site& site) {
  const Reading outdoors = site.building.read(*site.building.find("/AHU1/OutdoorTemp"), site.now());
  return "<value status=\"ok\">Current</value><expressions>" +
         tag("result", "{ok}#" + outdoors.formatted + " {ok}#Partly Cloudy {ok}#false") + "</expressions>";
}

}  // namespace

StationMethods::StationMethods(Site& site) : site_(site) {
  visit(site.building.root(), [this](const Node& node) {
    if (!node.dashboard.isEmpty()) views_[node.path]["Overview"] = node.dashboard;
  });
}

QString StationMethods::pathOf(const QString& ord) {
  const QString plain = ord.startsWith("station:|") ? ord.mid(9) : ord;
  if (plain.startsWith("file:")) return plain.mid(6);  // the root of "file:!" and of "file:^" are one here
  if (plain.startsWith("sarvikHome:")) return "sarvik/" + plain.mid(11);
  return plain.startsWith("module://") ? "modules/" + plain.mid(9) : plain;
}

QByteArray StationMethods::answer(const Element& method, const QString& login) {
  static const QHash<QString, QByteArray (StationMethods::*)(const Element&)> methods = {
      {"getUser", &StationMethods::getUser},
      {"listUsers", &StationMethods::listUsers},
      {"putUser", &StationMethods::putUser},
      {"removeUser", &StationMethods::removeUser},
      {"getUserRoot", &StationMethods::getUserRoot},
      {"getNode", &StationMethods::getNode},
      {"getChildNodes", &StationMethods::getChildNodes},
      {"getTags", &StationMethods::getTags},
      {"getData", &StationMethods::getData},
      {"getDataDefinition", &StationMethods::getDataDefinition},
      {"getValue", &StationMethods::getValue},
      {"getTrend", &StationMethods::getTrend},
      {"getTable", &StationMethods::getTable},
      {"invoke", &StationMethods::invoke},
      {"getDocumentTree", &StationMethods::getDocumentTree},
      {"listNodeDocuments", &StationMethods::listNodeDocuments},
      {"getNodeDocument", &StationMethods::getNodeDocument},
      {"setNodeDocument", &StationMethods::setNodeDocument},
      {"getSarvikViews", &StationMethods::getSarvikViews},
      {"getAlarms", &StationMethods::getAlarms},
      {"updateAlarms", &StationMethods::updateAlarms},
      {"pollAlarmClasses", &StationMethods::pollAlarmClasses}};
  login_ = login;
  const auto found = methods.value(method.attribute("name"));
  return found ? (this->*found)(method) : QByteArray();
}

QByteArray StationMethods::getUser(const Element& method) {
  const QString wanted = method.value("user");
  if (!wanted.isEmpty()) return site_.users.record(wanted);
  return site_.users.record(login_) +
         "<webProfiles><webProfile display=\"Handheld Wb Web Profile\">workbench:HandheldWbWebProfile"
         "</webProfile></webProfiles>";
}

QByteArray StationMethods::listUsers(const Element&) {
  QByteArray logins;
  for (const QString& login : site_.users.logins()) logins += tag("user", login);
  return logins;
}

QByteArray StationMethods::putUser(const Element& method) {
  if (const Element* record = method.child("user")) site_.users.put(*record);
  return {};
}

QByteArray StationMethods::removeUser(const Element& method) {
  site_.users.remove(method.value("user"));
  return {};
}

QByteArray StationMethods::getUserRoot(const Element&) {
  return nodeMarkup(site_.building.root());
}

QByteArray StationMethods::getNode(const Element& method) {
  const Node* node = nodeOf(method);
  return node ? nodeMarkup(*node) : QByteArray();
}

// With a point's place only the children are listed that have such a point, or have it in one of their parts:
// the way down from one value to those of the parts.
QByteArray StationMethods::getChildNodes(const Element& method) {
  const Node* parent = nodeOf(method);
  if (!parent) return {};
  const QString filter = given(method, "tags");
  const QString data = given(method, "data").section('/', -1).section(':', -1);
  QByteArray nodes;
  for (const auto& child : parent->children) {
    if (child->point || !child->tags.contains(filter)) continue;
    if (data.isEmpty() || firstPointWithin(site_.building, *child, data)) nodes += nodeMarkup(*child);
  }
  return nodes;
}

QByteArray StationMethods::getTags(const Element&) {
  QStringList names;
  visit(site_.building.root(), [&](const Node& node) { names += node.tags.split(' ', Qt::SkipEmptyParts); });
  names.removeDuplicates();
  QByteArray markup;
  for (const QString& name : names)
    markup += "<tag>" + tag("name", name) + tag("description", "Nodes of the kind " + name) +
              tag("icon", "file:!packs/icons/f/folder-horizontal.png") + "</tag>";
  return markup;
}

const Node* StationMethods::pointOf(const Element& method) const {
  const QString data = method.value("data");
  const bool isRelative = data.startsWith(belowTheNode) || !data.contains(":/");
  const QString place = data.startsWith(belowTheNode) ? data.mid(belowTheNode.size()) : data.section(':', -1);
  const Node* node = nodeOf(method);
  const Node* point = !isRelative ? site_.building.find(data)
                      : node      ? site_.building.find(node->path + "/" + place)
                                  : nullptr;
  return point && point->point ? point : nullptr;
}

// A node without the point describes it as its parts do.
QByteArray StationMethods::getDataDefinition(const Element& method) {
  const Node* point = pointOf(method);
  if (const Node* node = nodeOf(method); !point && node && method.value("data").startsWith(belowTheNode))
    point = firstPointWithin(site_.building, *node, method.value("data").mid(belowTheNode.size()));
  return point ? definitionMarkup(*point, method.value("data")) : QByteArray();
}

QByteArray StationMethods::getData(const Element& method) {
  const Node* node = nodeOf(method);
  QByteArray markup;
  if (!node) return markup;
  for (const auto& child : node->children)
    if (child->point) markup += definitionMarkup(*child, "slot:" + child->id());
  return markup;
}

QByteArray StationMethods::getValue(const Element& method) {
  if (method.value("data").endsWith("slot:/Services/Weather/current")) return weatherMarkup(site_);
  const Node* point = pointOf(method);
  if (!point) return {};
  const Building& building = site_.building;
  const qint64 now = site_.now();
  Reading reading = building.read(*point, now);
  if (const QString range = method.value("timeRange"); !range.isEmpty()) {
    const Interval all{std::numeric_limits<qint64>::max()};
    const auto rows =
        history(building, *point, TimeRange::read(range, now), all, method.value("rollup"), now);
    if (!rows.empty()) reading.value = point->point->valueText(rows[0].value);
  }
  QByteArray results;
  if (const Element* expressions = method.child("expressions"))
    for (const Element& expression : expressions->children)
      results += tag("result", evaluate(building, *point, expression.text, now));
  return "<value status=\"" + escaped(reading.status) + "\">" + escaped(reading.value) +
         "</value><expressions>" + results + "</expressions>";
}

QByteArray StationMethods::getTrend(const Element& method) {
  const Node* point = pointOf(method);
  if (!point) return {};
  const qint64 now = site_.now();
  const auto samples = history(site_.building, *point, TimeRange::read(method.value("timeRange"), now),
                               Interval::read(method.value("interval")), method.value("rollup"), now);
  return historyMarkup(*point, samples);
}

QByteArray StationMethods::getTable(const Element& method) {
  const Node* node = nodeOf(method);
  if (!node) return {};
  const Table table = select(site_.building, *node, method.value("query").remove("bql:"), site_.now());
  if (!table.error.isEmpty()) return tag("error", table.error);
  QByteArray columns;
  for (const QString& column : table.columns) columns += tag("c", column);
  return "<t><h>" + columns + "</h>" + table.rowsMarkup() + "</t>";
}

QByteArray StationMethods::invoke(const Element& method) {
  const Node* point = pointOf(method);
  const Element none;
  const Element* parameter = method.child("parameter");
  if (!parameter) parameter = &none;
  const QString value = parameter->children.empty() ? parameter->text : parameter->value("value");
  const bool isDone = point && site_.building.invoke(*point, method.value("action"), value, site_.now(),
                                                     parameter->value("duration").toLongLong());
  return isDone ? tag("success", "ok") : tag("error", "Refused");
}

QByteArray StationMethods::getDocumentTree(const Element& method) {
  QByteArray markup = listNodeDocuments(method);
  if (const Node* node = nodeOf(method)) {
    for (const auto& child : node->children)
      if (!child->point) markup += nodeMarkup(*child);
    return markup;
  }
  for (const QString& entry : site_.files.list(pathOf(method.value("nodeId")) + "/")) {
    const bool isFolder = entry.endsWith('/');
    const QString path = isFolder ? entry.chopped(1) : entry;
    const QString name = path.section('/', -1);
    if (isFolder)
      markup += "<node>" + tag("nodeId", "file:!" + path) + tag("name", name) + flag("hasChildNodes", true) +
                "</node>";
    else
      markup += "<file name=\"" + escaped(name) + "\" size=\"" +
                QByteArray::number(site_.files.read(path)->size()) + "\">file:!" + escaped(path) + "</file>";
  }
  return markup;
}

QByteArray StationMethods::listNodeDocuments(const Element& method) {
  QByteArray markup;
  const Node* node = nodeOf(method);
  const auto views = node ? views_.value(node->path) : QMap<QString, QString>();
  for (auto view = views.begin(); view != views.end(); ++view) markup += documentMarkup(view.key(), *view);
  return markup;
}

QByteArray StationMethods::getNodeDocument(const Element& method) {
  const Node* node = nodeOf(method);
  const QString name = method.value(method.child("name") ? "name" : "document");
  QString file = node ? views_.value(node->path).value(name) : QString();
  if (name == "Graphic" && file.isEmpty()) file = node ? node->graphic : pathOf(method.value("nodeId"));
  const auto content = site_.files.read(file);
  if (!content) return {};
  return "<fileContent>" + withoutDeclaration(*content) + "</fileContent>" + documentMarkup(name, file);
}

QByteArray StationMethods::setNodeDocument(const Element& method) {
  const Node* node = nodeOf(method);
  const Element* document = method.child("document");
  if (!node || !document) return {};
  if (method.child("delete")) {
    views_[node->path].remove(document->text);
    return {};
  }
  const QString file = pathOf(document->attribute("ord"));
  views_[node->path][document->text] = file;
  const Element* content = method.child("fileContent");
  if (content && !content->children.empty()) site_.files.write(file, content->children[0].markup());
  return {};
}

QByteArray StationMethods::getSarvikViews(const Element& method) {
  const QString file = pathOf(method.value("ord"));
  QByteArray markup;
  for (auto node = views_.begin(); node != views_.end(); ++node)
    for (auto view = node->begin(); view != node->end(); ++view)
      if (*view == file)
        markup +=
            "<view>" + tag("nodeId", "slot:" + node.key()) + documentMarkup(view.key(), *view) + "</view>";
  return markup;
}

QByteArray StationMethods::getAlarms(const Element& filter) {
  site_.alarms.advanceTo(site_.now());
  QByteArray markup;
  for (const Alarm* alarm : site_.alarms.find(filter, site_.now())) markup += alarm->markup();
  return markup;
}

QByteArray StationMethods::updateAlarms(const Element& method) {
  int count = 0;
  for (const Element& update : method.children)
    count += site_.alarms.update(update.value("alarmId"), update.value("acknowledge") == "true",
                                 update.value("notes"));
  return tag("updated", QString::number(count));
}

QByteArray StationMethods::pollAlarmClasses(const Element&) {
  site_.alarms.advanceTo(site_.now());
  QByteArray markup;
  for (const auto& [name, count] : site_.alarms.classes())
    markup += "<alarmClass>" + tag("name", name) + tag("unackedAlarmCount", QString::number(count)) +
              "</alarmClass>";
  return markup;
}

}  // namespace sarvik::host
