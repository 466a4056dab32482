/*
 * Places the texts of an axis or series, and reuses the label components from one drawing to the
 * next. A drawing calls begin(), then add() or addIfClear() for each text, then end(). The first
 * used_ entries of labels_ belong to the current pass, and end() removes the rest.
 */
#include "toolkit/charts/base/chart_label.h"

#include "core/class_info.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(ChartLabel, Component, "mx.charts.chartClasses").property("text", &ChartLabel::text);

ChartLabel::ChartLabel() : field_(addChrome(make<TextField>())) {}

void ChartLabels::begin(const TextFormat& format) {
  format_ = format;
  used_ = 0;
  taken_.clear();
}

void ChartLabels::avoidThoseOfEarlierSeries() {
  const auto* own = dynamic_cast<Series*>(&host_);
  if (!own || !own->chart()) return;
  for (const Ref<Series>& series : own->chart()->allSeries()) {
    // Stops at the host itself, so a series gives way only to those listed before it, never both
    // to each other.
    if (series == own) return;
    if (!series->visible()) continue;
    for (const Ref<Node>& part : series->children().above)
      if (const auto* label = dynamic_cast<ChartLabel*>(part.get())) taken_.push_back(label->place_);
  }
}

void ChartLabels::add(const QString& text, const QRectF& place, bool turned, const QString& inLines) {
  if (text.isEmpty()) return;
  if (used_ == labels_.size()) labels_.emplace_back(host_.addChrome(make<ChartLabel>()));
  const Ref<ChartLabel> label = labels_[used_++];
  // Turned text runs along the height: a place 12 wide and 40 high leaves 40 for each line before
  // it is cut.
  const QSizeF size = turned ? place.size().transposed() : place.size();
  const QString& whole = inLines.isNull() ? text : inLines;
  QStringList lines = whole.split(u'\n');
  for (QString& line : lines) line = cutToWidth(line, format_, size.width());
  const QString shown = lines.join(u'\n');

  TextField& field = *label->field_;
  if (std::exchange(label->text_, text) != text || field.text() != shown)
    label->setToolTip(shown == whole ? QString() : text);
  label->place_ = place;
  TextFormat format = format_;
  if (lines.size() == 1) format.align = TextAlign::Left;
  field.setFormat(format);
  field.setMultiline(lines.size() > 1);
  field.setText(shown);
  field.setWidth(std::ceil(size.width()) + 2 * TextField::margin);
  field.setHeight(std::ceil(size.height()) + 2 * TextField::margin);
  label->setRotation(turned ? -90 : 0);
  // Turning by -90 degrees makes the text run upwards from its origin, so a turned label is
  // anchored at the bottom of its place instead of the top.
  label->move(
      std::round(place.left()) - TextField::margin,
      turned ? std::round(place.bottom()) + TextField::margin : std::round(place.top()) - TextField::margin);
}

bool ChartLabels::addIfClear(const QString& text, const QRectF& place, bool turned) {
  // Only the new place is widened: one from x = 10 to 40 is tested as 7 to 43, so neighbours need
  // a gap of 3, not 6.
  const QRectF reach = place.adjusted(-3, 0, 3, 0);
  if (std::ranges::any_of(taken_, [&](const QRectF& other) { return other.intersects(reach); })) return false;
  taken_.push_back(place);
  add(text, place, turned);
  return true;
}

void ChartLabels::end() {
  while (labels_.size() > used_) {
    const Ref<ChartLabel> label = std::move(labels_.back());
    labels_.pop_back();
    host_.removeChrome(label);
  }
}

}  // namespace sarvik
