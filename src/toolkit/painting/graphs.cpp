/*
 * Paints a line or an area into a 32-bit image column by column. The points are mapped to pixels
 * and reduced to one top and one bottom for each quarter of a pixel column; these spans become
 * changes of cover from row to row, which are summed up and blended sixteen columns at a time. A
 * plain colour on an unturned graph goes straight into the image, once for each rectangle of the
 * clip. Other cases are blended into a picture first, which is dyed with the brush and drawn by
 * the painter. Everything relies on points in order of x.
 */
#include "toolkit/painting/graphs.h"

#include <cstring>
#include <span>

#include "toolkit/painting/pixels.h"
#include "toolkit/painting/within_view.h"

namespace sarvik {

namespace {

constexpr int stripsInAPixel = 4;

// Where a graph begins and ends in each of the narrow strips that some columns of pixels are cut into.
class Silhouette {
 public:
  // An untouched strip keeps its top below its bottom, at the infinities, and noteStrip() skips
  // it.
  Silhouette(int left, int width)
      : first_(left * stripsInAPixel),
        tops_(size_t(width) * stripsInAPixel, std::numeric_limits<float>::infinity()),
        bottoms_(tops_.size(), -std::numeric_limits<float>::infinity()) {}

  void addDisc(QPointF center, double radius) {
    const int end = stripFrom(center.x() + radius);
    for (int strip = stripFrom(center.x() - radius); strip < end; ++strip) {
      const double aside = middleOf(strip) - center.x();
      const double reach = std::sqrt(std::max(radius * radius - aside * aside, 0.0));
      cover(strip, center.y() - reach, center.y() + reach);
    }
  }

  // Takes its ends from left to right and drops others. The early return also keeps the slope from
  // a division by zero, as equal x give equal strips.
  void addEdge(QPointF from, QPointF to) {
    const int begin = stripFrom(from.x()), end = stripFrom(to.x());
    if (begin >= end) return;
    const double slope = (to.y() - from.y()) / (to.x() - from.x());
    for (int strip = begin; strip < end; ++strip) {
      const double y = from.y() + (middleOf(strip) - from.x()) * slope;
      cover(strip, y, y);
    }
  }

  // Adds the two long sides, shifted by the radius at right angles: for a way of (3, 4) and a
  // radius of 1, by (0.8, -0.6) and (-0.8, 0.6).
  void addStroke(QPointF from, QPointF to, double radius) {
    const QPointF way = to - from;
    if (way.x() < 1e-6) return;  // the discs at its ends span it
    const QPointF aside = QPointF(way.y(), -way.x()) * (radius / std::sqrt(QPointF::dotProduct(way, way)));
    addEdge(from + aside, to + aside);
    addEdge(from - aside, to - aside);
  }

  float top(int strip) const { return tops_[strip]; }
  float bottom(int strip) const { return bottoms_[strip]; }

 private:
  double middleOf(int strip) const { return (first_ + strip + 0.5) / stripsInAPixel; }
  // With a left of 10 and an x of 10.3 this is 41.2 - 40 + 0.5 = 1.7, so strip 1, whose middle is
  // 10.375. Loops stop before the strip found for their end, so edges that meet share none.
  int stripFrom(double x) const {  // the first whose middle lies beyond
    return int(std::clamp(x * stripsInAPixel - first_ + 0.5, 0.0, double(tops_.size())));
  }
  // Keeps only the extremes and so fills whatever lies between them. This is how two edges become
  // an area, whichever is on top, and it is right only while a vertical meets the graph in one
  // stretch.
  void cover(int strip, double top, double bottom) {
    tops_[strip] = std::min(tops_[strip], float(top));
    bottoms_[strip] = std::max(bottoms_[strip], float(bottom));
  }

