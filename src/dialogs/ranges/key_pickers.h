#pragma once

#include "toolkit/choices/combo_box.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

// Chooses one of the records of a list by its `data`. "valueChanged" follows what the user does, and no
// write.
class KeyPicker : public Box {
  KV_OBJECT(KeyPicker)

 public:
  explicit KeyPicker(const Ref<ObservableList>& choices);

  QString value() const;
  void setValue(const QString& key);  // an unknown one changes nothing
  ComboBox& selector() const { return *selector_; }

 private:
  Ref<ComboBox> selector_;
};

// Of the intervals that all histories share.
class SarvikIntervalPicker : public KeyPicker {
  KV_OBJECT(SarvikIntervalPicker)

 public:
  SarvikIntervalPicker();
  void setIntervalCollectionValue(const Value& labels);  // other labels, by position and for everybody
};

// Of how the samples of an interval become one; "" leaves it to the point.
class SarvikRollupPicker : public KeyPicker {
  KV_OBJECT(SarvikRollupPicker)

 public:
  SarvikRollupPicker();
};

// Records with `label` and `data`.
Ref<ObservableList> keyedChoices(std::initializer_list<std::pair<const char*, const char*>> labelsAndKeys);

}  // namespace sarvik
