/*
 * Turns the text of a figure into geometry and draws it with its paints. Depending on the kind,
 * setData() fills the rectangle and radii or the path, and outline() makes one transformed path
 * from whichever is in use. Drawing and hit testing share that path, so they agree on where the
 * figure is. Changes of look, also those inside a paint, end in lookChanged().
 */
#include "toolkit/vector/geometry_item.h"

#include <QPainterPathStroker>

#include "core/class_info.h"
#include "core/numbers.h"
#include "toolkit/node.h"
#include "toolkit/painting/dashes.h"
#include "toolkit/vector/path_data.h"

namespace sarvik {

KV_REGISTER(GeometryItem, Object, "")
    .property("data", &GeometryItem::data, &GeometryItem::setData)
    .property("fill", &GeometryItem::fill, &GeometryItem::setFill)
    .property("stroke", &GeometryItem::stroke, &GeometryItem::setStroke)
    .property("dashes", &GeometryItem::dashes, &GeometryItem::setDashes)
    .property("transform", &GeometryItem::transform, &GeometryItem::setTransform);

static double coordinate(QStringView field) {
  const double number = textToNumber(field);
  // What is no finite number counts as 0, which keeps bounds and paths finite.
  return std::isfinite(number) ? number : 0;
}

static GeometryItem::Radii clockwise(const GeometryItem::Radii& radii) {
  // The text names the bottom left before the bottom right; going round, it is the other way: 1 2
  // 3 4 becomes 1 2 4 3.
  return {radii[0], radii[1], radii[3], radii[2]};
}

void GeometryItem::setData(const QString& data) {
  if (kind_ == Kind::Path)
    path_ = parsePathData(data);
  else if (kind_ == Kind::Polygon || kind_ == Kind::Polyline)
    readPoints(data);
  else
    readFields(data);
  data_ = data;
  lookChanged();
}

void GeometryItem::setRadii(const Radii& radii) {
  if (std::exchange(radii_, radii) != radii) lookChanged();
}

void GeometryItem::setLayoutMatrix(const QTransform& matrix) {
  if (std::exchange(layoutMatrix_, matrix) != matrix) lookChanged();
}

void GeometryItem::setTransformContext(const QTransform& matrix) {
  if (std::exchange(context_, matrix) != matrix) lookChanged();
}

QTransform GeometryItem::transformMatrix() const {
  // The own transform is worked out for the bounds as the layout matrix leaves them, since that
  // matrix is applied first.
  return transform_ ? transform_->matrixFor(layoutMatrix_.mapRect(bounds().value_or(QRectF()))) : context_;
}

void GeometryItem::readFields(QStringView data) {
  if (data.isEmpty()) rect_ = {};
  const auto fields = data.split(u' ');
  // Empty text has cleared the rectangle above and also leaves here, as splitting it gives a
  // single field.
  if (fields.size() != (kind_ == Kind::RoundedRectangle ? 8 : 4)) return;
  const QPointF first(coordinate(fields[0]), coordinate(fields[1]));
  const QPointF second(coordinate(fields[2]), coordinate(fields[3]));
  // A line keeps its direction, even with a negative width or height. Other figures are
  // normalized: "10 10 -4 5" becomes a rectangle at x 6, 4 wide.
  rect_ = kind_ == Kind::Line ? QRectF(first, second) : QRectF(first, first + second).normalized();
  for (qsizetype i = 4; i < fields.size(); ++i) radii_[size_t(i - 4)] = coordinate(fields[i]);
}

void GeometryItem::readPoints(QStringView data) {
  QPolygonF points;
  for (QStringView token : data.split(u' '))
    if (const auto pair = token.split(u','); pair.size() == 2)
      points.append({coordinate(pair[0]), coordinate(pair[1])});
  path_ = {};
  path_.addPolygon(points);
  if (kind_ == Kind::Polygon) path_.closeSubpath();
}

std::optional<QRectF> GeometryItem::bounds() const {
  if (!path_.isEmpty()) return path_.boundingRect();
  // A rectangle is null only if both width and height are 0. A level line, with no height, thus
  // still has bounds and is drawn.
  return rect_.isNull() ? std::nullopt : std::optional(rect_.normalized());
}

QPainterPath GeometryItem::outline() const {
  QPainterPath outline = path_;
  if (kind_ == Kind::Rectangle) outline.addRect(rect_);
  if (kind_ == Kind::Ellipse) outline.addEllipse(rect_);
  if (kind_ == Kind::Line) outline.addPolygon(QPolygonF({rect_.topLeft(), rect_.bottomRight()}));
  if (kind_ == Kind::RoundedRectangle) addRoundRect(outline, rect_, clockwise(radii_));
  return (layoutMatrix_ * transformMatrix()).map(outline);
}

bool GeometryItem::isHit(QPointF point) const {
  const QPainterPath figure = outline();
  // The band is laid around the transformed outline, so it stays 5 wide however much the figure is
  // scaled. A line has no inside and is hit by its band alone.
  const QPen band(Qt::black, 5, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin);
  return (kind_ != Kind::Line && figure.contains(point)) ||
         QPainterPathStroker(band).createStroke(figure).contains(point);
}

void GeometryItem::draw(Node& surface) const {
  const std::optional<QRectF> area = bounds();
  if (!area) return;
  const QTransform placement = layoutMatrix_ * transformMatrix();
  const auto prepare = [&](Paint* paint) {
    auto* told = dynamic_cast<IFigurePaint*>(paint);
    if (told) told->prepare(*this, &surface);
    // A paint that was told of the figure gets the plain bounds, as it follows the transforms
    // itself; another gets the box around the figure where it is drawn.
    return told ? *area : placement.mapRect(*area);
  };
  Drawing& drawing = surface.drawing();
  if (stroke_) stroke_->apply(drawing, prepare(stroke_));
  if (!dashes_.isEmpty()) drawing.lineDashes(parseDashes(dashes_));
  const bool isFilled = fill_ && kind_ != Kind::Line;
  if (isFilled) fill_->begin(drawing, prepare(fill_));
  // The short way takes the numbers as they are, so it holds only while no transform applies.
  if (kind_ == Kind::Rectangle && placement.isIdentity())
    drawing.rect(rect_.x(), rect_.y(), rect_.width(), rect_.height());
  else
    drawing.path(outline());
  if (isFilled) fill_->end(drawing);
  drawing.noLine();
}

}  // namespace sarvik
