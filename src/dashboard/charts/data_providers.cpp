/*
 * Tells whether a list has a provider fit for a historic or a real-time chart; an unknown kind
 * gives false.
 */
#include "dashboard/charts/data_providers.h"

#include "runtime/objects/list_items.h"
#include "runtime/objects/live_classes.h"

namespace sarvik {

bool checkDataProviderExist(const Object* providers, const QString& kind) {
  const bool isHistoric = kind == u"historic";
  if (!isHistoric && kind != u"realTime") return false;
  for (int i = 0; i < itemCount(providers); ++i) {
    const Value provider = itemAt(providers, i);
    // A series never counts as real-time, even when it is also a value.
    const bool isSeries = live::series.in(provider);
    if (isHistoric ? isSeries : !isSeries && (live::value.in(provider) || live::collection.in(provider)))
      return true;
  }
  return false;
}

}  // namespace sarvik
