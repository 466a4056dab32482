/*
 * Decides which ticks there are and which get a label, keeps one text for each labelled tick, and
 * draws the ticks. A commit takes the ticks from setScale or else from the gauge's scale, then
 * matches the number of texts to the labelled ticks and fills them. Where things go is left to the
 * caller: drawTicks is given a function from fraction to transform, and thinOutLabels compares the
 * texts where they stand, so they must have been placed and sized before. Changes of scale or
 * style renew ticks and labels, those of tick width or shape only the display.
 */
#include "toolkit/gauges/scale_renderer.h"

#include "core/class_info.h"
#include "toolkit/gauges/gauge.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(ScaleRenderer, GaugeElement, "")
    .abstract()
    .member("labelRenderer")
    .transient()
    .property("majorTickWidth", &ScaleRenderer::majorTickWidth, &ScaleRenderer::setMajorTickWidth)
    .property("minorTickWidth", &ScaleRenderer::minorTickWidth, &ScaleRenderer::setMinorTickWidth)
    .property("labels", &ScaleRenderer::labelList)
    .method("setScale", &ScaleRenderer::setScale)
    .method("setLabels", &ScaleRenderer::setLabelsByRecord)
    .style("showMajorTicks", StyleType::Boolean)
    .style("showMinorTicks", StyleType::Boolean)
    .style("showLabels", StyleType::Boolean)
    .style("onlyMinMaxLabels", StyleType::Boolean)
    .style("majorTickStyleName", StyleType::Text)
    .style("minorTickStyleName", StyleType::Text);

namespace {

constexpr size_t mostLabels = 101;  // more could not be read on any screen

std::vector<GaugeScale::Tick> evenTicks(double minimum, double maximum, double count, double most) {
  const int number = count > 0 ? int(std::min(count, most)) : 0;
  std::vector<GaugeScale::Tick> ticks;
  for (int i = 0; i < number; ++i) {
    // Five ticks from 0 to 100 lie at 0, 25, 50, 75 and 100. A single one lies at the minimum, as
    // the divisor is kept at 1 or more.
    const double fraction = double(i) / std::max(number - 1, 1);
    ticks.push_back({std::lerp(minimum, maximum, fraction), fraction, true});
  }
  return ticks;
}

// Side by side, numbers need a gap to be read as two.
QRectF inkOf(const GaugeText& text) {
  // Half the margin is left on at the sides and none above and below, so texts side by side count
  // as touching sooner than texts on top of each other.
  const QPointF inset(TextField::margin / 2, TextField::margin);
  return {QPointF(text.x(), text.y()) + inset,
          QPointF(text.x() + text.width(), text.y() + text.height()) - inset};
}

// Every second, fifth or tenth label leaves round numbers; a divisor leaves both ends.
bool isPleasantStep(size_t step, size_t intervals) {
  // With 12 intervals a step of 3 is good because it ends on the last label. A step of 5 is taken
  // too, though it leaves 2 over.
  return intervals % step == 0 || step == 2 || step == 5 || step == 10 || step == 20 || step == 50;
}

}  // namespace

void ScaleRenderer::setMajorTickWidth(double width) {
  majorTickWidth_ = width;
  invalidateDisplay();
}

void ScaleRenderer::setMinorTickWidth(double width) {
  minorTickWidth_ = width;
  invalidateDisplay();
}

void ScaleRenderer::setTickShape(TickShape shape) {
  tickShape_ = shape;
  invalidateDisplay();
}

void ScaleRenderer::setScale(double minimum, double maximum, double count) {
  // From now on these ticks stand in for the scale's, and their labels are written by
  // plainTickText unless setLabels has given its own.
  ownTicks_ = evenTicks(minimum, maximum, count, GaugeScale::mostTicks);
  scaleChanged();
}

void ScaleRenderer::setLabels(const TickLabels& labels) {
  ownLabels_ = labels;
  // The texts are thrown away, not refilled, because keepLabels applies weight and colour only
  // when it makes one.
  dropLabels();
}

void ScaleRenderer::setLabelsByRecord(const Ref<Object>& labels) {
  if (labels) setLabels(TickLabels::of(*labels));
}

