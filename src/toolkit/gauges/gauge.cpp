/*
 * Holds the parts of a gauge and turns them into one ordered list of elements on two layers, of
 * which the still one is cached as a bitmap. A new track, renderer or label, or a style with
 * "show" in its name, just marks that list as stale. commitProperties then has validateElements
 * rebuild it, show hands the elements to their layers, and updateDisplay places them within the
 * padding. A change of the scale leaves the list alone and is passed on to the elements.
 */
#include "toolkit/gauges/gauge.h"

#include "core/class_info.h"
#include "core/list_of.h"
#include "core/listening.h"
#include "core/stored_unless.h"
#include "toolkit/lengths.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

// Keeps a part from being stored while the gauge still has its own one there. The getter is a
// template argument, so the lambda needs no capture.
template <auto part>
static StoredUnless unlessOwnPart() {
  return storedUnless<Gauge>([](const Gauge& gauge) { return gauge.isOwnPart((gauge.*part)()); });
}

KV_REGISTER(Gauge, Component, "")
    .abstract()
    .property("scale", &Gauge::scale, &Gauge::setScale)
    .with(unlessOwnPart<&Gauge::scale>())
    .property("track", &Gauge::track, &Gauge::setTrack)
    .with(unlessOwnPart<&Gauge::track>())
    .property("scaleRenderer", &Gauge::scaleRenderer, &Gauge::setScaleRenderer)
    .with(unlessOwnPart<&Gauge::scaleRenderer>())
    .member("backgroundElements")
    .with(unlessOwnPart<&Gauge::backgroundElements>())
    .member("foregroundElements")
    .with(unlessOwnPart<&Gauge::foregroundElements>())
    .property("valueLabel", &Gauge::valueLabel)
    .property("elements", &Gauge::elementList)
    .style("paddingLeft", StyleType::Number, 0)
    .style("paddingRight", StyleType::Number, 0)
    .style("paddingTop", StyleType::Number, 0)
    .style("paddingBottom", StyleType::Number, 0)
    .style("showTrack", StyleType::Boolean, true)
    .style("showLabels", StyleType::Boolean, true)
    .style("showMajorTicks", StyleType::Boolean, true)
    .style("showMinorTicks", StyleType::Boolean, true)
    .style("onlyMinMaxLabels", StyleType::Boolean, false)
    .style("majorTickStyleName", StyleType::Text)
    .style("minorTickStyleName", StyleType::Text);

Gauge::Gauge() {
  backgroundElements_ = ownList({});
  foregroundElements_ = ownList({});
  stillLayer_->setCacheAsBitmap(true);
  // The still layer goes in first, so that the moving one lies above it.
  addChrome(stillLayer_);
  addChrome(movingLayer_);
}

// --- parts ---

void Gauge::setScale(const Ref<GaugeScale>& scale) {
  // The old scale lets go of the gauge as the new one takes hold; otherwise both would report
  // their changes here.
  moveListeners(scale_, scale, {{"change"_n, {this, &Gauge::scaleChanged}}});
  assign(scale_, scale, "scale"_n, [this] {
    invalidateProperties();  // it learns the gauge's range there
    scaleChanged();
  });
}

void Gauge::scaleChanged() {
  for (const Ref<GaugeElement>& element : elements_) element->scaleChanged();
}

void Gauge::setTrack(const Ref<TrackRenderer>& track) {
  assign(track_, track, "track"_n, [this] { invalidateElements(); });
}

void Gauge::setScaleRenderer(const Ref<ScaleRenderer>& renderer) {
  assign(scaleRenderer_, renderer, "scaleRenderer"_n, [this] { invalidateElements(); });
}

void Gauge::setValueLabel(const Ref<LabelElement>& label) {
  valueLabel_ = label;
  invalidateElements();
}

bool Gauge::isOwnPart(const Object* part) const {
  // No part at all also counts as own, so an empty place is not stored either.
  return !part || std::ranges::any_of(ownParts_, [part](const auto& own) { return own.get() == part; });
}

void Gauge::setAspectRatio(double ratio) {
  aspectRatio_ = ratio;
  invalidateLayout();
}

void Gauge::setVertical(bool vertical) {
  isVertical_ = vertical;
  // The positions of the elements depend on the direction, so they are told as if the scale had
  // changed.
  scaleChanged();
  invalidateLayout();
}

double Gauge::getRadius() const {
  return std::min(ownSize().width(), ownSize().height());
}

// --- elements ---

Ref<List> Gauge::elementList() const {
  return listOf(elements_);
}

void Gauge::invalidateElements() {
  elementsAreStale_ = true;
  invalidateProperties();
}

void Gauge::commitElements() {
  // The flag is cleared before the work, so a change that comes in during the rebuild marks the
  // list again for the next pass.
  if (std::exchange(elementsAreStale_, false)) validateElements();
}

