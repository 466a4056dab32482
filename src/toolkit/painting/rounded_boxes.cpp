/*
 * Paints boxes with round corners, and their shadows, from small model pictures. Both public
 * painting functions describe the look by a key and a drawing function and hand them to
 * paintByModel(), which finds or paints the model and has paintStretched() put the box together on
 * whole device pixels. Where no model can serve, a box is refused and left to the caller, while a
 * shadow is drawn directly. The models are shared by all calls, and those not asked for between
 * two sweeps are dropped.
 */
#include "toolkit/painting/rounded_boxes.h"

#include <QHash>

#include "core/clock.h"
#include "toolkit/painting/drawing.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/within_view.h"

namespace sarvik {

namespace {

constexpr int modelEdge = 48;  // the straight part between two corners of a model, in pixels
// In device pixels, after scaling; paintByModel() refuses larger ones.
constexpr double largestCorner = 96;

// All that the pixels of a model depend on.
struct ModelKey {
  // All doubles, so that there is no padding, which would spoil a hash over the raw bytes. Numbers
  // that a key does not give are zero.
  std::array<double, 10> numbers;
  bool operator==(const ModelKey&) const = default;
  friend size_t qHash(const ModelKey& key, size_t seed) { return qHashBits(&key, sizeof key, seed); }
};

// Only those in use are kept: colours that follow a value and sizes that move make new ones without end.
class Models {
 public:
  QImage find(const ModelKey& key) {  // null without one
    const auto found = models_.find(key);
    if (found == models_.end()) return {};
    found->isInUse = true;
    return found->picture;
  }

  void add(const ModelKey& key, const QImage& picture) {
    // Sweeping comes before the insertion and only here, so painting with known models never pays
    // for it. When all are in use the first sweep merely clears their marks, and the total may
    // stay above the limit for a while.
    if (bytes_ > mostBytes || std::abs(monotonicTime() - sweptAt_) > sweepInterval) sweep();
    models_.insert(key, {picture});
    // Counts right only for a key that is not there yet, which holds because paintByModel() adds
    // after find() has come back empty.
    bytes_ += picture.sizeInBytes();
  }

 private:
  static constexpr qsizetype mostBytes = 8 << 20;
  static constexpr double sweepInterval = 2000;
  struct Model {
    QImage picture;
    bool isInUse = true;  // since the last sweep
  };

  void sweep() {
    sweptAt_ = monotonicTime();
    models_.removeIf([this](QHash<ModelKey, Model>::iterator model) {
      // A model asked for since the last sweep loses its mark and stays; it goes at the next sweep
      // unless find() has marked it again.
      if (std::exchange(model->isInUse, false)) return false;
      bytes_ -= model->picture.sizeInBytes();
      return true;
    });
  }

