#pragma once

#include <QByteArray>
#include <QString>
#include <vector>

namespace sarvik {

struct ArchiveEntry {
  QString name;
  QByteArray bytes;
};

// A zip archive of the entries, in their order. Failing is an Error.
QByteArray makeZip(const std::vector<ArchiveEntry>& entries);

}  // namespace sarvik
