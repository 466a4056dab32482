/*
 * Shows a weather report as an icon beside two lines of text, and renews it. The binding sets the
 * ord, commitProperties makes a data point of it for the accessor, and the value comes back as one
 * text of four parts. updateWeatherInfo splits that into labels and an icon name, then rests the
 * accessor until a timer calls askAgain. A new ord or value just sets a flag, and the next commit
 * does the work.
 */
#include "px/weather/px_current_weather_view.h"

#include <QDebug>

#include "core/class_info.h"
#include "core/rest.h"
#include "px/attributes/brush_setters.h"
#include "px/attributes/font_setter.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/bindings/ord_value_listener.h"
#include "px/px_context.h"
#include "px/weather/px_weather_state.h"
#include "runtime/texts/string_util.h"

namespace sarvik {

// Stored dashboards know it by another class's name.
KV_REGISTER(PxCurrentWeatherView, PxWidget, "com.tolvane.px.components.weather")
    .element("pxWeather", "PxShapeBase")
    .element("pxWeather", "!PxCurrentWeatherView")
    .feature(PxElement{"CurrentWeatherView"})
    .feature(DataBinder{})
    .feature(ShouldSerializeChildren{false})  // its binding, which dashboards cannot hold
    .property("weatehrIcon", &PxCurrentWeatherView::weatehrIcon)
    .transient()
    .property("tempLabel", &PxCurrentWeatherView::tempLabel)
    .transient()
    .property("stateLabel", &PxCurrentWeatherView::stateLabel)
    .transient()
    .property("weatherAccessor", &PxCurrentWeatherView::weatherAccessor)
    .transient();
KV_REGISTER(PxWbViewBinding, PxChildBinding, "com.tolvane.px.components.bindings")
    .feature(PxElement{"WbViewBinding"});

namespace {

// In milliseconds: 15 times 60'000 is 900'000, a quarter of an hour.
constexpr double reportLife = 15 * 60'000;

void packTightly(Container& box) {
  box.setHorizontalScrollPolicy("off"_n.text());
  box.setVerticalScrollPolicy("off"_n.text());
  box.setStyle("horizontalGap"_n, 1);
  box.setStyle("verticalGap"_n, 1);
}

Ref<Record> usualFont(double size) {
  return Record::of({{"fontFamily", "Tahoma"}, {"fontSize", size}, {"fontWeight", "bold"}});
}

// A null font leaves the styles alone, so the sizes 14 and 11 from the constructor hold until a
// font is set. A null brush, in contrast, does take the foreground away. The comparison spares the
// label a change on each commit that brings no new brush.
void dress(PxLabel& label, const Record* font, const Ref<PxBackgroundSkin>& brush) {
  if (label.foreground() != brush.get()) label.setForeground(brush);
  if (!font) return;
  for (const auto& [style, value] : MemberMap(font->members())) label.setStyle(style, value);
}

}  // namespace

PxCurrentWeatherView::PxCurrentWeatherView() {
  row_->setStyle("verticalAlign"_n, "middle");
  row_->addChild(icon_);
  VBox& column = *row_->add(make<VBox>());
  packTightly(*row_);
  packTightly(column);
  dress(*column.add(tempLabel_), usualFont(14), nullptr);
  dress(*column.add(stateLabel_), usualFont(11), nullptr);
  addChrome(row_);
  icon_->addEventListener("ioError"_n, Listener(this, [this](Event&) {
                            qDebug().noquote() << "PxCurrentWeatherView: cannot load" << icon_->source();
                          }));

  // The "#" signs are plain text between the placeholders; updateWeatherInfo relies on three of
  // them and on this order.
  currentWeather_->setExpression(QStringLiteral("%status%#%temp%#%state%#%isNight%"));
  accessor_->setExpressions(make<ObservableList>(std::vector<Value>{currentWeather_}));
  accessor_->addEventListener("valueChanged"_n, {this, &PxCurrentWeatherView::valueChangedHandler});
}

void PxCurrentWeatherView::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<SimplePropertySetter>({"iconSize"})
      .registerSetter<FontPropertySetter>({"tempFont", "stateFont"})
      .registerSetter<BackgroundSetter>({"tempBrush", "stateBrush"});
}

