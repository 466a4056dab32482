#pragma once

#include <QDataStream>
#include <QIODevice>

#include "toolkit/component.h"
#include "toolkit/gauges/gauge_scale.h"

namespace sarvik {

class Gauge;

// One layer of a gauge, which owns it and gives it its place.
class GaugeElement : public Component {
  KV_OBJECT(GaugeElement)

 public:
  Gauge* gauge() const;
  GaugeScale* scale() const;  // the gauge's
  virtual void scaleChanged() { invalidateDisplay(); }

  // Of round elements: the origin in percent of width and height, the radius in percent of the height. An
  // absolute radius that is a number wins.
  double originX() const { return originX_; }
  void setOriginX(double percent);
  double originY() const { return originY_; }
  void setOriginY(double percent);
  double percentRadius() const { return percentRadius_; }
  void setPercentRadius(double percent);
  double radius() const { return radius_; }
  void setRadius(double radius);

  QPointF origin() const;            // in pixels
  virtual double getRadius() const;  // in pixels

  void place(const QRectF& rect);

  QRectF drawnBounds() const override;
  bool containsPoint(QPointF local) const override;
  void paint(QPainter& painter) const override;

 protected:
  // In place of its own drawing, until the next layout. Elements with the same `likeness`, which must hold
  // all that `draw` goes by, share one drawing and its pixels: a dashboard has many gauges of one kind and
  // size.
  void drawShared(const QByteArray& likeness, const std::function<void(Drawing&)>& draw);
  template <class... Parts>
  static QByteArray likenessOf(const Parts&... parts) {
    QByteArray likeness;
    QDataStream stream(&likeness, QIODevice::WriteOnly);
    (stream << ... << parts);
    return likeness;
  }

  void updateDisplay(QSizeF size) override;
  virtual void geometryChanged() { invalidateDisplay(); }

 private:
  struct Shared;

  std::shared_ptr<const Shared> shared_;
  double originX_ = 50, originY_ = 50;
  double percentRadius_ = 50, radius_ = unset;
};

// For the registration of round elements: `.include(addRoundMembers)`.
inline constexpr auto addRoundMembers = [](auto& builder) {
  builder.property("originX", &GaugeElement::originX, &GaugeElement::setOriginX)
      .property("originY", &GaugeElement::originY, &GaugeElement::setOriginY)
      .property("percentRadius", &GaugeElement::percentRadius, &GaugeElement::setPercentRadius)
      .property("radius", &GaugeElement::radius, &GaugeElement::setRadius)
      .method("getRadius", &GaugeElement::getRadius);
};

}  // namespace sarvik
