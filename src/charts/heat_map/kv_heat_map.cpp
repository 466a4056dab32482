/*
 * Turns the rows of a table sheet into a heat picture behind which a background is filled. Reading
 * and painting are separate: a change of table, sheet or column sets `mustRead_`, and the commit
 * pass then refills `readings_`, while a change of range, radius or gradient only repaints from
 * the readings at hand. Each display pass converts the readings into spots for the current size,
 * has HeatPicture paint them and draws the result.
 */
#include "charts/heat_map/kv_heat_map.h"

#include "core/listening.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/metadata/class_features.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/texts/type_util.h"

namespace sarvik {

KV_REGISTER(KvHeatMap, Component, "com.tolvane.sarvik.components")
    .element("components", "KvHeatMap")
    .feature(DataBinder{})
    .feature(InspectableClass{})
    .method("invalidateData", &KvHeatMap::invalidateData)
    .style("backgroundColor", StyleType::Color, 0)
    .style("backgroundAlpha", StyleType::Number, 0);

KvHeatMap::KvHeatMap() {
  setMouseEnabled(false);
}

void KvHeatMap::invalidateData() {
  mustRead_ = true;
  invalidateProperties();
}

bool KvHeatMap::hasColumns() const {
  return table_ && !xField_.isEmpty() && !yField_.isEmpty() && !intensityField_.isEmpty();
}

void KvHeatMap::tableReplaced() {
  // By now `table_` is already the new table; `followed_` remembers the one that still has the
  // listener.
  moveListeners(followed_, table_, {{TableChangeEvent::CHANGED, {this, &KvHeatMap::tableChanged}}});
  followed_ = table_;
  SarvikBindingUtils::checkSetBinding(this, "table"_n, table_);
  invalidateData();
}

void KvHeatMap::tableChanged(TableChangeEvent& event) {
  // Changes to other sheets or to columns that aren't shown cost no new read.
  if (!hasColumns() || event.sheetid() != sheetid_) return;
  if (event.affects(xField_) || event.affects(yField_) || event.affects(intensityField_)) invalidateData();
}

void KvHeatMap::commitProperties() {
  Component::commitProperties();
  // However many changes came before this pass, the rows are read once.
  if (!std::exchange(mustRead_, false)) return;
  readRows();
  invalidateDisplay();
}

void KvHeatMap::readRows() {
  // Cleared before the check, so that losing the table, the sheet or a field name also empties the
  // picture.
  readings_.clear();
  const KvTableSheet* sheet = hasColumns() ? table_->sheet(sheetid_) : nullptr;
  if (!sheet) return;
  const Name xColumn = xField_, yColumn = yField_, intensityColumn = intensityField_;
  for (const Value& row : itemsOf(sheet->rows())) {
    const auto cell = [&](Name column) {
      return SarvikTypeUtil::string2Number_NaN(textOf(row.object(), column));
    };
    const double x = cell(xColumn), y = cell(yColumn), intensity = cell(intensityColumn);
    // A row counts only if all three cells are numbers.
    if (!std::isnan(x) && !std::isnan(y) && !std::isnan(intensity)) readings_.push_back({{x, y}, intensity});
  }
}

double KvHeatMap::weightOf(double intensity) const {
  // With a range of 0 to 100 an intensity of 25 weighs 0.25, one of 150 weighs 1 and one of -5
  // weighs 0. An empty or reversed range gives every reading full weight, which also avoids a
  // division by zero.
  const double share = max_ > min_ ? (intensity - min_) / (max_ - min_) : 1;
  return share > 0 ? std::min(share, 1.0) : 0;
}

// Points on one pixel each have the weight of them all.
std::vector<HeatPicture::Spot> KvHeatMap::spotsWithin(QSizeF size) const {
  // Limited like the radius in setDisc(). A reading farther outside than this can't touch the
  // picture with its disc.
  const double reach = std::min(blendRadius_, HeatPicture::longestSide);
  const auto reaches = [&](double place, double length) { return place >= -reach && place < length + reach; };
  std::vector<HeatPicture::Spot> spots;
  QHash<QPoint, double> weights;
  for (const auto& [place, intensity] : readings_) {
    if (!reaches(place.x(), size.width()) || !reaches(place.y(), size.height())) continue;
    // The level stays open until the loop ends, because later readings may add weight to the same
    // pixel.
    spots.push_back({place.toPoint(), 0});
    weights[place.toPoint()] += weightOf(intensity);
  }
  // Two readings of weight 0.3 on one pixel both get 0.6 * 254 + 1, rounded to 153. The sum is
  // capped at 1, which keeps levels from 1 to 255.
  for (HeatPicture::Spot& spot : spots) spot.level = qRound(std::min(weights[spot.center], 1.0) * 254 + 1);
  return spots;
}

void KvHeatMap::paintHeat(QSizeF size) {
  // The limit bounds the memory for the heat and the picture. Outside it, or without readings, the
  // old picture is dropped and only the background is drawn.
  const auto fits = [](double side) { return side > 1 && side <= HeatPicture::longestSide; };
  if (!fits(size.width()) || !fits(size.height()) || readings_.empty()) {
    picture_ = {};
    return;
  }
  if (blendRadius_ < 1) return;
  discs_.setDisc(blendRadius_, itemRadius_);
  picture_ = discs_.paint(size.toSize(), spotsWithin(size), heatPalette(kvGradientArray_));
}

void KvHeatMap::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  paintHeat(size);
  drawing().clear();
  drawing().fillRect(QRectF(QPointF(), size), color("backgroundColor"_n), number("backgroundAlpha"_n));
  if (picture_.isNull()) return;
  drawing().beginImageFill(picture_, {}, false, true);
  drawing().rect(0, 0, size.width(), size.height());
  drawing().endFill();
}

}  // namespace sarvik
