/*
 * Turns a unit box into a flat picture without perspective. The view must be set first, since each
 * face is projected, shaded and tested for visibility as it is added, and keeps that result. Faces
 * take the colour and item named last, and are collected until drawing sorts them by their order.
 * Finding the face under a point relies on that sorting.
 */
#include "toolkit/charts/space/scene.h"

#include <QtMath>

namespace sarvik {

// To the right, up, and away from the eye.
QVector3D Scene::turned(QVector3D direction) const {
  // First the turn about the upright axis, then the tilt, which mixes height with the distance
  // that the turn left.
  const double away = direction.z() * std::cos(rotation_) - direction.x() * std::sin(rotation_);
  return {float(direction.x() * std::cos(rotation_) + direction.z() * std::sin(rotation_)),
          float(direction.y() * std::cos(elevation_) + away * std::sin(elevation_)),
          float(away * std::cos(elevation_) - direction.y() * std::sin(elevation_))};
}

void Scene::look(double elevation, double rotation, QVector3D size, const QRectF& room, double zoom) {
  elevation_ = qDegreesToRadians(elevation);
  rotation_ = qDegreesToRadians(rotation);
  size_ = size;
  center_ = room.center();
  QSizeF extent(1e-6, 1e-6);
  // Without perspective, the box looks as wide and as high as its three edges added up. The tiny
  // start avoids dividing by 0.
  for (const QVector3D edge :
       {QVector3D(size.x(), 0, 0), QVector3D(0, size.y(), 0), QVector3D(0, 0, size.z())})
    extent += QSizeF(std::abs(turned(edge).x()), std::abs(turned(edge).y()));
  scale_ = std::max(std::min(room.width() / extent.width(), room.height() / extent.height()), 0.0) * zoom;
}

QPointF Scene::project(QVector3D point) const {
  // The box turns about its middle, so that is moved to the origin before the proportions are
  // applied.
  const QVector3D seen = turned((point - QVector3D(0.5F, 0.5F, 0.5F)) * size_);
  return center_ + QPointF(seen.x(), -seen.y()) * scale_;
}

bool Scene::faces(QVector3D normal) const {
  // Normals are divided by the size where points are multiplied, or they would not stay upright on
  // slanting faces.
  return turned(normal / size_).z() < 0;
}

void Scene::beginItem(const Series* series, int position, const QColor& color) {
  item_ = {.color = color, .series = series, .position = position};
}

// Light falls from above and a little from the left.
void Scene::addFace(const std::vector<QVector3D>& corners, QVector3D normal, const Order& order) {
  if (!faces(normal)) return;
  Face face = item_;
  for (const QVector3D& corner : corners) face.outline.append(project(corner));
  const QVector3D direction = (normal / size_).normalized();
  // The front keeps its colour. The top gets 0.24 lighter, so a channel of 0.5 becomes 0.62; a
  // right side gets 0.22 darker, which gives 0.39, and a left side 0.12.
  const float light = 0.24F * direction.y() - (direction.x() > 0 ? 0.22F : -0.12F) * direction.x();
  const auto shaded = [&](float channel) {
    return light > 0 ? channel + (1 - channel) * light : channel * (1 + light);
  };
  face.color = QColor::fromRgbF(shaded(face.color.redF()), shaded(face.color.greenF()),
                                shaded(face.color.blueF()), face.color.alphaF());
  face.order = order;
  faces_.push_back(std::move(face));
}

void Scene::addBox(QVector3D from, QVector3D to, const Order& order) {
  for (int axis = 0; axis < 3; ++axis)
    if (from[axis] > to[axis]) std::swap(from[axis], to[axis]);
  for (int axis = 0; axis < 3; ++axis) {
    QVector3D normal;
    normal[axis] = 1;
    // Of two opposite sides at most one is seen, so three faces do for a box. Seen edge-on,
    // addFace() drops both.
    if (!faces(normal)) normal = -normal;
    std::vector<QVector3D> corners(4, from);
    const int first = (axis + 1) % 3, second = (axis + 2) % 3;
    // Sets the corners so that they go round the face; in another order its outline would cross
    // itself.
    corners[1][first] = corners[2][first] = to[first];
    corners[2][second] = corners[3][second] = to[second];
    for (QVector3D& corner : corners) corner[axis] = normal[axis] > 0 ? to[axis] : from[axis];
    addFace(corners, normal, order);
  }
}

// A thin line in a face's own colour closes the seams between neighbours.
void Scene::draw(Drawing& drawing) {
  // Stable, so faces of equal order keep the order in which they were added.
  std::ranges::stable_sort(faces_, {}, &Face::order);
  for (const Face& face : faces_) {
    // Only opaque faces get the line, as it would show as a frame around a translucent one.
    if (face.color.alpha() == 255 && face.outline.size() == 4)
      drawing.lineStyle({.width = 0.6, .color = face.color.rgb(), .joints = QStringLiteral("bevel")});
    else
      drawing.noLine();
    drawing.beginFill(face.color);
    QPainterPath path;
    path.addPolygon(face.outline);
    path.closeSubpath();
    drawing.path(path);
  }
  drawing.endFill();
}

const Scene::Face* Scene::faceAt(QPointF point) const {
  // Backwards, so that the face painted last, on top of the others, is found first. The pointer
  // holds only until the faces change.
  for (auto face = faces_.rbegin(); face != faces_.rend(); ++face)
    if (face->outline.containsPoint(point, Qt::OddEvenFill)) return &*face;
  return nullptr;
}

}  // namespace sarvik