double ScaleRenderer::tickWidth(bool isMajor, double usualScale) const {
  // Only a width that was not set is scaled: a usual width of 3 at a scale of 2 gives 6, while one
  // that was set stays as it is.
  if (isMajor) return lengthOrZero(majorTickWidth_.value_or(majorTickWidth() * usualScale));
  return lengthOrZero(minorTickWidth_.value_or(minorTickWidth() * usualScale));
}

void ScaleRenderer::scaleChanged() {
  // The commit fetches the ticks anew; the display has to follow even if the number of labels
  // stays the same.
  invalidateProperties();
  invalidateDisplay();
}

void ScaleRenderer::styleChanged(Name name) {
  GaugeElement::styleChanged(name);
  // Styles such as "showLabels" and "onlyMinMaxLabels" decide how many texts there are, which is
  // settled in the commit.
  invalidateProperties();
}

Value ScaleRenderer::sharedStyle(Name name) const {
  const Value own = getStyle(name);
  return own.isUndefined() && gauge() ? gauge()->getStyle(name) : own;
}

bool ScaleRenderer::shows(Name name, bool otherwise) const {
  // The renderer's own style comes first, then the gauge's, then `otherwise`.
  return flag(name, gauge() ? gauge()->flag(name, otherwise) : otherwise);
}

// --- labels ---

Ref<List> ScaleRenderer::labelList() const {
  auto list = make<List>();
  for (const TickLabel& label : labels_) list->add(label.text);
  return list;
}

std::vector<GaugeScale::Tick> ScaleRenderer::labelledTicks() const {
  if (!shows("showLabels"_n, true)) return {};
  // Labels set by hand are spread evenly over their own range and need not meet any tick.
  if (ownLabels_) return evenTicks(ownLabels_->minimum, ownLabels_->maximum, ownLabels_->shown, mostLabels);
  std::vector<GaugeScale::Tick> major;
  std::ranges::copy_if(ticks_, std::back_inserter(major), &GaugeScale::Tick::isMajor);
  if (major.size() > 2 && shows("onlyMinMaxLabels"_n, false)) return {major.front(), major.back()};
  // Up to 101 major ticks give a step of 1. With 102 every second one is labelled, which makes 51.
  const size_t step = major.size() / (mostLabels + 1) + 1;
  std::vector<GaugeScale::Tick> labelled;
  for (size_t i = 0; i < major.size(); i += step) labelled.push_back(major[i]);
  return labelled;
}

void ScaleRenderer::keepLabels(size_t count) {
  while (labels_.size() > count) {
    // Holds the text until it is removed, as the entry in labels_ goes first.
    const Ref<GaugeText> text = labels_.back().text;
    labels_.pop_back();
    removeChrome(text);
  }
  while (labels_.size() < count) {
    const Ref<Object> made = labelRenderer_ ? labelRenderer_->newInstance() : nullptr;
    // A factory that makes something other than a GaugeText is passed over for the plain one.
    Ref<GaugeText> text = dynamic_cast<GaugeText*>(made.get());
    if (!text) text = make<GaugeText>();
    if (ownLabels_ && ownLabels_->bold) text->setStyle("fontWeight"_n, "bold");
    if (ownLabels_ && ownLabels_->color)
      for (Name style : {"color"_n, "kvcolor"_n}) text->setStyle(style, *ownLabels_->color);
    labels_.push_back({text, 0});
    addChrome(text);
  }
}

// Finds the smallest pleasant step at which no two neighbouring labels overlap, and hides the
// rest. With 11 labels the steps 1, 2 and 5 are tried; if none fits, the search ends at 10, where
// only the first and perhaps the last remain.
void ScaleRenderer::thinOutLabels() {
  const std::vector<TickLabel> all = labels_;
  if (all.empty()) return;
  const size_t last = all.size() - 1;
  const auto collide = [&](size_t a, size_t b) {
    return a != b && inkOf(*all[a].text).intersects(inkOf(*all[b].text));
  };
  const auto fits = [&](size_t step) {
    for (size_t i = step; i <= last; i += step)
      if (collide(i - step, i)) return false;
    return true;
  };
  size_t step = 1;
  while (step < last && !(isPleasantStep(step, last) && fits(step))) ++step;
  // The last label is judged apart, below. With 13 labels and a step of 5, those at 0, 5 and 10
  // show, and the one at 12 only if it is clear of both 10 and 0.
  for (size_t i = 0; i < last; ++i) all[i].text->setVisible(i % step == 0);
  // On a full turn the last one meets the first.
  all[last].text->setVisible(!collide(last - last % step, last) && !collide(0, last));
}

