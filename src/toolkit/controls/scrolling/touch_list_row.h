#pragma once

#include "core/factory.h"
#include "toolkit/component.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// Shows one item of a touch list: its ground and its text. Subclasses add to it and say what room is left for
// the text.
class TouchListRow : public Component, public IDataRenderer {
  KV_OBJECT(TouchListRow)

 public:
  TouchListRow();

  Value data() const override { return data_; }
  void setData(const Value& data) override;
  bool selected() const { return selected_; }
  void setSelected(bool selected);

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;
  virtual QRectF textArea(QSizeF size) const;

 private:
  void setPressed(bool pressed);

  Ref<TextField> textField_;
  Value data_;
  QString text_;
  bool selected_ = false;
  bool pressed_ = false;
};

}  // namespace sarvik
