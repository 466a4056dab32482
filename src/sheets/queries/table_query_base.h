#pragma once

#include "sheets/queries/itable_query.h"
#include "sheets/queries/polled_query.h"

namespace sarvik {

class KvTableSheet;
class SarvikRuntimeContext;

// The base of all table queries: polled on a shared timer for as long as it has a sheet, which it fills by
// `sheet()->assign(rows, columns)`.
class TableQueryBase : public PolledQuery, public virtual ITableQuery {
  KV_OBJECT(TableQueryBase)

 public:
  TableQueryBase() : PolledQuery(120) {}

  static constexpr int COMMIT_DUTY = 100;  // milliseconds

  KvTableSheet* sheet() const;
  Object* parent() const override { return sheet_; }
  void setParent(Object* sheet) override;
  uint32_t interval() const override { return period(); }
  void setInterval(uint32_t seconds) override { setPeriod(seconds, "interval"_n); }
  bool update() const { return isUpdating(); }
  void setUpdate(bool now) override { setUpdating(now); }
  bool isPolling() const override { return isPolling_; }
  void setIsPolling(bool polling);
  SarvikRuntimeContext* ctx() const;  // none outside a dashboard

  bool poll(bool force = false) override;
  void initQuery(SarvikDataDefinition*) override {}
  virtual bool keepsSheetEditable() const { return false; }  // it writes edits back to where it reads

  // Any number of calls lead to one commitProperties(), at most COMMIT_DUTY later.
  void invalidateProperties();
  bool validateProperties();

  bool clearAll() override;
  bool isClean() const override { return !sheet_; }

  // The items by the key that `keyOf` gives; of those with one key the last stays.
  template <class Items, class KeyOf>
  static auto buildHash(const Items& items, KeyOf keyOf) {
    using Item = typename Items::value_type;
    QHash<std::remove_cvref_t<std::invoke_result_t<KeyOf, const Item&>>, Item> hash;
    for (const Item& item : items) hash.insert(std::invoke(keyOf, item), item);
    return hash;
  }

 protected:
  virtual void commitProperties() {}
  void fillReadOnly(const Value& rows, const Value& columns);  // the sheet, when there is one

 private:
  bool pollAgain() override { return poll(false); }

  WeakRef<Object> sheet_;
  bool isPolling_ = false;
  bool commitPending_ = false;
};

}  // namespace sarvik