// The order in which elements are added is the order in which they are stacked. Everything up to
// the scale renderer goes to the still layer, the values and what follows them to the moving one.
void Gauge::validateElements() {
  Elements elements;
  const auto add = [&](GaugeElement* element) {
    // Null is skipped, and an element that is already listed keeps its first place.
    if (element && std::ranges::find(elements, element, &Ref<GaugeElement>::get) == elements.end())
      elements.emplace_back(element);
  };
  const auto addAll = [&](const List* list) {
    if (!list) return;
    for (const Value& item : *list) add(item.as<GaugeElement>());
  };
  addAll(backgroundElements_);
  if (showsTrack()) add(track_);
  add(scaleRenderer_);
  // With one background, a track and a scale renderer this is 3, so indices 0 to 2 are still.
  const size_t stillCount = elements.size();
  for (const Ref<GaugeElement>& element : valueElements()) elements.push_back(element);
  addAll(foregroundElements_);
  if (flag("showValueIndicator"_n, true)) add(valueLabel_);
  // An unchanged list leaves the elements on their layers and the cached bitmap alone; the layout
  // is done either way.
  if (elements != elements_) show(std::move(elements), stillCount);
  layoutElements();
}

// Takes out all old elements, even those that stay, because their order or their layer may have
// changed.
void Gauge::show(Elements elements, size_t stillCount) {
  for (const Ref<GaugeElement>& old : std::exchange(elements_, elements)) {
    // An element that another gauge has taken over in the meantime must keep its new owner and
    // parent.
    if (old->gauge() != this) continue;
    if (old->parent()) old->parent()->removeChrome(old);
    old->setOwner(nullptr);
  }
  for (size_t i = 0; i < elements.size(); ++i) {
    // The owner comes first, so that the element belongs to this gauge by the time it hears of the
    // scale.
    elements[i]->setOwner(this);
    (i < stillCount ? stillLayer_ : movingLayer_)->addChrome(elements[i])->scaleChanged();
  }
  invalidateDisplay();
}

// --- passes ---

void Gauge::commitProperties() {
  Component::commitProperties();
  commitElements();
}

void Gauge::styleChanged(Name name) {
  Component::styleChanged(name);
  // The "show" styles decide which elements are in the list, so a redraw alone would not do. An
  // empty name may mean any of them.
  if (!name || name.text().contains(u"show")) invalidateElements();
  if (name) notifyStyleChangeInChildren(name, true);  // elements read the gauge's styles, inherited or not
}

void Gauge::measure() {
  Component::measure();
  // An aspect ratio of 2 gives 200 by 100. Without one, a gauge is 200 by 60 lying and 60 by 200
  // upright.
  constexpr double length = 200, thickness = 60;
  if (!std::isnan(aspectRatio_))
    setMeasured(length, length / aspectRatio_);
  else
    setMeasured(isVertical_ ? thickness : length, isVertical_ ? length : thickness);
}

QRectF Gauge::elementArea(QSizeF size) const {
  const auto padding = [this](Name side) { return lengthOrZero(number(side)); };
  const QRectF room(padding("paddingLeft"_n), padding("paddingTop"_n),
                    std::max(0.0, size.width() - padding("paddingLeft"_n) - padding("paddingRight"_n)),
                    std::max(0.0, size.height() - padding("paddingTop"_n) - padding("paddingBottom"_n)));
  if (std::isnan(aspectRatio_)) return room;
  // The largest area of that ratio that fits: a room of 300 by 100 with ratio 2 gives 200 by 100,
  // centred 50 from the left.
  QRectF area(QPointF(), QSizeF(aspectRatio_, 1).scaled(room.size(), Qt::KeepAspectRatio));
  area.moveCenter(room.center());
  return area;
}

void Gauge::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const QRectF area = elementArea(size);
  // The layers carry the offset, so elements are placed from 0, 0.
  for (Component* layer : {stillLayer_.get(), movingLayer_.get()}) layer->move(area.x(), area.y());
  placeElements(area.size());
}

void Gauge::placeElements(QSizeF area) {
  // Runs over a copy, so a change of elements_ while one is placed cannot upset the loop.
  for (const Ref<GaugeElement>& element : Elements(elements_)) element->place({QPointF(), area});
}

void tintBySkinColor(Node& part, const IStyleClient& gauge) {
  const QRgb added = gauge.color("skinColor"_n);
  // The colour is added to each channel; the 0 at the end leaves the opacity as it is.
  const ColorTransform tint{.offsets = {double(qRed(added)), double(qGreen(added)), double(qBlue(added)), 0}};
  // A part without a transform is compared as if it had the default one, and an equal tint is not
  // set again.
  if (tint != (part.colorTransform() ? *part.colorTransform() : ColorTransform()))
    part.setColorTransform(tint);
}

}  // namespace sarvik
