/*
 * Number labels and automatic bounds for linear and logarithmic axes. The label function is free
 * of state and can serve any axis. The rule at the end runs when an edit of `autoAdjust` is
 * committed and hands the bounds of a linear axis back to the data.
 */
#include "charts/axes/kv_number_axes.h"

#include <QLocale>

#include "core/class_info.h"
#include "core/function.h"
#include "core/numbers.h"
#include "inspector/processor/property_rules.h"

namespace sarvik {

KV_REGISTER(KvLinearAxis, LinearAxis, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvLinearAxis")
    .include([](auto& builder) { KvLinearAxis::registerAxis(builder); })
    .property("assignedMinorInterval", &KvLinearAxis::minorInterval, &KvLinearAxis::setMinorInterval)
    .bindingOnly();

KV_REGISTER(KvLogAxis, LogAxis, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvLogAxis")
    .include([](auto& builder) { KvLogAxis::registerAxis(builder); });

Ref<Function> thousandsLabelFunction() {
  return make<Function>([](const Arguments& arguments) -> Value {
    constexpr int digits = 12;  // beyond them lies the noise of adding up steps
    // A step sum such as 0.30000000000000004 is cut to twelve digits and read back as 0.3, which
    // the shortest format prints as "0.3". Without an argument the label is that of 0.
    const double number = arguments.empty() ? 0 : textToNumber(toPrecision(arguments[0].toNumber(), digits));
    return QLocale(QLocale::English).toString(number, 'f', QLocale::FloatingPointShortest);
  });
}

static const auto automaticBounds = commitRule<LinearAxis>(
    CommitStep::AxisAutoAdjust, {"autoAdjust"}, [](LinearAxis& axis, const Edit& edit) {
      // Switching the adjustment off keeps the bounds; switching it on clears both, as
      // not-a-number means that they follow the data.
      if (!edit.value.toBoolean()) return Then::GoOn;
      axis.setMinimum(std::numeric_limits<double>::quiet_NaN());
      axis.setMaximum(std::numeric_limits<double>::quiet_NaN());
      return Then::GoOn;
    });

}  // namespace sarvik