void ScaleRenderer::dropLabels() {
  keepLabels(0);
  scaleChanged();
}

QString ScaleRenderer::labelTextOf(double value) const {
  if (ownLabels_) return ownLabels_->textOf(value);
  // The scale words only its own ticks.
  return scale() && !ownTicks_ ? scale()->tickText(value) : plainTickText(value);
}

void ScaleRenderer::commitProperties() {
  GaugeElement::commitProperties();
  ticks_ = ownTicks_ ? *ownTicks_ : scale() ? scale()->ticks() : std::vector<GaugeScale::Tick>();
  invalidateDisplay();
  const std::vector<GaugeScale::Tick> labelled = labelledTicks();
  keepLabels(labelled.size());
  // Both sizes are read again on each pass, because setData runs label functions and listeners,
  // and one that calls setLabels empties labels_.
  for (size_t i = 0; i < std::min(labels_.size(), labelled.size()); ++i) {
    labels_[i].fraction = labelled[i].fraction;
    const Ref<GaugeText> text = labels_[i].text;
    // Must come before setData, which passes the gauge to the label function.
    text->setGauge(gauge());
    text->setPercentLabelFontSize(percentLabelFontSize_);
    text->setData(labelTextOf(labelled[i].value));
  }
}

// --- ticks ---

void ScaleRenderer::drawTicks(bool isMajor, QSizeF size, const TickPlace& place) {
  if (size.isEmpty() || !shows(isMajor ? "showMajorTicks"_n : "showMinorTicks"_n, true)) return;
  // Centred on the origin, so that the transform from `place` moves and turns each tick about its
  // middle.
  const QRectF box(-size.width() / 2, -size.height() / 2, size.width(), size.height());
  QPainterPath shape;
  // For a circle the height is the radius, so it is twice as wide as `size` is high; the width
  // plays no part.
  if (tickShape_ == TickShape::Circle)
    shape.addEllipse(QPointF(), size.height(), size.height());
  else
    shape.addRect(box);
  // The painter hands a path of many pieces to other threads, which costs more than filling a few one by one.
  constexpr size_t fewTicks = 100;
  std::vector<QPainterPath> paths;
  double last = -1;
  for (const GaugeScale::Tick& tick : ticks_) {
    // On a full turn the last tick would cut a hole into the first.
    if (tick.isMajor != isMajor || (last >= 0 && place(tick.fraction) == place(0))) continue;
    // Up to 100 ticks, counting both kinds, each get a path; beyond that all share one. The
    // winding rule keeps ticks that overlap within a path from cutting holes into each other.
    if (paths.empty() || ticks_.size() <= fewTicks) paths.emplace_back().setFillRule(Qt::WindingFill);
    paths.back().addPath(place(tick.fraction).map(shape));
    last = tick.fraction;
  }

  Ref<IFill> fill = isMajor ? majorTickFill_ : minorTickFill_;
  const Value styleName = sharedStyle(isMajor ? "majorTickStyleName"_n : "minorTickStyleName"_n);
  const StyleDeclaration* named =
      styleName.isText() ? StyleSheet::instance().find(u'.' + styleName.toText()) : nullptr;
  // Fill and stroke get the area of the whole element, not that of the single tick.
  const QRectF area(QPointF(), ownSize());
  drawing().noLine();
  if (named) {
    // The fill of the named style wins over the one set on the renderer. With neither, the style
    // "color" is used, fainter for minor ticks.
    if (auto* given = named->getStyle("fill"_n).as<IFill>()) fill = given;
    if (auto* stroke = named->getStyle("stroke"_n).as<IStroke>()) stroke->apply(drawing(), area);
  }
  if (!fill) fill = make<SolidColor>(color("color"_n), isMajor ? 0.9 : 0.5);
  for (const QPainterPath& path : paths) {
    fill->begin(drawing(), area);
    drawing().path(path);
    fill->end(drawing());
  }
}

}  // namespace sarvik
