#pragma once

#include "core/value.h"

namespace sarvik {

class Series;

namespace charts {
QString bold(const QString& text);  // as markup, in which the text is literal
QString italic(const QString& text);
}  // namespace charts

// The data tip of a point: the names of its series and axis, and where it lies. Names and values are literal.
QString formatPointDataTip(const Series* series, const Value& x, const Value& y);

}  // namespace sarvik
