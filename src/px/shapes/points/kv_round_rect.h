/*
 * Declares a rectangle with rounded corners that fills its parent. The box comes from BoxShape;
 * this class adds the radii, as one number or four, and their way into the geometry.
 */
#pragma once

#include "px/shapes/points/point_shape.h"

namespace sarvik {

class KvRoundRect : public BoxShape<PxShapeBase> {
  KV_OBJECT(KvRoundRect)
  KV_MEMBER_THEN(double, tlCornerRadius, setTlCornerRadius, radiusChanged, 5)
  KV_MEMBER_THEN(double, trCornerRadius, setTrCornerRadius, radiusChanged, 5)
  KV_MEMBER_THEN(double, blCornerRadius, setBlCornerRadius, radiusChanged, 5)
  KV_MEMBER_THEN(double, brCornerRadius, setBrCornerRadius, radiusChanged, 5)

 public:
  // One radius, or four with commas between them: top left, top right, bottom left, bottom right.
  QString cornerRadius() const;
  void setCornerRadius(const QString& text);
  double allCornerRadius() const { return allCornerRadius_; }
  void setAllCornerRadius(double radius);
  bool complexCornerRadius() const { return complexCornerRadius_; }
  void setComplexCornerRadius(bool complex);  // false gives every corner the top-left radius

 protected:
  std::optional<GeometryItem::Kind> primitiveKind() const override {
    return GeometryItem::Kind::RoundedRectangle;
  }
  QString geometryText(const QPolygonF& points) const override;
  // Unlike the plain box, this one does not go below the minimum width and height.
  QSizeF boxSize() const override { return parentSizeAboveZero(); }
  void commitProperties() override;

 private:
  // The order is that of the cornerRadius text, which is written from this array; change both
  // together.
  GeometryItem::Radii radii() const {
    return {tlCornerRadius_, trCornerRadius_, blCornerRadius_, brCornerRadius_};
  }
  void radiusChanged();

  // Starts at the same value as the four corners, so both forms agree from the beginning.
  double allCornerRadius_ = 5;
  bool complexCornerRadius_ = false;
  // Set by radiusChanged and cleared by commitProperties once the geometry has the radii.
  bool radiiChanged_ = false;
};

}  // namespace sarvik