  int first_;
  std::vector<float> tops_, bottoms_;
};

// Those points that matter between two verticals, in pixels and from left to right.
std::vector<QPointF> pointsInView(const std::vector<QPointF>& points, const QTransform& transform,
                                  double left, double right) {
  // A negative scale swaps the ends of the view. The scale must not be zero.
  const auto [from, to] =
      std::minmax({(left - transform.dx()) / transform.m11(), (right - transform.dx()) / transform.m11()});
  auto begin = std::ranges::lower_bound(points, from, {}, &QPointF::x);
  auto end = std::ranges::upper_bound(points, to, {}, &QPointF::x);
  // One more point on each side keeps the segments that cross the border. In a view from 50 to
  // 100, points at 60 and 90 are joined by their neighbours at 40 and 120.
  if (begin != points.begin()) --begin;
  if (end != points.end()) ++end;
  std::vector<QPointF> mapped(begin, end);
  const double scaleX = transform.m11(), scaleY = transform.m22();
  for (QPointF& point : mapped)
    point = {point.x() * scaleX + transform.dx(), point.y() * scaleY + transform.dy()};
  // Mirrored points run from right to left, which addEdge() and addStroke() would drop.
  if (scaleX < 0) std::ranges::reverse(mapped);
  return mapped;
}

Silhouette silhouetteOf(const Graph& graph, const QTransform& transform, const QRect& area, double radius) {
  Silhouette silhouette(area.left(), area.width());
  for (const auto* edge : {&graph.points, &graph.lowerEdge}) {
    const std::vector<QPointF> points =
        pointsInView(*edge, transform, area.left() - radius - 1, area.right() + radius + 2);
    for (size_t i = 0; i < points.size(); ++i) {
      if (radius > 0) {
        silhouette.addDisc(points[i], radius);
        if (i > 0) silhouette.addStroke(points[i - 1], points[i], radius);
      } else if (i > 0) {
        silhouette.addEdge(points[i - 1], points[i]);
      }
    }
  }
  return silhouette;
}

// Blends a colour into an image, a few columns at a time and in them row by row, as memory likes it.
class ColumnBlender {
 public:
  // The weight carries all the opacity, so the colour is made opaque. The changes have two spare
  // rows, because a bottom edge at the end of the area writes to the row after it and to the next.
  ColumnBlender(QImage& image, const QRect& area, QRgb color, double opacity)
      : bits_(const_cast<uchar*>(image.constBits())),  // a painter is open on it: it is not to be detached
        stride_(image.bytesPerLine()),
        area_(area),
        color_(color | 0xFF000000),
        weight_(uint16_t(std::lround(opacity * 128))),
        changes_(area.height() + 2) {}

  void blend(const Silhouette& silhouette) {
    for (int left = 0; left < area_.width(); left += columns) {
      const int count = std::min(columns, area_.width() - left);
      firstRow_ = area_.height();
      lastRow_ = -1;
      for (int strip = 0; strip < count * stripsInAPixel; ++strip)
        noteStrip(strip / stripsInAPixel, silhouette.top(left * stripsInAPixel + strip),
                  silhouette.bottom(left * stripsInAPixel + strip));
      blendRows(left, count);
    }
  }

 private:
  static constexpr int columns = 16, lanes = 4;
  static constexpr int wholeStrip = 256 / stripsInAPixel;
  using Pixels = uint32_t __attribute__((vector_size(4 * lanes)));
  using Channels = uint16_t __attribute__((vector_size(4 * lanes)));
  using Row = std::array<Pixels, columns / lanes>;

  void noteStrip(int column, float top, float bottom) {
    top = std::max(top, float(area_.top()));
    bottom = std::min(bottom, float(area_.bottom() + 1));
    // The negation turns away NaN as well as empty spans.
    if (!(top < bottom)) return;
    firstRow_ = std::min(firstRow_, noteEdge(column, top, 1));
    lastRow_ = std::max(lastRow_, noteEdge(column, bottom, -1) + 1);
  }

  // A top at 2.25, in an area from row 0, gives place 144: row 2, part 16. Row 2 gains 48 of 64
  // and row 3 the other 16, so the running sum is whole from there on. A bottom takes the same
  // away; the unsigned lanes may wrap, but their sum comes out right.
  int noteEdge(int column, float y, int sign) {
    const int place = int(y * wholeStrip) - area_.top() * wholeStrip;
    const int row = place / wholeStrip, part = place % wholeStrip;
    changes_[row][column / lanes][column % lanes] += sign * (wholeStrip - part);
    changes_[row + 1][column / lanes][column % lanes] += sign * part;
    return row;
  }

