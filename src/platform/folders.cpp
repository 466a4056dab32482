/*
 * Lists places and folders, and moves whole files between disk and memory. Nothing is kept between
 * calls: a listing is built anew from Qt's view of the file system. Writing goes through a
 * QSaveFile, which fills a temporary file and takes the target's name on commit, and then flushes
 * the folder so that the name lasts too.
 */
#include "platform/folders.h"

#include <fcntl.h>
#include <unistd.h>

#include <QDir>
#include <QSaveFile>
#include <QStandardPaths>
#include <QStorageInfo>

#include "platform/private_file.h"

namespace sarvik {

static bool isPluggedIn(const QStorageInfo& volume) {
  // With the slash added, a drive mounted right at "/mnt" counts, while "/mntdata" does not.
  const QString root = volume.rootPath() + u'/';
  return root.startsWith(u"/media/") || root.startsWith(u"/run/media/") || root.startsWith(u"/mnt/");
}

std::vector<FolderEntry> devicePlaces() {
  std::vector<FolderEntry> places;
  for (const auto location : {QStandardPaths::DocumentsLocation, QStandardPaths::DownloadLocation}) {
    const QDir folder(QStandardPaths::writableLocation(location));
    // A location that is the home folder itself would stand in the list twice, as Home follows
    // below.
    if (folder.exists() && folder != QDir::home()) places.push_back({folder.dirName(), folder.path()});
  }
  places.push_back({"Home", QDir::homePath()});
  for (const QStorageInfo& volume : QStorageInfo::mountedVolumes())
    if (isPluggedIn(volume) && volume.isReady())
      places.push_back({QDir(volume.rootPath()).dirName(), volume.rootPath(), FolderEntry::Kind::Drive});
  places.push_back({"This device", QDir::rootPath(), FolderEntry::Kind::Drive});
  return places;
}

std::optional<std::vector<FolderEntry>> listFolder(const QString& path, const QStringList& patterns) {
  const QDir folder(path);
  if (!folder.isReadable()) return {};
  std::vector<FolderEntry> entries;
  for (const QFileInfo& entry : folder.entryInfoList(
           patterns, QDir::AllDirs | QDir::Files | QDir::NoDotAndDotDot, QDir::DirsFirst | QDir::IgnoreCase))
    entries.push_back({entry.fileName(), entry.filePath(),
                       entry.isDir() ? FolderEntry::Kind::Folder : FolderEntry::Kind::File});
  return entries;
}

bool isNameTaken(const QString& path) {
  const QFileInfo entry(path);
  // exists() follows a link and is false when its target is gone, so the link itself is asked for
  // too.
  return entry.exists() || entry.isSymLink();
}

QString readWholeFile(const QString& path, QByteArray& bytes) {
  QFile file(path);
  if (!file.open(QFile::ReadOnly)) return file.errorString();
  // When reading breaks off, bytes may hold a part of the file: the returned text decides, not the
  // bytes.
  bytes = file.readAll();
  return file.error() == QFile::NoError ? QString() : file.errorString();
}

// The name of a new file reaches the drive with its folder, not with its bytes.
static void flushFolder(const QString& path) {
  const int folder = ::open(QFile::encodeName(path).constData(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  // The file is in place by then, so a folder that cannot be opened does not fail the write.
  if (folder < 0) return;
  ::fsync(folder);
  ::close(folder);
}

QString writeWholeFile(const QString& path, const QByteArray& bytes) {
  const QFileInfo present(path);
  if (present.isSymLink() || (present.exists() && !present.isFile()))
    return QStringLiteral("\"%1\" is no plain file.").arg(present.fileName());
  QSaveFile file(path);
  if (!file.open(QFile::WriteOnly) || !commitWhole(file, bytes)) return file.errorString();
  flushFolder(present.path());
  return {};
}

}  // namespace sarvik
