#include "host/station.h"

#include <QCryptographicHash>

#include "host/answers.h"
#include "host/archive.h"

namespace sarvik::host {

namespace {

// Addresses of a station escape characters up to 255 as one byte and those above as UTF-8. A "+" is a "+".
QString unescaped(const QByteArray& text) {
  const QByteArray bytes = QByteArray::fromPercentEncoding(text);
  const QString utf8 = QString::fromUtf8(bytes);
  return utf8.contains(QChar::ReplacementCharacter) ? QString::fromLatin1(bytes) : utf8;
}

QString queryField(const Request& request, const QByteArray& name) {
  for (const QByteArray& pair : request.query.split('&'))
    if (pair.startsWith(name + '=')) return unescaped(pair.mid(name.size() + 1));
  return {};
}

QString csvLine(const QStringList& cells) {
  QStringList quoted;
  for (const QString& cell : cells) quoted += cell.contains(',') ? "\"" + cell + "\"" : cell;
  return quoted.join(',') + "\n";
}

}  // namespace

std::optional<Response> Station::answer(const Request& request) {
  if (request.path == "/login" || request.path == "/kvlogin") return login(request);
  if (request.path == "/crossdomain.xml")
    return Response::xml("<cross-domain-policy><allow-access-from domain=\"*\"/></cross-domain-policy>");
  if (request.path == "/logout") {
    site_.users.closeSession(request.cookie("session"));
    return Response::page("You are logged out.");
  }
  static const QStringList guarded = {"/sarvik", "/kvAPI", "/pfs", "/ord"};
  if (!guarded.contains(request.path)) return std::nullopt;
  const QString login = site_.loginOf(request);
  if (login.isNull()) return Response::error(403, "Log in first");
  if (request.path == "/sarvik") return answerMethods(request, login);
  if (request.path == "/kvAPI") return answerCalls(request);
  if (request.path == "/pfs") return operate(request);
  return resource(unescaped(request.query));
}

// The token is the user's name with the password, or with its digest, in Base64.
Response Station::login(const Request& request) {
  if (!request.has("token"))
    return Response::page("<form method='post'><input type='hidden' id='scheme' value='cookie'/></form>");
  const QByteArray token = QByteArray::fromBase64(request.field("token").toLatin1());
  const QString name = QString::fromLatin1(token.left(token.indexOf(':')));
  const QByteArray given = token.mid(token.indexOf(':') + 1);
  const Element* user = site_.users.find(name);
  const QByteArray password = user ? user->value("password").toUtf8() : "";
  const bool isGood =
      !password.isEmpty() &&
      (given == password || given == QCryptographicHash::hash(password, QCryptographicHash::Md5).toHex());
  if (isGood) return withSession(Response::text("true"), site_.users.openSession(name));
  Response refusal = Response::text("false");
  refusal.headers.emplace_back("Set-Cookie", "niagara_login_state=failed; Path=/");
  return refusal;
}

Response Station::answerMethods(const Request& request, const QString& login) {
  const bool isCompressed = !request.body.startsWith('<');
  const auto envelope = Element::parse(isCompressed ? unpacked(request.body) : request.body);
  if (!envelope) return Response::error(400, "No request");
  const bool mayWait = envelope->attribute("async") == "true";
  const QString session = request.cookie("session");
  QByteArray answers = mayWait ? late_.take(session) : QByteArray();
  for (const Element& method : envelope->children) {
    const QString name = method.attribute("name");
    ++site_.methods[name];
    const QByteArray answer = "<MethodResponse name=\"" + escaped(name) + "\" uid=\"" +
                              escaped(method.attribute("uid")) + "\">" + methods_.answer(method, login) +
                              "</MethodResponse>";
    // Histories and tables take a station longer than the request may last.
    const bool isSlow = name == "getTrend" || name == "getTable";
    (mayWait && isSlow ? late_[session] : answers) += answer;
  }
  const QByteArray reply = "<SarvikResponse>" + answers + "</SarvikResponse>";
  return {.type = "application/octet-stream", .body = isCompressed ? packed(reply) : reply};
}

// Only table queries are known on this channel. They come back as lines of comma-separated texts.
Response Station::answerCalls(const Request& request) const {
  const auto calls = Element::parse(request.field("xml").toUtf8());
  if (!calls) return Response::error(400, "No request");
  QByteArray answers;
  for (const Element& call : calls->children) {
    ++site_.methods[call.name];
    if (!call.name.endsWith("BQLResultset")) continue;
    const QString query = call.value("p");
    const Node* below = site_.building.find(query.section("|bql:", 0, 0));
    const Table table = select(site_.building, below ? *below : site_.building.root(),
                               query.section("bql:", -1), site_.now());
    QString lines = csvLine(table.columns);
    for (const QStringList& row : table.rows) lines += csvLine(row);
    answers += "<answer uid=\"" + escaped(call.attribute("uid")) + "\">" +
               escaped(lines.replace("]]>", "##>")) + "</answer>";
  }
  return {.type = "application/octet-stream", .body = packed("<kv>" + answers + "</kv>")};
}

Response Station::operate(const Request& request) {
  Files& files = site_.files;
  const QString path = StationMethods::pathOf(queryField(request, "ord"));
  const QString operation = queryField(request, "op");
  if (request.method == "POST") return upload(request, path);
  if (operation.isEmpty()) return resource(queryField(request, "ord"));
  const QString target = StationMethods::pathOf(queryField(request, "dest"));
  bool isDone = operation == "mkdir";
  if (operation == "mkdir") files.makeFolder(path);
  if (operation == "copy") isDone = files.copy(path, target);
  if (operation == "move") isDone = files.move(path, target);
  if (operation == "rename") isDone = files.rename(path, queryField(request, "name"));
  if (operation == "delete") isDone = files.remove(path);
  return isDone ? Response::text("ok") : Response::error(404, "Nothing to " + operation.toUtf8());
}

Response Station::upload(const Request& request, QString path) {
  if (queryField(request, "unzip") == "true") {
    const auto entries = filesOfArchive(request.body);
    if (entries.empty()) return Response::error(400, "No archive");
    for (const auto& [name, content] : entries) site_.files.write(path + "/" + name, content);
    return Response::text("ok");
  }
  if (queryField(request, "exists") == "makeUnique") path = site_.files.freePath(path);
  site_.files.write(path, request.body);
  return Response::text("file:!" + path.toUtf8());
}

Response Station::resource(const QString& ord) const {
  if (ord.contains("|sarvikView:")) return Response::page("This page would show " + escaped(ord) + ".");
  const auto content = site_.file(StationMethods::pathOf(ord));
  return content ? Response{.type = "application/octet-stream", .body = *content}
                 : Response::error(404, "No such file");
}

}  // namespace sarvik::host
