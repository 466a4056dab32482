/*
 * Turns the samples of a series into boxes, ribbons or filled areas in the scene of the chart. The
 * chart calls for the faces and gives the front and back of the row, which are kept, since labels
 * and hits need the same places later. All of them go through one mapping from sample to box,
 * which swaps the directions for bars. The series itself only draws its labels; a pointer is first
 * matched against the painted faces, then against the nearest sample.
 */
#include "toolkit/charts/space/series_3d.h"

#include "core/class_info.h"
#include "toolkit/charts/series/column_series.h"
#include "toolkit/charts/space/cartesian_chart_3d.h"
#include "toolkit/lengths.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(Series3D, CartesianSeries, "varnix.charts3d")
    .member("labelFunction")
    .bindingOnly()
    .style("labelPosition", StyleType::Text);
KV_REGISTER(ColumnSeries3D, Series3D, "varnix.charts3d").element("varnix", "ColumnSeries3D");
KV_REGISTER(BarSeries3D, Series3D, "varnix.charts3d").element("varnix", "BarSeries3D");
KV_REGISTER(LineSeries3D, Series3D, "varnix.charts3d").element("varnix", "LineSeries3D");
KV_REGISTER(AreaSeries3D, Series3D, "varnix.charts3d").element("varnix", "AreaSeries3D");

static float withinBox(double position) {
  // What lies beyond the ends of an axis is put on the side of the box instead of sticking out.
  return float(std::clamp(lengthOrZero(position), 0.0, 1.0));
}

void Series3D::setAlpha(double alpha) {
  CartesianSeries::setAlpha(alpha);
  // The colour of the faces already holds the alpha and they belong to the chart, so the chart has
  // to build them again.
  invalidateChart();
}

void Series3D::build(Scene& scene, double front, double back) {
  // Stored before the check for axes, as placeOf() and pointAt() read them.
  front_ = float(front);
  back_ = float(back);
  color_ = toColor(mainColor(), alpha());
  if (hasAxes()) addFaces(scene);
}

void Series3D::beginItem(Scene& scene, size_t position) {
  scene.beginItem(this, int(position), color_);
}

QVector3D Series3D::placeOf(size_t position, double number) {
  // The offset is a part of a slot: a key at 0.5 with an offset of -0.2 and slots 0.25 wide lands
  // at 0.45.
  const float key =
      withinBox(keyAxis().positionOf(plotted().keys()[position]) + offset() * keyAxis().slotWidth());
  const float value = withinBox(valueAxis().positionOf(number));
  return stacks() == Stacks::AsBars ? QVector3D(value, key, front_) : QVector3D(key, value, front_);
}

QPointF Series3D::pointAt(size_t position) {
  const auto* deep = dynamic_cast<CartesianChart3D*>(chart());
  if (!deep) return {unset, unset};
  // Halfway between the front and the back of the row, where labels and pointers are meant to meet
  // it.
  return deep->scene().project(placeOf(position, plotted().tops()[position]) +
                               QVector3D(0, 0, (back_ - front_) / 2));
}

std::vector<Ref<HitData>> Series3D::findDataPoints(double x, double y, double sensitivity) {
  const auto* deep = dynamic_cast<CartesianChart3D*>(chart());
  if (!deep || !interactive()) return {};
  const Scene::Face* face = deep->scene().faceAt({x, y});
  // The face of another series covers this one here, so a near sample behind it does not count.
  if (face && face->series != this) return {};
  // A face that stands for many items leads to the nearest.
  int found = face ? face->position : -1;
  // On a face of this series the nearest sample counts however far it is; off it, only one within
  // the sensitivity.
  double nearest = face ? largestLength : sensitivity;
  // A face that names its item needs no search.
  for (const size_t position : found < 0 ? shownPositions() : std::vector<size_t>()) {
    const double distance = QLineF(pointAt(position), {x, y}).length();
    if (distance > nearest) continue;
    nearest = distance;
    found = int(position);
  }
  const Ref<ChartItem> item = itemAt(found);
  if (!item) return {};
  return {hitOn(item, face ? 0 : nearest)};
}

// A label function shows labels by itself, unless the style says "none".
void Series3D::draw() {
  // With more samples than this no labels are shown, whichever position is asked for.
  constexpr size_t most = 60;
  const TextFormat format = TextFormat::of(*this);
  const QString where = text("labelPosition"_n);
  const std::vector<size_t> positions = shownPositions();
  labels_.begin(format);
  if ((where.isEmpty() ? bool(labelFunction_) : where != u"none") && positions.size() <= most) {
    labels_.avoidThoseOfEarlierSeries();
    for (const size_t position : positions) {
      const QString label = itemLabel(labelFunction_, *this, int(position));
      // The label function may have changed the data or the axes, so both are checked again before
      // the position is used.
      if (position >= plotted().size() || !hasAxes()) break;
      QRectF place(QPointF(), measureText(label, format));
      place.moveCenter(pointAt(position) + (stacks() == Stacks::AsBars
                                                ? QPointF(place.width() / 2 + 12, 0)
                                                : QPointF(0, -place.height() / 2 - 8)));
      // Without room behind its bar, it stands on the end of it.
      const bool isOnBar = stacks() == Stacks::AsBars && place.right() > width();
      if (isOnBar)
        place.moveRight(pointAt(position).x() - 12);
      else if (pointAt(position).x() <= width())
        place.moveRight(std::min(place.right(), width()));
      // White reads better on a dark bar; elsewhere the colour of the format stays.
      labels_.setColor(isOnBar && color_.lightnessF() < 0.7F ? 0xFFFFFF : format.color);
      if (QRectF(QPointF(), ownSize()).contains(place)) labels_.addIfClear(label, place);
    }
  }
  labels_.end();
}

