/*
 * Finds printers and prints pictures on them, one to a page. A job's painter is its state: the
 * first page starts it, send() ends it, and a job destroyed in between is aborted.
 */
#include "platform/printing.h"

#include <QPainter>
#include <QPrinter>
#include <QPrinterInfo>

namespace sarvik {

namespace {

class PrinterJob : public PrintJob {
 public:
  PrinterJob(const QPrinterInfo& printer, const QPageLayout& page, int copies)
      : printer_(printer, QPrinter::HighResolution) {
    printer_.setPageSize(page.pageSize());
    printer_.setPageOrientation(page.orientation());
    printer_.setPageMargins(page.margins(), page.units());
    printer_.setCopyCount(copies);
    printer_.setColorMode(QPrinter::Color);  // series are told apart by it
  }
  ~PrinterJob() override {
    // Must come before the painter is destroyed, which would end the painting and let the pages
    // print.
    if (painter_.isActive()) printer_.abort();
  }

  QSizeF pageSize() const override { return printer_.pageRect(QPrinter::Point).size(); }

  bool addPage(const QImage& picture) override {
    // begin() already opens the first page, so three pictures take one begin() and two newPage()
    // calls.
    const bool isReady = painter_.isActive() ? printer_.newPage() : painter_.begin(&printer_);
    if (isReady)
      painter_.drawImage(QRectF(QPointF(), printer_.pageRect(QPrinter::DevicePixel).size()), picture);
    return isReady;
  }

  bool send() override { return painter_.isActive() && painter_.end(); }

 private:
  // Declared before the painter, so that it is destroyed after it.
  QPrinter printer_;
  QPainter painter_;
};

}  // namespace

QStringList printerNames() {
  QStringList names = QPrinterInfo::availablePrinterNames();
  // The index is -1 without a usual printer and 0 when it is first already; neither needs a move.
  if (const qsizetype usual = names.indexOf(QPrinterInfo::defaultPrinterName()); usual > 0)
    names.move(usual, 0);
  return names;
}

std::shared_ptr<PrintJob> makePrintJob(const QString& printer, const QPageLayout& page, int copies) {
  const QPrinterInfo found = QPrinterInfo::printerInfo(printer);
  if (found.isNull() || found.state() == QPrinter::Error) return nullptr;
  return std::make_shared<PrinterJob>(found, page, copies);
}

}  // namespace sarvik
