/*
 * Serves the building's nodes, present values and histories as Zinc text to clients that have
 * logged in. Login takes two requests: challenge hands out a nonce, and login checks a digest made
 * with it and opens a session. Later requests become a tag search, a single record or a history of
 * today, which records and todaysHistory write out. An expression that fails gives an error grid
 * in its place, so the other expressions of the request still get their answers.
 */
#include "host/analytics.h"

#include <QMessageAuthenticationCode>
#include <QRegularExpression>
#include <QUuid>

#include "host/history.h"

namespace sarvik::host {

namespace {

const QString projectSalt = "c2FsdCBvZiB0aGUgaGFyYm91cg==";
const QString zincVersion = "ver:\"2.0\"";

QString zincText(QString text) {
  // Backslashes go first, or those that the later steps add would be doubled: a"b must become
  // a\"b.
  return '"' + text.replace('\\', "\\\\").replace('"', "\\\"").replace('$', "\\$").replace('\n', "\\n") + '"';
}

QString zincRef(const Node& node) {
  // "/AHU1/SupplyTemp" becomes @AHU1.SupplyTemp. The root's path is empty, so it needs a name of
  // its own. evaluate() turns the characters back, so the two must change together.
  return '@' + (node.parent ? node.path.mid(1).replace('/', '.').replace('$', '~') : "site") + ' ' +
         zincText(node.name);
}

QString zincValue(const Node& point, const QString& value) {
  return point.point->kind == PointType::Kind::Number ? value + point.point->unit : zincText(value);
}

QString errorGrid(const QString& reason) {
  return zincVersion + " err dis:" + zincText(reason) + "\nempty\n";
}

}  // namespace

std::optional<Response> Analytics::answer(const Request& request) {
  // These two come before the session check because a client has no session yet. A path that is
  // not known here gives nullopt instead of an error.
  if (request.path == "/auth/harbour/salt") return challenge(request);
  if (request.path == "/auth/harbour/login") return login(request);
  const bool isEvaluation = request.path == "/evalAll" || request.path == "/api/harbour/evalAll";
  if (!isEvaluation && !request.path.startsWith("/haystack/")) return std::nullopt;
  if (site_.loginOf(request).isNull()) return Response::error(403, "Log in first");
  if (isEvaluation) return evaluateAll(request);
  const bool isRead = request.path == "/haystack/read";
  return Response::text((isRead ? tagged(request.field("filter")) : errorGrid("No such operation")).toUtf8());
}

Response Analytics::challenge(const Request& request) {
  // The whole query is the user's name, percent-encoded.
  if (!site_.users.find(QByteArray::fromPercentEncoding(request.query)))
    return Response::error(404, "No such user");
  const QString nonce = QUuid::createUuid().toString(QUuid::Id128);
  nonces_.insert(nonce);
  return Response::text((projectSalt + '\n' + nonce).toUtf8());
}

Response Analytics::login(const Request& request) {
  const QString name = request.field("username"), nonce = request.field("nonce");
  const Element* user = site_.users.find(name);
  // For a known user the nonce is spent here, even when the digest turns out wrong, so another try
  // needs a new challenge.
  if (!user || !nonces_.remove(nonce)) return Response::error(403, "Refused");
  // The password is the key and "name:salt" the message. The client must hash the Base64 text of
  // this result, a colon and the nonce, and send that in Base64 too.
  const QByteArray secret = QMessageAuthenticationCode::hash(
      (name + ':' + projectSalt).toUtf8(), user->value("password").toUtf8(), QCryptographicHash::Sha1);
  const QByteArray digest =
      QCryptographicHash::hash(secret.toBase64() + ':' + nonce.toUtf8(), QCryptographicHash::Sha1);
  if (request.field("digest") != digest.toBase64()) return Response::error(403, "Refused");
  return withSession(Response::text("ok"), site_.users.openSession(name));
}

// A grid with an expression a line comes in; their grids go out with an empty line between them.
Response Analytics::evaluateAll(const Request& request) {
  QStringList grids;
  // The first two lines that are not empty are the grid's version and column header.
  for (const QString& line : QString(request.body).split('\n', Qt::SkipEmptyParts).mid(2)) {
    ++site_.methods["eval"];
    // Takes off the quotes around the expression.
    grids += evaluate(line.mid(1, line.size() - 2));
  }
  // Each grid ends with a newline already, so one more makes the empty line.
  return Response::text(grids.join('\n').toUtf8());
}

// This is no interpreter: it knows "readAll(TAG)", "id==ID" and "hisRead(ID,today)".
QString Analytics::evaluate(const QString& expression) const {
  static const QRegularExpression form(R"(^(?:readAll\((\w+)\)|id==(.+)|hisRead\((.+),today\))$)");
  const auto match = form.match(expression);
  if (!match.hasMatch()) return errorGrid("Cannot evaluate " + expression);
  if (match.hasCaptured(1)) return tagged(match.captured(1));
  // At most one of the two captures holds text, so joining them gives the ID of either form.
  // AHU1.SupplyTemp becomes "/AHU1/SupplyTemp".
  const Node* node = site_.building.find(
      QString('/' + match.captured(2) + match.captured(3)).replace('.', '/').replace('~', '$'));
  // A folder has a record but no history, hence the further test for a point below.
  if (node && match.hasCaptured(2)) return records({node});
  return node && node->point ? todaysHistory(*node) : errorGrid("No such record");
}

QString Analytics::tagged(const QString& tag) const {
  // The list is its own queue: nodes found are appended and visited later, level by level. The
  // index stays good when the vector grows, where an iterator would not.
  std::vector<const Node*> nodes{&site_.building.root()};
  for (size_t next = 0; next < nodes.size(); ++next)
    for (const auto& child : nodes[next]->children) nodes.push_back(child.get());
  std::erase_if(nodes, [&](const Node* node) {
    // "point" goes by whether the node has a type, other tags by whole words in its tags. The root
    // drops out either way.
    return tag == "point" ? !node->point : !node->parent || !node->tags.split(' ').contains(tag);
  });
  return records(nodes);
}

QString Analytics::records(const std::vector<const Node*>& nodes) const {
  QString grid = zincVersion + "\nid,parentRef dis:\"Part of\",point,curVal dis:\"Present value\"\n";
  for (const Node* node : nodes) {
    // A row has four cells. The root leaves parentRef empty, and a folder leaves point and curVal
    // empty.
    grid += zincRef(*node) + ',' + (node->parent ? zincRef(*node->parent) : "");
    grid +=
        node->point ? ",M," + zincValue(*node, site_.building.read(*node, site_.now()).value) + '\n' : ",,\n";
  }
  return grid;
}

QString Analytics::todaysHistory(const Node& point) const {
  const qint64 now = site_.now();
  QString grid = zincVersion + "\nts,v0 id:" + zincRef(point) + '\n';
  TimeWriter writer;
  for (const Sample& sample : history(site_.building, point, TimeRange::read("today", now), {}, "avg", now)) {
    // The writer appends, so each sample needs an empty array.
    QByteArray time;
    writer.write(sample.time, time);
    grid += time + " Rel," + zincValue(point, point.point->valueText(sample.value)) + '\n';
  }
  return grid;
}

}  // namespace sarvik::host
