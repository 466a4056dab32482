/*
 * Turns paints into calls on a Drawing: a fill begins with a colour or a brush, a stroke sets a
 * line style and, with gradient entries, a brush on top. Gradient brushes are built at each
 * painting from the entries and the rectangle, so nothing has to be kept in step. What must be
 * kept in step are the listeners: setEntries() moves them from the old entries to the new, and a
 * changed entry is then announced as a change of "entries".
 */
#include "toolkit/painting/paints.h"

#include <cmath>

#include "core/class_info.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

KV_REGISTER(Paint, Object, "").member("parent").transient();
KV_REGISTER(IFill, Paint, "");
KV_REGISTER(IStroke, Paint, "").property("weight", &IStroke::weight);

KV_REGISTER(SolidColor, IFill, "").element("mx", "SolidColor");

KV_REGISTER(GradientEntry, Object, "").element("mx", "GradientEntry");

KV_REGISTER(GradientBase, IFill, "").property("entries", &GradientBase::entries, &GradientBase::setEntries);
KV_REGISTER(LinearGradient, GradientBase, "").element("mx", "LinearGradient");
KV_REGISTER(RadialGradient, GradientBase, "").element("mx", "RadialGradient");

// The weight of IStroke can only be read; registering it again here adds the setter, which copying
// a stroke needs.
KV_REGISTER(Stroke, IStroke, "")
    .property("weight", &Stroke::weight, &Stroke::setWeight)
    .element("mx", "Stroke");

// Both names lead to the same list and the same setter, so the listeners follow whichever is used.
KV_REGISTER(GradientStrokeBase, Stroke, "com.pelmet.paint")
    .element("pelmetPaint", "GradientStrokeBase")
    .property("entries", &GradientStrokeBase::entries, &GradientStrokeBase::setEntries)
    .transient()
    .property("gradientStops", &GradientStrokeBase::entries, &GradientStrokeBase::setEntries)
    .silent();

namespace {

// Entries without ratio lie evenly between those with one, and at the ends.
void spread(std::vector<double>& ratios) {
  if (ratios.empty()) return;
  // The ends are settled first, so that each gap has a known ratio on both sides: {none, none,
  // 0.5, none} becomes {0, 0.25, 0.5, 1}. A single entry without ratio gets 0, as it is then no
  // longer missing at the back.
  if (std::isnan(ratios.front())) ratios.front() = 0;
  if (std::isnan(ratios.back())) ratios.back() = 1;
  for (size_t i = 1, known = 0; i < ratios.size(); ++i) {
    if (std::isnan(ratios[i])) continue;
    for (size_t k = known + 1; k < i; ++k)
      ratios[k] = ratios[known] + (ratios[i] - ratios[known]) * double(k - known) / double(i - known);
    known = i;
  }
}

// Items that are no GradientEntry are left out of both vectors, which therefore stay in step. A
// null list gives no stops.
QGradientStops toStops(const List* entries) {
  std::vector<double> ratios;
  std::vector<std::pair<double, QColor>> stops;
  for (size_t i = 0; entries && i < entries->size(); ++i)
    if (const auto* entry = (*entries)[i].as<GradientEntry>()) {
      ratios.push_back(entry->ratio());
      stops.emplace_back(0, toColor(entry->color(), entry->alpha()));
    }
  spread(ratios);
  // Limited only after spreading, so a ratio out of range still pulls its neighbours: {0, none, 2}
  // becomes {0, 1, 2} and then {0, 1, 1}.
  for (size_t i = 0; i < stops.size(); ++i) stops[i].first = std::clamp(ratios[i], 0.0, 1.0);
  // Stable, because the order in the list decides which colour lies on which side of a hard edge.
  std::stable_sort(stops.begin(), stops.end(), [](auto& a, auto& b) { return a.first < b.first; });

  // Two at one place make a hard edge; a QGradient would keep only the second.
  constexpr double least = 1e-5;
  QGradientStops result;
  for (size_t i = 0; i < stops.size(); ++i) {
    const double after = result.isEmpty() ? 0 : result.last().first + least;
    // Leaves a step for each stop still to come, so that none is pushed beyond 1: three stops at 1
    // end up at 0.99998, 0.99999 and 1.
    const double room = 1 - least * double(stops.size() - 1 - i);
    result.append({std::min(std::max(stops[i].first, after), room), stops[i].second});
  }
  return result;
}

void follow(const List* entries, const Listener& listener) {
  for (size_t i = 0; entries && i < entries->size(); ++i)
    if (Object* entry = (*entries)[i].object()) entry->addEventListener("propertyChange"_n, listener);
}
void unfollow(const List* entries, const Listener& listener) {
  for (size_t i = 0; entries && i < entries->size(); ++i)
    if (Object* entry = (*entries)[i].object()) entry->removeEventListener("propertyChange"_n, listener);
}

}  // namespace

