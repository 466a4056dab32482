#pragma once

#include <QByteArray>
#include <QString>

namespace sarvik {

// Puts the bytes in the file's place, whole or not at all; nobody but the user may read them. False when the
// platform refuses.
bool writePrivateFile(const QString& path, const QByteArray& bytes);

}  // namespace sarvik
