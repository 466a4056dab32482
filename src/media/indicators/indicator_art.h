#pragma once

#include <QPainter>
#include <QPainterPath>

#include "toolkit/painting/drawing.h"

// The colours and strokes that the indicators share.
namespace sarvik::IndicatorArt {

constexpr uint32_t face = 0xFFFFFF, track = 0xE3E9EE, rim = 0xC5CFD8, mark = 0x8494A0, ink = 0x24303C,
                   muted = 0x5B6B7A;
constexpr uint32_t blue = 0x1F7FC4, green = 0x3A9D5D, yellow = 0xF2B134, red = 0xD9483B;

inline QPen pen(uint32_t color, double width, Qt::PenCapStyle cap = Qt::RoundCap) {
  return QPen(toColor(color), width, Qt::SolidLine, cap, Qt::RoundJoin);
}
QPainterPath roundedBox(const QRectF& box, double radius);
// Fills the shape from its bottom, or its left, up to the level; the rest of it shows the track.
void fillUp(QPainter& painter, const QPainterPath& shape, double level, uint32_t color,
            Qt::Orientation way = Qt::Vertical);

// A part of a circle. Its places go from 0 at the start to 1 at the end.
struct Dial {
  QPointF center;
  double start = 135, sweep = 270;  // degrees, clockwise from three o'clock

  QPointF at(double place, double radius) const;
  void arc(QPainter& painter, double from, double to, double radius, const QPen& pen) const;
  void tick(QPainter& painter, double place, double inner, double outer, const QPen& pen) const;
  void disc(QPainter& painter, double radius, uint32_t color, const QPen& edge = Qt::NoPen) const;
};

}  // namespace sarvik::IndicatorArt
