/*
 * Checks compression, zip archives, file names and picture encoding, mostly by a round trip.
 * Python reads the archive, so that a mistake shared by a writer and a reader of our own could not
 * hide.
 */
#include "platform/files.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

#include "platform/compression.h"

namespace sarvik {
namespace {

TEST(Compression, GivesNothingForDamagedOrOversizedStreams) {
  const QByteArray bytes = QByteArray("a long text ").repeated(100'000);
  const QByteArray packed = compress(bytes);
  EXPECT_LT(packed.size(), bytes.size() / 100);
  EXPECT_EQ(decompress(packed), bytes);
  EXPECT_EQ(decompress(packed, bytes.size()), bytes);
  // The limit counts unpacked bytes and is inclusive: the exact size passes, one byte less gives
  // null.
  EXPECT_TRUE(decompress(packed, bytes.size() - 1).isNull());
  EXPECT_TRUE(decompress(packed.chopped(5)).isNull());
  EXPECT_TRUE(decompress("<xml/>").isNull());
  EXPECT_TRUE(decompress("").isNull());
  // Null means failure, so an empty text that was packed properly must come back empty but not
  // null.
  EXPECT_FALSE(decompress(compress("")).isNull());
}

TEST(Compression, OthersReadItsArchives) {
  const QTemporaryDir folder;
  QFile file(folder.filePath("a.zip"));
  file.open(QFile::WriteOnly);
  file.write(zip({{"main.kvml", "<a/>"}, {"ü/empty", ""}, {"big", QByteArray(100'000, 'x')}}));
  file.close();
  QProcess reader;
  reader.start("python3", {"-c",
                           "import sys, zipfile\n"
                           "archive = zipfile.ZipFile(sys.argv[1])\n"
                           "print(archive.testzip(), [(e.filename, e.file_size) for e in archive.infolist()],"
                           " archive.read('main.kvml'), end='')",
                           file.fileName()});
  // testzip() gives None when the checksums of all entries match.
  ASSERT_TRUE(reader.waitForFinished()) << "python3 is missing";
  EXPECT_EQ(QString::fromUtf8(reader.readAllStandardOutput()),
            "None [('main.kvml', 4), ('ü/empty', 0), ('big', 100000)] b'<a/>'")
      << reader.readAllStandardError().constData();
}

TEST(Files, NamesAndPictures) {
  EXPECT_EQ(cleanFileName("AHU 1/2\\Temp\n.png"), "AHU 1_2_Temp_.png");

  QImage image(8, 8, QImage::Format_ARGB32_Premultiplied);
  image.fill(QColor(255, 0, 0, 128));
  EXPECT_EQ(QImage::fromData(encodePng(image), "PNG").pixelColor(3, 3), QColor(255, 0, 0, 128));
  // JPEG has no transparency, so the picture is laid on white: 255 * (1 - 128/255) leaves 127 of
  // green, give or take the lossy coding.
  const QColor onWhite = QImage::fromData(encodeJpeg(image), "JPEG").pixelColor(3, 3);
  EXPECT_NEAR(onWhite.green(), 127, 3);
}

}  // namespace
}  // namespace sarvik
