#pragma once

#include <QByteArray>
#include <QString>
#include <vector>

namespace sarvik {

// Bytes as a zlib stream and back, from gzip too. A stream that is damaged, or that holds more than the
// limit, gives null.
QByteArray compress(const QByteArray& bytes);
QByteArray decompress(const QByteArray& packed, qint64 limit = qint64(1) << 28);

struct ZipEntry {
  QString name;
  QByteArray bytes;
};
QByteArray zip(const std::vector<ZipEntry>& entries);  // an archive, entries in this order

}  // namespace sarvik
