/*
 * Turns absolute slot ords into relative ones and back, and replaces parts of them. The converters
 * parse both texts, compare kind, host and path, and return the input unchanged where the
 * conversion does not apply. isTextRelative() and isRelativeTo() catch the Error of a text that is
 * no ord, and replaceStrict() relies on that; the other functions that parse let it through.
 */
#include "live/ords/ord_utils.h"

#include "core/error.h"
#include "live/contracts/irelativizable.h"
#include "runtime/texts/string_util.h"

namespace sarvik::OrdUtils {

namespace {

// Ord::toText() drops the view, so it is put back here, as "kvml" whichever scheme it was read
// from.
QString withView(const QString& text, const Ord& ord) {
  return ord.view.isEmpty() ? text : text + QStringLiteral("|kvml:") + ord.view;
}

bool isSlotOrd(const Ord& ord) {
  return ord.space && ord.space->isSlot();
}

bool haveOtherHosts(const Ord& a, const Ord& b) {
  // A host missing on either side counts as a match.
  return a.host && b.host && a.host != b.host;
}

// Whether the ord's path begins with the base's, part by part.
bool isUnder(const Ord& ord, const Ord& base) {
  // Both ords need a space, which callers ensure with isSlotOrd(). Whole parts are compared:
  // "slot:/a/bc" is not under "slot:/a/b", while an ord is under itself.
  const QStringList& path = ord.space->path;
  const QStringList& above = base.space->path;
  return above.size() <= path.size() && std::equal(above.begin(), above.end(), path.begin());
}

}  // namespace

bool isOrdRelative(const Ord& ord) {
  if (!ord.space) return false;
  const OrdSpace& space = *ord.space;
  // With a prefix, only a slot ord without a station can be relative: "slot:^a" is, "slot:/a" and
  // "file:^a" are not. Without a prefix, "slot:" alone is enough, but other schemes need a path.
  if (!space.prefix.isEmpty()) return space.isSlot() && !ord.station && space.prefix != u'/';
  return space.isSlot() || !space.path.isEmpty();
}

QString getAbsoluteOrdFor(const QString& text, const QString& baseText, bool addStation) {
  if (baseText.isNull()) return text;
  const Ord ord(text);
  if (!isOrdRelative(ord)) return text;
  Ord base(baseText);
  if (!base.space || !base.space->isSameKind(*ord.space)) return text;
  // The base gives host, session, station and prefix, the ord gives the rest of the path and the
  // view: "slot:b/c" on "station:|slot:/a" becomes "station:|slot:/a/b/c".
  base.space->path += ord.space->path;
  if (addStation && !base.station) base.station = "";
  return withView(base.toText(), ord);
}

QString getRelativeOrdFor(const QString& text, const QString& baseText) {
  if (text.isEmpty() || baseText.isEmpty()) return text;
  const Ord ord(text);
  if (isOrdRelative(ord) || !isSlotOrd(ord)) return text;
  const Ord base(baseText);
  if (!isSlotOrd(base) || haveOtherHosts(ord, base) || !isUnder(ord, base)) return text;
  // Only the path below the base and the view survive: "station:|slot:/a/b/c" against "slot:/a"
  // becomes "slot:b/c". An ord equal to its base becomes "slot:".
  return withView(QStringLiteral("slot:") + ord.space->path.mid(base.space->path.size()).join(u'/'), ord);
}

bool isTextRelative(const QString& text) {
  try {
    return isOrdRelative(Ord(text));
  } catch (const Error&) {
    return false;
  }
}

bool isStringRelativizableOrd(const QString& text) {
  return text.startsWith(u"slot:/") || text.startsWith(u"station:|slot:/");
}

bool isStringUnrelativizableOrd(const QString& text) {
  return text.startsWith(u"slot:") && !text.startsWith(u"slot:/");
}

bool isRelativeTo(const QString& text, const QString& baseText) {
  if (text.isEmpty() || baseText.isEmpty()) return false;
  try {
    const Ord ord(text), base(baseText);
    return !isOrdRelative(ord) && isSlotOrd(ord) && isSlotOrd(base) && !haveOtherHosts(ord, base) &&
           isUnder(ord, base);
  } catch (const Error&) {
    return false;
  }
}

QString replaceStrict(const QString& ord, const QString& find, const QString& replacement) {
  // The test works on path parts, the replacement on text. Replacing "slot:/a" with "slot:/x"
  // turns "slot:/a/b" into "slot:/x/b" but leaves "slot:/ab" alone.
  return isRelativeTo(ord, find) ? QString(ord).replace(find, replacement) : ord;
}

QString replaceNodeOrd(const QString& ord, const QString& find, const QString& replacement, int operations) {
  const bool isPlain = operations & FIND_REPLACE_OPERATION_NODE_ORD;
  const QString replaced = isPlain ? StringUtil::replace(ord, find, replacement) : ord;
  const bool isStrict = operations & FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH;
  // With both bits set, the strict step works on what the plain step has made. With neither, the
  // ord comes back unchanged.
  return isStrict ? replaceStrict(replaced, find, replacement) : replaced;
}

bool isOrdRelativeTo(const QString& text, const QString& baseText) {
  if (text.isEmpty() || baseText.isEmpty()) return false;
  const Ord ord(text), base(baseText);
  if (isOrdRelative(ord) || !isSlotOrd(ord) || !isSlotOrd(base) || haveOtherHosts(ord, base)) return false;
  const QStringList& end = ord.space->path;
  const QStringList& path = base.space->path;
  // Compared from the last part backwards, so "slot:/b/c" matches the base "slot:/a/b/c". The size
  // test keeps the comparison inside the shorter path.
  return end.size() <= path.size() && std::equal(end.rbegin(), end.rend(), path.rbegin());
}

QString getStationAndSlotOrdOnly(const QString& text) {
  if (text.isEmpty()) return {};
  Ord ord(text);
  // Host and session are cleared here and toText() omits the view: "ip:h|fox:|station:|slot:/a"
  // becomes "station:|slot:/a".
  ord.host.reset();
  ord.session.reset();
  return ord.toText();
}

}  // namespace sarvik::OrdUtils
