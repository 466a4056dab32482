#include "px/shapes/px_primitives.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PxRect, PxShapeBase, "com.tolvane.px.components.shapes").element("pxShapes", "PxRect");
KV_REGISTER(PxEllipse, PxShapeBase, "com.tolvane.px.components.shapes").element("pxShapes", "PxEllipse");
KV_REGISTER(PxLine, PxShapeBase, "com.tolvane.px.components.shapes").element("pxShapes", "PxLine");
KV_REGISTER(PxPolygon, PxShapeBase, "com.tolvane.px.components.shapes").element("pxShapes", "PxPolygon");
KV_REGISTER(PxPolyline, PxShapeBase, "com.tolvane.px.components.shapes").element("pxShapes", "PxPolyline");
KV_REGISTER(PxPath, PxShapeBase, "com.tolvane.px.components.shapes").element("pxShapes", "PxPath");

}  // namespace sarvik
