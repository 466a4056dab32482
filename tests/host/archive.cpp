/*
 * Packs and unpacks zlib streams by way of Qt's own format, and takes zip archives apart in
 * memory. filesOfArchive finds the end record, walks the directory it points to and follows each
 * entry to its data.
 */
#include "host/archive.h"

#include <zlib.h>
#include <QtEndian>

namespace sarvik::host {

namespace {

template <class Number>
Number at(const QByteArray& bytes, qsizetype position) {
  // A number that would reach past the bytes reads as 0, so a truncated archive causes no read
  // outside them.
  const bool fits = position >= 0 && position + qsizetype(sizeof(Number)) <= bytes.size();
  return fits ? qFromLittleEndian<Number>(bytes.constData() + position) : Number(0);
}

QByteArray inflated(const QByteArray& deflated, uint32_t size) {
  QByteArray result(size, Qt::Uninitialized);
  z_stream stream{};
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(deflated.data()));
  stream.avail_in = uInt(deflated.size());
  stream.next_out = reinterpret_cast<Bytef*>(result.data());
  stream.avail_out = size;
  // Negative window bits mean bare deflate data, which is how zip stores it, without a zlib
  // header.
  if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) return {};
  inflate(&stream, Z_FINISH);
  inflateEnd(&stream);
  // Cuts off what was not written, as the array starts uninitialized.
  result.truncate(qsizetype(stream.total_out));
  return result;
}

}  // namespace

QByteArray packed(const QByteArray& bytes) {
  return qCompress(bytes).mid(4);  // without the length that Qt puts in front
}

QByteArray unpacked(const QByteArray& stream) {
  QByteArray length(4, 0);
  // 100 bytes are announced as 800.
  qToBigEndian(uint32_t(stream.size() * 8), length.data());  // a guess; Qt goes on from there
  return qUncompress(length + stream);
}

std::vector<std::pair<QString, QByteArray>> filesOfArchive(const QByteArray& archive) {
  std::vector<std::pair<QString, QByteArray>> files;
  // Searched from the back, because the record stands at the end and file data may hold the same
  // bytes.
  const auto end = archive.lastIndexOf("PK\x05\x06");
  if (end < 0) return files;
  qsizetype entry = at<uint32_t>(archive, end + 16);
  for (int left = at<uint16_t>(archive, end + 10); left > 0; --left) {
    const auto nameLength = at<uint16_t>(archive, entry + 28);
    const QString name = QString::fromUtf8(archive.mid(entry + 46, nameLength));
    const qsizetype head = at<uint32_t>(archive, entry + 42);
    // The lengths come from the local header, as its extra field can differ from the directory's.
    // A name of 8 bytes and no extra field put the data at head + 38.
    const qsizetype start = head + 30 + at<uint16_t>(archive, head + 26) + at<uint16_t>(archive, head + 28);
    const QByteArray stored = archive.mid(start, at<uint32_t>(archive, entry + 20));
    const bool isDeflated = at<uint16_t>(archive, entry + 10) == 8;
    // A name that ends with "/" is a folder and has no content to return.
    if (!name.endsWith('/'))
      files.emplace_back(name, isDeflated ? inflated(stored, at<uint32_t>(archive, entry + 24)) : stored);
    entry += 46 + nameLength + at<uint16_t>(archive, entry + 30) + at<uint16_t>(archive, entry + 32);
  }
  return files;
}

}  // namespace sarvik::host
