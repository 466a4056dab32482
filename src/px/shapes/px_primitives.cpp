/*
 * Registers six drawable shapes with PxShapeBase as their base class, from which they inherit
 * geom, fill, stroke and pen; they add no property of their own. Their data binder comes from
 * PxShapeBase::binder(), so a change there reaches all of them.
 */
#include "px/shapes/px_primitives.h"

#include "core/class_info.h"

namespace sarvik {

// The element is named like the class, "PxRect", while the PxElement feature carries the short
// name "Rect".
KV_REGISTER(PxRect, PxShapeBase, "com.tolvane.px.components.shapes")
    .element("pxShapes", "PxRect")
    .feature(PxElement{"Rect"})
    .feature(PxShapeBase::binder());
KV_REGISTER(PxEllipse, PxShapeBase, "com.tolvane.px.components.shapes")
    .element("pxShapes", "PxEllipse")
    .feature(PxElement{"Ellipse"})
    .feature(PxShapeBase::binder());
KV_REGISTER(PxLine, PxShapeBase, "com.tolvane.px.components.shapes")
    .element("pxShapes", "PxLine")
    .feature(PxElement{"Line"})
    .feature(PxShapeBase::binder());
KV_REGISTER(PxPolygon, PxShapeBase, "com.tolvane.px.components.shapes")
    .element("pxShapes", "PxPolygon")
    .feature(PxElement{"Polygon"})
    .feature(PxShapeBase::binder());
KV_REGISTER(PxPolyline, PxShapeBase, "com.tolvane.px.components.shapes")
    .element("pxShapes", "PxPolyline")
    .feature(PxShapeBase::binder());
KV_REGISTER(PxPath, PxShapeBase, "com.tolvane.px.components.shapes")
    .element("pxShapes", "PxPath")
    .feature(PxElement{"Path"})
    .feature(PxShapeBase::binder());

}  // namespace sarvik
