/*
 * Lets shapes be defined by a list of points from which their geometry text is written. Setting
 * the list, or a change within it, leads to writeGeometry, which passes the result of geometryText
 * to setGeom. A resize of the parent leads through parentResized to handleParentResize, which
 * computes new coordinates and sets a new list. BoxShape replaces the points by two corners, while
 * VertexShape keeps them free and adds inserting and removing.
 */
#pragma once

#include "core/class_info.h"
#include "dashboard/editing/ipoint_shape.h"
#include "px/shapes/points/shape_utils.h"
#include "px/shapes/px_primitives.h"
#include "toolkit/component_events.h"
#include "toolkit/geometry.h"

namespace sarvik {

// For the registration of every shape that dashboards place.
constexpr auto addPointShapeMembers = []<class Class, class Base>(ClassBuilder<Class, Base>& builder) {
  // Each registration has its own builder type, hence the template. Class must offer pointList and
  // setPointList, as KvPath does without deriving from PointShape.
  builder.template implements<IPointShape>()
      .property("pointList", &Class::pointList, &Class::setPointList)
      .feature(describeMember("geom", storedUnless<Class>(&Class::pointList)))
      .feature(PxShapeBase::binder());
};

// A shape whose geometry text is written from a list of points, never the other way, and whose points follow
// the size of its parent.
template <class Base>
class PointShape : public Base, public IPointShape {
 public:
  Ref<ObservableList> pointList() const override { return list_; }
  void setPointList(const Ref<ObservableList>& list) override;
  void handleParentResize(const ResizeEvent&) override;  // stretches the points about the origin
  int getFeedbackType() const override { return PointShapeDefinitions::POLYGON_FEEDBACK; }
  bool geomHitTestPoint(QPointF point, bool inStageCoordinates) const override {
    return Base::geomHitTestPoint(point, inStageCoordinates);
  }

 protected:
  // Subclasses change only the text here; when it is written is decided by setPointList and the
  // list's events.
  virtual QString geometryText(const QPolygonF& points) const {
    return SarvikShapeUtils::arrayOfPointsToString(points);
  }
  void parentChanged(Component* parent) override;

  QPolygonF points() const { return SarvikShapeUtils::pointsOf(list_); }
  QSizeF parentSizeAboveZero() const;
  // Without a given point, the pointer's position in the coordinates of this shape is used.
  QPointF pointOrPointer(std::optional<QPointF> point) const {
    return point.value_or(QPointF(this->mouseX(), this->mouseY()));
  }

 private:
  void writeGeometry() { this->setGeom(geometryText(points())); }
  void parentResized(ResizeEvent& event);

  Ref<ObservableList> list_;
  // The parent whose resize event is listened to. It is kept because parentChanged is told only
  // the new parent and must still remove the listener from the old one.
  WeakRef<Component> followed_;
};

template <class Base>
void PointShape<Base>::setPointList(const Ref<ObservableList>& list) {
  const Listener listener(this, &PointShape::writeGeometry);
  // Leaves the old list before the new one is joined. Setting the same list again therefore still
  // ends with one listener.
  if (list_) list_->removeEventListener("collectionChange"_n, listener);
  const Ref<ObservableList> old = std::exchange(list_, list);
  // A null list writes nothing, so the last geometry text remains.
  if (list_) {
    list_->addEventListener("collectionChange"_n, listener);
    writeGeometry();
  }
  // Only another list is announced; the same one just has its geometry written again.
  if (old != list_) this->announce("pointList"_n, old, list_);
}

template <class Base>
void PointShape<Base>::parentChanged(Component* parent) {
  Base::parentChanged(parent);
  const Listener listener(this, &PointShape::parentResized);
  if (followed_) followed_->removeEventListener("resize"_n, listener);
  followed_ = parent;
  if (parent) parent->addEventListener("resize"_n, listener);
}

template <class Base>
void PointShape<Base>::parentResized(ResizeEvent& event) {
  // Points that already span the parent's size are left alone, and an empty list has nothing to
  // stretch.
  if (list_ && list_->length() > 0 && getRectBounds(points()).size() != this->parent()->ownSize())
    handleParentResize(event);
}

template <class Base>
QSizeF PointShape<Base>::parentSizeAboveZero() const {
  // Raises each side to its minimum. A factor of 0 would move all points onto one line or spot,
  // and no later factor could spread them again.
  return this->parent()->ownSize().expandedTo({Base::MIN_WIDTH, Base::MIN_HEIGHT});
}

// An axis along which the points have no extent stays as it is.
template <class Base>
void PointShape<Base>::handleParentResize(const ResizeEvent&) {
  if (!this->parent() || !list_) return;
  const QSizeF size = parentSizeAboveZero(), extent = getRectBounds(points()).size();
  const auto factor = [](double wanted, double present) {
    return std::isfinite(wanted / present) ? wanted / present : 1;
  };
  // An extent of 50 by 0 in a parent of 100 by 40 gives the factors 2 and 1: x values double and y
  // values stay.
  const double across = factor(size.width(), extent.width()), down = factor(size.height(), extent.height());
  const std::vector<Value> items = list_->toArray();
  // The listener is taken off while the points move, so no geometry is written from a list that is
  // half stretched.
  list_->removeEventListener("collectionChange"_n, {this, &PointShape::writeGeometry});
  for (const Value& item : items)
    if (auto* point = item.as<Point>()) {
      point->setX(point->x() * across);
      point->setY(point->y() * down);
    }
  // The same items go into a new list, so that setPointList sees a difference and announces it. It
  // also writes the geometry once and starts listening again.
  setPointList(make<ObservableList>(items));
}

// Two points, the origin and the opposite corner of the parent.
template <class Base>
class BoxShape : public PointShape<Base> {
 public:
  int getFeedbackType() const override { return PointShapeDefinitions::RECTANGLE_FEEDBACK; }
  void handleParentResize(const ResizeEvent&) override {
    if (!this->parent()) return;
    const QSizeF size = boxSize();
    // The former points are dropped, not scaled: a parent of 100 by 50 gives (0,0) and (100,50).
    // No earlier list is needed.
    this->setPointList(SarvikShapeUtils::toPointList({{0, 0}, {size.width(), size.height()}}));
  }

 protected:
  // Called only with a parent present; an override may rely on that and must not return a size
  // without one.
  virtual QSizeF boxSize() const { return this->parent()->ownSize(); }
};

// Straight edges from vertex to vertex; the closing one counts also for an open figure.
template <class Base>
class VertexShape : public PointShape<Base> {
 public:
  // Returns false when no edge is near enough, and the list is then unchanged.
  bool insertPoint(std::optional<QPointF> point = {}) override {
    return SarvikShapeUtils::insertOnNearestEdge(this->pointList(), this->pointOrPointer(point));
  }
  QPolygonF removePoints(const QPolygonF& points, const std::vector<int>& indices) const override {
    return SarvikShapeUtils::withoutVertices(points, indices);
  }

 protected:
  QString geometryText(const QPolygonF& points) const override {
    return SarvikShapeUtils::arrayOfPointsToString(points, u' ');
  }
};

}  // namespace sarvik
