/*
 * Replays the recorded shapes, each with its fill below its line. Shape::paint() goes from special
 * cases to the general one: shadows, round boxes and graphs have painters of their own, upright
 * rectangles and edges are filled as pixels of the screen, and the rest goes through outlines and
 * strokes. It relies on what prepare() noted when the shape was added. paintKept() puts a cached
 * picture in front of all this for drawings with many path elements on a small area.
 */
#include <QPainter>
#include <QPainterPathStroker>

#include "toolkit/painting/dashes.h"
#include "toolkit/painting/drawing.h"
#include "toolkit/painting/graphs.h"
#include "toolkit/painting/picture_cache.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/rounded_boxes.h"
#include "toolkit/painting/within_view.h"

// Clipping must not change a pixel, since a picture is painted in pieces. Filled paths, rectangles of whole
// pixels and images keep to that; the painter's own lines and soft rectangles do not, so here they are made
// of the former.

namespace sarvik {

namespace {

// Fills rectangles given in pixels of the screen, whatever the painter's transform, which stands upright.
class PixelFill {
 public:
  // Antialiasing stays off afterwards, so code that fills or strokes paths turns it on for itself.
  explicit PixelFill(QPainter& painter)
      : painter_(painter),
        back_(painter.deviceTransform().inverted()),
        width_(painter.device()->width()),
        height_(painter.device()->height()) {
    painter.setRenderHint(QPainter::Antialiasing, false);
  }

  template <class Paint>
  void operator()(double left, double top, double right, double bottom, const Paint& paint) const {
    // Cut to the surface, a rectangle that lies outside ends with left >= right or top >= bottom,
    // and the loop does not run.
    left = std::max(left, 0.0);
    right = std::min(right, width_);
    bottom = std::min(bottom, height_);
    for (top = std::max(top, 0.0); left < right && top < bottom; top += rowsInABand)
      painter_.fillRect(
          back_.mapRect(QRectF(left, top, right - left, std::min<double>(bottom - top, rowsInABand))), paint);
  }

  template <class Paint>
  void sharply(const QRectF& place, const Paint& paint) const {
    // An empty rectangle shows nothing, although wholePixels() would give it a pixel.
    if (place.isEmpty()) return;
    const auto [left, right] = wholePixels(place.left(), place.right());
    const auto [top, bottom] = wholePixels(place.top(), place.bottom());
    (*this)(left, top, right, bottom, paint);
  }

  // Edges between pixels are soft.
  void softly(const QRectF& place, const QColor& color) const {
    for (const Part& row : split(place.top(), place.bottom()))
      for (const Part& column : split(place.left(), place.right())) {
        // A corner pixel covered by half a row and half a column gets a quarter of the alpha.
        const double cover = row.cover * column.cover;
        if (cover <= 0) continue;
        QColor paler = color;
        if (cover < 1) paler.setAlphaF(float(color.alphaF() * cover));
        (*this)(column.begin, row.begin, column.end, row.end, paler);
      }
  }

 private:
  struct Part {
    double begin, end, cover;  // of each pixel from begin to end
  };
  static std::pair<double, double> wholePixels(double begin, double end) {
    // From 2.3 to 4.6 gives 2 to 5. From 2.1 to 2.4 both ends round to 2, so the pixel around the
    // middle is taken, 2 to 3.
    if (std::round(begin) < std::round(end)) return {std::round(begin), std::round(end)};
    const double pixel = std::floor((begin + end) / 2);
    return {pixel, pixel + 1};
  }
  static std::array<Part, 3> split(double begin, double end) {
    constexpr double grid = 64;
    // Takes out small errors of the transform: 2.999 becomes 3 and leaves no faint extra row.
    begin = std::round(begin * grid) / grid;
    end = std::round(end * grid) / grid;
    const double first = std::ceil(begin), last = std::floor(end);
    // Both ends lie within one pixel: 2.25 to 2.75 gives the pixel 2 to 3 with a cover of 0.5. The
    // other two parts are zero and get skipped.
    if (first > last) return {Part{last, first, end - begin}};
    // From 2.25 to 5.5 the parts are 2 to 3 with 0.75, 3 to 5 in full and 5 to 6 with 0.5.
    return {Part{first - 1, first, first - begin}, Part{first, last, 1}, Part{last, last + 1, end - last}};
  }

