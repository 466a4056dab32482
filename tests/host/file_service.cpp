/*
 * Serves the file scripts, the login and viewer pages, and plain files, all from the files and
 * users in site_. Requests are told apart by path first and, for the two file scripts, by the "op"
 * field after that. A path that matches no script or page is looked up as a file, so this service
 * gives an answer to every request, if only a 404.
 */
#include "host/file_service.h"

#include <QRegularExpression>

namespace sarvik::host {

namespace {

const QByteArray folderIcon = "packs/icons/f/folder-horizontal.png";
const QByteArray fileIcon = "packs/icons/d/document-globe.png";

}  // namespace

std::optional<Response> FileService::answer(const Request& request) {
  // Paths in the file store have no leading slash: "/kvml/overview.kvml" is looked up as
  // "kvml/overview.kvml".
  const QString path = request.path.mid(1);
  if (path == "file.php") return operate(request, !site_.loginOf(request).isNull());
  if (path == "file.jsp") return operate(request, true);  // this service knows no logins
  if (path == "login.php") return login(request);
  if (path == "logout.php") {
    site_.users.closeSession(request.cookie("session"));
    return Response::page("You are logged out.");
  }
  if (path.isEmpty() || path == "index.php") return startPage(request);
  if (path == "view.php" || path == "view.jsp")
    return Response::page("This page would show " + escaped(request.field("kvml")) + ".");
  return file(path);
}

Response FileService::login(const Request& request) {
  const QString login = request.field("username");
  // An empty name asks who is logged in already. Without a login it goes on to the password check
  // like any other attempt.
  if (login.isEmpty() && !site_.loginOf(request).isNull())
    return Response::text("login " + site_.loginOf(request).toUtf8());
  if (!site_.users.isPassword(login, request.field("password"))) return Response::text("failed");
  return withSession(Response::text("login " + login.toUtf8()), site_.users.openSession(login));
}

Response FileService::startPage(const Request& request) const {
  if (site_.loginOf(request).isNull())
    return Response::page(
        "<form method='post' action='login.php'><input name='username'/>"
        "<input name='password' type='password'/><button>Log in</button></form>");
  return Response::page("<object data='core/orvalt.wmod'></object>");
}

Response FileService::file(const QString& path) const {
  const auto content = site_.file(path);
  if (!content) return Response::error(404, "No such file");
  static const QHash<QString, QByteArray> types = {{"png", "image/png"}, {"zip", "application/zip"}};
  // The text after the last dot picks the type: "plan.png" is sent as image/png, while an
  // extension missing from the table, such as "kvml", is sent as XML.
  return {.type = types.value(path.section('.', -1), "text/xml; charset=utf-8"), .body = *content};
}

Response FileService::operate(const Request& request, bool mayChange) {
  Files& files = site_.files;
  const QString operation = request.field("op");
  const QString path = request.field("path");
  // Reading and listing come before the check of mayChange, so they work without a login through
  // either script.
  if (operation == "get") return file(path);
  if (operation == "list") return Response::xml(listing(request, path));
  if (!mayChange) return Response::error(403, "Log in first");
  if (operation == "upload") {
    const QByteArray content = request.upload();
    files.write(path, content);
    return Response::text(QByteArray::number(content.size()));
  }
  if (operation == "mkdir") {
    files.makeFolder(path);
    return Response::text("ok");
  }
  // An operation that matches none of these lines leaves isDone false, and so gets the same 404 as
  // a path with nothing there.
  bool isDone = false;
  if (operation == "copy") isDone = files.copy(path, request.field("dest"));
  if (operation == "move") isDone = files.move(path, request.field("dest"));
  if (operation == "rename") isDone = files.rename(path, request.field("name"));
  if (operation == "delete") isDone = files.remove(path);
  return isDone ? Response::text("ok") : Response::error(404, "Nothing to " + operation.toUtf8());
}

// The two scripts write their lists in different forms.
QByteArray FileService::listing(const Request& request, const QString& folder) const {
  const QString filter = request.field("filters");
  // A bare filter is taken as an extension: "kvml" becomes "*.kvml", "plan*" stays as it is, and
  // an empty one becomes "*". The expression is anchored, so it has to fit the whole name.
  const QRegularExpression wanted(QRegularExpression::wildcardToRegularExpression(filter.isEmpty() ? "*"
                                                                                  : filter.contains('*')
                                                                                      ? filter
                                                                                      : "*." + filter));
  // The .jsp form shows bare names and marks folders with a slash at the end; the other form gives
  // whole paths without that slash and tells folders by their element.
  const bool asList = request.path.endsWith(".jsp");
  QByteArray entries;
  for (const QString& entry : site_.files.list(folder)) {
    const bool isFolder = entry.endsWith('/');
    // The slash has to go before the name is cut out: "kvml/plans/" would otherwise give an empty
    // name instead of "plans".
    const QString path = isFolder ? entry.chopped(1) : entry;
    const QString name = path.section('/', -1);
    // Folders are listed whatever the filter says, so a client can still find its way down to
    // matching files.
    if (!isFolder && !wanted.match(name).hasMatch()) continue;
    const QByteArray icon = isFolder ? folderIcon : fileIcon;
    const QByteArray element = isFolder ? "folder" : "file";
    if (asList)
      entries += "<li><img src=\"" + icon + "\"/>" + tag("a", isFolder ? name + "/" : name) + "</li>";
    else
      entries += "<" + element + " icon=\"/" + icon + "\">" + escaped(path) + "</" + element + ">";
  }
  return asList ? "<html><ul>" + entries + "</ul></html>" : "<files>" + entries + "</files>";
}

}  // namespace sarvik::host
