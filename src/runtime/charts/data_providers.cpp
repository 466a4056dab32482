/*
 * Tells whether a list of providers holds at least one for "historic" or for "realTime" data; a
 * different kind is answered with false.
 */
#include "runtime/charts/data_providers.h"

#include "runtime/charts/chart_classes.h"
#include "runtime/list_items.h"

namespace sarvik {

bool checkDataProviderExist(const Object* providers, const QString& kind) {
  const bool isHistoric = kind == u"historic";
  if (!isHistoric && kind != u"realTime") return false;
  for (int i = 0; i < itemCount(providers); ++i) {
    const Value provider = itemAt(providers, i);
    const bool isSeries = charts::valueSeries.in(provider);
    // A provider that has both a series and a live value counts as historic alone.
    if (isHistoric ? isSeries
                   : !isSeries && (charts::liveValue.in(provider) || charts::valueCollection.in(provider)))
      return true;
  }
  return false;
}

}  // namespace sarvik
