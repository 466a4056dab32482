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

// Both return why they failed, or null. A file is written whole, or stays as it was.
QString readWholeFile(const QString& path, QByteArray& bytes);
QString writeWholeFile(const QString& path, const QByteArray& bytes);

}  // namespace sarvik
