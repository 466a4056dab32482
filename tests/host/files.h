#pragma once

#include <QByteArray>
#include <QMap>
#include <QString>
#include <QStringList>
#include <optional>

namespace sarvik::host {

// The host's files. They are read once from a folder and then live in memory, so what clients change is gone
// with the host. Paths are relative, as "kvml/overview.kvml"; those of folders end in "/".
class Files {
 public:
  explicit Files(const QString& folder);

  std::optional<QByteArray> read(const QString& path) const;
  void write(const QString& path, const QByteArray& content);
  bool isFolder(const QString& path) const;
  QStringList list(const QString& folder) const;  // paths of what lies directly in it, folders first
  void makeFolder(const QString& path);
  QString freePath(const QString& path) const;  // the path, or one like it that is not taken

  // Folders go with all that lies in them. False when there is nothing of that path.
  bool copy(const QString& from, const QString& to) { return transfer(from, to, true); }
  bool move(const QString& from, const QString& to) { return transfer(from, to, false); }
  bool rename(const QString& path, const QString& name);  // within its folder
  bool remove(const QString& path);

 private:
  static QString cleaned(const QString& path);
  bool transfer(const QString& from, const QString& to, bool keep);
  QStringList within(const QString& path) const;  // the file itself, or everything below the folder

  QMap<QString, QByteArray> files_;  // folders that were made are entries without content
};

}  // namespace sarvik::host
