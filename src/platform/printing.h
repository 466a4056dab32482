#pragma once

#include <QImage>
#include <QPageLayout>
#include <functional>
#include <memory>

#include "core/hook.h"
#include "core/object.h"

namespace sarvik {

// Pages on their way to the printer that the user has chosen. A job that is dropped unsent prints nothing.
class PrintJob {
 public:
  virtual ~PrintJob() = default;

  virtual QSizeF pageSize() const = 0;              // what can be printed on, in points
  virtual bool addPage(const QImage& picture) = 0;  // stretched over the page; false when it is refused
  virtual bool send() = 0;
};

QStringList printerNames();  // the usual one first
// None when there is no such printer, or it has stopped.
std::shared_ptr<PrintJob> makePrintJob(const QString& printer, const QPageLayout& page, int copies);

// Asks the user where to print, without blocking. Cancelling tells nobody.
using OnPrintConfirmed = std::function<void(const std::shared_ptr<PrintJob>& job)>;
inline Hook<void(Object* receiver, OnPrintConfirmed confirmed)> askWhereToPrint("askWhereToPrint");

}  // namespace sarvik
