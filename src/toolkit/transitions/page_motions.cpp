#include "toolkit/transitions/page_motions.h"

#include <QPainter>
#include <numbers>

#include "toolkit/transitions/turned_page.h"

namespace sarvik {

namespace {

constexpr double halfTurn = std::numbers::pi;

double part(const PageScene& scene) {
  return std::clamp(scene.way, 0.0, 1.0);
}

// 0 at both ends and 1 in the middle.
double swell(const PageScene& scene) {
  return std::sin(halfTurn * part(scene));
}

int forwards(const PageScene& scene) {
  return scene.order.to > scene.order.from ? 1 : -1;
}

QPoint inPixels(const PageScene& scene, QPointF pages) {
  return QPointF(pages.x() * scene.size.width(), pages.y() * scene.size.height()).toPoint();
}

QRectF zoomed(const PageScene& scene, double scale) {
  QRectF rect(QPointF(), QSizeF(scene.size) * scale);
  rect.moveCenter(QRectF(QPointF(), scene.size).center());
  return rect;
}

// The old page lingers, so that the ground hardly shines through between two opaque ones.
void blend(const PageScene& scene, const std::function<void(const QImage& page, bool isComing)>& draw) {
  const double opacity = scene.painter.opacity(), t = part(scene);
  scene.painter.setOpacity(opacity * (1 - t * t * t));
  draw(scene.leaving, false);
  scene.painter.setOpacity(opacity * t);
  draw(scene.coming, true);
}

// --- flat ones ---

void fade(const PageScene& scene) {
  blend(scene, [&](const QImage& page, bool) { scene.painter.drawImage(0, 0, page); });
}

void fadeZoom(const PageScene& scene) {
  constexpr double depth = 0.25;
  blend(scene, [&](const QImage& page, bool isComing) {
    scene.painter.drawImage(zoomed(scene, 1 + depth * (scene.way - isComing)), page);
  });
}

void pixelate(const PageScene& scene) {
  constexpr double blocksAcross = 36;
  const double block = 1 + swell(scene) * swell(scene) * scene.size.width() / blocksAcross;
  const QSize coarse = (QSizeF(scene.size) / block).toSize().expandedTo({1, 1});
  const int samples = std::clamp(int(block / 3), 1, 4);  // along each side of a block
  QImage blocks(coarse * samples, QImage::Format_ARGB32_Premultiplied);
  blocks.fill(Qt::transparent);
  QPainter painter(&blocks);
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  // The pages change places while the blocks are coarsest.
  const double coming = std::clamp(3 * scene.way - 1, 0.0, 1.0);
  painter.setCompositionMode(QPainter::CompositionMode_Source);
  if (coming < 1) painter.drawImage(blocks.rect(), scene.leaving);
  painter.setOpacity(coming);
  if (coming > 0) painter.drawImage(blocks.rect(), scene.coming);
  painter.end();
  if (samples > 1) blocks = blocks.scaled(coarse, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
  scene.painter.setRenderHints(QPainter::SmoothPixmapTransform | QPainter::Antialiasing, false);
  scene.painter.drawImage(QRect(QPoint(), scene.size), blocks);
}

// Both move as one sheet, on which the new page lies at `side` of the old one.
void pan(const PageScene& scene, QPointF side) {
  const QPoint moved = inPixels(scene, side * -scene.way);
  scene.painter.drawImage(moved, scene.leaving);
  scene.painter.drawImage(moved + inPixels(scene, side), scene.coming);
}

void list(const PageScene& scene) {
  pan(scene, (scene.direction == u"vertical" ? QPointF(0, 1) : QPointF(1, 0)) * forwards(scene));
}

QPointF slideWay(const PageScene& scene) {
  if (scene.direction == u"left") return {-1, 0};
  if (scene.direction == u"right") return {1, 0};
  if (scene.direction == u"up") return {0, -1};
  if (scene.direction == u"horizontal") return QPointF(-forwards(scene), 0);
  if (scene.direction == u"vertical") return QPointF(0, forwards(scene));
  return {0, 1};
}

// The new page moves in over the old one, which does not shine through it.
void slide(const PageScene& scene) {
  const QPoint whole = inPixels(scene, slideWay(scene)), moved = inPixels(scene, slideWay(scene) * scene.way);
  const QRect page(QPoint(), scene.size), uncovered = page & page.translated(moved);
  if (!uncovered.isEmpty()) scene.painter.drawImage(uncovered.topLeft(), scene.leaving, uncovered);
  scene.painter.drawImage(moved - whole, scene.coming);
}

void squash(const PageScene& scene) {
  const bool isForwards = forwards(scene) > 0;
  const int width = scene.size.width(), height = scene.size.height();
  const int seam = qRound(width * (isForwards ? 1 - scene.way : scene.way));
  if (seam > 0) scene.painter.drawImage(QRect(0, 0, seam, height), isForwards ? scene.leaving : scene.coming);
  if (seam < width)
    scene.painter.drawImage(QRect(seam, 0, width - seam, height), isForwards ? scene.coming : scene.leaving);
}

// --- grids ---

QPointF cellOf(const PageScene& scene, int index) {
  const int columns = std::max(1, scene.numColumns);
  return QPointF(index % columns, index / columns);
}

// The pages between the two may not exist yet, so the new one is always a neighbour.
void grid(const PageScene& scene) {
  const QPointF way = cellOf(scene, scene.order.to) - cellOf(scene, scene.order.from);
  pan(scene, {std::clamp(way.x(), -1.0, 1.0), std::clamp(way.y(), -1.0, 1.0)});
}

// The view draws back until it holds both pages, among blank cards for the others, and closes in again.
void gridZoom(const PageScene& scene) {
  constexpr double pitch = 1.05;
  const QPointF from = cellOf(scene, scene.order.from) * pitch, to = cellOf(scene, scene.order.to) * pitch;
  const double span = pitch * pitch + std::max(std::abs(to.x() - from.x()), std::abs(to.y() - from.y()));
  const double scale = 1 / std::lerp(1.0, span, swell(scene));
  const QPointF eye = from + (to - from) * (1 - std::cos(halfTurn * part(scene))) / 2;
  for (int index = 0; index < scene.order.count; ++index) {
    const QRectF card =
        zoomed(scene, scale).translated(inPixels(scene, (cellOf(scene, index) * pitch - eye) * scale));
    if (index == scene.order.from || index == scene.order.to)
      scene.painter.drawImage(card, index == scene.order.to ? scene.coming : scene.leaving);
    else
      scene.painter.fillRect(card.toRect(), QColor(128, 138, 148, 40));
  }
}

// --- in space ---

void cube(const PageScene& scene) {
  // It draws back, so that the edge that comes forward stays in view.
  const double quarter = forwards(scene) * halfTurn / 2, centre = 0.5 + 0.3 * swell(scene);
  const auto face = [&](const QImage& page, double angle) {
    paintTurnedPage(scene, page, {std::sin(angle) / 2, centre - std::cos(angle) / 2, angle});
  };
  face(scene.leaving, -quarter * scene.way);
  face(scene.coming, quarter * (1 - scene.way));
}

void flip(const PageScene& scene) {
  const double half = forwards(scene) * halfTurn, depth = 0.55 * swell(scene);
  paintTurnedPage(scene, scene.leaving, {0, depth, -half * scene.way});
  paintTurnedPage(scene, scene.coming, {0, depth, half * (1 - scene.way)});
}

void coverFlow(const PageScene& scene) {
  // `aside`: 0 in front, 1 and -1 out of view to the right and left.
  const auto cover = [&](const QImage& page, double aside) {
    const double turned = std::sin(std::clamp(aside, -1.0, 1.0) * halfTurn / 2);
    paintTurnedPage(scene, page,
                    {aside * (0.8 + 0.25 * aside * aside), 0.75 * std::abs(turned), -1.1 * turned});
  };
  cover(scene.leaving, -forwards(scene) * scene.way);
  cover(scene.coming, forwards(scene) * (1 - scene.way));
}

}  // namespace

void paintMotion(PageMotion motion, const PageScene& scene) {
  static constexpr void (*painters[])(const PageScene&) = {coverFlow, cube, fade,     fadeZoom, flip,  grid,
                                                           gridZoom,  list, pixelate, slide,    squash};
  painters[size_t(motion)](scene);
}

}  // namespace sarvik
