/*
 * Draws a small set of icons as vector shapes. Each picture has a function that draws it in a
 * square of 32 units; a table picks the function, and the component scales the result to the side
 * asked for. Callers take either a finished component or a factory that makes one on demand.
 */
#include "runtime/settings/icons.h"

#include "core/factory.h"
#include "toolkit/painting/disc.h"

namespace sarvik {

namespace {

constexpr double unitSide = 32;  // of the square that the pictures are drawn in
constexpr uint32_t blue = 0x1F7FC4, amber = 0xF2A516, green = 0x3A9D5D, grey = 0x5B6B75, white = 0xFFFFFF;

// Starts at the last corner, so that the first line drawn already closes the outline. There must
// be at least one corner.
void fillPolygon(Drawing& drawing, uint32_t color, const std::vector<QPointF>& corners) {
  drawing.lineStyle({.width = 3, .color = color});  // rounds the corners
  drawing.beginFill(color);
  drawing.moveTo(corners.back().x(), corners.back().y());
  for (const QPointF& corner : corners) drawing.lineTo(corner.x(), corner.y());
  drawing.endFill();
  drawing.noLine();
}

void drawLine(Drawing& drawing, uint32_t color, double width, const std::vector<QPointF>& points) {
  drawing.lineStyle(width, color);
  drawing.polyline(points);
  drawing.noLine();
}

// A gauge on a tile.
void drawSarvik(Drawing& drawing) {
  drawing.beginFill(blue);
  drawing.roundRect(QRectF(1, 1, 30, 30), 7);
  drawing.endFill();
  drawing.lineStyle(2.6, white);
  // Angles run clockwise from the right, so 250 degrees from 145 end at 35 and leave the gauge
  // open at the bottom.
  drawing.arc({16, 17}, 9, 145, 250);
  drawing.noLine();
  drawLine(drawing, white, 2.4, {{16, 17.4}, {20, 13}});
  fillDisc(drawing, {16, 17.4}, 2.3, white);
}

void drawWarning(Drawing& drawing) {
  fillPolygon(drawing, amber, {{16, 4}, {29, 27}, {3, 27}});
  drawLine(drawing, white, 3.2, {{16, 12}, {16, 19}});
  fillDisc(drawing, {16, 24}, 1.9, white);
}

void drawInformation(Drawing& drawing) {
  fillDisc(drawing, {16, 16}, 14, blue);
  fillDisc(drawing, {16, 9.5}, 2.1, white);
  drawLine(drawing, white, 3.4, {{16, 15}, {16, 23}});
}

// Done: what was sent has arrived.
void drawSave(Drawing& drawing) {
  fillDisc(drawing, {16, 16}, 14, green);
  drawLine(drawing, white, 3.4, {{9.5, 16.5}, {14, 21}, {22.5, 11.5}});
}

// Two arrows that follow each other in a circle.
void drawUpdate(Drawing& drawing) {
  // The arcs start half a turn apart, and each covers 125 of its 180 degrees, which leaves room
  // for the arrowhead.
  for (double start : {200.0, 20.0}) {
    constexpr double radius = 10.5, sweep = 125;
    drawing.lineStyle(3.2, blue);
    drawing.arc({16, 16}, radius, start, sweep);
    drawing.noLine();
    const double end = (start + sweep) * M_PI / 180;
    // At the end of the arc, "out" points away from the centre and "on" along the direction of
    // travel. The head is a triangle 11 units wide across the line, with its point 7.5 units
    // ahead.
    const QPointF out(std::cos(end), std::sin(end)), on(-out.y(), out.x());
    const QPointF tip = QPointF(16, 16) + out * radius;
    drawing.beginFill(blue);
    drawing.moveTo((tip + out * 5.5).x(), (tip + out * 5.5).y());
    for (const QPointF& corner : {tip - out * 5.5, tip + on * 7.5}) drawing.lineTo(corner.x(), corner.y());
    drawing.endFill();
  }
}

void drawCancel(Drawing& drawing) {
  drawLine(drawing, grey, 3.6, {{8, 8}, {24, 24}});
  drawLine(drawing, grey, 3.6, {{24, 8}, {8, 24}});
}

void draw(Picture picture, Drawing& drawing) {
  using Draw = void (*)(Drawing&);
  // Indexed by the value of the picture, so the order must match the enumerators of Picture, and a
  // new one needs its entry here.
  static constexpr Draw pictures[] = {drawSarvik, drawWarning, drawInformation,
                                      drawSave,   drawUpdate,  drawCancel};
  pictures[size_t(picture)](drawing);
}

class Icon : public Component {
 public:
  Icon(Picture picture, double side) : side_(side), shape_(addChrome(make<Shape>())) {
    draw(picture, shape_->drawing());
    // A side of 16 scales the drawing by 0.5, line widths included.
    shape_->setScaleX(side / unitSide);
    shape_->setScaleY(side / unitSide);
  }

 protected:
  void measure() override { setMeasured(side_, side_, side_, side_); }

 private:
  const double side_;
  Shape* shape_;
};

}  // namespace

Ref<Component> makeIcon(Picture picture, double side) {
  return make<Icon>(picture, side);
}

Value iconFactory(Picture picture, double side) {
  // Captures by value, since the factory may run long after this call has returned.
  return factoryOf([=] { return makeIcon(picture, side); });
}

}  // namespace sarvik
