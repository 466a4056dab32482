#include "platform/private_file.h"

#include <QDir>
#include <QSaveFile>

namespace sarvik {

bool writePrivateFile(const QString& path, const QByteArray& bytes) {
  QSaveFile file(path);
  return QDir().mkpath(QFileInfo(path).path()) && file.open(QSaveFile::WriteOnly) &&
         file.setPermissions(QSaveFile::ReadOwner | QSaveFile::WriteOwner) &&
         file.write(bytes) == bytes.size() && file.commit();
}

}  // namespace sarvik
