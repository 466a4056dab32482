#pragma once

#include "toolkit/choices/combo_box.h"

namespace sarvik {

// The combo box of dashboards, whose items are the lines of a text. It is never editable.
class KvComboBox : public ComboBox {
  KV_OBJECT(KvComboBox)
  KV_MEMBER(QString, defaultValue, setDefaultValue)  // chosen the next time that the items are set

 public:
  KvComboBox();

  const QString& kvDataProvider() const { return lines_; }
  void setKvDataProvider(const QString& lines);
  Ref<List> dropDownAlternatingItemColors() const;  // those given, else those of the drop-down's style name
  void setDropDownAlternatingItemColors(const Ref<List>& colors);
  bool haveDropdownAlternatingItemColors() const;
  bool hasOwnStripes() const { return stripes_; }
  void setEditable(bool) override {}

 protected:
  void createChildren() override;
  void measure() override;
  void prepareDropDown(ListBase& list) override;

 private:
  void holdMinimumSize();
  void selectDefault();

  QString lines_;
  Ref<List> stripes_;
};

}  // namespace sarvik
