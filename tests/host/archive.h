#pragma once

#include <QByteArray>
#include <QString>
#include <utility>
#include <vector>

namespace sarvik::host {

// zlib streams, as stations compress requests and replies. Unpacking what is none gives nothing.
QByteArray packed(const QByteArray& bytes);
QByteArray unpacked(const QByteArray& stream);

// Names and contents of the files in a zip archive; empty when it is none.
std::vector<std::pair<QString, QByteArray>> filesOfArchive(const QByteArray& archive);

}  // namespace sarvik::host
