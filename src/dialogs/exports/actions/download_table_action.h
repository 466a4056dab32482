#pragma once

#include "behaviours/chains/base_behavior_action.h"
#include "sheets/model/table_data.h"

namespace sarvik {

// Offers one sheet of a table as a CSV file, after asking.
class DownloadTableAction : public BaseBehaviorAction {
  KV_OBJECT(DownloadTableAction)
  KV_MEMBER(uint32_t, sheetId, setSheetId, 0)
  KV_MEMBER(bool, saveFormula, setSaveFormula, false)  // true leaves formula and binding columns OUT

 public:
  KvTableData* table() const { return table_; }  // held through a binding, which saving keeps
  void setTable(KvTableData* table);

  void execute(Event* event, bool revertable = false) override;
  void clear() override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;

 private:
  KvTableSheet* sheet() const;
  void download() const;

  WeakRef<KvTableData> table_;
};

}  // namespace sarvik
