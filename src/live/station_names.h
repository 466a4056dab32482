#pragma once

#include <QString>

namespace sarvik {

// Stations write characters of names as "$20" or "$u20AC". A "$" that begins no such sequence comes out as
// "%".
QString unescapeRazorud(const QString& name);

// The readable last part of a path.
QString lastNameOf(const QString& ord);

}  // namespace sarvik
