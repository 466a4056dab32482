#pragma once

#include "tables/columns/header_styling.h"
#include "tables/histories/kv_history_table_base.h"

namespace sarvik {

// The paged history table as a widget, with the settings of its header.
class KvHistoryTable2 : public WithHeaderStyling<KvHistoryTableBase> {
  KV_OBJECT(KvHistoryTable2)
  KV_MEMBER_THEN(bool, showHeaders, setShowHeaders, invalidateProperties, true)

 protected:
  void commitProperties() override;
  Value getHeaderRendererFactory() const override;
  Ref<DataGridColumn> takeAsTimeColumn(DataGridColumn& column) const override;
};

}  // namespace sarvik
