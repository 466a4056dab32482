/*
 * Takes requests from a plain and a TLS server, counts and logs them, and answers them through a
 * row of protocols that share one site. Troubles can be set, in code or through the control
 * address, to make chosen requests fail in a chosen way. Each request takes at most one trouble,
 * which either replaces the answer or spoils the one the protocols gave.
 */
#include "host/host.h"

#include <QRegularExpression>

#include "host/archive.h"

namespace sarvik::host {

namespace {

constexpr size_t longestLog = 100;
const QString modulePath = "/modules/orvalt/web";  // the scripts lie here and in the root

const QMap<QString, Trouble::Kind> troubles = {
    {"none", Trouble::Kind::None},       {"slow", Trouble::Kind::Slow},
    {"silent", Trouble::Kind::Silent},   {"cut", Trouble::Kind::Cut},
    {"status", Trouble::Kind::Status},   {"content", Trouble::Kind::Content},
    {"expired", Trouble::Kind::Expired}, {"altered", Trouble::Kind::Altered},
    {"closed", Trouble::Kind::Closed},   {"moved", Trouble::Kind::Moved},
    {"bloated", Trouble::Kind::Bloated}};
const QMap<QString, Trouble::Refusal> refusals = {{"page", Trouble::Refusal::LoginPage},
                                                  {"redirect", Trouble::Refusal::Redirect},
                                                  {"nothing", Trouble::Refusal::Nothing},
                                                  {"error", Trouble::Refusal::ErrorRoot}};

// These byte pairs begin a zlib stream, so a packed body is searched and altered by its content,
// while any other is used as it stands.
QByteArray plainBody(const QByteArray& body) {
  return body.startsWith("\x78\x9C") || body.startsWith("\x78\x01") ? unpacked(body) : body;
}

bool concerns(const Trouble& trouble, const Request& request) {
  // Only the end of the path is compared, so "/data.php" fits the script both in the root and
  // under modulePath, and an empty address fits every request.
  return request.path.endsWith(trouble.address) &&
         (trouble.containing.isEmpty() || plainBody(request.body).contains(trouble.containing));
}

// What a station has packed is altered inside.
QByteArray altered(const QByteArray& body, const Trouble& trouble) {
  const QByteArray inside = plainBody(body);
  const QByteArray result = QString::fromUtf8(inside)
                                .replace(QRegularExpression(trouble.pattern),
                                         QString::fromUtf8(trouble.content.data(), trouble.content.size()))
                                .toUtf8();
  // If unpacking changed nothing, the body was plain and stays plain; otherwise it is packed
  // again, so the receiver can still read it.
  return inside == body ? result : packed(result);
}

Response bloated() {
  // 200 << 20 is 209,715,200 spaces. They are packed once, at the first call, and the small result
  // is reused for later answers.
  static const QByteArray body = packed(QByteArray(200 << 20, ' '));
  return {.body = body, .headers = {{"Content-Encoding", "deflate"}}};
}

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
  troubles_.clear();
  // Expiry is also a state of the users, so emptying the list alone would leave it switched on.
  site.users.setExpired(false);
  addTrouble(trouble);
}

void Host::addTrouble(const Trouble& trouble) {
  // The newest trouble goes to the front, where takeTrouble finds it before older ones for the
  // same address. One of kind None is not stored, so setting it merely clears the others.
  if (trouble.kind != Trouble::Kind::None) troubles_.insert(troubles_.begin(), trouble);
  if (trouble.kind == Trouble::Kind::Expired) site.users.setExpired(true);
}

Trouble Host::takeTrouble(const Request& request) {
  const auto found =
      std::ranges::find_if(troubles_, [&](const Trouble& one) { return concerns(one, request); });
  if (found == troubles_.end()) return {};
  const Trouble trouble = *found;
  // With times at 2, two matching requests are hit and the entry then goes; 0 sets no limit. The
  // copy above is needed because erasing ends the life of the entry.
  if (found->times > 0 && --found->times == 0) {
    troubles_.erase(found);
    if (trouble.kind == Trouble::Kind::Expired) site.users.setExpired(false);
  }
  return trouble;
}

void Host::resetCounts() {
  requests.clear();
  site.methods.clear();
  log.clear();
}

Response Host::answerPlain(const Request& request) {
  // While TLS is insisted on, plain requests are counted under names of their own, stay out of the
  // log, and are sent to the same path on the secure port.
  if (!insistsOnTls) return answer(request);
  ++requests[request.path == "/kvAuth.xml" ? "plain probe" : "plain"];
  return Response::redirect("https://127.0.0.1:" + QByteArray::number(secureServer.port()) +
                            request.path.toUtf8());
}

Response Host::answer(const Request& request) {
  // The control address comes first, so no trouble can block it and its use doesn't show in the
  // counts or the log.
  if (request.path == "/control") return control(request);
  ++requests[request.path];
  log.push_back(request);
  if (log.size() > longestLog) log.pop_front();

  const Trouble trouble = takeTrouble(request);
  // The kinds from Closed to Content answer without asking a protocol, so the request has no
  // effect on the site. For the kinds further down it is carried out in full, and only the
  // response is slowed, altered, silenced or cut.
  if (trouble.kind == Trouble::Kind::Expired) return refused(request, trouble);
  if (trouble.kind == Trouble::Kind::Closed) return {.closed = true};
  if (trouble.kind == Trouble::Kind::Bloated) return bloated();
  if (trouble.kind == Trouble::Kind::Moved)
    return {.status = trouble.status, .headers = {{"Location", trouble.content}}};
  if (trouble.kind == Trouble::Kind::Status) return Response::error(trouble.status, "Out of order");
  if (trouble.kind == Trouble::Kind::Content) return Response::text(trouble.content);
  Response response = served(request);
  if (trouble.kind == Trouble::Kind::Slow) response.delay = trouble.milliseconds;
  if (trouble.kind == Trouble::Kind::Altered) response.body = altered(response.body, trouble);
  response.silent = trouble.kind == Trouble::Kind::Silent;
  response.cut = trouble.kind == Trouble::Kind::Cut;
  return response;
}

Response Host::refused(const Request& request, const Trouble& trouble) {
  // A trouble bound to an address refuses requests without a login there, even where the script
  // itself would have answered. Without an address, the protocols decide, and only their 403 is
  // turned into the chosen form of refusal; other answers pass unchanged.
  const bool isShutOut = !trouble.address.isEmpty() && site.loginOf(request).isNull();
  const Response response = isShutOut ? Response::error(403, "Log in first") : served(request);
  if (response.status != 403) return response;
  switch (trouble.refusal) {
    case Trouble::Refusal::LoginPage:
      return loginForm();
    case Trouble::Refusal::Redirect:
      return Response::redirect("/login");
    case Trouble::Refusal::Nothing:
      return {};
    case Trouble::Refusal::ErrorRoot:
      return Response::xml("<error><message>No session</message></error>");
    default:
      return response;
  }
}

Response Host::served(Request request) {
  // The request is taken by value because its path is shortened here:
  // "/modules/orvalt/web/data.php" becomes "/data.php", the form the protocols compare with.
  if (request.path.startsWith(modulePath + "/")) request.path.remove(0, modulePath.size());
  // The order decides who answers when several could. The file service has to be last, since it
  // answers every path and nothing after it would be asked.
  for (Protocol* protocol : std::initializer_list<Protocol*>{&loginPages_, &scramLogin, &station_,
                                                             &analytics_, &dataService_, &fileService_})
    if (auto response = protocol->answer(request)) return *response;
  return Response::error(404, "No such address");
}

// The switches for a person with a browser or curl; README.md lists them.
Response Host::control(const Request& request) {
  // An absent or unknown name leaves the troubles as they are, while "none" without "also" clears
  // them. Either way the current state is listed below.
  if (const QString name = request.field("trouble"); troubles.contains(name)) {
    Trouble trouble{.kind = troubles[name], .address = request.field("address")};
    // A missing number reads as 0, which means no limit. The fields below are set only when given,
    // so that the defaults of Trouble remain otherwise.
    trouble.times = request.field("times").toInt();
    if (request.has("ms")) trouble.milliseconds = request.field("ms").toInt();
    if (request.has("status")) trouble.status = request.field("status").toInt();
    if (request.has("content")) trouble.content = request.field("content").toUtf8();
    trouble.containing = request.field("containing").toUtf8();
    trouble.pattern = request.field("pattern");
    trouble.refusal = refusals.value(request.field("refusal"), Trouble::Refusal::Status);
    if (!request.has("also")) setTrouble({});
    addTrouble(trouble);
  }
  // Resetting comes before the listing, so the answer shows the counts already emptied.
  if (request.has("reset")) resetCounts();
  QString text;
  for (const Trouble& trouble : troubles_)
    text += "trouble\t" + troubles.key(trouble.kind) + "\t" + trouble.address + "\n";
  for (auto count = requests.begin(); count != requests.end(); ++count)
    text += QString("request\t%1\t%2\n").arg(count.key()).arg(*count);
  for (auto count = site.methods.begin(); count != site.methods.end(); ++count)
    text += QString("method\t%1\t%2\n").arg(count.key()).arg(*count);
  return Response::text(text.toUtf8());
}

}  // namespace sarvik::host