// The line runs through the centre and is as long as the rectangle's extent in its direction, so
// the first and last colours fall on the outermost corners or sides. For 100 by 50 that is 100 at
// 0 degrees, 50 at 90 and about 106 at 45.
QBrush linearBrush(const List* entries, double angle, const QRectF& rect) {
  const QGradientStops stops = toStops(entries);
  if (stops.isEmpty()) return {};
  const double radians = angle * M_PI / 180;
  const QPointF direction(std::cos(radians), std::sin(radians));
  const double length = std::abs(rect.width() * direction.x()) + std::abs(rect.height() * direction.y());
  QLinearGradient gradient(rect.center() - direction * length / 2, rect.center() + direction * length / 2);
  gradient.setStops(stops);
  return gradient;
}

QBrush radialBrush(const List* entries, const QRectF& rect) {
  const QGradientStops stops = toStops(entries);
  if (stops.isEmpty()) return {};
  QRadialGradient gradient(0, 0, 1);
  gradient.setStops(stops);
  QBrush brush(gradient);
  // A QRadialGradient with one radius is a circle; this stretches the unit circle to the ellipse
  // that touches the rectangle's four sides.
  brush.setTransform(
      QTransform(rect.width() / 2, 0, 0, rect.height() / 2, rect.center().x(), rect.center().y()));
  return brush;
}

// Goes by the registered properties, so a member that is not registered keeps its default in the
// copy. Objects in a list are copied in turn; one that a property holds directly is passed on as
// it is.
static Ref<Object> copyMembers(const Object& source) {
  const Ref<Object> copy = source.classInfo().create();
  for (const Property* property : source.classInfo().properties()) {
    if (!property->read || !property->write || property->storage == Storage::Nothing) continue;
    Value value = property->read(source);
    if (const auto* list = value.as<List>()) {
      auto items = make<List>();
      for (const Value& item : *list) items->add(item.object() ? Value(copyMembers(*item.object())) : item);
      value = items;
    }
    property->write(*copy, value);
  }
  return copy;
}

Ref<Paint> Paint::copy() const {
  return static_cast<Paint*>(copyMembers(*this).get());
}

void IFill::end(Drawing& drawing) const {
  drawing.endFill();
}

void SolidColor::begin(Drawing& drawing, const QRectF&) const {
  drawing.beginFill(color(), alpha());
}

void GradientBase::setEntries(const Ref<List>& entries) {
  const Listener listener(this, &GradientBase::entryChanged);
  // Let go first, then follow: an entry that is in both lists would otherwise lose its listener
  // again. The assignment comes last, as the old list is needed until then.
  unfollow(entries_, listener);
  follow(entries, listener);
  assign(entries_, entries, "entries"_n);
}

void GradientBase::begin(Drawing& drawing, const QRectF& rect) const {
  drawing.beginFill(brush(rect));
}

QBrush LinearGradient::brush(const QRectF& rect) const {
  return linearBrush(entries(), angle(), rect);
}

QBrush RadialGradient::brush(const QRectF& rect) const {
  return radialBrush(entries(), rect);
}

void Stroke::apply(Drawing& drawing, const QRectF&) const {
  drawing.lineStyle({.width = weight(),
                     .color = color(),
                     .alpha = alpha(),
                     .pixelHinting = pixelHinting(),
                     .scaleMode = scaleMode(),
                     .caps = caps(),
                     .joints = joints(),
                     .miterLimit = miterLimit()});
}

void GradientStrokeBase::setEntries(const Ref<List>& entries) {
  const Listener listener(this, &GradientStrokeBase::entryChanged);
  unfollow(entries_, listener);
  follow(entries, listener);
  assign(entries_, entries, "entries"_n);
}

void GradientStrokeBase::apply(Drawing& drawing, const QRectF& rect) const {
  // The plain style comes first, as it brings the width, caps and joints, and the colour that
  // remains when there are no entries.
  Stroke::apply(drawing, rect);
  if (entries() && entries()->size() > 0) drawing.lineBrush(brush(rect));
}

QBrush GradientStrokeBase::brush(const QRectF& rect) const {
  return linearBrush(entries(), angle(), rect);
}

uint32_t brightness(uint32_t color, double percent) {
  if (std::isnan(percent)) return color;
  // Within these limits a channel stays between 0 and 255 and cannot spill into the next. For
  // 0x336699, 50 gives 0x99B2CC and -50 gives 0x19334C.
  percent = std::clamp(percent, -100.0, 100.0);
  uint32_t result = 0;
  for (int shift : {16, 8, 0}) {
    const double channel = (color >> shift) & 0xFF;
    const double moved =
        percent > 0 ? channel + (255 - channel) * percent / 100 : channel * (100 + percent) / 100;
    result |= uint32_t(moved) << shift;
  }
  return result;
}

}  // namespace sarvik
