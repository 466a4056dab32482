/*
 * Paints a black shape that lets its target show only outside the rectangles of web pages. Pages
 * are registered as holes, and registering, moving or resizing one asks for a new display pass.
 * That pass rebuilds the shape from the full size, subtracts the holes, and puts the mask on the
 * target or takes it off.
 */
#include "controls/pages/app_iframe_mask.h"

#include <QDebug>
#include <QPainter>

#include "controls/pages/web_page.h"

namespace sarvik {

static Ref<AppIFrameMask>& latestMask() {
  static auto& mask = *new Ref<AppIFrameMask>;
  return mask;
}

AppIFrameMask& AppIFrameMask::instance() {
  // The constructor stores the new mask in latestMask(), and that reference keeps it alive after
  // this one is gone.
  return latestMask() ? *latestMask() : *make<AppIFrameMask>();
}

AppIFrameMask::AppIFrameMask() {
  setCacheAsBitmap(true);
  setMouseEnabled(false);
  latestMask() = this;
}

void AppIFrameMask::setTarget(Component* target) {
  if (target_) target_->setMask(nullptr);
  target_ = target;
  opaque_.clear();
  damage();
}

void AppIFrameMask::addTransparentComponent(Component& hole) {
  qDebug().noquote() << "Added hole:" << hole.id();
  // Drops dead entries as well, and an earlier entry of the same page, so that a page is held
  // once.
  std::erase_if(holes_, [&](const auto& known) { return !known || known == &hole; });
  holes_.emplace_back(&hole);
  for (Name type : {"resize"_n, "move"_n}) hole.addEventListener(type, {this, &Component::invalidateDisplay});
  invalidateDisplay();
}

void AppIFrameMask::removeTransparentComponent(Component& hole) {
  invalidateDisplay();
  if (!std::erase_if(holes_, [&](const auto& known) { return known == &hole; })) return;
  for (Name type : {"resize"_n, "move"_n})
    hole.removeEventListener(type, {this, &Component::invalidateDisplay});
  qDebug().noquote() << "Removed hole:" << hole.id();
}

void AppIFrameMask::updateDisplay(QSizeF size) {
  constexpr double tooLarge = 4000;
  Component::updateDisplay(size);
  // From 4000 up on either axis the former shape and mask stay as they were.
  if (size.width() >= tooLarge || size.height() >= tooLarge) return;
  opaque_.clear();
  damage();
  if (size.isEmpty() || !target_) return;
  opaque_.addRect(QRectF(QPointF(), size));
  const bool hasHoles = cutHoles();
  if (!hasHoles) opaque_.clear();
  if (hasHoles && target_->mask() && target_->cacheAsBitmap()) return;
  target_->setMask(hasHoles ? this : nullptr);
  target_->setCacheAsBitmap(hasHoles);
}

bool AppIFrameMask::cutHoles() {
  bool hasCut = false;
  for (const WeakRef<Component>& hole : holes_) {
    if (!dynamic_cast<WebPage*>(hole.get())) continue;
    if (!hole->stage()) {
      // Removal erases from holes_, which this loop is still walking, so it has to wait until
      // later.
      callLater([this, hole] {
        if (hole) removeTransparentComponent(*hole);
      });
      continue;
    }
    const auto inTarget = [&](QPointF point) { return target_->globalToLocal(hole->localToGlobal(point)); };
    QPainterPath area;
    area.addRect(QRectF(inTarget({}), inTarget({hole->width(), hole->height()})));
    opaque_ -= area;
    hasCut = true;
  }
  return hasCut;
}

void AppIFrameMask::paint(QPainter& painter) const {
  painter.fillPath(opaque_, Qt::black);
}

}  // namespace sarvik
