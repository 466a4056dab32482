#pragma once

#include "tables/range/time_range_picker.h"

namespace sarvik {

// The two bars over the alarm console's grid: one to search, one to acknowledge. The console gives their
// controls their meaning.
class AlarmBars : public VBox {
 public:
  AlarmBars();

  const Ref<TextInput> searchText = make<TextInput>();
  const Ref<ComboBox> alarmClass = make<KvSkinedComboBox>();
  const Ref<SarvikTimeRangePIcker> range = make<SarvikTimeRangePIcker>();
  const Ref<Button> search = make<Button>();

  const Ref<Button> cancel = make<Button>();
  const Ref<Button> selectAll = make<Button>();
  const Ref<TextInput> notes = make<TextInput>();
  const Ref<CheckBox> acknowledge = make<CheckBox>();
  const Ref<Button> update = make<Button>();

 private:
  HBox& addBar(std::initializer_list<Component*> controls);
};

}  // namespace sarvik
