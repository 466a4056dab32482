/*
 * Wraps calls to a station as XML elements and posts them to one address through calls_, which
 * several calls may share in one request. A uid ties an answer to its call; the answer's text is
 * then passed on as it is, read as a table, or parsed into an object of the cache.
 */
#include "connectors/station/kv_api.h"

#include "connectors/respond.h"
#include "connectors/station/station_sessions.h"
#include "core/list.h"
#include "live/contracts/while_alive.h"
#include "platform/system.h"

namespace sarvik {

namespace {

// The pieces between the separators, but for those within double quotes.
QStringList splitUnquoted(const QString& text, QChar separator, const QString& joint) {
  QStringList parts;
  bool isOpen = false;
  for (const QString& piece : text.split(separator)) {
    if (isOpen)
      parts.back() += joint + piece;
    else
      parts += piece;
    // An odd count of quotes opens or closes a quoted part, after the piece was placed.
    // `a,"b,c",d` splits into four pieces, of which `"b` opens and `c"` is joined to it and
    // closes, leaving three.
    if (piece.count(u'"') % 2) isOpen = !isOpen;
  }
  return parts;
}

// Quotes stay, as stations expect them back. A line break within them is lost.
Ref<Record> readResultset(const QString& text) {
  auto rows = make<List>();
  for (const QString& line : splitUnquoted(text, u'\n', "")) {
    if (line.trimmed().isEmpty()) continue;
    auto fields = make<List>();
    // Trimming also removes the "\r" of a line that ended in "\r\n".
    for (const QString& field : splitUnquoted(line, u',', ",")) fields->add(field.trimmed());
    rows->add(fields);
  }
  // Null means that not even a header came; a header alone gives a record with empty rows.
  if (rows->size() == 0) return nullptr;
  const Value header = rows->items().front();
  rows->items().erase(rows->items().begin());
  return Record::of({{"header"_n, header}, {"rows"_n, rows}});
}

}  // namespace

KvApi::KvApi(const QString& hostUrl)
    : calls_(*this,
             [address = hostUrl + QStringLiteral("/kvAPI")](const QByteArray& calls) {
               return HttpRequest{
                   .address = address,
                   .method = HttpRequest::Method::Post,
                   .form = {{"xml", QStringLiteral("<kv>%1</kv>").arg(QString::fromUtf8(calls))},
                            {"decompress", "true"}},
                   .useCache = false};
             }),
      objectManager_(make<ObjectManager>(this)) {
  calls_.renewSession = [this, hostUrl](SessionRenewal::Renewed then) {
    // The renewal may finish after this object is gone, so its continuation is tied to the
    // object's life.
    StationSessions::renew(hostUrl, whileAlive(this, std::move(then)));
  };
}

void KvApi::call(TextReply reply, const QString& method, const QStringList& arguments) {
  const QString uid = uniqueId();
  const auto element = make<Xml>(method);
  element->setAttribute("uid", uid);
  // CDATA lets queries and markup pass without escaping their angle brackets.
  for (const QString& argument : arguments) element->add("p")->add(Xml::cdata(argument));
  auto take = [reply = std::move(reply)](const XmlView& answer) {
    // "]]>" would end a CDATA section, so answers carry "##>" in its place, which is turned back
    // here. A missing answer becomes a null text.
    respond(reply, answer ? answer.text().replace(QStringLiteral("##>"), QStringLiteral("]]>")) : QString());
  };
  // Methods whose names start with "get" are handed on as no change, others under their own name.
  // A new method that only reads should therefore be named that way.
  const QString change = method.startsWith(QLatin1String("get")) ? QString() : method;
  calls_.add(uid, element->toMarkup().toUtf8(), std::move(take), change);
}

static KvApi::TextReply readTo(KvApi::ResultReply reply) {
  // A null or blank text has no lines to read, so a call without an answer replies with null.
  return [reply = std::move(reply)](const QString& text) { respond(reply, readResultset(text)); };
}

void KvApi::getBQLResultset(const QString& query, ResultReply reply) {
  call(readTo(std::move(reply)), QStringLiteral("getBQLResultset"), {query});
}

void KvApi::getParentsAndPointsFromBQLResultset(const QString& query, const QStringList& points,
                                                ResultReply reply) {
  // The points travel as one argument, joined by semicolons.
  call(readTo(std::move(reply)), QStringLiteral("getParentsAndPointsFromBQLResultset"),
       {query, points.join(u';')});
}

void KvApi::getObject(const QString& ord, std::function<void(const Ref<RazorudObject>&)> reply) {
  auto take = [this, reply = std::move(reply)](const QString& text) {
    const Ref<Xml> element = Xml::tryParse(text);
    // Text that is no XML gives null instead of an error; the rest goes through the object cache.
    respond(reply, element ? objectManager_->updateObjectCache(*element) : nullptr);
  };
  call(std::move(take), QStringLiteral("getObject"), {ord});
}

void KvApi::addBogToNode(const QString& ord, const QString& name, const QString& markup, TextReply reply) {
  call(std::move(reply), QStringLiteral("addBogToNode"), {ord, name, markup});
}

}  // namespace sarvik
