/*
 * Draws the icons as stroked outlines on a square grid and scales them to the size they are given.
 * makeGlyph() returns one view; glyphIcon() returns a factory that makes a new view on each call,
 * so one style value can serve several components. outlineOf() works in grid units alone, and the
 * view turns these into pixels and picks the colour.
 */
#include "toolkit/design/glyph.h"

#include "core/factory.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

namespace {

// Side of the square that the coordinates in outlineOf() count in, with y downwards.
constexpr double glyphGrid = 24;

QPainterPath outlineOf(Glyph glyph) {
  QPainterPath path;
  // Each call starts a new open subpath, so a closed shape has to repeat its first point. The
  // path's position stays at the last point, from where cubicTo and lineTo go on.
  auto line = [&](std::initializer_list<QPointF> points) { path.addPolygon(QPolygonF(QList(points))); };
  // The stroke is 2 units wide and adds 1 to the radius: 0.9 shows as a spot of 1.9, while 6.5
  // leaves a ring.
  auto dot = [&](double x, double y, double radius) { path.addEllipse(QPointF(x, y), radius, radius); };
  auto textLines = [&](double left, double right) {  // the middle one is given
    for (double y : {6.7, 17.3}) line({{4, y}, {20, y}});
    line({{left, 12}, {right, 12}});
  };
  switch (glyph) {
    case Glyph::Left:
      line({{15, 6}, {9, 12}, {15, 18}});
      break;
    case Glyph::Right:
      line({{9, 6}, {15, 12}, {9, 18}});
      break;
    case Glyph::Down:
      line({{6, 9}, {12, 15}, {18, 9}});
      break;
    case Glyph::Up:
      line({{6, 15}, {12, 9}, {18, 15}});
      break;
    case Glyph::Close:
      line({{6.5, 6.5}, {17.5, 17.5}});
      line({{17.5, 6.5}, {6.5, 17.5}});
      break;
    case Glyph::Menu:
      for (double y : {7, 12, 17}) line({{5, y}, {19, y}});
      break;
    case Glyph::More:
      for (double y : {5.5, 12.0, 18.5}) dot(12, y, 0.9);
      break;
    case Glyph::Sort:
      line({{8, 19}, {8, 5}});
      line({{4.5, 8.5}, {8, 5}, {11.5, 8.5}});
      line({{16, 5}, {16, 19}});
      line({{12.5, 15.5}, {16, 19}, {19.5, 15.5}});
      break;
    case Glyph::Group:
      line({{12, 5}, {20, 9.5}, {12, 14}, {4, 9.5}, {12, 5}});
      line({{4, 14.5}, {12, 19}, {20, 14.5}});
      break;
    case Glyph::Search:
      dot(10.5, 10.5, 6.5);
      line({{15.5, 15.5}, {20, 20}});
      break;
    case Glyph::Server:
      for (double y : {3.5, 13.5}) {
        path.addRoundedRect(QRectF(3, y, 18, 7), 2, 2);
        dot(7, y + 3.5, 0.2);
      }
      break;
    case Glyph::User:
      dot(12, 7.5, 4);
      path.moveTo(4.5, 20.5);
      path.cubicTo(5, 13, 19, 13, 19.5, 20.5);
      break;
    case Glyph::Tick:
      line({{5, 12.5}, {10, 17.5}, {19, 7}});
      break;
    case Glyph::Zones:
      for (double x : {4, 14})
        for (double y : {4, 14}) path.addRoundedRect(QRectF(x, y, 6, 6), 1, 1);
      break;
    case Glyph::Globe:
      dot(12, 12, 9);
      path.addEllipse(QPointF(12, 12), 4, 9);
      line({{3, 12}, {21, 12}});
      break;
    case Glyph::Lock:
      path.addRoundedRect(QRectF(4.5, 10.5, 15, 10), 2, 2);
      path.moveTo(8, 10.5);
      // Goes over the top from (8, 7.5) to (16, 7.5); arcTo first draws the straight side up from
      // the current point.
      path.arcTo(QRectF(8, 3.5, 8, 8), 180, -180);
      path.lineTo(16, 10.5);
      break;
    case Glyph::Calendar:
      path.addRoundedRect(QRectF(4, 5.5, 16, 15), 2, 2);
      line({{4, 10.5}, {20, 10.5}});
      for (double x : {8.5, 15.5}) line({{x, 3}, {x, 7}});
      break;
    case Glyph::Folder:
      line({{3.5, 5.5}, {9.5, 5.5}, {11.5, 8}, {20.5, 8}, {20.5, 19}, {3.5, 19}, {3.5, 5.5}});
      break;
    case Glyph::File:
      // One stroke runs round the sheet back to its start and then on into the folded corner.
      line({{13.5, 3.5},
            {6, 3.5},
            {6, 20.5},
            {18.5, 20.5},
            {18.5, 8.5},
            {13.5, 3.5},
            {13.5, 8.5},
            {18.5, 8.5}});
      break;
    case Glyph::Bold:
      line({{12.5, 12}, {7, 12}, {7, 4.5}, {12, 4.5}});
      // Continues from (12, 4.5), where the line above ended, so that bowls and stem make one
      // unbroken stroke.
      path.cubicTo(17.5, 4.5, 17.5, 12, 12.5, 12);
      path.cubicTo(19, 12, 19, 19.5, 13, 19.5);
      path.lineTo(7, 19.5);
      path.lineTo(7, 12);
      break;
    case Glyph::Italic:
      line({{10, 4.5}, {18, 4.5}});
      line({{14, 4.5}, {10, 19.5}});
      line({{6, 19.5}, {14, 19.5}});
      break;
    case Glyph::Underline:
      line({{7, 4}, {7, 11}});
      path.cubicTo(7, 17.5, 17, 17.5, 17, 11);
      path.lineTo(17, 4);
      line({{5.5, 20}, {18.5, 20}});
      break;
    case Glyph::AlignLeft:
      textLines(4, 14);
      break;
    case Glyph::AlignCenter:
      textLines(7.5, 16.5);
      break;
    case Glyph::AlignRight:
      textLines(10, 20);
      break;
    case Glyph::Justify:
      textLines(4, 20);
      break;
    case Glyph::Bullets:
      for (double y : {6.7, 12.0, 17.3}) {
        dot(4.5, y, 0.4);
        line({{9.5, y}, {20, y}});
      }
      break;
  }
  return path;
}

class GlyphView : public Component {
 public:
  GlyphView(Glyph glyph, double side) : glyph_(glyph), side_(side) { setMouseEnabled(false); }

 protected:
  void measure() override { setMeasured(side_, side_, side_, side_); }

  void updateDisplay(QSizeF size) override {
    // The shorter side decides, so the icon keeps its proportions: at 20 pixels the scale is 20 /
    // 24 and the line about 1.67 wide.
    const double scale = std::min(size.width(), size.height()) / glyphGrid;
    drawing().clear();
    // The parent's enabled state picks the colour, not the view's own; without a parent the icon
    // counts as enabled.
    drawing().lineStyle(2 * scale, color(!parent() || parent()->enabled() ? "color"_n : "disabledColor"_n));
    drawing().path(QTransform::fromScale(scale, scale).map(outlineOf(glyph_)));
    drawing().noLine();
  }

 private:
  const Glyph glyph_;
  const double side_;
};

}  // namespace

Ref<Component> makeGlyph(Glyph glyph, double side) {
  return make<GlyphView>(glyph, side);
}

Value glyphIcon(Glyph glyph, double side) {
  return factoryOf([=] { return makeGlyph(glyph, side); });
}

}  // namespace sarvik
