/*
 * Shows the children's histories and keeps hidden series in reserve for children yet to come.
 * adjustFakeSeries brings the number of histories towards the total count by adding or removing
 * placeholders. synchronizeHistoric then retires histories whose child has gone and shows the new
 * children, where possible by exchange with a placeholder, so that the series keeps its styling.
 * In the data pass checkLoadData lets the histories load one after another, and the answer or the
 * timeout of one leads to the next.
 */
#include "charts/binders/bound_series.h"
#include "charts/queries/query.h"
#include "core/error.h"
#include "live/contracts/ienergy_manager_api.h"
#include "live/values/fake_value_series.h"
#include "runtime/objects/property_commit.h"
#include "tables/histories/history_table_binder.h"

namespace sarvik {

static bool isPlaceholderHistory(const Ref<SarvikValue>& value) {
  return value->isA(FakeSarvikValueSeries::staticClass());
}

// --- placeholders ---

SarvikQuery::Values SarvikQuery::placeholders() const {
  Values found;
  std::ranges::copy_if(getManagedSarvikValueSeries(), std::back_inserter(found), isPlaceholderHistory);
  return found;
}

// The id makes the history the query's own. The rollup comes from the getter, so the parent's
// preferred one applies when the query has none.
void SarvikQuery::prepareHistory(SarvikValueSeries& history) {
  history.setQueryId(queryId());
  history.setRollup(rollup());
  history.setDateRange(dateRange_);
  history.setInterval(interval_);
}

Ref<SarvikValueSeries> SarvikQuery::createPlaceholder() {
  const auto placeholder = make<FakeSarvikValueSeries>();
  const SarvikDataDefinition* like =
      sampleDataDefinition() ? sampleDataDefinition() : parentDataDefinition().get();
  // A clone, because retireVanished may later write a unit into it, which must not reach the
  // sample.
  if (like) placeholder->setDataDefinition(like->clone());
  prepareHistory(*placeholder);
  return placeholder;
}

void SarvikQuery::adjustFakeSeries() {
  constexpr int mostSeries = 1000;
  internalTrace(QStringLiteral("adjustFakeSeries"));
  blockInspector();
  const Ref<ChartBase> shown = chart();
  const Ref<SarvikDataDefinition> sample = sampleDataDefinition();
  if (queryType() != PQT_HISTORIC || !dynamic_cast<AxisChart*>(shown.get()) || !sample) return;

  Values spare = placeholders();
  for (const Ref<SarvikValue>& placeholder : spare) {
    const SarvikDataDefinition* own = placeholder->dataDefinition();
    if (!own || own->navOrd() != sample->navOrd() || own->name() != sample->name())
      placeholder->setDataDefinition(sample->clone());
  }
  int count = int(getManagedSarvikValueSeries().size());
  // With a total of 5 and 3 histories, placeholders included, two are added; a total of 5000 stops
  // at 1000. Binding comes before the search, as the series to hide exists only after it.
  for (; count < std::min(totalSeriesCount_, mostSeries); ++count) {
    const Ref<SarvikValueSeries> placeholder = createPlaceholder();
    bind(*placeholder);
    if (Series* series = findSeries(shown->series(), placeholder)) series->setVisible(false);
  }
  // Real histories are not dropped here: with 5 histories, a total of 3 and a single placeholder,
  // just that one goes.
  for (; count > totalSeriesCount_ && !spare.empty(); --count) {
    remove(*spare.back());
    spare.pop_back();
  }
}

// The series stays as it is styled, and shows the successor.
Ref<Series> SarvikQuery::exchange(SarvikValue& old, SarvikValueSeries& successor) {
  const Ref<ChartBase> shown = chart();
  const Ref<Series> series = shown ? findSeries(shown->series(), &old) : nullptr;
  const Ref<ObservableList> providers = series ? sarvikComponentContainer()->sarvikDataProviders() : nullptr;
  const int index = providers ? providers->getItemIndex(&old) : -1;
  // Tested before anything is changed, so a failure leaves both values and the provider list as
  // they were.
  if (index < 0) throw Error(QStringLiteral("Series not found"));
  old.setEnabled(false);
  if (const auto* history = dynamic_cast<SarvikValueSeries*>(&old))
    successor.setDateFormat(history->dateFormat());
  providers->removeItemAt(index);
  providers->addItemAt(&successor, index);
  showSource(*series, successor);
  if (displayName_.isEmpty())
    series->setDisplayName(successor.displayName());
  else
    commitProperty(*series, "displayName"_n, displayName_);
  return series;
}

// --- following the children ---

void SarvikQuery::synchronizeHistoric() {
  const bool isChart = dynamic_cast<AxisChart*>(chart().get());
  if (!isChart && !dynamic_cast<HistoryTableBinder*>(sarvikComponentContainer()->binder())) return;
  // Comes before the test for children, so that the old histories are retired even when no child
  // is left.
  retireVanished();
  if (loader().children().empty()) return;
  for (const Ref<SarvikValue>& child : childrenMissingFrom(managedProviders()))
    if (auto* history = dynamic_cast<SarvikValueSeries*>(child.get())) showHistory(*history);
  runStyleScripts();
}

void SarvikQuery::retireVanished() {
  const QSet<QString> children = keysOf(loader().children());
  const Ref<SarvikDataDefinition> parent = parentDataDefinition();
  int spare = int(placeholders().size());
  for (const Ref<SarvikValueSeries>& history : getManagedSarvikValueSeries()) {
    if (isPlaceholderHistory(history) || children.contains(getSarvikValueHash(*history))) {
      SarvikDataDefinition* own = history->dataDefinition();
      // The unit is filled in only where the history has none and the parent lies on an energy
      // manager; placeholders take part in this too.
      if (!own || !own->unit().isEmpty() || !parent || !isOnEnergyManager(*parent)) continue;
      own->setUnit(parent->unit());
      own->setUnitDescription(parent->unitDescription());
    } else if (!chart() || spare >= totalSeriesCount_) {
      remove(*history);
    } else {
      // With a total of 4 and one placeholder, a vanished history turns into a second placeholder.
      // With a total of 0 it is removed instead.
      exchange(*history, *createPlaceholder())->setVisible(false);
      ++spare;
    }
  }
}

void SarvikQuery::showHistory(SarvikValueSeries& child) {
  prepareHistory(child);
  // A child that was shown before and then retired was disabled by the exchange.
  child.setEnabled(true);
  if (const Values spare = placeholders(); chart() && !spare.empty()) {
    // Set before the exchange, which copies the successor's name to the series when the query has
    // no name of its own.
    if (displayName_.isEmpty()) child.setDisplayName(child.formatedFullName());
    return exchange(*spare.front(), child)->setVisible(true);
  }
  if (chart()) child.setAssignedDisplayName(displayName_.isEmpty() ? child.formatedFullName() : displayName_);
  bind(child);
}

// --- loading one after another ---

void SarvikQuery::dropSchedule() {
  patience_.cancel();
  if (const Ref<SarvikValue> history = std::exchange(awaited_, nullptr).get())
    history->removeEventListener("getTrendReturn"_n, {this, &SarvikQuery::checkLoadData});
}

// Lets the first history load that has not yet, and comes back when that has answered or takes too long.
void SarvikQuery::checkLoadData() {
  constexpr double patience = 20'000;
  dropSchedule();
  for (const Ref<SarvikValueSeries>& history : getManagedSarvikValueSeries()) {
    if (history->approved() || isPlaceholderHistory(history)) continue;
    awaited_ = history;
    // Listener and timeout are in place before the approval, since an answer could come during
    // that call. Approved histories are skipped, so each call moves on by one, and the chain ends
    // when none is left.
    history->addEventListener("getTrendReturn"_n, {this, &SarvikQuery::checkLoadData});
    patience_ = after(patience, this, [this] { checkLoadData(); });
    return history->setApproved(true);
  }
}

}  // namespace sarvik
