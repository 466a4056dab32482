#pragma once

#include "runtime/objects/named_class.h"

// What charts are made of, as far as their texts depend on it.
namespace sarvik::charts {

inline const NamedClass tableValue("TableQueryValue");
inline const NamedClass tableSeries("TableValueSeries");

inline const NamedClass barSeries("BarSeries");
inline const NamedClass barSeries3D("BarSeries3D");
inline const NamedClass columnSeries("ColumnSeries");
inline const NamedClass columnSeries3D("ColumnSeries3D");
inline const NamedClass barSet("KvBarSet");
inline const NamedClass columnSet("KvColumnSet");
inline const NamedClass areaSet("KvAreaSet");
inline const NamedClass categoryAxis("CategoryAxis");
inline const NamedClass dateTimeAxis("DateTimeAxis");

}  // namespace sarvik::charts
