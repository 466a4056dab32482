#pragma once

#include <array>

#include "media/adapters/property_adapters.h"

namespace sarvik {

// A KvTableData, and what widgets exchange: a plain list of {sheetName, columns: [{name, type}], rows}. A
// widget may also hand back one {columns, rows} alone. Decoding always gives a new table, and never fails.
class TablePropertyAdapter : public IWidgetPropertyAdapter {
 public:
  static constexpr std::array SUPPORTED_COL_TYPES = {"number", "string"};

  Value decodeProperty(IRelativizable& media, const Value& widgetValue) const override;
  Value encodeProperty(IRelativizable& media, const Value& hostValue) const override;
};

}  // namespace sarvik