  void blendRows(int left, int count) {
    Row cover{};
    for (int row = firstRow_; row <= lastRow_; ++row) {
      // Taking the changes also clears them for the next columns, so it must happen even in the
      // rows below the area, which are not painted.
      for (size_t i = 0; i < cover.size(); ++i) cover[i] += std::exchange(changes_[row][i], Pixels{});
      if (row >= area_.height()) continue;
      uchar* const place = bits_ + (area_.top() + row) * stride_ + qsizetype(area_.left() + left) * 4;
      if (count == columns)
        blendRow(place, cover, sizeof(Row));
      else
        blendRow(place, cover, size_t(count) * 4);
    }
  }

  [[gnu::always_inline]] void blendRow(uchar* place, const Row& cover, size_t bytes) const {
    Row pixels{};
    std::memcpy(pixels.data(), place, bytes);
    const auto color = Channels(Pixels{} + color_);
    for (size_t i = 0; i < pixels.size(); ++i) {
      // The cover is copied into both halves of a pixel. At most 256 * 128 = 32768 fits 16 bits; a
      // full cover at half opacity gives 256 * 64 >> 7 = 128.
      const Channels share = (Channels(cover[i] | cover[i] << 16) * weight_) >> 7, rest = 256 - share;
      const auto old = Channels(pixels[i]);
      // Each lane holds two channels, mixed apart so that neither spills into the other: 255 * 256
      // still fits.
      pixels[i] = Pixels(((old & 0xFF) * rest + (color & 0xFF) * share) >> 8 |
                         (((old >> 8) * rest + (color >> 8) * share) & 0xFF00));
    }
    std::memcpy(place, pixels.data(), bytes);
  }

