/*
 * Keeps the bound histories as items of the providers list, and on unbinding disables the matching
 * ones and takes them out.
 */
#include "tables/histories/history_table_binder.h"

#include "live/values/value_series.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

KV_REGISTER(HistoryTableBinder, GridBinder, "com.tolvane.sarvik.components.chartHelpers");

bool HistoryTableBinder::bindToData(SarvikValue& value) {
  const Ref<ObservableList> all = providers();
  if (!all || !dynamic_cast<SarvikValueSeries*>(&value)) return false;
  nameAfterPoint(value, "%formatedFullName%");
  // A history that is already in the list adds no second column, but the widget is fed all the
  // same.
  if (!all->contains(&value)) all->addItem(&value);
  feedWidget();
  return true;
}

void HistoryTableBinder::unbindFromData(const Value& item) {
  const Ref<ObservableList> all = providers();
  for (const Value& provider : itemsOf(all))
    if (meansAll(item) || strictlyEqual(provider, item)) {
      enableDisableDataProvider(provider.object(), false);
      all->removeItem(provider);
    }
}

}  // namespace sarvik
