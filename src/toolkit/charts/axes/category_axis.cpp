/*
 * Gives categories their index as number and finds that index again by their text. The list is
 * either its own dataProvider or the chart's data, and follow() moves the listener when it
 * changes. Keys and indexes are built on first use by categoryKeys() and thrown away by
 * categoriesChanged(), so code that reads keys_ or indexes_ has to call categoryKeys() or count()
 * first.
 */
#include "toolkit/charts/axes/category_axis.h"

#include "core/class_info.h"
#include "core/listening.h"
#include "toolkit/charts/data/plotted_data.h"

namespace sarvik {

KV_REGISTER(CategoryAxis, Axis, "mx.charts")
    .element("mx", "CategoryAxis")
    .property("dataProvider", &CategoryAxis::dataProvider, &CategoryAxis::setDataProvider);

void CategoryAxis::setDataProvider(const Value& categories) {
  assign(dataProvider_, categories, "dataProvider"_n, [this] {
    ownCategories_ = dataProvider_.isNone() ? nullptr : toObservableList(dataProvider_);
    follow(ownCategories_);
  });
}

void CategoryAxis::setChartData(ObservableList* data) {
  // Following the same living list again would drop the keys and make the series read their data
  // again for nothing.
  if (dataProvider_.isNone() && (categories_.expired() || categories_ != data)) follow(data);
}

void CategoryAxis::follow(ObservableList* categories) {
  moveListeners(categories_, categories, {{"collectionChange"_n, {this, &CategoryAxis::categoriesChanged}}});
  categories_ = categories;
  categoriesChanged();
}

void CategoryAxis::setDraft(std::vector<QString> labels) {
  isDraft_ = !labels.empty();
  keys_ = std::move(labels);
  // Draft labels are not indexed, so numberOf() finds no place for values until the draft ends.
  indexes_.clear();
  categoriesChanged();
}

void CategoryAxis::categoriesChanged() {
  // A draft's labels are the keys already; marking them as missing would let categoryKeys()
  // overwrite them from the list.
  hasKeys_ = isDraft_;
  dataChanged();
}

const std::vector<QString>& CategoryAxis::categoryKeys() const {
  if (std::exchange(hasKeys_, true)) return keys_;
  keys_.clear();
  indexes_.clear();
  indexes_.reserve(categories_ ? categories_->length() : 0);
  FieldReader read(categoryField_);
  for (int i = 0; categories_ && i < categories_->length(); ++i) {
    const Value category = categories_->getItemAt(i);
    keys_.push_back(fromValue<QString>(category.isObject() ? read(category) : category));
  }
  // Runs backwards because insert() replaces: with the keys A, B, A the first A wins and has index
  // 0.
  for (int i = int(keys_.size()) - 1; i >= 0; --i) indexes_.insert(keys_[i], i);
  return keys_;
}

double CategoryAxis::numberOf(const Value& value) const {
  if (categoryKeys().empty() || value.isNone()) return unset;
  const int index = indexes_.value(value.toText(), -1);
  return index < 0 ? unset : index;
}

Value CategoryAxis::valueOfNumber(double number) const {
  // The nearest category is taken: 1.4 gives index 1, while -0.6 rounds to -1 and gives none.
  const double index = std::round(number);
  return index >= 0 && index < count() ? Value(keys_[size_t(index)]) : Value();
}

QString CategoryAxis::labelOf(int index) {
  if (isDraft_ && index < count()) return keys_[index];
  if (!categories_ || index >= count() || index >= categories_->length()) return {};
  const QString key = keys_[index];
  return labelText(key, index > 0 ? Value(keys_[index - 1]) : Value(), key, categories_->getItemAt(index));
}

QString CategoryAxis::formatForScreen(const Value& value) const {
  const double index = numberOf(value);
  // Label functions are given the axis itself.
  return std::isnan(index) ? fromValue<QString>(value) : const_cast<CategoryAxis*>(this)->labelOf(int(index));
}

// Half a category is left at both ends, or what markers need.
void CategoryAxis::update() {
  const double last = std::max(count(), 1) - 1;
  const double share = std::min(dataExtent().margin / std::max(room().length, 1.0), 0.25);
  // Solves margin / (last + 2 * margin) = share. With 11 categories and markers of 20 pixels on
  // 200, share is 0.1 and margin 10 * 0.1 / 0.8 = 1.25, a tenth of the span of 12.5. The cap of
  // 0.25 keeps the divisor at 0.5 or more.
  const double margin = std::max(0.5, last * share / (1 - 2 * share));
  setSpan(-margin, last + margin);
}

AxisLabelSet CategoryAxis::getLabels(double length) {
  const int total = count();
  // Keeps labels about 2 pixels apart or more: 1000 categories on 300 pixels give 1000 / 150, so
  // every 7th is labelled.
  const int stride = std::max(1, int(std::ceil(total / std::max(length / 2, 1.0))));
  AxisLabelSet set;
  for (int i = 0; i < total; i += stride) {
    set.labels.push_back({positionOf(i), labelOf(i)});
    set.ticks.push_back(positionOf(i));
  }
  return set;
}

}  // namespace sarvik
