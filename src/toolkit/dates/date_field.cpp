#include "toolkit/dates/date_field.h"

#include <QRegularExpression>
#include "core/class_info.h"
#include "platform/locale.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/design/dialog.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(DateField, Component, "")
    .method("open", &DateField::open)
    .method("close", &DateField::close)
    .event("change");

namespace {

// With "a" or "p" it is that of a clock which goes twice around a day; -1 for one that such a clock lacks.
int hourOfDay(int written, const QString& half) {
  if (half.isEmpty()) return written;
  const int noon = half.compare(u"p", Qt::CaseInsensitive) == 0 ? 12 : 0;
  return written >= 1 && written <= 12 ? written % 12 + noon : -1;
}

// "2026-3-4", "2026-03-04 9:30", "9:30 PM", or a time alone, which is on the present date's day. Of any other
// text: none.
Date readTypedDate(const QString& text, Date present) {
  static const QRegularExpression form(
      QStringLiteral(
          R"(^(?:(\d{4})-(\d\d?)-(\d\d?)(?:[ T]|$))?(?:(\d\d?)(?::(\d\d)(?::(\d\d))?)?(?: ?([ap])m)?)?$)"),
      QRegularExpression::CaseInsensitiveOption);
  const QRegularExpressionMatch typed = form.match(text);
  const auto part = [&typed](int index) { return typed.captured(index).toInt(); };
  const bool hasDay = typed.hasCaptured(1), hasTime = typed.hasCaptured(5) || typed.hasCaptured(7);
  if (!hasDay && (!hasTime || std::isnan(present.time))) return {unset};
  const int hour = hourOfDay(part(4), typed.captured(7));
  const Calendar day = hasDay ? Calendar{part(1), part(2), part(3)} : calendarOf(present);
  const bool isEndOfDay = hour == 24 && part(5) == 0 && part(6) == 0;
  if (!QDate::isValid(day.year, day.month, day.day) ||
      !(isEndOfDay || QTime::isValid(hour, part(5), part(6))))
    return {unset};
  return dateOf({day.year, day.month, day.day, hour, part(5), part(6)});
}

DateField* unreadableFieldIn(Node& node) {
  if (auto* field = dynamic_cast<DateField*>(&node)) return field->isUnreadable() ? field : nullptr;
  for (const Ref<Node>& child : node.children().content)
    if (DateField* field = unreadableFieldIn(*child)) return field;
  return nullptr;
}

}  // namespace

bool takeTypedDates(Component& form) {
  Stage::instance().setFocus(&form);
  DateField* field = unreadableFieldIn(form);
  if (field) Stage::instance().setFocus(&field->textInput());
  return !field;
}

DateField::DateField() {
  input_->setStyleName(this);
  input_->addEventListener("enter"_n, {this, &DateField::takeTyped});
  input_->addEventListener("focusOut"_n, {this, &DateField::takeTyped});
  addChrome(input_);
  button_->setStyleName("fieldButton");
  button_->setIcon(glyphIcon(Glyph::Calendar, 20));
  button_->addEventListener("click"_n, Listener(this, [this](Event&) {
                              if (dropDown()) return close();
                              open();
                            }));
  addChrome(button_);
}

void DateField::setEnabled(bool enabled) {
  Component::setEnabled(enabled);
  input_->setEnabled(enabled);
  button_->setEnabled(enabled);
  if (enabled) return;
  close();
  showDate();
}

void DateField::showDate() {
  setUnreadable(false);
  input_->setText(
      std::isnan(selectedDate_.time) ? "" : formatDate(selectedDate_, pattern(), Zone::Local, "en_US"));
}

void DateField::takeTyped() {
  const auto written = [this](Date one) { return formatDate(one, pattern(), Zone::Local, "en_US"); };
  const QString text = input_->text().simplified();
  if (text.isEmpty() || text == written(selectedDate_)) return showDate();
  const Date date = readTypedDate(text, selectedDate_);
  if (std::isnan(date.time)) return setUnreadable(true);
  enter(written(date) == written(selectedDate_) ? selectedDate_ : date);
}

void DateField::setUnreadable(bool unreadable) {
  if (std::exchange(isUnreadable_, unreadable) == unreadable) return;
  for (const Name ink : {"color"_n, "borderColor"_n, "themeColor"_n})
    input_->setStyle(ink, unreadable ? Value(Design::danger) : Value());
}

void DateField::enter(Date date) {
  if (date == selectedDate_) return showDate();
  const Ref<DateField> kept = this;
  setSelectedDate(date);
  dispatch("change"_n);
}

void DateField::open() {
  if (dropDown() || !stage() || !enabled()) return;
  const auto panel = make<VBox>();
  panel->setStyleName("dropDownPanel");
  panel->setMaxHeight(stage()->height());
  const Listener escape(panel, [this](Event& event) {
    auto* key = dynamic_cast<KeyboardEvent*>(&event);
    if (key && dropDown() && takeAsDismissal(*key)) close();
  });
  stage()->addEventListener("keyDown"_n, escape, true);
  MonthView* month = panel->add(make<MonthView>());
  month->setSelectedDate(selectedDate_);
  fillDropDown(*panel, *month);
  dropDown_.show(panel);
  panel->setY(std::max(0.0, std::min(panel->y(), stage()->height() - panel->height())));
  stage()->focusByPointer(button_);
}

void DateField::fillDropDown(Container&, MonthView& month) {
  month.addEventListener("change"_n, Listener(this, [this, &month](Event&) {
                           const Date day = month.selectedDate();
                           close();
                           enter(day);
                         }));
}

double DateField::buttonWidth() const {
  constexpr double aroundGlyph = 26;
  return aroundGlyph + 2 * number("paddingLeft"_n);
}

void DateField::measure() {
  constexpr double frame = 8;
  const double height = explicitHeight() > 0 ? explicitHeight() : input_->preferredHeight();
  const QString widest = formatDate({0}, pattern(), Zone::Utc, "en_US");
  setMeasured(
      measureLine(widest, TextFormat::of(*this)).width + frame + number("paddingLeft"_n) + buttonWidth(),
      height);
}

void DateField::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  input_->setActualSize(size.width(), size.height());
  button_->setActualSize(buttonWidth(), size.height());
  button_->move(size.width() - buttonWidth(), 0);
}

}  // namespace sarvik
