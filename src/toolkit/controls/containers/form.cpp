/*
 * Lines up the captions of a form's items in one column by giving each item a left border as wide
 * as that column. An item asks its parent form for the width, and the form asks the captions of
 * its items in layout, so one changed caption invalidates every child in layout. An item whose
 * parent is no form uses the width of its own caption.
 */
#include "toolkit/controls/containers/form.h"

#include "core/class_info.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {

KV_REGISTER(Form, VBox, "").property("captionWidth", &Form::captionWidth, &Form::setCaptionWidth);
KV_REGISTER(FormItem, VBox, "").style("captionGap", StyleType::Number, 12);

void Form::setCaptionWidth(double width) {
  assign(captionWidth_, width, "captionWidth"_n, [this] { captionsChanged(); });
}

double Form::captionColumn() const {
  // A width that was set wins, even if a caption is wider. Otherwise captions of 60 and 85 give a
  // column of 85, and a form without items gives 0.
  if (!std::isnan(captionWidth_)) return captionWidth_;
  double widest = 0;
  for (const Component* child : inLayout(*this))
    if (auto* item = dynamic_cast<const FormItem*>(child))
      widest = std::max(widest, item->caption().preferredWidth());
  return widest;
}

// All fields move when one caption grows.
void Form::captionsChanged() {
  for (Component* child : inLayout(*this)) {
    child->invalidateSize();
    child->invalidateDisplay();
  }
}

FormItem::FormItem() : caption_(addChrome(make<Label>())) {
  addEventListener("propertyChange"_n, Listener(this, &FormItem::changed));
}

void FormItem::changed(PropertyChangeEvent& event) {
  if (event.property() != "label"_n) return;
  caption_->setText(label());
  if (auto* form = dynamic_cast<Form*>(parent())) form->captionsChanged();
}

double FormItem::captionColumn() const {
  const auto* form = dynamic_cast<const Form*>(parent());
  return form ? form->captionColumn() : caption_->preferredWidth();
}

Edges FormItem::borderMetrics() const {
  return VBox::borderMetrics() + Edges{captionColumn() + number("captionGap"_n), 0, 0, 0};
}

// The caption stands beside the first line of its field.
void FormItem::layoutChrome(QSizeF size) {
  VBox::layoutChrome(size);
  const auto fields = inLayout(*this);
  const double height = caption_->preferredHeight(), line = 2 * height;
  // The base class's border, because this class's own already includes the caption column and
  // would push the caption over the fields.
  double top = VBox::borderMetrics().top + number("paddingTop"_n);
  // With a caption 20 high, a field of 30 moves it down by 5. A field of 200 counts as 40 and
  // moves it by 10, and one lower than the caption does not move it.
  if (!fields.empty())
    top += std::max(0.0, std::round((std::min(fields.front()->height(), line) - height) / 2));
  caption_->setActualSize(captionColumn(), height);
  caption_->move(VBox::borderMetrics().left, top);
}

}  // namespace sarvik
