#include "platform/printing.h"

#include <QPainter>
#include <QPrintDialog>
#include <QPrinter>

#include "core/error.h"
#include "platform/dialogs.h"

namespace sarvik {

namespace {

Printing*& currentPrinting() {
  static Printing* printing = new Printing;
  return printing;
}

class PrinterJob : public PrintJob {
 public:
  ~PrinterJob() override {
    if (painter_.isActive()) printer_.abort();
  }

  QPrinter& printer() { return printer_; }
  QSizeF pageSize() const override { return printer_.pageRect(QPrinter::Point).size(); }

  bool addPage(const QImage& picture) override {
    const bool isReady = painter_.isActive() ? printer_.newPage() : painter_.begin(&printer_);
    if (isReady)
      painter_.drawImage(QRectF(QPointF(), printer_.pageRect(QPrinter::DevicePixel).size()), picture);
    return isReady;
  }

  bool send() override { return painter_.isActive() && painter_.end(); }

 private:
  QPrinter printer_{QPrinter::HighResolution};
  QPainter painter_;
};

}  // namespace

Printing& Printing::instance() {
  return *currentPrinting();
}

Printing* Printing::replace(Printing* printing) {
  return std::exchange(currentPrinting(), printing);
}

void Printing::start(Object* receiver, OnConfirmed confirmed) {
  auto job = std::make_shared<PrinterJob>();
  auto* dialog = new QPrintDialog(&job->printer());
  QObject::connect(dialog, &QDialog::finished,
                   [job, receiver = WeakRef<Object>(receiver), confirmed = std::move(confirmed)](int result) {
                     if (result != QDialog::Accepted || receiver.expired()) return;
                     const Ref<Object> kept = receiver.get();
                     guard(kept, [&] { confirmed(job); });
                   });
  showOverProgram(dialog);
}

}  // namespace sarvik
