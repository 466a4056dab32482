#pragma once

#include "toolkit/controls/containers/box.h"

namespace sarvik {

class Label;

// A column of form items whose captions stand in a column of their own.
class Form : public VBox {
  KV_OBJECT(Form)

 public:
  // NaN: as wide as the longest caption.
  double captionWidth() const { return captionWidth_; }
  void setCaptionWidth(double width);
  double captionColumn() const;  // what it comes to
  void captionsChanged();

 private:
  double captionWidth_ = unset;
};

// One row of a form: its `label` is the caption, its children are the fields.
class FormItem : public VBox {
  KV_OBJECT(FormItem)

 public:
  FormItem();
  const Label& caption() const { return *caption_; }
  Edges borderMetrics() const override;

 protected:
  void layoutChrome(QSizeF size) override;

 private:
  double captionColumn() const;
  void changed(PropertyChangeEvent& event);

  Label* caption_;
};

}  // namespace sarvik