void PxCurrentWeatherView::ordChanged() {
  ordChanged_ = true;
  invalidateProperties();
}

void PxCurrentWeatherView::valueChangedHandler() {
  weatherChanged_ = true;
  invalidateProperties();
}

// Forgetting the result makes the next one news, also when it is the same.
void PxCurrentWeatherView::askAgain() {
  // A new ord can come while a renewal is pending. Left running, that timer would start another
  // round for no reason.
  renewal_.cancel();
  currentWeather_->setResult("");
  accessor_->setEnabled(true);
}

void PxCurrentWeatherView::commitProperties() {
  PxWidget::commitProperties();
  // Without a context the flag stays set, so a later commit tries again.
  if (const IPxContext* context = ordChanged_ ? pxContextOf(*this) : nullptr) {
    ordChanged_ = false;
    // The report of the former ord is forgotten below, and this flag lets the same commit take it
    // off the labels and the icon.
    weatherChanged_ = true;
    askAgain();
    const QString ord = absoluteOrdIn(*context, ord_);
    accessor_->setDataDefinition(ord.isEmpty() ? nullptr : textPoint(context->host(), ord, ord + "/current"));
  }
  dress(*tempLabel_, tempFont_, tempBrush_);
  dress(*stateLabel_, stateFont_, stateBrush_);
  // This goes before loadIcon, which reads the icon name set here. loadIcon runs on each commit,
  // since the size alone may have changed.
  if (std::exchange(weatherChanged_, false)) updateWeatherInfo();
  loadIcon();
}

void PxCurrentWeatherView::updateWeatherInfo() {
  const QStringList parts = currentWeather_->result().split(u'#');
  // Anything but four parts is no report yet. The accessor stays enabled here, so it goes on
  // asking.
  if (parts.size() != 4) return clearWeatherInfo();
  const QString& status = parts[0];
  // The values carry the status at their end. "{ok}#21 C {ok}#Partly Cloudy {ok}#true {ok}" gives
  // the condition "Partly Cloudy" and, by night, the icon "nightPartlyCloudy". A condition without
  // the status counts as "unknown"; with a status other than "{ok}" the label keeps the condition,
  // but the icon is the unknown one.
  const QString condition =
      parts[2].contains(status) ? StringUtil::replaceFirst(parts[2], QString(u' ' + status), {}) : "unknown";
  tempLabel_->setText(StringUtil::replaceFirst(parts[1], status, {}));
  stateLabel_->setText(condition);
  iconName_ = PxWeatherState::getWeatherIcon(status == u"{ok}" ? condition : "unknown", parts[3]);
  accessor_->setEnabled(false);
  renewal_ = Rest::after(reportLife, this, [this] { askAgain(); });
}

void PxCurrentWeatherView::clearWeatherInfo() {
  tempLabel_->setText("");
  stateLabel_->setText("");
  iconName_.clear();
}

void PxCurrentWeatherView::loadIcon() {
  const int side = iconSize_ == PxWeatherIconSize::x32 ? 32 : 64;
  icon_->setWidth(side);
  icon_->setHeight(side);
  const QString asset = iconName_.isEmpty()
                            ? QString()
                            : QStringLiteral("module://weather/rc/%1%2.png").arg(iconName_).arg(side);
  // When no address comes back, the icon keeps its former source.
  if (const auto address = pictureAddress(asset, *this)) icon_->setSource(*address);
}

void PxCurrentWeatherView::updateDisplay(QSizeF size) {
  PxWidget::updateDisplay(size);
  row_->setActualSize(size.width(), size.height());
}

void PxWbViewBinding::handOver(const QString& absoluteOrd) {
  if (auto* view = dynamic_cast<PxCurrentWeatherView*>(parent())) view->setOrd(absoluteOrd);
}

}  // namespace sarvik