  uchar* bits_;
  qsizetype stride_;
  QRect area_;
  uint32_t color_;
  uint16_t weight_;           // of 128
  std::vector<Row> changes_;  // of the cover, from each row to the next
  int firstRow_ = 0, lastRow_ = 0;
};

void blendGraph(QImage& image, const QRect& area, const Graph& graph, const QTransform& transform, QRgb color,
                double opacity, double radius) {
  if (!area.isEmpty())
    ColumnBlender(image, area, color, opacity).blend(silhouetteOf(graph, transform, area, radius));
}

QRegion clipInPixels(QPainter& painter, const QRect& surface) {
  if (!painter.hasClipping()) return surface;
  const QTransform transform = painter.transform();
  // The painter gives its clip in its current coordinates, which are pixels only without a
  // transform.
  painter.resetTransform();
  const QRegion clip = painter.clipRegion() & surface;
  painter.setTransform(transform);
  return clip;
}

// A picture of the pixels `place`, for a graph that `transform` sets upright among them.
QImage pictureOf(const Graph& graph, const QTransform& transform, const QRect& place, QBrush brush,
                 double opacity, double radius) {
  constexpr int largest = 8192;
  if (place.isEmpty() || place.width() > largest || place.height() > largest) return {};
  const QTransform toPicture = transform * QTransform::fromTranslate(-place.left(), -place.top());
  QImage picture(place.size(), QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return {};
  picture.fill(Qt::transparent);
  // Black for now, with the cover as alpha; SourceIn then puts the brush in its place and keeps
  // that shape.
  blendGraph(picture, picture.rect(), graph, toPicture, 0, opacity, radius);
  brush.setTransform(brush.transform() * toPicture);
  QPainter dye(&picture);
  dye.setCompositionMode(QPainter::CompositionMode_SourceIn);
  dye.fillRect(picture.rect(), brush);
  dye.end();
  return picture;
}

// Turned as a whole: the painter would sample it differently for each clip.
QImage turnedPicture(const QImage& upright, const QTransform& transform, const QRect& place) {
  QImage picture(place.size(), QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return {};
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  painter.setTransform(transform * QTransform::fromTranslate(-place.left(), -place.top()));
  painter.drawImage(0, 0, upright);
  painter.end();
  return picture;
}

// With a gradient, or turned: by way of a picture.
void paintGraphAside(QPainter& painter, const Graph& graph, const QBrush& brush, double opacity,
                     double radius) {
  const QTransform device = painter.deviceTransform();
  const QRectF seen = graph.bounds().adjusted(-1, -1, 1, 1) & visibleRect(painter);
  const auto pixelsOf = [&](const QTransform& transform) {
    return grown(pixelsAround(transform.mapRect(seen)), toPixel(radius) + 2);
  };
  QRect place = pixelsOf(device) & QRect(0, 0, painter.device()->width(), painter.device()->height());
  QImage picture;
  if (device.type() <= QTransform::TxScale) {
    place = clipInPixels(painter, place).boundingRect();
    picture = pictureOf(graph, device, place, brush, opacity, radius);
  } else {
    // How long a unit along x is on the screen, so that a mere turn need not resize the picture.
    // At scale 2 and 90 degrees, m11 is 0 and m12 is 2, which gives 2.
    const double scale = std::hypot(device.m11(), device.m12());
    const QTransform upright = QTransform::fromScale(scale, scale);
    const QRect own = pixelsOf(upright);
    picture =
        turnedPicture(pictureOf(graph, upright, own, brush, opacity, radius),
                      QTransform::fromTranslate(own.left(), own.top()) * upright.inverted() * device, place);
  }
  painter.resetTransform();
  painter.drawImage(place.topLeft(), picture);
  painter.setTransform(device);
}

}  // namespace

// Needs at least one point, as does outline().
QRectF Graph::bounds() const {
  double top = points.front().y(), bottom = top;
  for (const auto* edge : {&points, &lowerEdge})
    for (const QPointF& point : *edge) {
      top = std::min(top, point.y());
      bottom = std::max(bottom, point.y());
    }
  return {QPointF(points.front().x(), top), QPointF(points.back().x(), bottom)};
}

QPainterPath Graph::outline() const {
  QPainterPath path(points.front());
  for (const QPointF& point : std::span(points).subspan(1)) path.lineTo(point);
  // Backwards, so that the path goes round the area instead of crossing it.
  for (auto point = lowerEdge.rbegin(); point != lowerEdge.rend(); ++point) path.lineTo(*point);
  return path;
}

// To be asked before paintGraph(), which casts the device to an image and divides by the scale
// unchecked.
bool canPaintGraphs(const QPainter& painter) {
  return paintsPixels(painter) && painter.device()->devicePixelRatio() == 1 &&
         painter.deviceTransform().isInvertible();
}

void paintGraph(QPainter& painter, const Graph& graph, const QBrush& brush, double width) {
  // A line thinner than a pixel is paler instead.
  const bool isLine = graph.lowerEdge.empty();
  // A width of 0.4 becomes a radius of 0.5 at an opacity of 0.4.
  const double radius = isLine ? std::clamp(width, 1.0, 200.0) / 2 : 0;
  const double opacity = isLine ? std::min(width, 1.0) : 1;
  auto& image = static_cast<QImage&>(*painter.device());
  const QTransform transform = painter.deviceTransform();
  const bool isPlain =
      brush.style() == Qt::SolidPattern && transform.type() <= QTransform::TxScale &&
      painter.compositionMode() == QPainter::CompositionMode_SourceOver &&
      (image.format() == QImage::Format_ARGB32_Premultiplied || image.format() == QImage::Format_RGB32);
  if (!isPlain) return paintGraphAside(painter, graph, brush, opacity, radius);
  // The rectangles of a region do not overlap, so no pixel is blended twice.
  for (const QRect& part : clipInPixels(painter, image.rect()))
    blendGraph(image, part, graph, transform, brush.color().rgb(),
               opacity * brush.color().alphaF() * painter.opacity(), radius);
}

}  // namespace sarvik
