#pragma once

#include "toolkit/controls/styled_node.h"
#include "toolkit/lists/list_data.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// The renderer that lists use unless they are given another: the icon and the label of the list data, in the
// colour of the row's state.
class ListItemRenderer : public Component, public IListItemRenderer {
  KV_OBJECT(ListItemRenderer)

 public:
  ListItemRenderer();

  Value data() const override { return data_; }
  void setData(const Value& data) override;
  ListData* listData() const override { return listData_; }
  void setListData(ListData* listData) override;
  TextField& textField() const { return *textField_; }
  double baselinePosition() const override { return textField_->y() + textField_->baseline(); }

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

  virtual bool wraps() const;
  virtual QString dataTip(bool isCut) const;
  virtual uint32_t labelColor() const;
  virtual Edges insets() const;  // around icon and label
  ListBase* list() const { return listData_ ? listData_->owner.get() : nullptr; }
  QString label() const { return listData_ ? listData_->label : QString(); }
  QSizeF labelSize(double width) const;  // wrapped at that width, if it wraps
  void placeLabel(const QRectF& area);   // in the middle of its height

  StyledNode icon_{Layer::Above};

 private:
  double iconRoom() const;

  Ref<TextField> textField_;
  Ref<ListData> listData_;
  Value data_;
  bool formatIsStale_ = true;
};

}  // namespace sarvik
