/*
 * Measures how long twelve line charts take to be exported as a PDF and as a workbook. The charts
 * are shown first and given their histories directly, without waiting for trend data from the
 * host. An export then counts as done when the save dialog is offered. The longer histories
 * replace the shorter ones between the measurements, so both later exports work on the same
 * charts.
 */
#include "dashboard/section.h"
#include "dialogs/exports/base/pdf_save_dialog.h"
#include "dialogs/exports/excel/excel_generator.h"
#include "dialogs/exports/pdf/pdf_generator.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "measure.h"
#include "rig/building_rig.h"
#include "rig/export_documents.h"
#include "toolkit/pop_ups.h"

namespace sarvik {
namespace {

// Twelve charts, each with so many samples, a quarter of an hour apart.
void showChartsToExport(BuildingRig& rig, int samples) {
  // Four columns of 480 and three rows of 360 fill the screen of 1920 by 1080.
  QString charts;
  for (int index = 0; index < 12; ++index) {
    const QString id = QStringLiteral("s%1").arg(index);
    charts += markup::wrapper(QStringLiteral("label='Chart %1' x='%2' y='%3' width='470' height='350'")
                                  .arg(index)
                                  .arg(index % 4 * 480)
                                  .arg(index / 4 * 360),
                              markup::provider("SarvikValueSeries", "/AHU1/OutdoorTemp",
                                               "id='" + id + "' dateRange='today' interval='oneDay'"),
                              markup::lineChart(id));
  }
  rig.show(storedDashboard(charts));
  rig.wait(2000);
  for (int index = 0; index < 12; ++index) {
    auto& series = rig.find<SarvikValueSeries>(QStringLiteral("s%1").arg(index));
    std::vector<Value> history;
    for (int sample = 0; sample < samples; ++sample) {
      const Date time{1.6e12 + sample * 900'000.0};
      // Rounding before the division leaves two decimals. In the first chart sample 0 is 20, and
      // sample 1 is 2000 + 58.8 + 119, rounded and divided to 21.78.
      const double value =
          std::round(2000 + 900 * std::sin(sample / 15.3 + index) + sample * 7919 % 300) / 100;
      history.emplace_back(make<SarvikTimeValuePair>(time, time, value, &series));
    }
    series.getTrendReturn(make<ObservableList>(std::move(history)));
  }
  rig.wait(2000);
}

double timeToExport(BuildingRig& rig, const std::function<Ref<DashboardExport>()>& makeExport) {
  // Gives null while there is no such dialog on top, which keeps waitUntil() waiting.
  const auto offered = [] { return dynamic_cast<PdfSaveDialog*>(PopUps::topmostModal()); };
  const auto run = [&] {
    makeExport()->start();
    if (!rig.waitUntil(offered)) throw Error("Nothing was exported");
    // Without closing it, the next run would find this dialog at once and measure nothing.
    offered()->close();
  };
  return measure::best(3, run, measure::processorTime);
}

const Section exports("exports", [] {
  BuildingRig rig({1920, 1080});
  const auto report = [&] { return make<PDFGenerator>(rig.stage(), make<PdfSettingsModel>()); };
  const auto workbook = [&] { return make<SarvikExcelGenerator>(rig.stage(), false); };
  // A week has 7 times 24 times 4 quarters of an hour, which is 672.
  showChartsToExport(rig, 672);
  measure::print("PDF of 12 charts, a week of samples each", timeToExport(rig, report), "ms", "1000");
  showChartsToExport(rig, 20'834);
  measure::print("PDF of 12 charts, 20,834 samples each", timeToExport(rig, report), "ms", "1000");
  measure::print("workbook of their 500,000 cells", timeToExport(rig, workbook), "ms", "1500");
});

}  // namespace
}  // namespace sarvik
