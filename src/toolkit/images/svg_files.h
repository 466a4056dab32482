#pragma once

#include <QSvgRenderer>
#include <memory>

namespace sarvik {

struct Svg {
  std::unique_ptr<QSvgRenderer> renderer;
  qint64 byteCount = 0;  // about what it takes in memory
  bool isSlow = false;   // painting it would hold up a frame
};

// A drawing, plain or gzipped. It may hold pictures of up to so many pixels together, but fetches nothing:
// neither from the device nor from elsewhere. None for bytes that are no drawing, and for one that would take
// too long to paint.
Svg readSvg(const QByteArray& bytes, qint64 mostPixels);
bool isQuicklyReadAsSvg(const QByteArray& bytes);

}  // namespace sarvik
