#pragma once

#include <QByteArray>
#include <QStringList>
#include <optional>
#include <vector>

// The folders and files of the device.
namespace sarvik {

struct FolderEntry {
  enum class Kind : uint8_t { File, Folder, Drive };
  QString name;
  QString path;
  Kind kind = Kind::Folder;
};

// Where people keep files: their own folders, the drives that are plugged in, and last the whole device.
std::vector<FolderEntry> devicePlaces();
// Folders first, each kind by name, without hidden ones; files only if they match a pattern such as "*.png".
// None when the folder cannot be read.
std::optional<std::vector<FolderEntry>> listFolder(const QString& path, const QStringList& patterns);

bool isNameTaken(const QString& path);  // by anything, also by a link that leads nowhere

// Both return why they failed, or null. A file is written whole, or stays as it was; once written, its drive
// may be pulled. Only plain files are replaced: a link would lead the bytes out of the folder.
QString readWholeFile(const QString& path, QByteArray& bytes);
QString writeWholeFile(const QString& path, const QByteArray& bytes);

}  // namespace sarvik