  QPainter& painter_;
  QTransform back_;
  double width_, height_;  // of the surface
};

// The whole pixels that a line of some width covers across its direction.
struct Span {
  // Around 10, a width of 3 covers 9 to 12 and a width of 2 covers 9 to 11. The member width must
  // stay declared before start, which is computed from it.
  Span(double middle, double width)
      : width(std::max(1.0, std::round(width))), start(std::floor(middle - (this->width - 1) / 2)) {}
  double end() const { return start + width; }
  double width, start;
};

// More dashes than anybody could tell apart make a solid line.
void strokeWithinView(QPainter& painter, const QPainterPath& path, QPen pen, double curveThreshold = 0.25) {
  constexpr double mostDashes = 10000;
  if (pen.style() != Qt::SolidLine && !(dashCount(path, pen.dashPattern(), pen.widthF()) <= mostDashes))
    pen.setStyle(Qt::SolidLine);
  // On a surface without pixels a plain colour stays a true stroke instead of becoming a filled
  // outline.
  if (!paintsPixels(painter) && pen.brush().style() == Qt::SolidPattern) return painter.strokePath(path, pen);
  QPainterPathStroker stroker(pen);
  stroker.setCurveThreshold(curveThreshold);
  fillWithinView(painter, stroker.createStroke(path), pen.brush());
}

}  // namespace

void Drawing::paint(QPainter& painter) const {
  finish();
  for (const Shape& shape : shapes_) shape.paint(painter);
}

// Whether there is a picture goes by the drawing alone and not by what was painted before, so that the pixels
// are the same however they come about.
void Drawing::paintKept(QPainter& painter) const {
  // Must come first, since elements_ and bounds_ leave out the path under way.
  finish();
  constexpr int costly = 12, pixelsAnElement = 400;
  constexpr qint64 mostPixels = 4 << 20;
  if (elements_ < costly) return paint(painter);
  const QTransform transform = painter.deviceTransform();
  const int margin = screenMargin(transform);
  const QRect place = pixelsAround(transform.mapRect(bounds_)).adjusted(-margin, -margin, margin, margin);
  const qint64 pixels = qint64(place.width()) * place.height();
  // With 20 elements up to 8000 pixels are kept, such as 100 by 80; a larger place is painted
  // directly, as filling it from a picture would gain less.
  if (pixels == 0 || pixels > std::min(qint64(elements_) * pixelsAnElement, mostPixels))
    return paint(painter);

  // Tells changed() and the destructor that there is a picture to drop.
  isKept_ = true;
  paintByPicture(painter, this, place, [this](QPainter& inPicture) { paint(inPicture); });
}

void Drawing::paintShape(QPainter& painter) const {
  finish();
  painter.setRenderHint(QPainter::Antialiasing);
  for (const Shape& shape : shapes_) {
    if (shape.brush.style() != Qt::NoBrush) fillWithinView(painter, shape.outline(), Qt::black);
    if (shape.pen.style() == Qt::NoPen) continue;
    // The copy keeps the noted width and thickness, while its new pen is solid, so gaps between
    // dashes count as covered.
    Shape line = shape;
    line.pen = QPen(Qt::black, shape.lineWidth);
    line.paintLine(painter);
  }
}

bool Drawing::Shape::paintByModel(QPainter& painter) const {
  const bool hasPlainLine = lineColor.isValid() && pen.style() == Qt::SolidLine && !isFixed();
  if ((fills && !fillColor.isValid()) || (lines && !hasPlainLine)) return false;
  // Nothing is to be seen, and true keeps paint() from trying the other ways.
  if (!fills && !lines) return true;
  return paintRoundedBox(
      painter, {rect, radii, fills ? fillColor : Qt::transparent, lines ? lineColor : Qt::transparent,
                lines ? lineWidth : 0, pen.joinStyle() == Qt::RoundJoin});
}

void Drawing::Shape::paint(QPainter& painter) const {
  if (kind == Kind::Shadow) return paintBoxShadow(painter, rect, radii[0]);
  if (kind == Kind::RoundRect && paintByModel(painter)) return;
  if (kind == Kind::Graph && canPaintGraphs(painter)) {
    // A graph has either a fill or a line, so one call is enough. Dashed lines go on to the
    // general way below.
    if (fills) return paintGraph(painter, *graph, brush);
    if (lines && pen.style() == Qt::SolidLine)
      return paintGraph(painter, *graph, pen.brush(), screenWidth(painter.deviceTransform(), Qt::Vertical));
  }
  const bool upright = paintsPixels(painter) && painter.deviceTransform().type() <= QTransform::TxScale;
  // Put back after the fill, so that smoothing does not carry over to the next shape.
  const bool wasSmooth = painter.testRenderHint(QPainter::SmoothPixmapTransform);
  if (fills && smooth) painter.setRenderHint(QPainter::SmoothPixmapTransform);
  if (fills && upright && isSharp) {
    PixelFill(painter).sharply(painter.deviceTransform().mapRect(rect), brush);
  } else if (fills && upright && kind == Kind::Rect && fillColor.isValid()) {
    PixelFill(painter).softly(painter.deviceTransform().mapRect(rect), fillColor);
  } else if (fills) {
    painter.setRenderHint(QPainter::Antialiasing);
    fillWithinView(painter, outline(), brush);
  }
  if (fills && smooth) painter.setRenderHint(QPainter::SmoothPixmapTransform, wasSmooth);

  if (!lines) return;
  if (upright && hasPlainEdges(painter.deviceTransform()))
    paintEdges(painter);
  else
    paintLine(painter);
}

double Drawing::Shape::screenWidth(const QTransform& transform, Qt::Orientation across) const {
  // For a width of 2 under scales of 3 across and 1.5 down, a scaled line is 6 wide horizontally
  // and 3 vertically, ByHeight gives 3 for both and Fixed gives 2.
  if (lineWidth == 0) return 1;
  if (thickness == Thickness::Fixed) return lineWidth;
  const bool byWidth =
      thickness == Thickness::ByWidth || (thickness == Thickness::Scaled && across == Qt::Horizontal);
  if (transform.type() <= QTransform::TxScale)
    return lineWidth * std::abs(byWidth ? transform.m11() : transform.m22());
  return lineWidth * (byWidth ? std::hypot(transform.m11(), transform.m12())
                              : std::hypot(transform.m21(), transform.m22()));
}

void Drawing::Shape::paintLine(QPainter& painter) const {
  const QTransform transform = painter.deviceTransform();
  painter.setRenderHint(QPainter::Antialiasing);
  if (!isFixed()) {
    // The stroker works in units of the drawing, so its tolerance shrinks as the scale grows:
    // 0.025 at a scale of 10. The floor of 0.01 avoids a division by zero.
    const double scale = std::max(std::hypot(transform.m11(), transform.m12()), 0.01);
    return strokeWithinView(painter, outline(), pen, std::max(0.25 / scale, 0.001));
  }
  QBrush brush = pen.brush();
  // The path is mapped to the screen and the painter's transform reset, so that the width is not
  // scaled; the brush has to take over the transform to stay in place.
  brush.setTransform(brush.transform() * transform);
  QPen fixed = pen;
  fixed.setCosmetic(false);
  const bool countsPixels = lineWidth == 0 || thickness == Thickness::Fixed;
  const double pixel = countsPixels && !paintsPixels(painter) ? 0.5 : 1;  // half a point, on a page
  fixed.setWidthF(screenWidth(transform, Qt::Horizontal) * pixel);
  fixed.setBrush(brush);
  painter.resetTransform();
  strokeWithinView(painter, transform.map(outline()), fixed);
  painter.setTransform(transform);
}

// Straight edges along the axes, whose ends and corners look square.
bool Drawing::Shape::hasPlainEdges(const QTransform& transform) const {
  // Thin lines look square at the corners even with round joints, so they may take the pixel way
  // too.
  return hasStraightEdges && (hasSquareEnds || std::max(screenWidth(transform, Qt::Horizontal),
                                                        screenWidth(transform, Qt::Vertical)) < 4.5);
}

// Lines along the axes stand on whole pixels of the screen: crisp at every scale, and filled in no time. One
// thinner than a pixel is paler instead.
void Drawing::Shape::paintEdges(QPainter& painter) const {
  const QTransform& transform = painter.deviceTransform();
  const double widthX = screenWidth(transform, Qt::Horizontal), widthY = screenWidth(transform, Qt::Vertical);
  QColor color = lineColor;
  // Span never gets thinner than a pixel, so a width of 0.25 is shown by a quarter of the alpha.
  if (const double least = std::min(widthX, widthY); least < 1)
    color.setAlphaF(float(color.alphaF() * least));
  const PixelFill fillPixels(painter);
  auto fill = [&](double left, double top, double right, double bottom) {
    if (lineColor.isValid())
      fillPixels(left, top, right, bottom, color);
    else
      fillPixels(left, top, right, bottom, pen.brush());
  };

  const QRectF place = transform.mapRect(rect.normalized());
  if (kind == Kind::Line) {
    const double cap = pen.capStyle() == Qt::FlatCap ? 0 : 0.5;
    if (rect.height() == 0) {
      const Span across(place.top(), widthY);
      // With a width of 3 and square ends, a line from 10 to 20 covers 9 to 22. Adding 0.5 before
      // floor rounds halves the same way on both sides of zero.
      fill(std::floor(place.left() - cap * widthX + 0.5), across.start,
           std::floor(place.right() + cap * widthX + 0.5), across.end());
    } else {
      const Span across(place.left(), widthX);
      fill(across.start, std::floor(place.top() - cap * widthY + 0.5), across.end(),
           std::floor(place.bottom() + cap * widthY + 0.5));
    }
    return;
  }
  const Span left(place.left(), widthX), right(place.right(), widthX);
  const Span top(place.top(), widthY), bottom(place.bottom(), widthY);
  // The edges meet and leave no inside, so one rectangle does; separate ones would overlap and
  // darken a translucent colour.
  if (left.end() >= right.start || top.end() >= bottom.start)
    return fill(left.start, top.start, right.end(), bottom.end());
  fill(left.start, top.start, right.end(), top.end());
  fill(left.start, bottom.start, right.end(), bottom.end());
  // The sides run between top and bottom edge, which already hold the corners, so that no pixel is
  // painted twice.
  fill(left.start, top.end(), left.end(), bottom.start);
  fill(right.start, top.end(), right.end(), bottom.start);
}

}  // namespace sarvik
