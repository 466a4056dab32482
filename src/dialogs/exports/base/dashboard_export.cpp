/*
 * Runs an export as a chain of delayed steps under a progress dialog. start() schedules begin(),
 * and a step that has more to do calls continueAfter() for the next, until save() or fail() closes
 * the dialog. All steps share one pending call, so at most one is waiting and close() can stop the
 * chain.
 */
#include "dialogs/exports/base/dashboard_export.h"

#include "charts/tables/table_query.h"
#include "connectors/notices.h"
#include "core/error.h"
#include "dialogs/exports/base/pdf_save_dialog.h"
#include "toolkit/passes.h"

namespace sarvik {

void completeCharts() {
  TableQuery::finishPasses();
  Passes::instance().run();
}

DashboardExport::DashboardExport(const QString& title, Container& targetCanvas)
    : Dialog(title),
      targetCanvas_(&targetCanvas),
      content_(targetCanvas.getChildAt(0)),
      hadContent_(content_),
      progress_(add(make<ProgressBar>())) {
  setWidth(380);
  progress_->setPercentWidth(100);
  progress_->setStyle("themeColor"_n, Design::accent);
  progress_->setStyle("fontWeight"_n, "normal");
  addButton("Cancel", {this, &DashboardExport::close})->setStyleName("plainButton");
}

void DashboardExport::start() {
  showProgress("Preparing", NAN);
  show();
  continueAfter(0, [this] { begin(); });
}

void DashboardExport::close() {
  nextStep_.cancel();
  Dialog::close();
}

// hadContent_ tells a canvas that was empty from the start from one whose content has since been
// freed or replaced.
bool DashboardExport::showsItsDashboard() const {
  return targetCanvas_ && (!hadContent_ || (content_ && targetCanvas_->contains(content_)));
}

void DashboardExport::continueAfter(double milliseconds, std::function<void()> step) {
  nextStep_.cancel();
  // Once the dialog is closed it has no stage, so a step that was cancelled midway cannot schedule
  // another.
  if (!stage()) return;
  nextStep_ = after(milliseconds, this, [this, step = std::move(step)] {
    // A step may close this dialog or remove the canvas; these references keep both alive until it
    // returns.
    const Ref<Object> kept = this, keptCanvas = targetCanvas_.get();
    if (!showsItsDashboard()) return fail("The dashboard is no longer shown.");
    try {
      completeCharts();
      step();
    } catch (const std::exception& error) {
      fail(QString::fromUtf8(error.what()));
    }
  });
}

void DashboardExport::showProgress(const QString& text, double share) {
  progress_->setLabel(text);
  progress_->setIndeterminate(std::isnan(share));
  if (!std::isnan(share)) progress_->setProgress(share, 1);
}

void DashboardExport::save(const QString& fileName, const QByteArray& bytes, const QString& warning) {
  // Closing first lets a subclass restore the dashboard before the next dialog opens.
  close();
  if (!bytes.isEmpty()) make<PdfSaveDialog>(fileName, bytes, warning)->show();
}

void DashboardExport::fail(const QString& reason) {
  close();
  Notices::instance().alert(reason, "Nothing was exported");
}

}  // namespace sarvik
