#pragma once

#include <QBrush>
#include <QImage>
#include <QPainterPath>
#include <QPen>
#include <QVariant>
#include <array>
#include <memory>
#include <vector>

class QPainter;

namespace sarvik {

class Node;
struct Graph;

// Colours are 0xRRGGBB with a separate alpha from 0 to 1.
inline QColor toColor(uint32_t rgb, double alpha = 1) {
  QColor color(QRgb(rgb & 0xFFFFFF));
  color.setAlphaF(alpha > 0 ? float(std::min(alpha, 1.0)) : 0);
  return color;
}

// The radii go clockwise from the top left; each is kept within 0 and half of the shorter side.
void addRoundRect(QPainterPath& path, const QRectF& rect, const std::array<double, 4>& radii);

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
  Drawing(const Drawing&) = delete;
  ~Drawing();

  void clear();
  bool isEmpty() const { return shapes_.empty() && current_.isEmpty() && currentRect_.isNull(); }

  // Line and fill hold for what is drawn after them.
  void lineStyle(double width, uint32_t color = 0, double alpha = 1);
  void lineStyle(const LineStyle& style);
  void lineBrush(const QBrush& brush);  // a gradient or picture for the line of the style before
  // Lengths drawn and skipped in turn along that line, in pixels; empty: solid. See dashes.h.
  void lineDashes(const std::vector<double>& lengths);
  void noLine();
  void beginFill(uint32_t color, double alpha = 1);
  void beginFill(const QBrush& brush);
  // Without `repeat` nothing is drawn beside the image.
  void beginImageFill(const QImage& image, const QTransform& matrix = {}, bool repeat = true,
                      bool smooth = false);
  void endFill();
  const QBrush& brush() const { return brush_; }  // the fill that was begun

  void moveTo(double x, double y);
  void lineTo(double x, double y);
  void curveTo(double controlX, double controlY, double x, double y);  // quadratic
  // Degrees clockwise from three o'clock; a line leads to its start from the last point of a path under way.
  void arc(QPointF center, double radius, double startAngle, double sweep);
  void wedge(QPointF center, double radius, double startAngle, double sweep);
  void polyline(const std::vector<QPointF>& points);  // passes over points that are no numbers
  // Quick, however they zigzag, for finite points whose x never falls: a line with round joints and without
  // fill, and the fill between two such lines without a line.
  void graph(std::vector<QPointF> points);
  void band(std::vector<QPointF> upperEdge, std::vector<QPointF> lowerEdge);
  // By itself, with its edges on whole pixels of the screen, and one at least each way.
  void sharpRect(const QRectF& rect);
  void rect(double x, double y, double width, double height);
  void roundRect(const QRectF& rect, double radius);
  // The radii: top left, top right, bottom right, bottom left.
  void roundRect(const QRectF& rect, const std::array<double, 4>& radii);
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
  // The soft shadow of a box that is drawn next, which covers its inner part. It catches no pointer.
  void shadow(const QRectF& box, double radius);

  QRectF bounds() const;  // with strokes
  bool contains(QPointF point) const;
  void paint(QPainter& painter) const;
  // The same for drawings that are painted often: one that takes long is kept as a picture until it changes.
  void paintKept(QPainter& painter) const;
  void paintShape(QPainter& painter) const;  // what it covers, opaque whatever its paints
  // How far lines whose width does not scale may reach beyond the bounds, in pixels of the screen.
  int screenMargin(const QTransform& transform) const;

 private:
  enum class Thickness : uint8_t { Scaled, Fixed, ByHeight, ByWidth };  // what a line's width goes by
  struct Shape {
    enum class Kind : uint8_t { Path, Rect, RoundRect, Line, Shadow, Graph };
    Kind kind = Kind::Path;
    Thickness thickness = Thickness::Scaled;
    bool smooth = false;                // the picture that fills it
    bool fills = false, lines = false;  // to be seen
    bool hasStraightEdges = false;      // along the axes, with a solid line
    bool hasSquareEnds = false;         // so have its corners
    bool isSharp = false;
    double lineWidth = 0;
    QRectF rect;  // of a line: from corner to corner
    std::array<double, 4> radii{};
    QColor fillColor, lineColor;  // of a brush and a pen that are plain colours, else invalid
    QPainterPath path;
    std::shared_ptr<const Graph> graph;
    QBrush brush;
    QPen pen = Qt::NoPen;

    QPainterPath outline() const;
    QRectF bounds() const;
    bool contains(QPointF point) const;
    bool isFixed() const { return thickness != Thickness::Scaled || lineWidth == 0; }
    double screenWidth(const QTransform& transform, Qt::Orientation across) const;  // of the line
    bool hasPlainEdges(const QTransform& transform) const;
    void prepare();
    void paint(QPainter& painter) const;
    bool paintByModel(QPainter& painter) const;
    void paintLine(QPainter& painter) const;
    void paintEdges(QPainter& painter) const;
  };

  void addGraph(Graph graph, const QBrush& brush, const QPen& pen);
  void box(const QRectF& rect, const std::array<double, 4>& radii);
  QPainterPath& begin();   // the path under way, for one more figure
  QPainterPath& extend();  // for one more piece
  void finish() const;     // closes it into a shape
  void add(Shape shape) const;
  void changed();

  // What painting looks at comes first.
  mutable int elements_ = 0;  // of paths: what painting it costs
  mutable bool hasFixedLines_ = false;
  mutable bool isKept_ = false;
  Thickness thickness_ = Thickness::Scaled;
  bool smooth_ = false;
  mutable std::vector<Shape> shapes_;
  mutable QPainterPath current_;
  mutable QRectF currentRect_;                    // in place of a path that is nothing but a rectangle
  mutable std::array<double, 4> currentRadii_{};  // of its corners
  mutable QRectF bounds_;
  Node* node_;
  mutable QPointF position_;
  QBrush brush_;
  QPen pen_ = Qt::NoPen;
  QPainterPath fillLimit_;  // of an image that is not repeated
};

}  // namespace sarvik
