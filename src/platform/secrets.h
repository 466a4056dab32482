#pragma once

#include <QString>

namespace sarvik {

// A form of the text that stores may keep: only the same user on the same device can turn it back. It is
// another one each time. Null when the device can keep no key.
QString protect(const QString& secret);

// The text, or null for what protect() did not make here or what was changed since.
QString unprotect(const QString& protectedSecret);

}  // namespace sarvik
