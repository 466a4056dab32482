/*
 * Answers the data scripts from the state in site_, and returns nothing for other paths so that
 * another protocol can be asked. Methods come in batches inside one XML envelope: the session is
 * checked once for the batch, then each method is answered in the order sent, so a later one sees
 * what an earlier one changed. Sessions and table queries are asked for with form fields instead,
 * but are answered in XML as well.
 */
#include "host/data_service.h"

#include "host/answers.h"

namespace sarvik::host {

std::optional<Response> DataService::answer(const Request& request) {
  if (request.path == "/session.php") return openSession(request);
  if (request.path == "/data.php" || request.path == "/schedule.php") return answerMethods(request);
  if (request.path == "/db.php") return answerDatabase(request);
  return std::nullopt;
}

Response DataService::openSession(const Request& request) {
  QString login = request.field("username");
  if (login.isNull())
    login = site_.loginOf(request);  // the login page's cookie tells who it is
  else if (!site_.users.isPassword(login, request.field("password")))
    login = QString();
  // A null login stands for nobody, whether the password was wrong or no login was found for the
  // request. Both get the same empty login element and no session.
  if (login.isNull()) return Response::xml("<login/>");
  const QString id = site_.users.openSession(login);
  const QByteArray user = "<user>" + tag("login", login) + "</user>";
  return withSession(Response::xml("<login>" + user + tag("session", id) + "</login>"), id);
}

Response DataService::answerMethods(const Request& request) {
  const auto envelope = Element::parse(request.body);
  if (!envelope || envelope->name != "OrvaltRequest") return Response::error(400, "No request");
  // Either the session named in the envelope or the login found for the request is enough. With
  // neither, the whole batch is turned away before a method is counted or run.
  if (site_.users.sessionOf(envelope->attribute("session")).isNull() && site_.loginOf(request).isNull())
    return Response::error(403, "The session has expired");
  QByteArray answers = "<OrvaltResponse>";
  // Room for 160 bytes a method, so 16,000 for a batch of 100, saves repeated reallocation; longer
  // answers still fit, as the array grows.
  answers.reserve(qsizetype(envelope->children.size()) * 160);
  for (const Element& method : envelope->children) {
    const QString name = method.attribute("name");
    // Counts the name as it was sent, known or not. The host lists these counts on its control
    // page and clears them on a reset.
    ++site_.methods[name];
    answers += "<MethodResponse name=\"" + escaped(name) + "\">";
    answers += answerMethod(method);
    answers += "</MethodResponse>";
  }
  answers += "</OrvaltResponse>";
  return Response::xml(answers);
}

// The order of the tests matters. Any name that contains "Schedule" goes to the schedules, and the
// user methods come before the path lookup because they need no node. PutUser and RemoveUser don't
// return at once: they run on to the end and give an empty answer, as does a name that is not
// known here.
QByteArray DataService::answerMethod(const Element& method) {
  const QString name = method.attribute("name");
  if (name.contains("Schedule")) return site_.schedules.answer(method);
  Users& users = site_.users;
  if (name == "GetUser") return users.record(method.value("user"));
  if (name == "ListUsers") {
    QByteArray logins;
    for (const QString& login : users.logins()) logins += tag("user", login);
    return logins;
  }
  if (name == "PutUser" && method.child("user")) users.put(*method.child("user"));
  if (name == "RemoveUser") users.remove(method.value("user"));

  const Node* node = site_.building.find(method.value("path"));
  if (!node) return {};
  if (name == "GetNode") return nodeMarkup(*node);
  if (name == "GetNodeList") {
    QByteArray nodes;
    for (const auto& child : node->children) nodes += nodeMarkup(*child);
    return nodes;
  }
  // Everything below needs a point: valueMarkup and history dereference it without checking again.
  if (!node->point) return {};
  if (name == "GetValue") return valueMarkup(*node);
  if (name == "GetValueHistory") {
    // The time is taken once, so that the range and the samples are measured against the same
    // moment.
    const qint64 now = site_.now();
    const auto samples = history(site_.building, *node, TimeRange::read(method.value("timeRange"), now),
                                 Interval::read(method.value("interval")), method.value("rollup"), now);
    return historyMarkup(*node, samples);
  }
  if (name == "Invoke" &&
      site_.building.invoke(*node, method.value("action"), method.value("parameter"), site_.now()))
    return tag("result", "ok");
  return {};
}

QByteArray DataService::nodeMarkup(const Node& node) const {
  QByteArray markup = "<node>" + tag("name", node.name) + tag("path", node.path) +
                      flag("hasChildren", !node.children.empty()) + flag("hasValue", bool(node.point));
  // A node without a point is finished here as a folder, so the code below may dereference the
  // point.
  if (!node.point) return markup + tag("icon", "/packs/icons/f/folder-horizontal.png") + "</node>";
  const PointType& type = *node.point;
  switch (type.kind) {
    case PointType::Kind::Number:
      markup += tag("unit", type.unit) + tag("precision", QString::number(type.precision));
      break;
    case PointType::Kind::Flag:
      markup += tag("unit", "boolean") + tag("enum", type.statesText);
      break;
    case PointType::Kind::Choice:
      markup += tag("unit", "enum") + tag("enum", type.statesText);
      break;
    case PointType::Kind::Text:
      markup += tag("unit", "string");
      break;
  }
  return markup + flag("hasHistory", type.hasHistory) +
         tag("icon", "/packs/icons/c/control-stop-square.png") + actionsMarkup(node) + "</node>";
}

QByteArray DataService::valueMarkup(const Node& point) const {
  const Reading reading = site_.building.read(point, site_.now());
  const PointType& type = *point.point;
  QByteArray markup =
      tag("value", reading.value) + tag("status", reading.status) + tag("formatted", reading.formatted);
  if (type.kind == PointType::Kind::Number) markup += tag("unit", type.unit);
  if (type.cacheSeconds > 0) markup += tag("cacheTime", QString::number(type.cacheSeconds));
  return markup;
}

Response DataService::answerDatabase(const Request& request) const {
  if (site_.loginOf(request).isNull()) return Response::error(403, "Log in first");
  if (request.field("op") == "list") return Response::xml("<dbs>" + tag("db", "building") + "</dbs>");
  // An unknown database becomes a table that holds nothing but an error. It then leaves by the
  // same way as a failed query: as ordinary XML with an err element, not as an HTTP error.
  const Table table = request.field("db") == "building"
                          ? select(site_.building, site_.building.root(), request.field("query"), site_.now())
                          : Table{.error = "No such database"};
  if (!table.error.isEmpty()) return Response::xml("<table>" + tag("err", table.error) + "</table>");
  QByteArray columns;
  for (const QString& column : table.columns) columns += tag("col", column);
  return Response::xml("<table>" + columns + table.rowsMarkup() + "</table>");
}

}  // namespace sarvik::host
