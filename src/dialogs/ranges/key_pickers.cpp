/*
 * Offers lists of labels of which each stands for a key, so that callers deal in keys and users
 * see labels. KeyPicker wraps a combo box, looks keys up in the `data` of its records and passes
 * the box's "change" on as "valueChanged". The interval and rollup pickers differ from it mainly
 * in the list they hand to its constructor.
 */
#include "dialogs/ranges/key_pickers.h"

#include "core/class_info.h"
#include "live/values/value_series.h"
#include "tables/range/time_range_picker.h"
#include "toolkit/design/design.h"
#include "toolkit/skinned/kv_skined_combo_box.h"

namespace sarvik {

KV_REGISTER(KeyPicker, Box, "")
    .property("value", &KeyPicker::value, &KeyPicker::setValue)
    .changes("valueChanged")
    .event("valueChanged");
KV_REGISTER(SarvikIntervalPicker, KeyPicker, "com.tolvane.sarvik.components")
    .writeOnly("intervalCollectionValue", &SarvikIntervalPicker::setIntervalCollectionValue);
KV_REGISTER(SarvikRollupPicker, KeyPicker, "com.tolvane.sarvik.components");

Ref<ObservableList> keyedChoices(std::initializer_list<std::pair<const char*, const char*>> labelsAndKeys) {
  const auto choices = make<ObservableList>();
  for (const auto& [label, key] : labelsAndKeys)
    choices->addItem(Record::of({{"label"_n, label}, {"data"_n, key}}));
  return choices;
}

KeyPicker::KeyPicker(const Ref<ObservableList>& choices) : selector_(make<KvSkinedComboBox>()) {
  setPercentWidth(100);
  setMinWidth(0);
  setClipContent(false);
  Design::dressField(*selector_);
  selector_->setDataProvider(choices);
  // The first record is chosen from the start, so for a list that is not empty value() gives a key
  // before anyone has picked one.
  selector_->setSelectedIndex(0);
  selector_->setRowCount(8);
  selector_->addEventListener("change"_n, Listener(this, [this](Event&) { dispatch("valueChanged"_n); }));
  addChild(selector_);
}

QString KeyPicker::value() const {
  return labelOf(selector_->selectedItem(), "data");
}

// Keys are compared as text, so a record whose `data` is the number 5 is found by "5". Of several
// records with the same key the first one is taken.
void KeyPicker::setValue(const QString& key) {
  for (int index = 0; index < selector_->itemCount(); ++index)
    if (labelOf(selector_->items()->getItemAt(index), "data") == key)
      return selector_->setSelectedIndex(index);
}

// The list belongs to SarvikValueSeries and is not built here, which is why new labels set through
// one picker show up in the others.
SarvikIntervalPicker::SarvikIntervalPicker() : KeyPicker(SarvikValueSeries::intervalCollection()) {
  setToolTip("Sample Interval");
}

void SarvikIntervalPicker::setIntervalCollectionValue(const Value& labels) {
  relabelChoices(selector(), labels);
}

SarvikRollupPicker::SarvikRollupPicker()
    : KeyPicker(keyedChoices({{"Default Rollup", ""},
                              {"Average", "avg"},
                              {"Minimum", "min"},
                              {"Maximum", "max"},
                              {"Sum", "sum"}})) {}

}  // namespace sarvik
