#include "host/host.h"

namespace sarvik::host {

namespace {

constexpr size_t longestLog = 100;
const QString modulePath = "/modules/orvalt/web";  // the scripts lie here and in the root

const QMap<QString, Trouble::Kind> troubles = {
    {"none", Trouble::Kind::None},      {"slow", Trouble::Kind::Slow},
    {"silent", Trouble::Kind::Silent},  {"cut", Trouble::Kind::Cut},
    {"status", Trouble::Kind::Status},  {"content", Trouble::Kind::Content},
    {"expired", Trouble::Kind::Expired}};

}  // namespace

Host::Host(const QString& folder)
    : server([this](const Request& request) { return answerPlain(request); }, this),
      secureServer([this](const Request& request) { return answer(request); }, this),
      site(folder),
      loginPages_(site),
      fileService_(site),
      dataService_(site),
      station_(site) {}

void Host::setTrouble(const Trouble& trouble) {
  trouble_ = trouble;
  site.users.setExpired(trouble.kind == Trouble::Kind::Expired);
}

void Host::resetCounts() {
  requests.clear();
  site.methods.clear();
  log.clear();
}

Response Host::answerPlain(const Request& request) {
  if (!insistsOnTls) return answer(request);
  ++requests["plain"];
  return Response::redirect("https://127.0.0.1:" + QByteArray::number(secureServer.port()) +
                            request.path.toUtf8());
}

Response Host::answer(const Request& request) {
  if (request.path == "/control") return control(request);
  ++requests[request.path];
  log.push_back(request);
  if (log.size() > longestLog) log.pop_front();

  const Trouble trouble = trouble_;
  if (trouble.kind == Trouble::Kind::None || !request.path.endsWith(trouble.address)) return served(request);
  if (trouble.times > 0 && --trouble_.times == 0) setTrouble({});
  if (trouble.kind == Trouble::Kind::Status) return Response::error(trouble.status, "Out of order");
  if (trouble.kind == Trouble::Kind::Content) return Response::text(trouble.content);
  Response response = served(request);
  if (trouble.kind == Trouble::Kind::Slow) response.delay = trouble.milliseconds;
  response.silent = trouble.kind == Trouble::Kind::Silent;
  response.cut = trouble.kind == Trouble::Kind::Cut;
  return response;
}

Response Host::served(Request request) {
  if (request.path.startsWith(modulePath + "/")) request.path.remove(0, modulePath.size());
  for (Protocol* protocol :
       std::initializer_list<Protocol*>{&loginPages_, &scramLogin, &station_, &dataService_, &fileService_})
    if (auto response = protocol->answer(request)) return *response;
  return Response::error(404, "No such address");
}

// The switches for a person with a browser or curl; README.md lists them.
Response Host::control(const Request& request) {
  if (const QString name = request.field("trouble"); troubles.contains(name)) {
    Trouble trouble{.kind = troubles[name], .address = request.field("address")};
    trouble.times = request.field("times").toInt();
    if (request.has("ms")) trouble.milliseconds = request.field("ms").toInt();
    if (request.has("status")) trouble.status = request.field("status").toInt();
    if (request.has("content")) trouble.content = request.field("content").toUtf8();
    setTrouble(trouble);
  }
  if (request.has("reset")) resetCounts();
  QString text = "trouble\t" + troubles.key(trouble_.kind) + "\t" + trouble_.address + "\n";
  for (auto count = requests.begin(); count != requests.end(); ++count)
    text += QString("request\t%1\t%2\n").arg(count.key()).arg(*count);
  for (auto count = site.methods.begin(); count != site.methods.end(); ++count)
    text += QString("method\t%1\t%2\n").arg(count.key()).arg(*count);
  return Response::text(text.toUtf8());
}

}  // namespace sarvik::host
