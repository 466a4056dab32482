#pragma once

#include "core/observable_list.h"

namespace sarvik {

class IEditableRepeaterData;

// Writes the fields of a row into the properties of their names, which from then on edit that row.
void fillQueryProperties(const ObservableList& properties, Object& row, IEditableRepeaterData* rows);

// The fields that the renderer of a chart's point shows. None for other data, and when the table that the
// point came from has lost its sheet.
Ref<Object> rowOfChartItem(const Value& data);

}  // namespace sarvik
