/*
 * Holds what the station gauges share and passes it with each commit to the gauges in gauges_.
 * Subclasses add their gauges through addGauge() and word the value label with labelFunction().
 * Setters store and invalidate, and the first value or text written ends the sample state.
 */
#include "gauges/station/px_gauge_widget.h"

#include "core/class_info.h"
#include "dashboard/documents/live_source.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/bindings/ord_value_listener.h"

namespace sarvik {

KV_REGISTER(PxGaugeWidget, PxWidget, "com.tolvane.px.components")
    .abstract()
    .property("value", &PxGaugeWidget::value, &PxGaugeWidget::setValue)
    .property("text", &PxGaugeWidget::text, &PxGaugeWidget::setText);

void PxGaugeWidget::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<SimplePropertySetter>({"min", "max", "value", "text"})
      .registerSetter<BooleanPropertySetter>({"scaleVisible", "valueVisible"})
      .registerSetter<BaseVisualSetter>({"background", "foreground", "scaleFont", "valueFont"});
}

void PxGaugeWidget::setValue(double value) {
  // labelFunction() prefers text_ to the number, so a sample text would hide the first real value.
  // A text written earlier stays, because setText() has already cleared isSample_.
  if (isSample_) setText(QStringLiteral(""));
  assign(value_, value, "value"_n, [this] { invalidateProperties(); });
}

void PxGaugeWidget::setText(const QString& text) {
  isSample_ = false;
  assign(text_, text, "text"_n, [this] { invalidateProperties(); });
}

bool PxGaugeWidget::awaitsPoint() const {
  return awaitsLiveValue(*this) || (isSample_ && isFedByPoint(ordValueListeners(), {"value", "text"}));
}

void PxGaugeWidget::addGauge(const Ref<NumericGauge>& gauge) {
  gauge->setStyle("fontSize"_n, 11);
  gauges_.push_back(gauge);
  addChrome(gauge);
}

Ref<Function> PxGaugeWidget::labelFunction() {
  // The function may outlive the widget, hence the weak reference; without a widget the gauge's
  // own text is used. The order matters: a hidden value stays blank even while a point is awaited,
  // and the dash comes before a stored text.
  return make<Function>([widget = WeakRef<PxGaugeWidget>(this)](const Arguments& arguments) -> Value {
    if (widget && !widget->valueVisible_) return " ";
    if (widget && widget->awaitsPoint()) return "–";
    if (widget && !widget->text_.isEmpty()) return widget->text_;
    return arguments.size() > 1 ? arguments[1] : Value("");
  });
}

void PxGaugeWidget::commitProperties() {
  PxWidget::commitProperties();
  // A change of the live value leads to another commit, where awaitsPoint() is asked again.
  hearLiveValueOf(*this, {this, &Component::invalidateProperties});
  for (const Ref<NumericGauge>& gauge : gauges_) {
    gauge->setMinimum(min_);
    gauge->setMaximum(max_);
    gauge->setValue(awaitsPoint() ? unset : value_);
    // Compared first, so that a commit without a change writes no style.
    if (gauge->flag("showLabels"_n) != scaleVisible_) gauge->setStyle("showLabels"_n, scaleVisible_);
  }
}

void PxGaugeWidget::updateDisplay(QSizeF size) {
  PxWidget::updateDisplay(size);
  for (const Ref<NumericGauge>& gauge : gauges_) place(*gauge, clientRect());
}

}  // namespace sarvik
