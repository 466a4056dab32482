/*
 * Puts together a gauge that shows its value as a bar, colours its parts and lays them out. Styles
 * come in through styleChanged, which paints the parts at once, while skins are made or exchanged
 * later in commitProperties. The layout is worked out once, as if the gauge were lying, and turned
 * for vertical gauges.
 */
#include "toolkit/gauges/bars/bar_gauge.h"

#include "core/class_info.h"
#include "toolkit/gauges/bars/rectangular_scale_renderer.h"
#include "toolkit/gauges/bars/rectangular_track_renderer.h"

namespace sarvik {

KV_REGISTER(BarGauge, NumericGauge, "")
    .inheritedStyle("color", StyleType::Color, 0xEFEFEFu)
    .style("showTrack", StyleType::Boolean, false)
    .style("showLabels", StyleType::Boolean, false)
    .style("backgroundColor", StyleType::Color)
    .style("backgroundSkin", StyleType::Class, BlackGaugeSkin::staticClass())
    .style("foregroundSkin", StyleType::Class)
    .style("barFill", StyleType::Object)
    .style("labelSkinColor", StyleType::Color);

// Each channel stops at 255, so 0x262D35 plus 0xF00000 is 0xFF2D35. Alpha is 0, as the result is
// used as a plain RGB number.
static uint32_t addedColors(QRgb a, QRgb b) {
  const auto sum = [](int x, int y) { return std::min(x + y, 255); };
  return qRgba(sum(qRed(a), qRed(b)), sum(qGreen(a), qGreen(b)), sum(qBlue(a), qBlue(b)), 0);
}

BarGauge::BarGauge(Qt::Orientation orientation) {
  setAspectRatio(unset);
  setVertical(orientation == Qt::Vertical);
  setScale(ownPart(make<GaugeScale>()));
  setBackgroundElements(ownList({channel_, labelPanel_}));
  setTrack(ownPart(make<RectangularTrackRenderer>()));
  track()->setPercentThickness(100);
  setScaleRenderer(ownPart(make<RectangularScaleRenderer>()));
  // The ticks hang from the edge next to the bar, and the labels stand on the far side of them.
  scaleRenderer()->setTickPlacement(QStringLiteral("leading"));
  scaleRenderer()->setLabelPlacement(QStringLiteral("trailing"));
  scaleRenderer()->setPercentMajorTickLength(100);
  scaleRenderer()->setPercentMinorTickLength(55);
  // The tick area moves when labels change their size, and placeElements takes the depth of the
  // labels into account.
  scaleRenderer()->addEventListener("tickAreaBoundsChanged"_n, {this, &BarGauge::invalidateDisplay});
  setValueRenderer(make<BarRenderer>());
}

double BarGauge::trackMinimum() const {
  return track() ? track()->minimum() : writtenTrackMinimum();
}

// --- colours and skins ---

void BarGauge::applySkinColor() {
  const uint32_t tint = color("skinColor"_n);
  channel_->setStyle("fill"_n, addedColors(colors_.channel, tint));
  labelPanel_->setStyle("fill"_n, addedColors(colors_.labelPanel, tint));
  // A vertical bar grows upwards from the bottom, so its gradient is turned to 270.
  const auto bar = make<LinearGradient>();
  bar->setAngle(isVertical() ? 270 : 0);
  bar->setEntries(make<List>(std::vector<Value>{make<GradientEntry>(addedColors(colors_.barStart, tint)),
                                                make<GradientEntry>(addedColors(colors_.barEnd, tint))}));
  valueRenderer()->setStyle("fill"_n, bar);
  if (backgroundSkin_) tintBySkinColor(*backgroundSkin_, *this);
}

void BarGauge::styleChanged(Name name) {
  NumericGauge::styleChanged(name);
  invalidateProperties();
  // An empty name passes, as any style may then have changed. Other names need no new colours.
  if (name && name != "skinColor"_n && name != "barFill"_n && name != "labelSkinColor"_n) return;
  // Comes first because it writes over the fills of panel and bar; the two styles below then win
  // again.
  applySkinColor();
  if (!getStyle("labelSkinColor"_n).isNone())
    labelPanel_->setStyle("fill"_n, color("labelSkinColor"_n) & 0xFFFFFF);
  if (getStyle("barFill"_n).toBoolean()) valueRenderer()->setStyle("fill"_n, fill("barFill"_n));
}

// Makes the skin match the class in the style. A class that is no Skin counts as none, and a skin
// already of that class is kept, so calling this on every commit costs little.
void BarGauge::updateSkin(Ref<Component>& skin, Name style, Layer layer) {
  const ClassInfo* type = getStyle(style).classInfo();
  if (type && !type->isA(Skin::staticClass())) type = nullptr;
  if (type == (skin ? &skin->classInfo() : nullptr)) return;
  if (skin) removeChrome(skin);
  // Holds the new object until skin has its own reference to it; the cast passes on a bare
  // pointer.
  const Ref<Object> made = type ? type->create() : nullptr;
  skin = dynamic_cast<Component*>(made.get());
  if (skin) addChrome(skin, layer);
  invalidateDisplay();
}

void BarGauge::commitProperties() {
  NumericGauge::commitProperties();
  updateSkin(backgroundSkin_, "backgroundSkin"_n, Layer::Behind);
  updateSkin(foregroundSkin_, "foregroundSkin"_n, Layer::Above);
  // A skin made just now has missed the tint that applySkinColor gave to the one before.
  if (backgroundSkin_) tintBySkinColor(*backgroundSkin_, *this);
}

// --- layout ---

void BarGauge::updateDisplay(QSizeF size) {
  NumericGauge::updateDisplay(size);
  for (Component* skin : {backgroundSkin_.get(), foregroundSkin_.get()})
    if (skin) skin->setActualSize(size.width(), size.height());
}

void BarGauge::placeElements(QSizeF area) {
  // Worked out lying: x along the scale, y across it.
  const QSizeF room = isVertical() ? area.transposed() : area;
  // The start of the scale goes to the bottom and its near side to the left: in an area 300 high,
  // (0, 0) becomes (0, 300).
  const QTransform toArea = isVertical() ? QTransform(0, -1, 1, 0, 0, area.height()) : QTransform();
  // Lying in 400 by 100 without scale labels, the margin is 12, the depth 76 and the label 100
  // long. That leaves 400 - 24 - 112 = 264 for the bar, which ends at 276, one margin before the
  // label at 288.
  const double margin = std::round(std::min(room.width(), room.height()) * 0.12);
  const double depth = room.height() - 2 * margin;
  // Upright, this is the height of the value label, so it is also held below half its width.
  double labelLength = std::round(isVertical() ? std::min(room.width() / 4, depth * 0.48) : room.width() / 4);
  if (!flag("showValueIndicator"_n, true)) labelLength = 0;
  const double length =
      std::max(0.0, room.width() - 2 * margin - (labelLength > 0 ? labelLength + margin : 0));

  const double fontSize = std::max(0.0, number("fontSize"_n));
  // Across an upright scale the labels count with their width, across a lying one with their
  // height. At a font size of 10 this is 24 or 15.5, and longer labels get the depth the renderer
  // reports.
  const double usualDepth = (isVertical() ? fontSize * 2 : fontSize * 1.15) + 4;
  const auto* scale = dynamic_cast<const RectangularScaleRenderer*>(scaleRenderer());
  const double labelDepth = flag("showLabels"_n) ? std::max(usualDepth, scale ? scale->labelDepth() : 0) : 0;
  // The cap of 0.72 keeps some depth for the bar however large the labels are.
  const double scaleDepth = std::round(std::min(depth * 0.14 + labelDepth, depth * 0.72));
  const double gap = std::max(1.0, std::round(depth * 0.04));
  const double trackDepth = showsTrack() ? std::max(2.0, std::round(depth * 0.06)) : 0;
  // Continuing with a depth of 76: the scale takes 11, the gap 3 and a shown track 5 and another
  // gap, so the bar gets 62, or 54 with the track.
  const double barDepth = std::max(0.0, depth - scaleDepth - gap - (showsTrack() ? trackDepth + gap : 0));

  const QRectF bar(margin, margin, length, barDepth);
  const QRectF label(room.width() - margin - labelLength, margin, labelLength, depth);
  // Elements not named here, the channel and the value renderer among them, share the place of the
  // bar.
  for (const Ref<GaugeElement>& element : Elements(elements())) {
    QRectF place = bar;
    if (element == labelPanel_.get() || element == valueLabel()) place = label;
    if (element == track()) place = {margin, bar.bottom() + gap, length, trackDepth};
    if (element == scaleRenderer()) place = {margin, margin + depth - scaleDepth, length, scaleDepth};
    element->place(toArea.mapRect(place));
  }
}

}  // namespace sarvik
