#pragma once

#include <QString>

namespace sarvik {

// Stations write characters of names as "$20" or "$u20ac". What stands before the path of an ord, up to
// "slot:" or else "station:|", is left alone.
QString sarvikEscape(const QString& ord);
// A "$" that begins no such sequence comes out as "%".
QString sarvikUnescape(const QString& text);

}  // namespace sarvik
