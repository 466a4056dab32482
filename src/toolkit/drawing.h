#pragma once

#include <QBrush>
#include <QImage>
#include <QPainterPath>
#include <QPen>
#include <QVariant>
#include <array>
#include <vector>

class QPainter;

namespace sarvik {

class Node;

// Colours are 0xRRGGBB with a separate alpha from 0 to 1.
inline QColor toColor(uint32_t rgb, double alpha = 1) {
  QColor color(QRgb(rgb & 0xFFFFFF));
  color.setAlphaF(float(std::clamp(alpha, 0.0, 1.0)));
  return color;
}

struct LineStyle {
  double width = 1;  // 0: a hairline that does not scale
  uint32_t color = 0;
  double alpha = 1;
  bool pixelHinting = false;
  QString scaleMode = QStringLiteral("normal");  // "none", "horizontal", "vertical"
  QString caps = QStringLiteral("round");        // "none", "square"
  QString joints = QStringLiteral("round");      // "miter", "bevel"
  double miterLimit = 3;
};

// The shapes that a node has recorded. Painting replays them; changing them repaints where they were and
// where they are. Fills follow the even-odd rule. What is drawn with alpha 0 shows nothing but catches the
// pointer.
class Drawing {
 public:
  explicit Drawing(Node* node = nullptr) : node_(node) {}

  void clear();
  bool isEmpty() const { return shapes_.empty() && current_.isEmpty(); }

  // Line and fill hold for what is drawn after them.
  void lineStyle(double width, uint32_t color = 0, double alpha = 1);
  void lineStyle(const LineStyle& style);
  void lineBrush(const QBrush& brush);  // a gradient or picture for the line of the style before
  void noLine();
  void beginFill(uint32_t color, double alpha = 1);
  void beginFill(const QBrush& brush);
  void beginImageFill(const QImage& image, const QTransform& matrix = {}, bool repeat = true,
                      bool smooth = false);
  void endFill();

  void moveTo(double x, double y);
  void lineTo(double x, double y);
  void curveTo(double controlX, double controlY, double x, double y);  // quadratic
  void arc(QPointF center, double radius, double startAngle,
           double sweep);  // degrees clockwise from three o'clock
  void rect(double x, double y, double width, double height);
  void roundRect(const QRectF& rect, double radius);
  void roundRect(const QRectF& rect,
                 const std::array<double, 4>& radii);  // top left, top right, bottom right, bottom left
  void circle(double x, double y, double radius);
  void ellipse(const QRectF& rect);
  void path(const QPainterPath& path);

  // A filled rectangle in one call, without line.
  void fillRect(const QRectF& rect, uint32_t color, double alpha = 1);
  // Filled with a vertical gradient that spans `gradientRect` (or the rectangle); `hole` is left out. Radii
  // and alphas are floored at 0.
  void roundRect(const QRectF& rect, const std::array<double, 4>& radii,
                 const std::array<uint32_t, 2>& colors, const std::array<double, 2>& alphas,
                 const QRectF& gradientRect = {}, const QRectF& hole = {},
                 const std::array<double, 4>& holeRadii = {});

  QRectF bounds() const;  // with strokes
  bool contains(QPointF point) const;
  void paint(QPainter& painter) const;

 private:
  struct Shape {
    QPainterPath path;
    QRectF rect;  // a plain rectangle needs no path
    QBrush brush;
    QPen pen;
    bool isRect = false;
  };

  void finish() const;  // closes the path under way into a shape
  void add(Shape shape);
  void changed();

  Node* node_;
  mutable std::vector<Shape> shapes_;
  mutable QPainterPath current_;
  QBrush brush_;
  QPen pen_ = Qt::NoPen;
  mutable QRectF bounds_;
};

}  // namespace sarvik
