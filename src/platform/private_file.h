#pragma once

#include <QByteArray>
#include <QString>

class QSaveFile;

namespace sarvik {

// Writes the bytes to an open file and puts it in its place. False, with the old file untouched, when a
// single one could not be stored.
bool commitWhole(QSaveFile& file, const QByteArray& bytes);

// Puts the bytes in the file's place, whole or not at all; nobody but the user may read them. False when the
// platform refuses.
bool writePrivateFile(const QString& path, const QByteArray& bytes);

}  // namespace sarvik
