/*
 * Makes up a plausible series from the history of a real point. setDataDefinition cuts placeholder
 * nodes off the end of the path, and getTrendReturn lets the base class take the samples, then
 * shifts them all by one random amount.
 */
#include "live/values/fake_value_series.h"

#include <QRandomGenerator>

#include "core/class_info.h"
#include "live/values/time_value_pair.h"
#include "runtime/texts/station_escape.h"

namespace sarvik {

KV_REGISTER(FakeSarvikValueSeries, SarvikValueSeries, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "FakeSarvikValueSeries");

static bool isFakeNode(const QString& name) {
  return sarvikUnescape(name) == QLatin1String("Fake Node");
}

void FakeSarvikValueSeries::setDataDefinition(const Ref<SarvikDataDefinition>& definition) {
  if (!definition || !isFakeNode(definition->absoluteNavOrd().section(u'/', -1)))
    return storeDefinition(definition);
  // "a/b/Fake Node" becomes "a/b". The change goes into a clone, so the caller's definition keeps
  // its path.
  QStringList path = definition->absoluteNavOrd().split(u'/');
  while (!path.isEmpty() && isFakeNode(path.last())) path.removeLast();
  const Ref<SarvikDataDefinition> real = definition->clone();
  real->setNavOrd(path.isEmpty() ? QString("") : path.join(u'/'));
  storeDefinition(real);
}

void FakeSarvikValueSeries::getTrendReturn(const Ref<ObservableList>& samples) {
  SarvikValueSeries::getTrendReturn(samples);
  double sum = 0;
  for (const Value& sample : series()->toArray()) sum += sample.as<SarvikTimeValuePair>()->value().toNumber();
  const double mean = sum / series()->length();
  // An empty series ends here, since 0 / 0 is not a number.
  if (!std::isfinite(mean)) return;
  // At most a fifth of the mean either way: a mean of 50 gives -10 to 10.
  const double offset = 2 * (QRandomGenerator::global()->generateDouble() - 0.5) * mean * 0.2;
  for (const Value& item : series()->toArray()) {
    auto* sample = item.as<SarvikTimeValuePair>();
    sample->setValue(sample->value().toNumber() + offset);
  }
  series()->refresh();
}

}  // namespace sarvik
