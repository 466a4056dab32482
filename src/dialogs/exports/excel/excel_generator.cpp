/*
 * Gathers the data behind a dashboard's components into a workbook, in steps chained by
 * continueAfter so that none holds up the interface for long. The providers are collected first
 * and checked once a second; then the components are turned into sheets, slice by slice, and a
 * background thread makes the bytes. What spans the steps is kept in members: tryCount_ for the
 * waiting, handled_ for the next component, warning_ for what the user is told on saving.
 */
#include "dialogs/exports/excel/excel_generator.h"

#include "charts/queries/query.h"
#include "core/time_slice.h"
#include "dashboard/relativization/relativization_helper.h"
#include "dashboard/walks/tree_walk.h"
#include "live/values/value_series.h"
#include "platform/background.h"
#include "runtime/settings/settings.h"
#include "stage/stage_container.h"

namespace sarvik {

namespace {

// A provider that no longer exists counts as loaded, because each cast of null gives null. A value
// whose last poll time is NaN has not been polled yet.
bool isStillLoading(const Object* provider) {
  if (const auto* query = dynamic_cast<const SarvikQuery*>(provider)) return !query->synchronized();
  const auto* series = dynamic_cast<const SarvikValueSeries*>(provider);
  if (series && series->trendLoadInProgress()) return true;
  const auto* value = dynamic_cast<const SarvikValue*>(provider);
  return value && (std::isnan(value->lastPollTime().time) || value->pollInProgress());
}

}  // namespace

SarvikExcelGenerator::SarvikExcelGenerator(Container& targetCanvas, bool kvmlInclude)
    : DashboardExport("Export Excel", targetCanvas), kvmlInclude_(kvmlInclude) {}

std::shared_ptr<IExcelFileGenerator> SarvikExcelGenerator::createGenerator() {
  return std::make_shared<ExcelSpreadSheetGenerator>();
}

void SarvikExcelGenerator::begin() {
  enumerateDataProviders();
  awaitData();
}

void SarvikExcelGenerator::close() {
  // The writing thread shares ownership of the generator, so closing does not destroy it under
  // that thread and has to cancel it instead.
  generator_->cancel();
  showLoadingIndicator(false);
  DashboardExport::close();
}

// --- waiting for the data ---

void SarvikExcelGenerator::enumerateDataProviders() {
  for (const auto& item : RelativizationHelper::getAllRelativizableDataItems(targetCanvas(), kvmlInclude_)) {
    Object* instance = item->instance();
    const auto* definition = dynamic_cast<SarvikDataDefinition*>(instance);
    // For a data definition it is the value holding it that gets polled, so that parent is
    // awaited.
    Object* holder = definition ? static_cast<Object*>(definition->parent()) : nullptr;
    if (dynamic_cast<SarvikQuery*>(instance)) allDataProviders_.emplace_back(instance);
    if (dynamic_cast<SarvikValue*>(holder)) allDataProviders_.emplace_back(holder);
  }
}

bool SarvikExcelGenerator::checkDataLoaded() const {
  return std::ranges::none_of(allDataProviders_, isStillLoading, &WeakRef<Object>::get);
}

void SarvikExcelGenerator::awaitData() {
  constexpr int mostRetries = 30;
  const bool isLoaded = checkDataLoaded();
  // The count grows only while something is missing. The first check is immediate and 30 waits of
  // 1000 ms may follow; the 31st check finds tryCount_ at 30 and goes on with what there is.
  if (!isLoaded && tryCount_++ < mostRetries) {
    showLoadingIndicator(true);
    showProgress("Waiting for the data", NAN);
    return continueAfter(1000, [this] { awaitData(); });
  }
  if (!isLoaded) warning_ = "Some data had not loaded after 30 seconds. The workbook may be incomplete.";
  doStart();
}

void SarvikExcelGenerator::doStart() {
  showLoadingIndicator(false);
  for (auto* component : traverseAllChildren<SarvikComponentContainer>(targetCanvas(), kvmlInclude_))
    components_.emplace_back(component);
  addSheets();
}

void SarvikExcelGenerator::showLoadingIndicator(bool shown) {
  auto* dashboard = dynamic_cast<SarvikStageContainer*>(targetCanvas());
  // awaitData asks for the indicator every second; comparing with the previous state keeps show
  // and hide paired.
  if (std::exchange(isIndicating_, shown) == shown || !dashboard) return;
  if (shown) return dashboard->showLoadingIndicator();
  dashboard->hideLoadingIndicator();
}

// --- the workbook ---

void SarvikExcelGenerator::addSheets() {
  for (const TimeSlice slice(40); handled_ < components_.size(); ++handled_) {
    if (slice.isOver()) {
      showProgress("Gathering the data", double(handled_) / double(components_.size()));
      // Returning before the increment leaves handled_ on the component not yet added, so the next
      // slice starts with it.
      return continueAfter(1, [this] { addSheets(); });
    }
    if (const Ref<SarvikComponentContainer> component = components_[handled_].get()) sheets_.add(*component);
  }
  // This must come before writing, since it adds the last sheet.
  if (!sheets_.finish())
    warning_ = "The dashboard has no values or histories to export. The workbook is empty.";
  writeFile();
  followWriting();
}

void SarvikExcelGenerator::writeFile() {
  struct Outcome {
    QByteArray bytes;
    QString error;
  };
  const auto outcome = std::make_shared<Outcome>();
  // It captures no `this`, since the dialog may be gone while the thread still runs. An exception
  // becomes text here and is reported by the callback below.
  const auto write = [generator = generator_, outcome] {
    try {
      outcome->bytes = generator->generateExcel();
    } catch (const std::exception& error) {
      outcome->error = QString::fromUtf8(error.what());
    }
  };
  inBackground(write, [weak = WeakRef<SarvikExcelGenerator>(this), outcome] {
    const Ref<SarvikExcelGenerator> self = weak.get();
    if (!self || !self->stage()) return;
    // Null means that nothing was thrown; an exception with empty text gives an empty string that
    // is not null, and so still fails.
    if (!outcome->error.isNull()) return self->fail(outcome->error);
    self->save(SarvikSettings::sarvikName + ".xlsx", outcome->bytes, self->warning_);
  });
}

void SarvikExcelGenerator::followWriting() {
  showProgress("Writing the workbook", generator_->progress());
  continueAfter(100, [this] { followWriting(); });
}

}  // namespace sarvik
