/*
 * Sizes itself to the page, renders its content to an image, sends that to the printer and returns
 * the content to its origin.
 */
#include "docking/states/print_panel.h"

#include "connectors/notices.h"
#include "core/class_info.h"
#include "core/error.h"
#include "docking/geometry/dock_helper.h"
#include "platform/printing.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

KV_REGISTER(PrintPanel, ClosablePanel, "net.pranto.mx.dockable").element("dockable", "PrintPanel");

void PrintPanel::startPrint(std::shared_ptr<PrintJob> job) {
  const QSizeF page = job->pageSize();
  setIncludeInLayout(false);  // a page that is larger than the canvas calls for no scroll bars
  setWidth(page.width());
  setHeight(page.height());
  // The closure shares the job and so keeps it alive until the later call. The guard takes in
  // errors from printing, so that restorePanel still runs.
  callLater([this, job = std::move(job)] {
    const Ref<PrintPanel> kept = this;
    guard(this, [&] { printPage(*job); });
    restorePanel();
  });
}

void PrintPanel::printPage(PrintJob& job) {
  constexpr double dotsPerPoint = 3;
  // The layout must have taken on the page size before it is painted. A page of 600 by 800 becomes
  // an image of 1800 by 2400.
  validateNow();
  const QImage page = renderToImage(*this, {}, QTransform::fromScale(dotsPerPoint, dotsPerPoint));
  if (page.isNull() || !job.addPage(page) || !job.send())
    Notices::instance().alert("The printer did not take the page.", "Nothing was printed");
}

void PrintPanel::restorePanel() {
  const Ref<PrintPanel> kept = this;
  if (origin_ && mainChild()) origin_->addChild(mainChild());
  DockHelper::removeFromParent(*this);
}

}  // namespace sarvik
