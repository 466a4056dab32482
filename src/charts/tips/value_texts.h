#pragma once

#include "core/value.h"

// What gauges, pies and labels of charts show of a live value; "" for anything else.
namespace sarvik {

// Tips are markup in which names and values are literal. One that the user assigned may name any member of
// the value and any column of the table row that it was made from; without that row the tip is "".
QString formatGaugeDataTip(const Value& item);
QString formatGaugeLabel2(const Value& item);  // also "" while the value is no number
QString formatGaugeLegendLabel(const Value& item);

QString pieLabelfunction(const Value& item, double percent);
QString columnLabelFunction(const Value& item);  // of samples too

}  // namespace sarvik
