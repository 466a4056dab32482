#include "platform/private_file.h"

#include <QDir>
#include <QSaveFile>

namespace sarvik {

// commit() does not notice when it fails to write what is still buffered.
bool commitWhole(QSaveFile& file, const QByteArray& bytes) {
  return file.write(bytes) == bytes.size() && file.flush() && file.commit();
}

bool writePrivateFile(const QString& path, const QByteArray& bytes) {
  QSaveFile file(path);
  return QDir().mkpath(QFileInfo(path).path()) && file.open(QSaveFile::WriteOnly) &&
         file.setPermissions(QSaveFile::ReadOwner | QSaveFile::WriteOwner) && commitWhole(file, bytes);
}

}  // namespace sarvik
