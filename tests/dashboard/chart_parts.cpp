#include "dashboard/chart_parts.h"

namespace sarvik::parts {

KV_REGISTER(BarSeries, Record, "test");
KV_REGISTER(ColumnSeries, Record, "test");
KV_REGISTER(KvColumnSeries, Record, "test");
KV_REGISTER(KvLineSeries, Record, "test");
KV_REGISTER(KvBarSet, Record, "test");
KV_REGISTER(DateTimeAxis, Record, "test");
KV_REGISTER(KvDateTimeAxis, Record, "test");
KV_REGISTER(CategoryAxis, Record, "test");
KV_REGISTER(TableQueryValue, SarvikValue, "test");

}  // namespace sarvik::parts
