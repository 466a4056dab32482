/*
 * Packs and unpacks bytes with zlib and writes zip archives by hand. deflateAll() serves both
 * compress() and zip(), which differ in the frame around the deflated data. zip() makes one pass
 * over the entries, appending each to the archive while collecting its directory line aside, and
 * then puts the directory and its end record behind them.
 */
#include "platform/compression.h"

#define ZLIB_CONST
#include <zlib.h>

#include <QDataStream>
#include <QIODevice>

#include "core/calendar.h"
#include "core/clock.h"

namespace sarvik {

namespace {

constexpr int zlibFrame = MAX_WBITS;
// Adding 32 makes inflate() tell zlib from gzip by the header.
constexpr int zlibOrGzipFrame = MAX_WBITS + 32;
// A negative window size means raw deflate data, as zip entries hold it, with the checksum in the
// entry's header instead.
constexpr int noFrame = -MAX_WBITS;

QByteArray deflateAll(const QByteArray& bytes, int frame) {
  z_stream stream = {};
  deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, frame, 8, Z_DEFAULT_STRATEGY);
  // The bound is the most the output can need, so the single deflate() call with Z_FINISH below
  // can complete.
  QByteArray packed(qsizetype(deflateBound(&stream, uLong(bytes.size()))), Qt::Uninitialized);
  stream.next_in = reinterpret_cast<const Bytef*>(bytes.constData());
  stream.avail_in = uInt(bytes.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = uInt(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(qsizetype(stream.total_out));
  deflateEnd(&stream);
  return packed;
}

// What both the local header of an entry and its line in the directory say.
QByteArray describeEntry(const ZipEntry& entry, const QByteArray& packed) {
  constexpr quint16 neededVersion = 20;
  constexpr quint16 utf8Names = 1 << 11;
  constexpr quint16 deflated = 8;
  const Calendar now = calendarOf({wallTime()});
  QByteArray result;
  QDataStream out(&result, QIODevice::WriteOnly);
  out.setByteOrder(QDataStream::LittleEndian);
  // Time and date are packed in DOS form, with seconds halved to fit five bits: 13:45:30 gives 13
  // << 11 | 45 << 5 | 15, which is 28079.
  out << neededVersion << utf8Names << deflated << quint16(now.hour << 11 | now.minute << 5 | now.second / 2)
      << quint16((now.year - 1980) << 9 | now.month << 5 | now.day)
      << quint32(crc32(0, reinterpret_cast<const Bytef*>(entry.bytes.constData()), uInt(entry.bytes.size())))
      << quint32(packed.size()) << quint32(entry.bytes.size()) << quint16(entry.name.toUtf8().size())
      << quint16(0);  // no extra fields
  return result;
}

}  // namespace

QByteArray compress(const QByteArray& bytes) {
  return deflateAll(bytes, zlibFrame);
}

QByteArray decompress(const QByteArray& packed, qint64 limit) {
  z_stream stream = {};
  inflateInit2(&stream, zlibOrGzipFrame);
  stream.next_in = reinterpret_cast<const Bytef*>(packed.constData());
  stream.avail_in = uInt(packed.size());
  QByteArray bytes("");
  int state = Z_OK;
  while (state == Z_OK && qint64(stream.total_out) <= limit) {
    // Grows by doubling, up to one byte past the limit, which is enough to show that the stream
    // holds too much: 100 packed bytes get room for 400, 800 and then 1600.
    bytes.resize(std::min<qsizetype>(limit + 1, std::max(4 * packed.size(), 2 * bytes.size())));
    stream.next_out = reinterpret_cast<Bytef*>(bytes.data()) + stream.total_out;
    stream.avail_out = uInt(bytes.size() - qsizetype(stream.total_out));
    state = inflate(&stream, Z_NO_FLUSH);
  }
  bytes.resize(qsizetype(stream.total_out));
  inflateEnd(&stream);
  return state == Z_STREAM_END && bytes.size() <= limit ? bytes : QByteArray();
}

QByteArray zip(const std::vector<ZipEntry>& entries) {
  constexpr quint32 localHeader = 0x04034b50;
  constexpr quint32 directoryLine = 0x02014b50;
  constexpr quint32 directoryEnd = 0x06054b50;
  constexpr quint16 madeBy = 20;

  QByteArray directory;
  QDataStream line(&directory, QIODevice::WriteOnly);
  line.setByteOrder(QDataStream::LittleEndian);
  QByteArray archive;
  QDataStream out(&archive, QIODevice::WriteOnly);
  out.setByteOrder(QDataStream::LittleEndian);
  const auto put = [](QDataStream& stream, const QByteArray& bytes) {
    // Writing the array with << would put its length in front.
    stream.writeRawData(bytes.constData(), int(bytes.size()));
  };

  for (const ZipEntry& entry : entries) {
    const QByteArray packed = deflateAll(entry.bytes, noFrame);
    const QByteArray description = describeEntry(entry, packed);
    // The directory line goes first: it records archive.size() as the entry's offset, which must
    // be taken before the local header is added.
    line << directoryLine << madeBy;
    put(line, description);
    line << quint16(0) << quint16(0) << quint16(0) << quint32(0)  // comment, disk and attributes
         << quint32(archive.size());
    put(line, entry.name.toUtf8());
    out << localHeader;
    put(out, description);
    put(out, entry.name.toUtf8());
    put(out, packed);
  }
  const auto start = quint32(archive.size());
  const auto count = quint16(entries.size());
  put(out, directory);
  out << directoryEnd << quint16(0) << quint16(0) << count << count << quint32(directory.size()) << start
      << quint16(0);
  return archive;
}

}  // namespace sarvik