  QHash<ModelKey, Model> models_;
  qsizetype bytes_ = 0;
  double sweptAt_ = 0;
};

// A piece along one axis: `to` is its place on the device, `from` its place in the model, and the
// length is the same in both.
struct Slice {
  int to, from, length;
};

// Along one axis: the first corner with as much of the edge as fits, the edge again and again, the last
// corner.
QVarLengthArray<Slice, 32> slices(int start, int length, int corner) {
  // With a corner of 10 the model is 68 long. A length of 100 gives 58 from 0, 32 from 10 and the
  // last 10 from 58. A length of 16 has no room for whole corners and takes 8 from each end of the
  // model.
  const int tail = std::min(corner, length / 2), head = std::min(corner + modelEdge, length - tail);
  QVarLengthArray<Slice, 32> slices{{start, 0, head}};
  for (int at = head; at < length - tail; at += modelEdge)
    slices.append({start + at, corner, std::min(modelEdge, length - tail - at)});
  slices.append({start + length - tail, 2 * corner + modelEdge - tail, tail});
  return slices;
}

void paintStretched(QPainter& painter, const QImage& model, QSize corner, const QRect& place) {
  const auto columns = slices(place.left(), place.width(), corner.width());
  const auto rows = slices(place.top(), place.height(), corner.height());
  const auto isMiddle = [](const auto& all, const Slice& one) {
    return &one != &all.front() && &one != &all.back();
  };
  for (const Slice& row : rows)
    for (const Slice& column : columns)
      if (row.length > 0 && column.length > 0 && !(isMiddle(rows, row) && isMiddle(columns, column)))
        painter.drawImage(column.to, row.to, model, column.from, row.from, column.length, row.length);

  // Starts after the first piece and ends before the last. With only two pieces along an axis the
  // second is also the last, and the rectangle comes out empty.
  const QRect middle(QPoint(columns[1].to, rows[1].to), QPoint(columns.back().to - 1, rows.back().to - 1));
  if (middle.isEmpty()) return;
  // The centre of a model has the plain fill; in that of a shadow it is transparent, and nothing
  // is filled.
  const QColor color = model.pixelColor(model.rect().center());
  for (int top = middle.top(); color.alpha() > 0 && top <= middle.bottom(); top += rowsInABand)
    painter.fillRect(middle & QRect(middle.left(), top, middle.width(), rowsInABand), color);
}

// `draw` paints the look into a rectangle of the painter's units; beyond `corner` its edges are straight.
template <class Draw>
bool paintByModel(QPainter& painter, const QRectF& outer, double corner, const ModelKey& key, Draw draw) {
  const QTransform transform = painter.deviceTransform();
  const double scaleX = transform.m11(), scaleY = transform.m22();
  // Turned, sheared and mirrored painters are refused, as a model fits one way round only. The
  // conditions are negated so that NaN is refused as well.
  if (!paintsPixels(painter) || transform.type() > QTransform::TxScale || !(scaleX > 0 && scaleY > 0) ||
      !(corner * std::max(scaleX, scaleY) <= largestCorner))
    return false;

  static auto& models = *new Models;
  // The corner rounded down plus two pixels, which leaves room for the fraction and the soft edge:
  // 5.5 at scale 2 gives 13, and a model of 74 pixels.
  const QSize pixels(int(corner * scaleX) + 2, int(corner * scaleY) + 2);
  QImage model = models.find(key);
  if (model.isNull()) {
    model = QImage(2 * pixels + QSize(modelEdge, modelEdge), QImage::Format_ARGB32_Premultiplied);
    model.fill(Qt::transparent);
    QPainter modelPainter(&model);
    modelPainter.setRenderHint(QPainter::Antialiasing);
    modelPainter.scale(scaleX, scaleY);
    draw(modelPainter, QRectF(0, 0, model.width() / scaleX, model.height() / scaleY));
    modelPainter.end();
    models.add(key, model.copy());  // which leaves the painter's buffers behind
  }

  // Cutting to the surroundings of the device bounds the number of pieces for huge boxes. The cut
  // end gets a corner too, so the margin is twice the largest one: a box from -5000 to 50 is cut
  // at -196, and its false corner ends at -98 at the latest, out of sight.
  const int beyond = 2 * int(largestCorner + 2);
  const QRect view(-beyond, -beyond, painter.device()->width() + 2 * beyond,
                   painter.device()->height() + 2 * beyond);
  const QRect place = clipPixels(transform, outer);
  // Nothing to see counts as painted, so that the caller does not try in its own way.
  if (place.isEmpty() || !place.intersects(view)) return true;
  painter.resetTransform();
  paintStretched(painter, model, pixels, place & view);
  painter.setTransform(transform);
  return true;
}

QPainterPath roundRectPath(const QRectF& rect, std::array<double, 4> radii, double more) {
  for (double& radius : radii) radius += more;
  QPainterPath path;
  addRoundRect(path, rect, radii);
  return path;
}

// The line covers whole pixels, like that of a plain rectangle; one thinner than a pixel is paler instead.
void drawBoxModel(QPainter& painter, const QRectF& outer, const RoundedBox& box) {
  if (box.lineWidth == 0) return painter.fillPath(roundRectPath(outer, box.radii, 0), box.fill);
  const double scaleX = painter.transform().m11(), scaleY = painter.transform().m22(),
               half = box.lineWidth / 2;
  // The line's thickness in painter units, rounded to whole device pixels: 1 at scale 1.5 becomes
  // 2 pixels, or 1.33 units.
  const double x = std::max(1.0, std::round(box.lineWidth * scaleX)) / scaleX;
  const double y = std::max(1.0, std::round(box.lineWidth * scaleY)) / scaleY;
  // The fill reaches to the middle of the line, so no gap shows along the line's soft inner edge.
  painter.fillPath(roundRectPath(outer.adjusted(x / 2, y / 2, -x / 2, -y / 2), box.radii, 0), box.fill);

  std::array<double, 4> radii = box.radii;
  // Cancels the half that is added below, which leaves these corners sharp; with round joints a
  // radius of 0 becomes half the line's width outside.
  if (!box.hasRoundJoints) std::ranges::replace(radii, 0.0, -half);
  QPainterPath line = roundRectPath(outer, radii, half);
  line.addPath(roundRectPath(outer.adjusted(x, y, -x, -y), radii, half - std::min(x, y)));
  QColor color = box.line;
  color.setAlphaF(float(color.alphaF() * std::min(1.0, box.lineWidth * std::min(scaleX, scaleY))));
  painter.fillPath(line, color);
}

constexpr int shadowReach = 7;
constexpr double shadowDrop = 1.5;

void drawBoxShadow(QPainter& painter, const QRectF& bounds, double radius) {
  const QColor shade = toColor(0, 0.012);
  // Undoes boxShadowBounds() but for the drop: this is the box, moved down by 1.5. The hole is
  // moved up again and lies one unit inside the box.
  const QRectF dropped = bounds.adjusted(shadowReach, shadowReach, -shadowReach, -shadowReach);
  const QRectF hole = dropped.adjusted(1, 1 - shadowDrop, -1, -1 - shadowDrop);  // the box may be translucent
  painter.setRenderHint(QPainter::Antialiasing);
  // The rings lie on top of each other: seven beside the box, about 8 percent black together, and
  // a single one at the outer edge.
  for (int spread = shadowReach; spread > 0; --spread) {
    QPainterPath ring =
        roundRectPath(dropped.adjusted(-spread, -spread, spread, spread), {}, radius + spread);
    if (!hole.isEmpty()) ring.addPath(roundRectPath(hole, {}, radius - 1));
    fillWithinView(painter, ring, shade);
  }
}

}  // namespace

bool paintRoundedBox(QPainter& painter, const RoundedBox& box) {
  const QTransform transform = painter.deviceTransform();
  const double half = box.lineWidth / 2, radius = std::ranges::max(box.radii);
  const double shortest = std::min(box.rect.width(), box.rect.height());
  // Boxes too small to keep a clear middle between their lines are left to the caller.
  if (shortest < 2 * box.lineWidth || shortest * std::min(transform.m11(), transform.m22()) < 4) return false;
  // Whatever drawBoxModel() reads must be in here, or boxes of different looks would share a
  // model. Place and size are left out on purpose, as a model serves all of them.
  const ModelKey key{transform.m11(),
                     transform.m22(),
                     box.radii[0],
                     box.radii[1],
                     box.radii[2],
                     box.radii[3],
                     double(box.fill.rgba()),
                     double(box.line.rgba()),
                     box.lineWidth,
                     double(box.hasRoundJoints)};
  return paintByModel(painter, box.rect.adjusted(-half, -half, half, half), std::max(radius, half) + half,
                      key, [&](QPainter& model, const QRectF& outer) { drawBoxModel(model, outer, box); });
}

QRectF boxShadowBounds(const QRectF& box) {
  return box.adjusted(-shadowReach, shadowDrop - shadowReach, shadowReach, shadowDrop + shadowReach);
}

void paintBoxShadow(QPainter& painter, const QRectF& box, double radius) {
  const QTransform transform = painter.deviceTransform();
  const ModelKey key{transform.m11(), transform.m22(), -1, radius};  // -1: no box has that radius
  const auto draw = [radius](QPainter& on, const QRectF& bounds) { drawBoxShadow(on, bounds, radius); };
  const QRectF bounds = boxShadowBounds(box);
  if (!paintByModel(painter, bounds, shadowReach + shadowDrop + std::max(radius, 1.0), key, draw))
    draw(painter, bounds);
}

}  // namespace sarvik
