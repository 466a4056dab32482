/*
 * Finds the parts of addresses by searching for slashes and colons, and turns objects into lists
 * of name=value pairs and back. The functions for host and port get their positions from a Server
 * made for each call, and replaceTokens fills its places through them. stringToObject splits
 * dotted names and builds the nested objects that objectToString had flattened.
 */
#include "runtime/texts/url_util.h"

#include <QUrl>

#include "core/list.h"
#include "core/numbers.h"
#include "platform/addresses.h"
#include "runtime/texts/string_util.h"

namespace sarvik::URLUtil {

namespace {

constexpr int shortestRoot = 8;  // "https://": a "/" before that belongs to the protocol

// Where host and port stand in an address.
struct Server {
  qsizetype begin;
  qsizetype end;
  qsizetype hostEnd;  // the colon of the port, or `end`

  explicit Server(const QString& url) {
    // An address without "//" is taken to begin with its host, as in "host:80/x".
    const qsizetype slashes = url.indexOf(QStringLiteral("//"));
    begin = slashes < 0 ? 0 : slashes + 2;
    end = url.indexOf(u'/', begin);
    if (end < 0) end = url.size();
    const QStringView server = QStringView(url).sliced(begin, end - begin);
    // The search begins at the "]" so that colons inside an IPv6 address are not taken for the
    // port: in "[fe80::1]:80" only the last one counts.
    const qsizetype colon = server.indexOf(u':', std::max<qsizetype>(server.indexOf(u']'), 0));
    hostEnd = colon > 0 ? begin + colon : end;
  }
};

QString decoded(const QString& text) {
  return QUrl::fromPercentEncoding(text.toUtf8());
}

void appendMembers(QStringList& pairs, const QString& prefix, const Object& object, bool encode) {
  for (Name key : object.keys()) {
    const QString name = encode ? escapeComponent(prefix + key.text()) : prefix + key.text();
    // An object inside gets no pair of its own, only pairs for its members, so an empty one leaves
    // no trace.
    const Value value = object.get(key);
    if (value.object())
      appendMembers(pairs, name + u'.', *value.object(), encode);
    else
      pairs += name + u'=' + (encode ? escapeComponent(value.toText()) : value.toText());
  }
}

// A number only when it is written as numbers are.
Value typedValue(const QString& text) {
  if (text == u"true" || text == u"false") return text == u"true";
  const double number = textToNumber(text);
  // Only text that survives the way to a number and back counts as one: "007" and "1.50" stay
  // text, so no digits are lost.
  if (numberToText(number) != text) return text;
  // Whole numbers that fit 32 bits become integers; 3000000000 does not survive toInt32 and stays
  // a double.
  return numberToText(toInt32(number)) == text ? Value(toInt32(number)) : Value(number);
}

bool isInteger(const QString& text) {
  bool whole = false;
  text.toInt(&whole);
  return whole;
}

}  // namespace

QString getServerNameWithPort(const QString& url) {
  const Server server(url);
  return url.sliced(server.begin, server.end - server.begin);
}

QString getServerName(const QString& url) {
  const Server server(url);
  return url.sliced(server.begin, server.hostEnd - server.begin);
}

uint32_t getPort(const QString& url) {
  const Server server(url);
  // The slice starts with the colon, which mid(1) drops; without a port it is empty.
  return toUInt32(textToNumber(QStringView(url).sliced(server.hostEnd, server.end - server.hostEnd).mid(1)));
}

QString getProtocol(const QString& url) {
  const qsizetype slash = url.indexOf(u'/');
  if (slash > 0 && url[slash - 1] == u':') return url.first(slash - 1);
  // The other form, as in "a::b/c", counts only if its colons come before the first slash; here
  // the result is "a".
  const qsizetype colons = url.indexOf(QStringLiteral("::"));
  return colons >= 0 && colons < slash ? url.first(colons) : QStringLiteral("");
}

bool isHttpURL(const QString& url) {
  return url.startsWith(u"http://") || isHttpsURL(url);
}

bool isHttpsURL(const QString& url) {
  return url.startsWith(u"https://");
}

QString replacePort(const QString& url, uint32_t port) {
  const Server server(url);
  return url.first(server.hostEnd) + u':' + QString::number(port) + url.sliced(server.end);
}

QString replaceProtocol(const QString& url, const QString& protocol) {
  return protocol + url.sliced(getProtocol(url).size());
}

QString getFullURL(const QString& rootUrl, const QString& url) {
  if (url.isNull() || isHttpURL(url)) return url;
  const QString path = url.startsWith(u"./") ? url.sliced(2) : url;
  if (!isHttpURL(rootUrl)) return path;
  if (path.startsWith(u'/')) return rootUrl.left(rootUrl.indexOf(u'/', shortestRoot)) + path;
  const qsizetype folder = rootUrl.lastIndexOf(u'/');
  return (folder < shortestRoot ? rootUrl + u'/' : rootUrl.first(folder + 1)) + path;
}

bool urisEqual(const QString& a, const QString& b) {
  const auto comparable = [](const QString& uri) {
    const QString text = StringUtil::trim(uri).toLower();
    return text.endsWith(u'/') ? text : text + u'/';
  };
  // A null text equals only another null text, not an empty one.
  return a.isNull() || b.isNull() ? a.isNull() && b.isNull() : comparable(a) == comparable(b);
}

QString objectToString(const Object& object, const QString& separator, bool encode) {
  QStringList pairs;
  appendMembers(pairs, {}, object, encode);
  return pairs.join(separator);
}

Ref<Record> stringToObject(const QString& text, const QString& separator, bool decode) {
  auto result = make<Record>();
  for (const QString& piece : text.split(separator, Qt::SkipEmptyParts)) {
    // Splitting comes before decoding, so an encoded separator or "=" stays part of its name or
    // value.
    const QString name = piece.section(u'=', 0, 0);
    const QString value = piece.section(u'=', 1, 1);
    const QStringList path = (decode ? decoded(name) : name).split(u'.');
    Ref<Object> owner = result;
    for (qsizetype i = 0; i + 1 < path.size(); ++i) {
      // A plain value in the middle of a path counts as missing and is replaced: after "a=1;a.b=2"
      // the member "a" is a record.
      Ref<Object> member = owner->get(path[i]).object();
      if (!member) {
        // The next name decides the kind: "b.0=x" makes "b" a list, "b.x=1" a record.
        member = isInteger(path[i + 1]) ? Ref<Object>(make<List>()) : Ref<Object>(make<Record>());
        owner->set(path[i], member);
      }
      owner = member;
    }
    owner->set(path.back(), typedValue(decode ? decoded(value) : value));
  }
  return result;
}

QString replaceTokens(const QString& url, const QString& loadAddress) {
  const QString serverName = QStringLiteral("{server.name}");
  const QString serverPort = QStringLiteral("{server.port}");
  QString filled = url;
  if (url.indexOf(serverName) > 0) {
    const bool local = getProtocol(loadAddress).compare(u"file", Qt::CaseInsensitive) == 0;
    filled.replace(serverName, local ? QStringLiteral("localhost") : getServerName(loadAddress));
  }
  // Searched in the filled text, since putting in the server name may have moved the place.
  if (const qsizetype at = filled.indexOf(serverPort); at > 0) {
    const uint32_t port = getPort(loadAddress);
    if (port == 0 && filled[at - 1] == u':') filled.remove(at - 1, 1);
    filled.replace(serverPort, port == 0 ? QString() : QString::number(port));
  }
  return filled;
}

}  // namespace sarvik::URLUtil
