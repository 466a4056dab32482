#pragma once

#include "dialogs/ranges/date_range_picker.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {

// The drop-down of a date-range editor. "OK" sends "change" and closes it; a press on the application and
// Escape only close it.
class DateRangePopup : public VBox {
 public:
  DateRangePopup();

  // Below the area of the stage, else above it.
  void open(const QString& value, const std::vector<DateRangePicker::Kind>& offered, const QRectF& area);
  void close();
  QString getValue() const { return picker_->value(); }
  static QString getPreview(const QString& expression);

  DateRangePicker& picker() const { return *picker_; }
  Button& okButton() const { return *ok_; }

 private:
  void showPreview() { preview_->setText(getPreview(getValue())); }
  void confirm();
  void keyPressed(KeyboardEvent& event);

  Ref<DateRangePicker> picker_ = make<DateRangePicker>();
  Ref<Label> preview_;
  Ref<Button> ok_;
};

}  // namespace sarvik
