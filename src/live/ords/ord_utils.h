#pragma once

#include "core/error.h"
#include "live/ords/ord.h"

// Ords relative to a place and back. The place is, as a rule, the node that a dashboard was opened on. Texts
// that are no ords are an Error, except where it says otherwise.
namespace sarvik::OrdUtils {

bool isOrdRelative(const Ord& ord);
bool isTextRelative(const QString& ord);  // false for texts that are no ords
// By their beginning: the absolute slot ords that relativizing may change, and the relative ones.
bool isStringRelativizableOrd(const QString& text);
bool isStringUnrelativizableOrd(const QString& text);
QString getAbsoluteOrdFor(const QString& ord, const QString& base, bool addStation = false);
QString getRelativeOrdFor(const QString& ord, const QString& base);

// Whether the ord lies at or under the base. False for texts that are no ords.
bool isRelativeTo(const QString& ord, const QString& base);
// Replaces the text only in an ord that lies under it.
QString replaceStrict(const QString& ord, const QString& find, const QString& replacement);
// What an IRelativizable's `findAndReplace` makes of an ord that names a node.
QString replaceNodeOrd(const QString& ord, const QString& find, const QString& replacement, int operations);
// Whether the base's path ends with the ord's.
bool isOrdRelativeTo(const QString& ord, const QString& base);

QString getStationAndSlotOrdOnly(const QString& ord);  // null for an empty one

// What `convert` makes of the text; one that is no ord stays as it is.
template <class Convert>
QString convertedOrKept(const QString& text, const Convert& convert) {
  try {
    return convert(text);
  } catch (const Error&) {
    return text;
  }
}

}  // namespace sarvik::OrdUtils
