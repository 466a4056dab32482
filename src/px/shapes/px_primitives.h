/*
 * Gives the shapes their figures: each class differs from PxShapeBase in the kind that
 * primitiveKind() returns. The base asks for it in createChildren, to make the geometry, and in
 * setGeom, to decide what happens to commas.
 */
#pragma once

#include "px/shapes/px_shape_base.h"

namespace sarvik {

class PxRect : public PxShapeBase {
  KV_OBJECT(PxRect)
 protected:
  std::optional<GeometryItem::Kind> primitiveKind() const override { return GeometryItem::Kind::Rectangle; }
};

class PxEllipse : public PxShapeBase {
  KV_OBJECT(PxEllipse)
 protected:
  std::optional<GeometryItem::Kind> primitiveKind() const override { return GeometryItem::Kind::Ellipse; }
};

class PxLine : public PxShapeBase {
  KV_OBJECT(PxLine)
 protected:
  std::optional<GeometryItem::Kind> primitiveKind() const override { return GeometryItem::Kind::Line; }
};

// For this kind, as for the polyline and the path, setGeom keeps the commas of the text.
class PxPolygon : public PxShapeBase {
  KV_OBJECT(PxPolygon)
 protected:
  std::optional<GeometryItem::Kind> primitiveKind() const override { return GeometryItem::Kind::Polygon; }
};

class PxPolyline : public PxShapeBase {
  KV_OBJECT(PxPolyline)
 protected:
  std::optional<GeometryItem::Kind> primitiveKind() const override { return GeometryItem::Kind::Polyline; }
};

class PxPath : public PxShapeBase {
  KV_OBJECT(PxPath)
 protected:
  std::optional<GeometryItem::Kind> primitiveKind() const override { return GeometryItem::Kind::Path; }
};

}  // namespace sarvik
