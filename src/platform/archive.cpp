/*
 * Builds a zip archive in memory with libzip. makeZip() opens an archive over a growing buffer
 * source, adds the entries, closes it and reads the finished bytes back out of that source, for
 * which it holds a reference of its own.
 */
#include "platform/archive.h"

#include <zip.h>

#include "core/error.h"

namespace sarvik {

namespace {

using ZipSource = std::unique_ptr<zip_source_t, decltype(&zip_source_free)>;

void addToZip(zip_t* archive, const ArchiveEntry& entry) {
  // The last argument, 0, leaves the bytes with the entry, uncopied; libzip reads them in
  // zip_close(), so the entries must live until then.
  ZipSource content(zip_source_buffer(archive, entry.bytes.constData(), zip_uint64_t(entry.bytes.size()), 0),
                    zip_source_free);
  if (!content || zip_file_add(archive, entry.name.toUtf8().constData(), content.get(), ZIP_FL_ENC_UTF_8) < 0)
    throw Error(QString::fromUtf8(zip_strerror(archive)));
  std::ignore = content.release();  // the archive has it now
}

QByteArray bytesOfZip(zip_source_t* source) {
  zip_stat_t facts;
  if (zip_source_stat(source, &facts) < 0 || zip_source_open(source) < 0)
    throw Error(QStringLiteral("The archive cannot be read"));
  QByteArray bytes(qsizetype(facts.size), 0);
  zip_source_read(source, bytes.data(), facts.size);
  zip_source_close(source);
  return bytes;
}

}  // namespace

QByteArray makeZip(const std::vector<ArchiveEntry>& entries) {
  const ZipSource memory(zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
  std::unique_ptr<zip_t, decltype(&zip_discard)> archive(
      zip_open_from_source(memory.get(), ZIP_TRUNCATE, nullptr), zip_discard);
  if (!archive) throw Error(QStringLiteral("The archive cannot be made"));
  zip_source_keep(memory.get());  // the archive gives up one reference when it ends
  for (const ArchiveEntry& entry : entries) addToZip(archive.get(), entry);
  if (zip_close(archive.get()) < 0) throw Error(QString::fromUtf8(zip_strerror(archive.get())));
  // A successful zip_close() has already freed the archive; after a failed one zip_discard() still
  // has to.
  std::ignore = archive.release();
  return bytesOfZip(memory.get());
}

}  // namespace sarvik
