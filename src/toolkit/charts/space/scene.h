#pragma once

#include <QPolygonF>
#include <QVector3D>

#include "toolkit/painting/drawing.h"

namespace sarvik {

class Series;

// A box seen from afar, and the faces in it. Each coordinate runs from 0 to 1: x to the right, y up, z from
// the front to the back.
class Scene {
 public:
  using Order = std::array<double, 4>;  // the lesser is painted first
  struct Face {
    QPolygonF outline;
    Order order{};
    QColor color;
    const Series* series = nullptr;  // only compared
    int position = 0;                // of its item
  };

  // The box has these proportions, and fills the room at a zoom of 1.
  void look(double elevation, double rotation, QVector3D size, const QRectF& room, double zoom);
  QPointF project(QVector3D point) const;
  // How near a place along one of the three directions is to the eye; only for comparing.
  double nearness(QVector3D direction, double place) const { return faces(direction) ? place : -place; }
  bool faces(QVector3D normal) const;  // whether a side with that outward direction is seen

  void clear() { faces_.clear(); }
  // What is added from now on belongs to this item.
  void beginItem(const Series* series, int position, const QColor& color);
  void addFace(const std::vector<QVector3D>& corners, QVector3D normal, const Order& order);
  void addBox(QVector3D from, QVector3D to, const Order& order);
  void draw(Drawing& drawing);
  const Face* faceAt(QPointF point) const;  // the nearest

 private:
  QVector3D turned(QVector3D direction) const;

  std::vector<Face> faces_;
  Face item_;
  QVector3D size_{1, 1, 1};
  QPointF center_;
  double elevation_ = 0, rotation_ = 0, scale_ = 1;
};

}  // namespace sarvik
