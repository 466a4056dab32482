/*
 * Searches a list of data providers for the first that fits a kind. A kind other than the two
 * known ones is answered with false without looking at the list.
 */
#include "live/values/data_providers.h"

#include "live/values/value_collection.h"
#include "live/values/value_series.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

bool checkDataProviderExist(const Object* providers, const QString& kind) {
  const bool isHistoric = kind == u"historic";
  if (!isHistoric && kind != u"realTime") return false;
  for (int i = 0; i < itemCount(providers); ++i) {
    const Value provider = itemAt(providers, i);
    // A series is also a SarvikValue by inheritance, so it has to be ruled out explicitly before a
    // provider counts as real time.
    const bool isSeries = provider.as<SarvikValueSeries>();
    if (isHistoric ? isSeries
                   : !isSeries && (provider.as<SarvikValue>() || provider.as<SarvikValueCollection>()))
      return true;
  }
  return false;
}

}  // namespace sarvik
