/*
 * Reads pixel files into premultiplied frames, within limits on pixels and frames. rasterFormat
 * picks the format from the first bytes, and both rasterPixels and readRaster hand it to
 * QImageReader with detection switched off. rasterPixels asks only for sizes, so a caller can
 * judge the cost before readRaster decodes. addReductions is a separate step after reading.
 */
#include "toolkit/images/raster_files.h"

#include <QBuffer>
#include <QImageReader>
#include <QtEndian>
#include <optional>

namespace sarvik {

namespace {

// The reader garbles a PNG of 16 bits a channel in which one colour stands for "transparent". So that chunk
// is taken out of the file, and its colour out of the picture afterwards.
std::optional<QRgba64> takeColorKey(QByteArray& png) {
  constexpr qsizetype signature = 8, depthAt = 24, frame = 12;  // length, name and checksum of a chunk
  if (png.size() <= depthAt || png[depthAt] != 16) return {};
  for (qsizetype at = signature; at + frame <= png.size();) {
    const qsizetype length = qFromBigEndian<quint32>(png.constData() + at);
    if (at + frame + length > png.size()) break;
    if (png.mid(at + 4, 4) == "tRNS" && (length == 2 || length == 6)) {
      const auto channel = [&](int index) {
        // A grey key has one channel: with length 2 the offset is 0 for each index, with length 6
        // it is 0, 2 and 4.
        return qFromBigEndian<quint16>(png.constData() + at + 8 + 2 * index % length);
      };
      const QRgba64 key = QRgba64::fromRgba64(channel(0), channel(1), channel(2), 0xFFFF);
      png.remove(at, frame + length);
      return key;
    }
    at += frame + length;
  }
  return {};
}

void clearColor(QImage& image, QRgba64 color) {
  // Colours are compared at 16 bits a channel, before the cut to 8 could make others equal to the
  // key.
  image.convertTo(QImage::Format_RGBA64);
  for (int y = 0; y < image.height(); ++y) {
    auto* line = reinterpret_cast<quint64*>(image.scanLine(y));
    std::replace(line, line + image.width(), quint64(color), quint64(0));
  }
}

}  // namespace

QByteArray rasterFormat(const QByteArray& bytes) {
  // The two starts with a NUL inside give their length, as the view would otherwise end there.
  static constexpr std::pair<QByteArrayView, const char*> starts[] = {
      {"\x89PNG", "png"}, {"\xFF\xD8", "jpeg"}, {"GIF8", "gif"},        {"BM", "bmp"},
      {"RIFF", "webp"},   {"II*", "tiff"},      {{"MM\0*", 4}, "tiff"}, {{"\0\0\1\0", 4}, "ico"}};
  for (const auto& [start, format] : starts)
    if (bytes.startsWith(start)) return format;
  return {};
}

qint64 rasterPixels(const QByteArray& bytes) {
  const QByteArray format = rasterFormat(bytes);
  if (format.isNull()) return 0;
  QBuffer buffer;
  buffer.setData(bytes);
  QImageReader reader(&buffer, format);
  reader.setAutoDetectImageFormat(false);
  // An unknown size of -1 by -1 becomes 0. With these bounds the product below is at most 2^60,
  // which fits.
  const QSize size = reader.size().expandedTo({0, 0}).boundedTo({1 << 20, 1 << 20});
  return qint64(size.width()) * size.height() * std::clamp(reader.imageCount(), 1, 1 << 20);
}

void addReductions(RasterFrame& frame) {
  constexpr int smallest = 512;
  // 3000 by 2000 gets one reduction, 1500 by 1000, whose shorter side is below 1024.
  for (QImage image = frame.image; std::min(image.width(), image.height()) >= 2 * smallest;) {
    image = image.scaled(image.size() / 2, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    frame.reductions.push_back(image);
  }
}

std::vector<RasterFrame> readRaster(const QByteArray& bytes, qint64 mostPixels) {
  constexpr size_t mostFrames = 5000;
  const QByteArray format = rasterFormat(bytes);
  if (format.isNull()) return {};
  QByteArray file = bytes;
  const std::optional<QRgba64> key = format == "png" ? takeColorKey(file) : std::nullopt;
  QBuffer buffer(&file);
  QImageReader reader(&buffer, format);
  reader.setAutoDetectImageFormat(false);
  reader.setAutoTransform(true);

  std::vector<RasterFrame> frames;
  // The next frame is taken off before it is read. With 50,000,000 pixels, frames of 4000 by 3000
  // leave 38, 26, 14, 2 and then -10 million, so four are read.
  qint64 room = mostPixels - qint64(reader.size().width()) * reader.size().height();
  QImage image;
  while (room >= 0 && frames.size() < mostFrames && reader.read(&image)) {
    if (key) clearColor(image, *key);
    frames.push_back({image.convertToFormat(QImage::Format_ARGB32_Premultiplied),
                      double(std::max(reader.nextImageDelay(), 20))});
    if (!reader.supportsAnimation()) break;
    room -= qint64(image.width()) * image.height();
  }
  return frames;
}

}  // namespace sarvik
