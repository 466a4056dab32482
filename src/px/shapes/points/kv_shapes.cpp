/*
 * Registers the simple shapes under their element names, each with the shared point shape members,
 * and cleans the points of a line before use.
 */
#include "px/shapes/points/kv_shapes.h"

namespace sarvik {

KV_REGISTER(KvRectangle, PxRect, "com.tolvane.sarvik.components.shapes")
    .element("componentsShapes", "KvRectangle")
    .include(addPointShapeMembers);
KV_REGISTER(KvEllipse, PxEllipse, "com.tolvane.sarvik.components.shapes")
    .element("componentsShapes", "KvEllipse")
    .include(addPointShapeMembers);
KV_REGISTER(KvLine, PxLine, "com.tolvane.sarvik.components.shapes")
    .element("componentsShapes", "KvLine")
    .include(addPointShapeMembers);
KV_REGISTER(KvPolygon, PxPolygon, "com.tolvane.sarvik.components.shapes")
    .element("componentsShapes", "KvPolygon")
    .include(addPointShapeMembers);
KV_REGISTER(KvPolyline, PxPolyline, "com.tolvane.sarvik.components.shapes")
    .element("componentsShapes", "KvPolyline")
    .include(addPointShapeMembers);

// The points are changed in place, so the caller's own objects get the zeros. It must happen
// before the base method, which writes the geometry text at once and would put NaN into it.
void KvLine::setPointList(const Ref<ObservableList>& list) {
  for (const Value& item : list ? list->toArray() : std::vector<Value>()) {
    // Items that are not points give null here and are skipped; a null list gives no items at all.
    auto* point = item.as<Point>();
    if (point && std::isnan(point->x())) point->setX(0);
    if (point && std::isnan(point->y())) point->setY(0);
  }
  PointShape::setPointList(list);
}

}  // namespace sarvik
