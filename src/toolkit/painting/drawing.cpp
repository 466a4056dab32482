/*
 * Records figures as shapes for painting to replay, and answers where they are and what they
 * cover. Figures grow a path under way, or a lone rectangle kept beside it, until finish() closes
 * it into a Shape with the current brush and pen and hands it to add(), which keeps the totals.
 * The style setters finish first, so that a new style leaves earlier figures alone. Questions
 * finish too, which is why the state under way is mutable. Drawing calls report to changed(),
 * which drops a kept picture and damages the node.
 */
#include "toolkit/painting/drawing.h"

#include <QPainter>
#include <QPainterPathStroker>
#include <cmath>

#include "toolkit/node.h"
#include "toolkit/painting/graphs.h"
#include "toolkit/painting/picture_cache.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/rounded_boxes.h"

namespace sarvik {

namespace {

constexpr double hairline = 0.0001;  // up to here a width means the thinnest line
constexpr double widestLine = 10000, longestMiter = 255;

void addBox(QPainterPath& path, const QRectF& rect, const std::array<double, 4>& radii) {
  if (radii == std::array<double, 4>{})
    path.addRect(rect);
  else
    addRoundRect(path, rect, radii);
}

}  // namespace

Drawing::~Drawing() {
  // The cache knows the picture by this address, which a later Drawing may be given.
  if (isKept_) PictureCache::drop(this);
}

// --- recording ---

void Drawing::clear() {
  // Asked before the reset, so that clearing an empty drawing damages nothing.
  const bool wasEmpty = isEmpty();
  shapes_.clear();
  elements_ = 0;
  hasFixedLines_ = false;
  current_ = {};
  currentRect_ = bounds_ = {};
  position_ = {};
  brush_ = Qt::NoBrush;
  pen_ = Qt::NoPen;
  if (!wasEmpty) changed();
}

void Drawing::lineStyle(double width, uint32_t color, double alpha) {
  lineStyle({.width = width, .color = color, .alpha = alpha});
}

void Drawing::lineStyle(const LineStyle& style) {
  finish();
  if (std::isnan(style.width)) {
    pen_ = Qt::NoPen;
    return;
  }
  const Qt::PenCapStyle caps = style.caps == QLatin1String("none")     ? Qt::FlatCap
                               : style.caps == QLatin1String("square") ? Qt::SquareCap
                                                                       : Qt::RoundCap;
  const Qt::PenJoinStyle joints = style.joints == QLatin1String("miter")   ? Qt::SvgMiterJoin
                                  : style.joints == QLatin1String("bevel") ? Qt::BevelJoin
                                                                           : Qt::RoundJoin;
  // Widths up to 0.0001, negative ones too, become 0, the line that stays one pixel wide at every
  // scale. A width of 12000 is cut to 10000.
  pen_ = QPen(toColor(style.color, style.alpha),
              style.width > hairline ? std::min(style.width, widestLine) : 0, Qt::SolidLine, caps, joints);
  pen_.setMiterLimit(std::max(0.0, lengthOrZero(style.miterLimit, longestMiter)));
  // The mode names the direction whose scaling is ignored, so "horizontal" makes the width follow
  // the vertical scale. Other texts give a line that scales both ways.
  thickness_ = style.scaleMode == QLatin1String("none")         ? Thickness::Fixed
               : style.scaleMode == QLatin1String("horizontal") ? Thickness::ByHeight
               : style.scaleMode == QLatin1String("vertical")   ? Thickness::ByWidth
                                                                : Thickness::Scaled;
}

void Drawing::lineBrush(const QBrush& brush) {
  finish();
  if (pen_.style() != Qt::NoPen) pen_.setBrush(brush);
}

void Drawing::lineDashes(const std::vector<double>& lengths) {
  finish();
  if (pen_.style() == Qt::NoPen) return;
  if (lengths.empty()) {
    pen_.setStyle(Qt::SolidLine);
    return;
  }
  // With a width of 4 the lengths 8, 4 become the pattern 2, 1; a hairline counts as 1 wide. QPen
  // expects an even number of entries, which parseDashes() sees to.
  const double unit = pen_.widthF() > 0 ? pen_.widthF() : 1;  // patterns count in widths
  QList<qreal> pattern;
  for (double length : lengths) pattern.append(length / unit);
  pen_.setDashPattern(pattern);
  if (pen_.capStyle() == Qt::RoundCap) pen_.setCapStyle(Qt::FlatCap);  // round ends would fill short gaps
}

void Drawing::noLine() {
  finish();
  pen_ = Qt::NoPen;
}

void Drawing::beginFill(uint32_t color, double alpha) {
  beginFill(QBrush(toColor(color, alpha)));
}

void Drawing::beginFill(const QBrush& brush) {
  // Closes the path under way while brush_ is still the one it was drawn with.
  finish();
  brush_ = brush;
}

// With one more pixel on each side, alike: brushes go on behind an edge, so a soft one would show the
// opposite.
static QImage withWiderEdges(const QImage& image) {
  QImage wider(image.size() + QSize(2, 2), QImage::Format_ARGB32_Premultiplied);
  if (wider.isNull()) return {};
  QPainter painter(&wider);
  // A new QImage holds arbitrary pixels, so they must be replaced and not blended with.
  painter.setCompositionMode(QPainter::CompositionMode_Source);
  // Stretched over the whole surface, the image fills the outer ring with its own edge pixels; the
  // copy at 1, 1 then covers all but that ring.
  painter.drawImage(wider.rect(), image);
  painter.drawImage(1, 1, image);
  return wider;
}

void Drawing::beginImageFill(const QImage& image, const QTransform& matrix, bool repeat, bool smooth) {
  if (image.isNull()) return beginFill(QBrush());
  QBrush brush(repeat ? image : withWiderEdges(image));
  // The added pixel would push the image right and down by one, so the brush starts at -1, -1 in
  // the image's own units, before the matrix applies.
  brush.setTransform(repeat ? matrix : QTransform::fromTranslate(-1, -1) * matrix);
  beginFill(brush);
  // Set after beginFill(), whose finish() must still close the earlier shape with the old
  // smoothing and limit. Both then hold until endFill().
  smooth_ = smooth;
  if (!repeat) fillLimit_.addPolygon(matrix.map(QPolygonF(QRectF(image.rect()))));
}

void Drawing::endFill() {
  finish();
  brush_ = Qt::NoBrush;
  fillLimit_ = {};
  smooth_ = false;
}

QPainterPath& Drawing::extend() {
  // A second figure ends the special case of the lone rectangle: it moves into the path, ahead of
  // what follows.
  if (!currentRect_.isNull()) addBox(current_, std::exchange(currentRect_, {}), currentRadii_);
  // Without a moveTo a line goes on from where the last shape ended.
  if (current_.elementCount() == 0) current_.moveTo(position_);
  changed();
  return current_;
}

// Figures of one fill make one shape, since they leave holes in each other. Lines alone are kept apart:
// straight ones along the axes are crisp then, and quick.
QPainterPath& Drawing::begin() {
  if (brush_.style() == Qt::NoBrush) finish();
  return extend();
}

void Drawing::moveTo(double x, double y) {
  begin().moveTo(x, y);
}
void Drawing::lineTo(double x, double y) {
  extend().lineTo(x, y);
}
void Drawing::curveTo(double controlX, double controlY, double x, double y) {
  extend().quadTo(controlX, controlY, x, y);
}

void Drawing::arc(QPointF center, double radius, double startAngle, double sweep) {
  const QRectF box(center.x() - radius, center.y() - radius, 2 * radius, 2 * radius);
  // Asked before extend(), which puts a start point into an empty path and would make each arc
  // look joined.
  const bool joins = current_.elementCount() > 0;
  QPainterPath& path = extend();
  // Qt counts angles counter-clockwise, hence the minus signs here and below. This move also
  // replaces the start point that extend() set.
  if (!joins) path.arcMoveTo(box, -startAngle);
  path.arcTo(box, -startAngle, -sweep);
}

void Drawing::wedge(QPointF center, double radius, double startAngle, double sweep) {
  // Leaves a path with one point, so arc() joins it with a line from the centre; closing the
  // figure adds the other straight side.
  moveTo(center.x(), center.y());
  arc(center, radius, startAngle, sweep);
  extend().closeSubpath();
}

void Drawing::polyline(const std::vector<QPointF>& points) {
  bool begun = false;
  for (const QPointF& point : points) {
    // Leaves no gap: the points before and after are joined by a line.
    if (!std::isfinite(point.x()) || !std::isfinite(point.y())) continue;
    if (begun)
      lineTo(point.x(), point.y());
    else
      moveTo(point.x(), point.y());
    begun = true;
  }
}

void Drawing::graph(std::vector<QPointF> points) {
  if (!points.empty()) addGraph({std::move(points), {}}, Qt::NoBrush, pen_);
}

void Drawing::band(std::vector<QPointF> upperEdge, std::vector<QPointF> lowerEdge) {
  if (!upperEdge.empty() && !lowerEdge.empty())
    addGraph({std::move(upperEdge), std::move(lowerEdge)}, brush_, Qt::NoPen);
}

void Drawing::addGraph(Graph graph, const QBrush& brush, const QPen& pen) {
  constexpr double mostDashes = 2000;  // more look solid
  finish();
  Shape shape;
  shape.kind = Shape::Kind::Graph;
  shape.rect = graph.bounds();
  shape.brush = brush;
  shape.pen = pen;
  shape.thickness = thickness_;
  // The negated comparison also holds for a count that is no number, so such a line turns solid as
  // well.
  if (pen.style() == Qt::CustomDashLine &&
      !(dashCount(graph.outline(), pen.dashPattern(), pen.widthF()) <= mostDashes))
    shape.pen.setStyle(Qt::SolidLine);
  shape.graph = std::make_shared<Graph>(std::move(graph));
  add(std::move(shape));
  changed();
}

void Drawing::sharpRect(const QRectF& rect) {
  finish();
  Shape shape;
  shape.kind = Shape::Kind::Rect;
  shape.isSharp = true;
  shape.rect = rect.normalized();
  shape.brush = brush_;
  shape.pen = pen_;
  shape.thickness = thickness_;
  add(std::move(shape));
  changed();
}

void Drawing::rect(double x, double y, double width, double height) {
  box(QRectF(x, y, width, height).normalized(), {});
}

void Drawing::box(const QRectF& rect, const std::array<double, 4>& radii) {
  if (brush_.style() == Qt::NoBrush) finish();
  // With a fill, a second box must go into the same path as the first to leave a hole where they
  // overlap. Without one, finish() has just closed what came before.
  if (!current_.isEmpty() || !currentRect_.isNull()) {
    addBox(extend(), rect, radii);
    return;
  }
  // A lone moveTo counts as empty but is still an element, and a later arc() would take it for a
  // path to join.
  current_ = {};
  currentRect_ = rect;
  currentRadii_ = radii;
  changed();
}

void Drawing::roundRect(const QRectF& rect, double radius) {
  roundRect(rect, {radius, radius, radius, radius});
}

static std::array<double, 4> radiiWithin(const QRectF& rect, std::array<double, 4> radii) {
  const double most = std::min(rect.width(), rect.height()) / 2;
  // In a rectangle of 30 by 10 a radius of 8 becomes 5. With 0.0 as the first argument of
  // std::max, a radius that is no number ends as 0 too.
  for (double& radius : radii) radius = std::max(0.0, std::min(radius, most));
  return radii;
}

void Drawing::roundRect(const QRectF& rect, const std::array<double, 4>& radii) {
  box(rect.normalized(), radiiWithin(rect, radii));
}

void addRoundRect(QPainterPath& path, const QRectF& rect, const std::array<double, 4>& radii) {
  const std::array<double, 4> r = radiiWithin(rect, radii);
  path.moveTo(rect.left(), rect.top() + r[0]);
  // Each corner clockwise, from where its arc begins.
  auto corner = [&path](QPointF point, QPointF inwards, double radius, double start) {
    // An arc without size adds nothing, so the corner point itself has to be added or the outline
    // would cut across it.
    if (radius == 0) return path.lineTo(point);
    // For a top right corner at 100, 0 with radius 10 the centre is 90, 10, and the arc runs from
    // 90 degrees, its top, clockwise to 0, its right side.
    const QPointF center = point + inwards * radius;
    path.arcTo(center.x() - radius, center.y() - radius, 2 * radius, 2 * radius, start, -90);
  };
  corner(rect.topLeft(), {1, 1}, r[0], 180);
  corner(rect.topRight(), {-1, 1}, r[1], 90);
  corner(rect.bottomRight(), {-1, -1}, r[2], 0);
  corner(rect.bottomLeft(), {1, -1}, r[3], 270);
  path.closeSubpath();
}

void Drawing::circle(double x, double y, double radius) {
  begin().addEllipse(QPointF(x, y), radius, radius);
}
void Drawing::ellipse(const QRectF& rect) {
  begin().addEllipse(rect);
}
void Drawing::path(const QPainterPath& path) {
  begin().addPath(path);
}

void Drawing::fillRect(const QRectF& rect, uint32_t color, double alpha) {
  // What is under way must come before this shape to lie below it. The current brush and pen are
  // neither used nor changed.
  finish();
  Shape shape;
  shape.kind = Shape::Kind::Rect;
  shape.rect = rect.normalized();
  shape.brush = toColor(color, alpha);
  add(std::move(shape));
  changed();
}

void Drawing::roundRect(const QRectF& rect, const std::array<double, 4>& radii,
                        const std::array<uint32_t, 2>& colors, const std::array<double, 2>& alphas,
                        const QRectF& gradientRect, const QRectF& hole,
                        const std::array<double, 4>& holeRadii) {
  const QColor top = toColor(colors[0], alphas[0]), bottom = toColor(colors[1], alphas[1]);
  const QRectF span = gradientRect.isNull() ? rect : gradientRect;
  QLinearGradient gradient(0, span.top(), 0, span.bottom());
  gradient.setStops({{0, top}, {1, bottom}});

  const QPen pen = std::exchange(pen_, Qt::NoPen);
  // Equal colours make a plain brush, for which prepare() notes a fillColor; the quicker ways of
  // painting depend on that.
  beginFill(top == bottom ? QBrush(top) : QBrush(gradient));
  roundRect(rect, radii);
  // Goes into the same path as the box, since the fill is still on, and the even-odd rule leaves
  // it empty.
  if (!hole.isEmpty()) roundRect(hole, holeRadii);
  endFill();
  // Put back after endFill() has closed the shape, which would otherwise get this line. The fill
  // that was on before the call is not put back.
  pen_ = pen;
}

void Drawing::shadow(const QRectF& box, double radius) {
  finish();
  Shape shape;
  shape.kind = Shape::Kind::Shadow;
  shape.rect = box.normalized();
  // Sets the first radius alone, the one that painting a shadow reads.
  shape.radii = radiiWithin(box, {radius});
  // Keeps add() from dropping the shape as one that has neither fill nor line.
  shape.brush = Qt::black;
  add(std::move(shape));
  changed();
}

// Need not call changed(): the calls that drew the figures have done so. A lone moveTo counts as
// empty and stays for the next line.
void Drawing::finish() const {
  if (current_.isEmpty() && currentRect_.isNull()) return;
  Shape shape;
  shape.brush = brush_;
  shape.pen = pen_;
  shape.thickness = thickness_;
  shape.smooth = smooth_;
  if (!currentRect_.isNull()) {
    shape.radii = currentRadii_;
    shape.kind = shape.radii == std::array<double, 4>{} ? Shape::Kind::Rect : Shape::Kind::RoundRect;
    shape.rect = std::exchange(currentRect_, {});
    position_ = shape.rect.topLeft();
  } else {
    position_ = current_.currentPosition();
    shape.path = std::exchange(current_, {});
    if (shape.path.elementCount() == 2 && shape.path.elementAt(1).isLineTo()) {
      shape.kind = Shape::Kind::Line;
      // The corners hold start and end as drawn, so width and height may be negative and must not
      // be normalized here: that would flip a line that rises to the right.
      shape.rect = QRectF(shape.path.elementAt(0), QPointF(shape.path.elementAt(1)));
      shape.path = {};
      // A single line encloses nothing to fill.
      shape.brush = Qt::NoBrush;
    }
  }
  if (!fillLimit_.isEmpty()) {
    // The limit cuts the fill but not the line, so they become two shapes, the fill first to lie
    // below.
    Shape line = shape;
    line.brush = Qt::NoBrush;
    shape.pen = Qt::NoPen;
    // outline() goes by the kind, which may therefore change only after this.
    shape.path = shape.outline().intersected(fillLimit_);
    shape.kind = Shape::Kind::Path;
    add(std::move(shape));
    shape = std::move(line);
  }
  add(std::move(shape));
}

void Drawing::add(Shape shape) const {
  if (shape.brush.style() == Qt::NoBrush && shape.pen.style() == Qt::NoPen) return;
  constexpr double far = 1000 * largestLength;
  const QRectF extent = shape.kind == Shape::Kind::Path ? shape.path.controlPointRect() : shape.rect;
  // Also false when a coordinate is no number, so that such a shape cannot spoil the bounds of the
  // whole drawing.
  if (!(std::abs(extent.x()) + std::abs(extent.y()) + std::abs(extent.width()) + std::abs(extent.height()) <
        far))
    return;
  // Must come before the totals: bounds() reads hasStraightEdges, and isFixed() would take an
  // unset lineWidth of 0 for a hairline.
  shape.prepare();
  bounds_ |= shape.bounds();
  elements_ += shape.kind == Shape::Kind::Line ? 2 : shape.path.elementCount();
  hasFixedLines_ |= shape.pen.style() != Qt::NoPen && shape.isFixed();
  shapes_.push_back(std::move(shape));
}

// Notes what painting asks of brush and pen each time.
void Drawing::Shape::prepare() {
  if (brush.style() == Qt::SolidPattern) fillColor = brush.color();
  if (pen.brush().style() == Qt::SolidPattern) lineColor = pen.color();
  // What has alpha 0 is there for the pointer only.
  fills = brush.style() != Qt::NoBrush && (!fillColor.isValid() || fillColor.alpha() > 0);
  lines = pen.style() != Qt::NoPen && (!lineColor.isValid() || lineColor.alpha() > 0);
  lineWidth = pen.widthF();
  // Such edges can be filled as whole pixels, and bounds() gives them half a width of room without
  // regard to slanted ends.
  hasStraightEdges =
      pen.style() == Qt::SolidLine &&
      (kind == Kind::Rect || (kind == Kind::Line && (rect.width() == 0 || rect.height() == 0)));
  hasSquareEnds = kind == Kind::Rect ? pen.joinStyle() == Qt::SvgMiterJoin : pen.capStyle() != Qt::RoundCap;
}

void Drawing::changed() {
  // The flag is cleared along with the picture, so a run of changes asks the cache once.
  if (std::exchange(isKept_, false)) PictureCache::drop(this);
  if (node_) node_->damage();
}

// --- asking ---

QRectF Drawing::bounds() const {
  finish();
  return bounds_;
}

bool Drawing::contains(QPointF point) const {
  finish();
  return std::any_of(shapes_.begin(), shapes_.end(),
                     [point](const Shape& shape) { return shape.contains(point); });
}

QPainterPath Drawing::Shape::outline() const {
  if (kind == Kind::Path) return path;
  if (kind == Kind::Graph) return graph->outline();
  QPainterPath outline;
  if (kind == Kind::Line) {
    outline.moveTo(rect.topLeft());
    outline.lineTo(rect.bottomRight());
  } else if (kind != Kind::Shadow) {
    addBox(outline, rect, radii);
  }
  return outline;
}

// How far the corners of a line's ends and joints may lie from its middle, in half widths.
static double farthestPoint(const QPen& pen, bool hasJoints) {
  const bool hasMiters = hasJoints && pen.joinStyle() == Qt::SvgMiterJoin;
  // A square end has its corner at the diagonal of half a width, the square root of 2. A miter
  // limit counts in whole widths, hence the 2.
  return std::max(pen.capStyle() == Qt::SquareCap ? M_SQRT2 : 1, hasMiters ? 2 * pen.miterLimit() : 1);
}

QRectF Drawing::Shape::bounds() const {
  if (kind == Kind::Shadow) return boxShadowBounds(rect);
  const QRectF inner = kind == Kind::Path ? path.boundingRect() : rect.normalized();
  if (pen.style() == Qt::NoPen) return inner;
  // A path 4 wide with miter joints and a limit of 3 reaches 2 * 6 = 12. Lines thinner than 1 get
  // the room of 1.
  double reach = std::max(pen.widthF(), 1.0) / 2;
  const bool hasJoints = kind == Kind::Path || kind == Kind::Graph;
  if (hasJoints || (kind == Kind::Line && !hasStraightEdges)) reach *= farthestPoint(pen, hasJoints);
  return inner.adjusted(-reach, -reach, reach, reach);
}

bool Drawing::Shape::contains(QPointF point) const {
  if (!bounds().contains(point)) return false;
  if (brush.style() != Qt::NoBrush && (kind == Kind::Rect ? rect.contains(point) : outline().contains(point)))
    return true;
  if (pen.style() == Qt::NoPen) return false;
  QPainterPathStroker stroker(pen);
  // Gives a hairline something to hit; bounds() allows for the same least width.
  stroker.setWidth(std::max(pen.widthF(), 1.0));
  // Gaps between dashes catch the pointer too.
  stroker.setDashPattern(Qt::SolidLine);
  return stroker.createStroke(outline()).contains(point);
}

int Drawing::screenMargin(const QTransform& transform) const {
  double reach = 0;
  if (hasFixedLines_)
    for (const Shape& shape : shapes_)
      if (shape.lines && shape.isFixed())
        reach = std::max(
            reach, farthestPoint(shape.pen, true) * shape.screenWidth(transform, Qt::Horizontal) / 2 + 1);
  return toPixel(std::ceil(reach));
}

}  // namespace sarvik
