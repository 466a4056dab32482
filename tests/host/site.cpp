#include "host/site.h"

namespace sarvik::host {

Site::Site(const QString& folder)
    : building(folder + "/building.xml"),
      users(folder + "/users.xml"),
      files(folder + "/files"),
      alarms(folder + "/alarms.xml", building, now()),
      schedules(folder + "/schedules.xml") {
  // Everyone begins with the same dashboards.
  const auto navigation = files.read("kvml/demo.nav").value_or("");
  for (const QString& login : users.logins()) files.write("usr/" + login + "/default.nav", navigation);
}

qint64 Site::now() const {
  return fixedTime ? *fixedTime : QDateTime::currentMSecsSinceEpoch();
}

std::optional<QByteArray> Site::file(const QString& path) const {
  const auto content = files.read(path);
  const bool isIcon = path.startsWith("packs/icons/") || path.startsWith("modules/icons/");
  return content || !isIcon ? content : files.read("packs/icons/d/document-globe.png");
}

QString Site::loginOf(const Request& request) const {
  return users.sessionOf(request.cookie("session"));
}

Response withSession(Response response, const QString& id) {
  response.headers.emplace_back("Set-Cookie", "session=" + id.toUtf8() + "; Path=/; HttpOnly");
  return response;
}

}  // namespace sarvik::host
