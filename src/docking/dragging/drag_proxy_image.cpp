/*
 * Lays a half transparent likeness over the source's rectangle on the stage, then keeps its corner
 * at a fixed offset from the pointer.
 */
#include "docking/dragging/drag_proxy_image.h"

#include "core/class_info.h"
#include "docking/geometry/dock_helper.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(DragProxyImage, Likeness, "net.pranto.mx.dockable");

DragProxyImage::DragProxyImage(const Component& source, QPointF pressed) : Likeness(source) {
  const QRectF area = DockHelper::getRect(source, Stage::instance()).normalized();
  const bool staysOverSource = QRectF(area.center(), area.size()).contains(pressed);
  // A source of 200 by 100 at (100, 100) pressed at (250, 180) gives (-150, -80); pressed at (120,
  // 110) it gives (-100, -50).
  fromPointer_ = area.topLeft() - (staysOverSource ? pressed : area.center());
  setAlpha(0.5);
  place(area);
  followPointer();
}

void DragProxyImage::followPointer() {
  const QPoint corner = (Stage::instance().pointer() + fromPointer_).toPoint();
  move(corner.x(), corner.y());
}

}  // namespace sarvik
