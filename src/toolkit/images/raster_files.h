#pragma once

#include <QImage>
#include <vector>

namespace sarvik {

// The kind of a file of pixels by its first bytes, as the image reader names it; null for all else. The
// reader is never left to guess: it would take drawings too, with whatever they fetch.
QByteArray rasterFormat(const QByteArray& bytes);

struct RasterFrame {
  QImage image;                      // premultiplied 32-bit
  double duration = 0;               // milliseconds
  std::vector<QImage> reductions{};  // of a large one, each half as wide as the one before
};
qint64 rasterPixels(const QByteArray& bytes);  // of all frames, by what the file says of itself
void addReductions(RasterFrame& frame);
// As many frames as fit into so many pixels; none for bytes that are no such file.
std::vector<RasterFrame> readRaster(const QByteArray& bytes, qint64 mostPixels);

}  // namespace sarvik
