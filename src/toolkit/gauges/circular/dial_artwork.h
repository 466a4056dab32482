#pragma once

#include "toolkit/painting/disc.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

// Faces and caps of dials, lit from above. They fill the circle of that radius.

void drawBlackFace(Drawing& drawing, QPointF center, double radius);
void drawWhiteFace(Drawing& drawing, QPointF center, double radius);
void drawDarkCap(Drawing& drawing, QPointF center, double radius);
void drawLightCap(Drawing& drawing, QPointF center, double radius);

// The upper halves, on a foot that reaches a little below the centre.
void drawBlackHalfFace(Drawing& drawing, QPointF center, double radius);
void drawWhiteHalfFace(Drawing& drawing, QPointF center, double radius);
void drawBlackHalfCap(Drawing& drawing, QPointF center, double radius);  // large enough to bear the value

QRectF squareAround(QPointF center, double radius);
QBrush downwards(const QRectF& span, uint32_t top, uint32_t bottom);

}  // namespace sarvik
