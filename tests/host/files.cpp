/*
 * Keeps the files in a sorted map from path to content and derives folders from the beginnings
 * that paths share. Because the keys are sorted, all that lies below a folder forms one unbroken
 * run, and listing, copying, moving and removing work on that run. A folder with files in it needs
 * no entry of its own; one made explicitly gets a key ending in "/", so it exists even while
 * empty.
 */
#include "host/files.h"

#include <QDir>
#include <QDirIterator>

namespace sarvik::host {

Files::Files(const QString& folder) {
  for (QDirIterator entries(folder, QDir::Files, QDirIterator::Subdirectories); entries.hasNext();) {
    QFile file(entries.next());
    if (file.open(QIODevice::ReadOnly)) write(QDir(folder).relativeFilePath(file.fileName()), file.readAll());
  }
}

// Brings paths to the form of the keys: "/kvml/./old/../a.kvml" becomes "kvml/a.kvml". A slash at
// the end is kept, since it tells a folder from a file.
QString Files::cleaned(const QString& path) {
  QStringList parts;
  for (const QString& part : path.split('/', Qt::SkipEmptyParts)) {
    if (part != "." && part != "..") parts += part;
    if (part == ".." && !parts.isEmpty()) parts.removeLast();  // can't lead out of the root
  }
  return parts.join('/') + (path.endsWith('/') && !parts.isEmpty() ? "/" : "");
}

QStringList Files::within(const QString& path) const {
  if (files_.contains(path) && !path.endsWith('/')) return {path};
  // The added slash keeps "kvml" from also catching "kvml2/a.kvml". An empty path matches every
  // entry.
  const QString folder = path.isEmpty() || path.endsWith('/') ? path : path + "/";
  QStringList found;
  for (auto entry = files_.lowerBound(folder); entry != files_.end() && entry.key().startsWith(folder);
       ++entry)
    found += entry.key();
  return found;
}

std::optional<QByteArray> Files::read(const QString& path) const {
  const auto found = files_.constFind(cleaned(path));
  if (found == files_.end() || found.key().endsWith('/')) return std::nullopt;
  return *found;
}

void Files::write(const QString& path, const QByteArray& content) {
  files_.insert(cleaned(path), content);
}

bool Files::isFolder(const QString& path) const {
  const QString clean = cleaned(path);
  return !read(clean) && !within(clean).isEmpty();
}

QStringList Files::list(const QString& folder) const {
  const QString clean = cleaned(folder);
  const QString start = clean.isEmpty() || clean.endsWith('/') ? clean : clean + "/";
  QStringList folders, files;
  for (const QString& path : within(start)) {
    // Listing "kvml", the path "kvml/plans/a.kvml" has a further slash and is cut to the folder
    // "kvml/plans/".
    const auto slash = path.indexOf('/', start.size());
    QStringList& kind = slash < 0 ? files : folders;
    const QString entry = slash < 0 ? path : path.left(slash + 1);
    if (entry != start && !kind.contains(entry)) kind += entry;
  }
  return folders + files;
}

void Files::makeFolder(const QString& path) {
  files_.insert(cleaned(path + "/"), {});
}

QString Files::freePath(const QString& path) const {
  // A dot counts only within the last part of the path. If "plan.kvml" is taken, "plan1.kvml" is
  // tried next, then "plan2.kvml".
  const auto dot = path.lastIndexOf('.') > path.lastIndexOf('/') ? path.lastIndexOf('.') : path.size();
  QString candidate = path;
  for (int i = 1; read(candidate); ++i) candidate = path.left(dot) + QString::number(i) + path.mid(dot);
  return candidate;
}

bool Files::transfer(const QString& from, const QString& to, bool keep) {
  QString source = cleaned(from);
  if (source.endsWith('/')) source.chop(1);
  QString target = cleaned(to);
  if (target.endsWith('/')) target = read(source) ? target + source.section('/', -1) : target.chopped(1);
  const QStringList paths = within(source);
  // All entries are gathered before any is put back. Otherwise, moving "a" to "a/b" could
  // overwrite an "a/b/x" that has yet to be moved itself.
  QMap<QString, QByteArray> contents;
  for (const QString& path : paths)
    contents.insert(target + path.mid(source.size()), keep ? files_.value(path) : files_.take(path));
  files_.insert(contents);
  return !paths.isEmpty();
}

bool Files::rename(const QString& path, const QString& name) {
  const QString old = path.endsWith('/') ? path.chopped(1) : path;
  return !name.isEmpty() && !name.contains('/') && move(old, old.left(old.lastIndexOf('/') + 1) + name);
}

bool Files::remove(const QString& path) {
  const QStringList entries = within(cleaned(path));
  for (const QString& entry : entries) files_.remove(entry);
  return !entries.isEmpty();
}

}  // namespace sarvik::host