void Series3D::addBoxes(Scene& scene) {
  const bool isBar = stacks() == Stacks::AsBars;
  // The first runs along the keys, the second along the values; for columns these are x and y, for
  // bars the reverse.
  const QVector3D along(!isBar, isBar, 0), lengthwise(isBar, !isBar, 0), backwards(0, 0, 1);
  // Takes 0.47 to each side, so 6% of the slot stays free between neighbours. The lower limit
  // keeps thin columns visible, and slots of 0.6 and 0.25 give 0.0705.
  const auto half = float(std::clamp(lengthOrZero(slotWidth() * keyAxis().slotWidth() * 0.47), 0.001, 0.5));
  for (const size_t position : shownPositions()) {
    // For a stacked sample the bottom is the top of the one below, so the boxes meet without
    // overlapping.
    const QVector3D from = placeOf(position, bottomAt(position)),
                    to = placeOf(position, plotted().tops()[position]);
    beginItem(scene, position);
    // Rows are compared first, then keys, then heights, so that of stacked boxes the one nearer to
    // the eye covers the other. The sum serves as the middle, as only its rank matters.
    scene.addBox(from - along * half, to + along * half + backwards * (back_ - front_),
                 {scene.nearness(backwards, front_), scene.nearness(along, from[isBar]),
                  scene.nearness(lengthwise, (from + to)[!isBar]), 0});
  }
}

// From each sample to the next; seen from either side.
void Series3D::addRibbon(Scene& scene) {
  const QVector3D backwards(0, 0, back_ - front_);
  const std::vector<size_t> positions = shownPositions();
  const NumberColumn& tops = plotted().tops();
  for (size_t i = 1; i < positions.size(); ++i) {
    // A missing number just before this sample is a gap and is not bridged: with 4 missing, 3 and
    // 5 stay apart.
    if (std::isnan(tops[positions[i] - 1])) continue;
    const QVector3D from = placeOf(positions[i - 1], tops[positions[i - 1]]);
    const QVector3D to = placeOf(positions[i], tops[positions[i]]);
    // At right angles to the stretch, and pointing up when it runs to the right.
    QVector3D normal(from.y() - to.y(), to.x() - from.x(), 0);
    // A line is turned towards the eye, so it is seen from below too; the ribbon of an area is
    // left out there.
    if (stacks() == Stacks::Never && !scene.faces(normal)) normal = -normal;
    // A stretch lies between two samples, so it names none, and findDataPoints() looks for the
    // nearest.
    scene.beginItem(this, -1, color_);
    scene.addFace({from, to, to + backwards, from + backwards}, normal,
                  {scene.nearness({0, 0, 1}, front_), 0, scene.nearness({0, 1, 0}, palettePosition()),
                   scene.nearness({1, 0, 0}, from.x())});
  }
}

void ColumnSeries3D::addFaces(Scene& scene) {
  addBoxes(scene);
}

void BarSeries3D::addFaces(Scene& scene) {
  addBoxes(scene);
}

void LineSeries3D::addFaces(Scene& scene) {
  addRibbon(scene);
}

// Under the ribbon, for each stretch without gaps: a front and two ends.
void AreaSeries3D::addFaces(Scene& scene) {
  addRibbon(scene);
  const QVector3D backwards(0, 0, back_ - front_);
  const std::vector<size_t> positions = shownPositions();
  const NumberColumn& tops = plotted().tops();
  // The 1 puts these after the ribbon of the same row, which has 0 there, so the front covers it.
  const Scene::Order order{scene.nearness({0, 0, 1}, front_), 1, 0, 0};
  std::vector<QVector3D> upper, lower;
  for (size_t i = 0; i < positions.size(); ++i) {
    upper.push_back(placeOf(positions[i], tops[positions[i]]));
    lower.push_back(placeOf(positions[i], bottomAt(positions[i])));
    // Collects until the next sample lies behind a gap or there is none, then closes the stretch.
    if (i + 1 < positions.size() && !std::isnan(tops[positions[i + 1] - 1])) continue;
    // Both ends are offered and addFace() keeps the one that is seen. This has to happen before
    // the lower edge is appended, which moves the last index.
    for (const size_t end : {size_t(0), upper.size() - 1})
      scene.addFace({upper[end], upper[end] + backwards, lower[end] + backwards, lower[end]},
                    {end == 0 ? -1.0F : 1.0F, 0, 0}, order);
    // Along the top and back along the bottom, which makes one closed outline.
    upper.insert(upper.end(), lower.rbegin(), lower.rend());
    scene.addFace(upper, {0, 0, -1}, order);
    upper.clear();
    lower.clear();
  }
}

}  // namespace sarvik
