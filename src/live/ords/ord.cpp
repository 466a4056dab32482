/*
 * Takes an ord apart into host, session, station, space and view, and writes it back. parse()
 * splits the text at "|" and apply() files each query by its scheme, with unlisted schemes going
 * into the space. Parts stay from one query to the next: a second host or session is an Error,
 * while a later station, space or view replaces the earlier one. toText() uses a fixed order,
 * whatever order the parts came in.
 */
#include "live/ords/ord.h"

#include "core/error.h"
#include "core/numbers.h"

namespace sarvik {

namespace {

// Their bodies hold "|" of their own.
bool isSingleQuery(QStringView text) {
  return text.startsWith(QLatin1String("expr:/")) || text.startsWith(QLatin1String("query:/"));
}

uint32_t portOf(const QString& body) {
  // An empty body means the default port, so "fox:" is written back as "fox:1911". Otherwise the
  // leading digits count: "4911x" gives 4911, and a body without leading digits gives 0.
  if (body.isEmpty()) return Ord::defaultPort;
  const auto end = std::ranges::find_if_not(body, [](QChar c) { return c >= u'0' && c <= u'9'; });
  return toUInt32(body.left(end - body.begin()).toDouble());
}

QString sessionText(uint32_t port) {
  return port ? QStringLiteral("fox:%1").arg(port) : QStringLiteral("fox:");
}

OrdSpace readSpace(const QString& scheme, const QString& body) {
  OrdSpace space{scheme, "", {}};
  // Splitting an empty body would give one empty part instead of an empty path.
  if (body.isEmpty()) return space;
  // "//" has to be tried before "/", which would match it as well and leave a slash in the path.
  for (const char* prefix : {"//", "/", "^", "!"})
    if (body.startsWith(QLatin1String(prefix))) {
      space.prefix = QLatin1String(prefix);
      break;
    }
  space.path = body.mid(space.prefix.size()).split(u'/');
  return space;
}

}  // namespace

QString OrdHost::toText() const {
  return ip ? QStringLiteral("ip:") + *ip : QStringLiteral("local:");
}

QString OrdSpace::toText() const {
  return scheme + u':' + prefix + path.join(u'/');
}

bool OrdSpace::isSlot() const {
  return scheme == QLatin1String("slot");
}

bool OrdSpace::isSameKind(const OrdSpace& other) const {
  auto kind = [](const QString& scheme) {
    static const QStringList kinds{"slot", "file", "module", "history"};
    return kinds.indexOf(scheme);
  };
  // Schemes outside the list get the index -1 and so match each other.
  return kind(scheme) == kind(other.scheme);
}

void Ord::parse(const QString& text) {
  if (text.isNull()) throw Error(QStringLiteral("Cannot parse NULL value"));
  // The station is cut off first so that a single query behind it is recognised. It then goes to
  // apply() whole, and the station is not recorded.
  if (const QString rest = withoutStation(text); isSingleQuery(rest)) return apply(rest);
  for (const QString& query : text.split(u'|')) apply(query);
}

void Ord::apply(const QString& query) {
  const auto colon = query.indexOf(u':');
  // Without a colon, left(-1) returns the whole text, which becomes a scheme with an empty body.
  const QString scheme = query.left(colon);
  const QString body = colon < 0 ? QString("") : query.mid(colon + 1);

  if (scheme == QLatin1String("local") || scheme == QLatin1String("ip")) {
    if (host) throw Error(QStringLiteral("Host query has been defined: ") + host->toText());
    host = scheme == QLatin1String("ip") ? OrdHost{body} : OrdHost{};
  } else if (scheme == QLatin1String("fox")) {
    if (session) throw Error(QStringLiteral("Session already exists for this ORD: ") + sessionText(*session));
    session = portOf(body);
  } else if (scheme == QLatin1String("station")) {
    station = body;
  } else if (scheme == QLatin1String("view") || scheme == QLatin1String("sarvikView") ||
             scheme == QLatin1String("kvml")) {
    view = body;
  } else {
    const OrdSpace read = readSpace(scheme, body);
    // Checked before the space is assigned, so a rejected query leaves the earlier space as it
    // was.
    if (scheme == QLatin1String("module") && (read.prefix == u'!' || read.prefix == u'^'))
      throw Error(QStringLiteral("ORD prefix '%1' is invalid").arg(read.prefix));
    space = read;
  }
}

QString Ord::toText() const {
  QStringList parts;
  if (host) parts += host->toText();
  if (session) parts += sessionText(*session);
  if (station) parts += QStringLiteral("station:") + *station;
  if (space) parts += space->toText();
  return parts.join(u'|');
}

QString Ord::getFileName() const {
  return space && !space->path.isEmpty() ? space->path.last() : QString("");
}

QString withoutStation(const QString& ord) {
  constexpr QLatin1String station("station:|");
  return ord.startsWith(station) ? ord.mid(station.size()) : ord;
}

}  // namespace sarvik
