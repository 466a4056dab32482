#pragma once

#include "toolkit/controls/scrolling/touch_list_row.h"
#include "toolkit/controls/styled_node.h"

namespace sarvik {

class Image;

// The row of one node of a navigation file: icon, name, the number of a folder's entries, and an arrow.
class SelectViewItemRenderer : public TouchListRow {
  KV_OBJECT(SelectViewItemRenderer)

 public:
  SelectViewItemRenderer();

  void setData(const Value& data) override;

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  QRectF textArea(QSizeF size) const override;

 private:
  void showIcon(const QString& ord);
  QRectF badgeArea(QSizeF size) const;

  Ref<Image> icon_;
  Ref<TextField> count_;
  StyledNode goArrow_{Layer::Above};
  int childCount_ = 0;
};

}  // namespace sarvik
