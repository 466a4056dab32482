/*
 * Turns runs of points into lines and filled areas. shaped() first bends a run to the "form"
 * style, for fills and lines alike, so that the edge of an area and the line on it coincide; the
 * result then goes to the drawing in stretches that run from left to right. The same classes draw
 * a small sample of themselves when they are on the display. Runs must hold at least one point, as
 * their first and last are read unchecked.
 */
#include "toolkit/charts/renderers/path_renderers.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PathRenderer, Skin, "mx.charts.renderers");
KV_REGISTER(LineRenderer, PathRenderer, "mx.charts.renderers");
KV_REGISTER(AreaRenderer, PathRenderer, "mx.charts.renderers");

namespace {

using Points = std::vector<QPointF>;

// Puts one corner between neighbours, so n points become 2n - 1 with the samples at even indexes.
// Between (0, 5) and (10, 8) the corner is (10, 5), or (0, 8) if `risesFirst`.
Points steps(const Points& points, bool risesFirst) {
  Points result;
  for (size_t i = 0; i < points.size(); ++i) {
    if (i > 0)
      result.push_back(risesFirst ? QPointF(points[i - 1].x(), points[i].y())
                                  : QPointF(points[i].x(), points[i - 1].y()));
    result.push_back(points[i]);
  }
  return result;
}

// Level at peaks, so that the curve shows no value that the samples do not have.
double slopeAt(const Points& points, size_t i) {
  const auto slopeTo = [&](size_t to) {
    const QPointF way = points[to] - points[to - 1];
    return std::abs(way.x()) > 1e-6 ? way.y() / way.x() : 0;
  };
  if (i == 0) return slopeTo(1);
  if (i + 1 == points.size()) return slopeTo(i);
  // The harmonic mean leans to the flatter side: slopes of 1 and 3 give 1.5, not 2. Opposite signs
  // or a level side give 0, which also keeps the sum below from being zero.
  const double before = slopeTo(i), after = slopeTo(i + 1);
  return before * after > 0 ? 2 * before * after / (before + after) : 0;
}

Points curve(const Points& points) {
  Points result;
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    const QPointF from = points[i], way = points[i + 1] - from;
    const double first = slopeAt(points, i) * way.x(), last = slopeAt(points, i + 1) * way.x();
    // One piece for two units of width: 30 give 15 pieces, 200 are held to 40, and a vertical way
    // gets 1.
    const int pieces = int(std::clamp(std::abs(way.x()) / 2, 1.0, 40.0));
    for (int piece = 0; piece < pieces; ++piece) {
      const double t = double(piece) / pieces, rest = 1 - t;
      // A cubic through both samples with the slopes `first` and `last`. The end of a span is left
      // to the next one, so no point comes twice, and the last sample is added after the loop.
      result.push_back(
          from + QPointF(way.x() * t, way.y() * t * t * (3 - 2 * t) + t * rest * (first * rest - last * t)));
    }
  }
  if (!points.empty()) result.push_back(points.back());
  return result;
}

Points shaped(const Points& points, const QString& form) {
  if (form == u"step" || form == u"horizontal") return steps(points, false);
  if (form == u"reverseStep" || form == u"vertical") return steps(points, true);
  return form == u"curve" ? curve(points) : points;
}

bool runsRight(const Points& points) {
  return std::ranges::is_sorted(points, {}, &QPointF::x);
}

// In pieces that each keep their direction.
void drawPieces(Drawing& drawing, const Points& points) {
  // Neighbouring pieces share their turning point, so the line stays joined. For x of 0, 5, 3, 7
  // they are 0-5, 5-3, which is reversed, and 3-7.
  for (auto begin = points.begin(); begin + 1 < points.end();) {
    const bool goesRight = begin[1].x() >= begin->x();
    auto end = begin + 2;
    while (end != points.end() && (end->x() >= end[-1].x()) == goesRight) ++end;
    Points piece(begin, end);
    if (!goesRight) std::ranges::reverse(piece);
    drawing.graph(std::move(piece));
    begin = end - 1;
  }
}

QRectF spanOf(const std::vector<PathRun>& runs, double height) {
  if (runs.empty()) return {};
  return QRectF(QPointF(runs.front().points.front().x(), 0), QPointF(runs.back().points.back().x(), height))
      .normalized();
}

}  // namespace

void PathRenderer::drawLines(Drawing& drawing, const std::vector<PathRun>& runs,
                             const IStroke* stroke) const {
  if (!stroke) return;
  const QString form = text("form"_n);
  double bottom = 0;
  for (const PathRun& run : runs)
    bottom = std::max(bottom, std::ranges::max(run.points, {}, &QPointF::y).y());
  // Applied once over the span of all runs, so a gradient carries on across the gaps.
  stroke->apply(drawing, spanOf(runs, bottom));
  drawing.lineDashes(dashes());
  for (const PathRun& run : runs) {
    const Points points = shaped(run.points, form);
    if (points.size() == 1) {  // a sample by itself is seen too
      drawing.circle(points[0].x(), points[0].y(), 1);
    } else if (form == u"horizontal" || form == u"vertical") {
      // Pairs start at the samples, at even indexes, and end at the corner after them. This draws
      // the level parts for "horizontal" and the rises for "vertical", and leaves out the other
      // half of each step.
      for (size_t i = 0; i + 1 < points.size(); i += 2) drawPieces(drawing, {points[i], points[i + 1]});
    } else {
      drawPieces(drawing, points);
    }
  }
  drawing.noLine();
}

void LineRenderer::drawRuns(Drawing& drawing, const std::vector<PathRun>& runs, double) const {
  drawLines(drawing, runs, stroke("lineStroke"_n));
}

void LineRenderer::updateDisplay(QSizeF size) {
  PathRenderer::updateDisplay(size);
  const Ref<IStroke> line = stroke("lineStroke"_n);
  // Cleared before the check, or a line whose stroke was taken away would stay.
  drawing().clear();
  if (!line) return;
  line->apply(drawing(), {QPointF(), size});
  drawing().lineDashes(dashes());
  drawing().moveTo(0, size.height() / 2);
  drawing().lineTo(size.width(), size.height() / 2);
}

void AreaRenderer::drawRuns(Drawing& drawing, const std::vector<PathRun>& runs, double baseLine) const {
  if (const Ref<IFill> area = fill("areaFill"_n)) {
    const QString form = text("form"_n);
    area->begin(drawing, spanOf(runs, baseLine));
    for (const PathRun& run : runs) {
      Points upper = shaped(run.points, form);
      Points lower = run.minimums.empty()
                         ? Points{{upper.front().x(), baseLine}, {upper.back().x(), baseLine}}
                         : shaped(run.minimums, form);
      if (runsRight(upper)) {
        drawing.band(std::move(upper), std::move(lower));
      } else {
        // The outline goes out along the upper edge and back along the lower: A, B over C, D
        // becomes A, B, D, C.
        upper.insert(upper.end(), lower.rbegin(), lower.rend());
        drawing.polyline(upper);
      }
    }
    area->end(drawing);
  }
  drawLines(drawing, runs, stroke("areaStroke"_n));
}

void AreaRenderer::updateDisplay(QSizeF size) {
  PathRenderer::updateDisplay(size);
  drawing().clear();
  // One level run at a height of 1, filled down to the bottom of the marker.
  drawRuns(drawing(), {{{{0, 1}, {size.width(), 1}}, {}}}, size.height());
}

}  // namespace sarvik
