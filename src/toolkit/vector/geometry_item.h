#pragma once

#include "toolkit/painting/drawing.h"
#include "toolkit/painting/paints.h"
#include "toolkit/vector/vector_transform.h"

namespace sarvik {

class GeometryItem;

// A paint that is told, before each draw, for which figure and on which node. It gets the figure's rectangle
// as it is before the figure's transforms, and follows those by itself.
class IFigurePaint {
 public:
  virtual ~IFigurePaint() = default;
  virtual void prepare(const GeometryItem& figure, Node* surface) = 0;
};

// One figure with its paints. Whatever changes its look, also inside a paint, is announced.
class GeometryItem : public Object {
  KV_OBJECT(GeometryItem)

 public:
  // And their texts: "x y width height" for the first two; "x1 y1 x2 y2"; the rectangle and its radii top
  // left, top right, bottom left, bottom right; "x,y x,y ..." for the next two; SVG path data.
  enum class Kind : uint8_t { Rectangle, Ellipse, Line, RoundedRectangle, Polygon, Polyline, Path };
  using Radii = std::array<double, 4>;  // in the order of the text

  explicit GeometryItem(Kind kind = Kind::Path) : kind_(kind) {}

  const QString& data() const { return data_; }
  void setData(const QString& data);  // a wrong number of fields leaves the figure as it is
  void setRadii(const Radii& radii);
  IFill* fill() const { return fill_; }
  void setFill(const Ref<IFill>& fill) { setPaint(fill_, fill, "fill"_n); }
  IStroke* stroke() const { return stroke_; }
  void setStroke(const Ref<IStroke>& stroke) { setPaint(stroke_, stroke, "stroke"_n); }
  const QString& dashes() const { return dashes_; }  // of the outline; see dashes.h
  void setDashes(const QString& pattern) { assign(dashes_, pattern, "dashes"_n); }

  // The figure is first carried by its layout matrix, then by its own transform or, without one, by that of
  // its context.
  const QTransform& layoutMatrix() const { return layoutMatrix_; }
  void setLayoutMatrix(const QTransform& matrix);
  VectorTransform* transform() const { return transform_; }
  void setTransform(const Value& value) { setPaint(transform_, VectorTransform::of(value), "transform"_n); }
  void setTransformContext(const QTransform& matrix);
  QTransform transformMatrix() const;  // the second of the two

  // Before its transforms and without the stroke; none without a figure.
  std::optional<QRectF> bounds() const;
  // Inside the figure or within 2.5 pixels of its outline, whatever its paints are.
  bool isHit(QPointF point) const;
  void draw(Node& surface) const;

 private:
  template <class T>
  void setPaint(Ref<T>& member, const Ref<T>& paint, Name property);
  void lookChanged() { announce("data"_n, QString(), data_); }
  void readFields(QStringView data);
  void readPoints(QStringView data);
  QPainterPath outline() const;

  Kind kind_;
  QString data_;
  QRectF rect_;  // of a line: from end to end
  Radii radii_{};
  QPainterPath path_;
  Ref<IFill> fill_;
  Ref<IStroke> stroke_;
  QString dashes_;
  Ref<VectorTransform> transform_;
  QTransform layoutMatrix_, context_;
};

template <class T>
void GeometryItem::setPaint(Ref<T>& member, const Ref<T>& paint, Name property) {
  const Listener listener(this, &GeometryItem::lookChanged);
  if (member) member->removeEventListener("propertyChange"_n, listener);
  if (paint) paint->addEventListener("propertyChange"_n, listener);
  assign(member, paint, property);
}

}  // namespace sarvik
