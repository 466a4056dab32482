/*
 * Puts a range picker into a panel with a preview and an OK button and places it next to the
 * editor that opens it. Each change in the picker refreshes the preview only; the opener hears
 * nothing until confirm() sends "change" and then reads getValue(). close() alone discards the
 * edits, because open() loads the picker afresh each time.
 */
#include "dialogs/ranges/date_range_popup.h"

#include "live/contracts/while_alive.h"
#include "runtime/dates/date_range_util.h"
#include "toolkit/design/design.h"
#include "toolkit/design/dialog.h"
#include "toolkit/input/input_events.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

DateRangePopup::DateRangePopup() {
  setStyleName("dropDownPanel");
  Design::pad(*this, {Design::margin, Design::margin, Design::margin, Design::margin});
  // The fixed height lets open() decide on the place before any layout has run.
  setHeight(300);
  setHorizontalScrollPolicy("off");
  addEventListener("keyDown"_n, {this, &DateRangePopup::keyPressed});
  picker_->setPercentWidth(100);
  picker_->setPercentHeight(100);
  picker_->addEventListener("change"_n, {this, &DateRangePopup::showPreview});
  addChild(picker_);

  HBox* bar = add(make<HBox>());
  bar->setPercentWidth(100);
  bar->setMinWidth(0);
  bar->setClipContent(false);
  bar->setStyle("verticalAlign"_n, "middle");
  preview_ = bar->add(Design::paragraph("", "hint"));
  ok_ = bar->add(Design::button("OK", "blueButton", {this, &DateRangePopup::confirm}));
}

QString DateRangePopup::getPreview(const QString& expression) {
  const QString shown = DateRangeUtil::instance().getDisplayString(expression);
  // The expression is added only where it differs from the readable form.
  return shown == expression ? shown : shown + u'(' + expression + u')';
}

void DateRangePopup::open(const QString& value, const std::vector<DateRangePicker::Kind>& offered,
                          const QRectF& area) {
  const QSizeF room = Stage::instance().ownSize();
  picker_->initValue(value, offered);
  // initValue() sends no "change", so the preview has to be refreshed by hand.
  showPreview();
  PopUps::growWithWindow(*this);
  setWidth(std::min(400 * scaleX(), room.width()));
  PopUps::add(this);
  // With a stage 600 high, a panel of 300 and an area from 370 to 400, 400 + 300 is too much, so
  // the panel starts at 370 - 300 = 70.
  const double top =
      area.bottom() + explicitHeight() > room.height() ? area.top() - explicitHeight() : area.bottom();
  // The outer maximum wins, so a panel larger than the stage starts at its left or top edge.
  move(std::max(0.0, std::min(area.left(), room.width() - explicitWidth())), std::max(0.0, top));
  PopUps::closeOnPressOutside(this, whileAlive(this, [this] { close(); }));
  Stage::instance().setFocus(this);
}

void DateRangePopup::close() {
  PopUps::remove(this);
}

void DateRangePopup::confirm() {
  // Closing may drop the last reference, and the event is still to be sent.
  const Ref<DateRangePopup> kept = this;
  // Dates that are not accepted keep the panel open for correction.
  if (!takeTypedDates(*this)) return;
  Stage::instance().setFocus(nullptr);
  close();
  dispatch("change"_n);
}

void DateRangePopup::keyPressed(KeyboardEvent& event) {
  if (takeAsDismissal(event)) close();
}

}  // namespace sarvik
