/*
 * Makes the column, bar and area sets known to the class registry and to documents, each under its
 * own element name. What they have in common is registered once, by registerSet of their template.
 */
#include "charts/series/kv_sets.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvColumnSet, ColumnSet, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvColumnSet")
    .include([](auto& builder) { KvColumnSet::registerSet(builder); });

KV_REGISTER(KvBarSet, BarSet, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvBarSet")
    .include([](auto& builder) { KvBarSet::registerSet(builder); });

KV_REGISTER(KvAreaSet, AreaSet, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvAreaSet")
    .include([](auto& builder) { KvAreaSet::registerSet(builder); });

}  // namespace sarvik
