#pragma once

#include <QString>

namespace sarvik {

// A form of the text that stores may keep: only the same user on the same device can turn it back. It is
// another one each time. Null when the device can keep no key, or can't read the one that it has.
QString protect(const QString& secret);

// The text, or null for what protect() did not make here or what was changed since.
QString unprotect(const QString& protectedSecret);

// The same under a key that several devices share, which is a long random text. Null without a key.
QString protect(const QString& secret, const QString& sharedKey);
QString unprotect(const QString& protectedSecret, const QString& sharedKey);

}  // namespace sarvik
