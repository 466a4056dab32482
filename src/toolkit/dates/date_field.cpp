#include "toolkit/dates/date_field.h"

#include <QDateTime>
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
  if (!enabled) close();
}

void DateField::showDate() {
  input_->setText(
      std::isnan(selectedDate_.time) ? "" : formatDate(selectedDate_, pattern(), Zone::Local, "en_US"));
}

void DateField::takeTyped() {
  const QDateTime typed = QDateTime::fromString(input_->text().simplified() + u'Z', Qt::ISODate);
  const QDate day = typed.isValid() ? typed.date() : QDate::fromString(input_->text().trimmed(), Qt::ISODate);
  const QTime time = typed.isValid() ? typed.time() : QTime(0, 0);
  const Date date = dateOf({day.year(), day.month(), day.day(), time.hour(), time.minute(), time.second()});
  const auto written = [this](Date one) { return formatDate(one, pattern()); };
  if (!day.isValid() || written(date) == written(selectedDate_)) return showDate();
  enter(date);
}

void DateField::enter(Date date) {
  if (date == selectedDate_) return;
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
