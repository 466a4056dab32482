/*
 * Keeps a range expression together with the forms that others bind to: the readable text, the
 * neighbouring ranges and two converted notations. Writes from bindings, the drop-down and the
 * prev and next triggers all go through setValue(), which calls showDates() to derive these forms.
 * While the editor is on the stage, a timer calls showDates() again, because "today" means other
 * dates after midnight.
 */
#include "dialogs/ranges/kv_date_range_editor.h"

#include "dashboard/metadata/class_features.h"
#include "docking/geometry/dock_helper.h"
#include "runtime/dates/date_converter.h"
#include "runtime/timing/timer.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(KvDateRangeEditor, KvTextIndicator, "com.tolvane.sarvik.components")
    .element("components", "KvDateRangeEditor")
    .feature(DataBinder{.defaultStringProperty = "value", .acceptedDataType = DataType::RealTime})
    .feature(InspectableClass{})
    .feature(KvComponentEvents{{"change", "prev", "next"}})
    .property("text", &KvDateRangeEditor::text, &KvDateRangeEditor::setText)
    .bindingOnly()
    .property("value", &KvDateRangeEditor::value, &KvDateRangeEditor::setValue)
    .everyWrite()
    .property("prev", &KvDateRangeEditor::prev, &KvDateRangeEditor::setPrev)
    .bindingOnly()
    .property("next", &KvDateRangeEditor::next, &KvDateRangeEditor::setNext)
    .bindingOnly()
    .member("prevValue")
    .bindingOnly()
    .member("nextValue")
    .bindingOnly()
    .member("valueSkyspark")
    .bindingOnly()
    .member("valueNiagara")
    .bindingOnly()
    .event("change")
    .event("prev")
    .event("next");

KvDateRangeEditor::KvDateRangeEditor() {
  setValue("today");
  addEventListener("mouseDown"_n, {this, &KvDateRangeEditor::openDropDown});
  addEventListener("addedToStage"_n, {this, &KvDateRangeEditor::followClock});
  addEventListener("removedFromStage"_n, {this, &KvDateRangeEditor::leaveStage});
}

void KvDateRangeEditor::setValue(const QString& given) {
  const QString expression = given.isNull() ? "" : given;
  const QString old = std::exchange(value_, expression);
  // Forgetting the last dates makes showDates() write the text even if the dates are equal, so a
  // new value replaces a text set from outside.
  shownDates_ = QString();
  showDates();
  // Bindings hear of real differences only, whereas "change" below follows every write, also one
  // of the same expression.
  if (old != expression) announce("value"_n, old, expression);
  dispatch("change"_n);
}

// An expression means other dates on another day; a text that somebody else has set stays until then.
void KvDateRangeEditor::showDates() {
  const DateRangeUtil& ranges = DateRangeUtil::instance();
  const QString dates = ranges.getDisplayString(value_);
  // The comparison is with the text last made here, not with the one on view. That is how a
  // foreign text survives the timer's calls until the dates differ.
  if (shownDates_.isNull() || shownDates_ != dates) setText(shownDates_ = dates);
  setPrevValue(ranges.getPrevRange(value_));
  setNextValue(ranges.getNextRange(value_));
  setValueSkyspark(ranges.convertToSkysparkDate(value_));
  setValueNiagara(SarvikDateConverter::toRazorudTimeRange(value_));
}

void KvDateRangeEditor::followClock() {
  // The day may have changed while the editor was off the stage, so it does not wait for the
  // timer's first call.
  showDates();
  SarvikTimer::getTimer(60).addCallback(this, &KvDateRangeEditor::showDates);
}

void KvDateRangeEditor::leaveStage() {
  SarvikTimer::getTimer(60).removeCallback(this, &KvDateRangeEditor::showDates);
  // The drop-down is shown by PopUps and is no child of the editor, so it would stay open after
  // the editor has gone.
  closeDropDown();
}

void KvDateRangeEditor::trigger(bool& flag, bool value, Name name, Step step) {
  // Listeners run by the step may release the editor, which is still in use until this method
  // ends.
  const Ref<KvDateRangeEditor> kept = this;
  assign(flag, value, name, [&] {
    // Resetting the flag passes through here as well and must not step a second time.
    if (!value) return;
    callLater([this, &flag, name] { assign(flag, false, name); });
    // The new value is in place, and its "change" sent, before "prev" or "next" goes out.
    setValue((DateRangeUtil::instance().*step)(value_));
    dispatch(name);
  });
}

void KvDateRangeEditor::openDropDown() {
  // A press while the drop-down is open does nothing, so edits in progress are not overwritten.
  if (!parent() || !stage() || PopUps::isShown(dropDown_)) return;
  // Created on the first press and then kept, so its listener is added just once.
  if (!dropDown_) {
    dropDown_ = make<DateRangePopup>();
    dropDown_->addEventListener("change"_n,
                                Listener(this, [this](Event&) { setValue(dropDown_->getValue()); }));
  }
  // The order has to match DateRangePicker::Kind, as the position is cast to it: index 3 is
  // showYear_ and becomes Year.
  const bool shown[] = {showDay_, showWeek_, showMonth_, showYear_, showRange_, showFullTime_, showRelative_};
  std::vector<DateRangePicker::Kind> offered;
  for (size_t kind = 0; kind < std::size(shown); ++kind)
    if (shown[kind]) offered.push_back(DateRangePicker::Kind(kind));
  dropDown_->open(value_, offered, DockHelper::getRect(*parent(), *stage()));
}

void KvDateRangeEditor::closeDropDown() {
  if (dropDown_) dropDown_->close();
}

}  // namespace sarvik
