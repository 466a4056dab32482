#pragma once

#include <QImage>
#include <functional>
#include <memory>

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

// The print dialog, which needs a QApplication. It never blocks. Cancelling tells nobody.
class Printing {
 public:
  using OnConfirmed = std::function<void(const std::shared_ptr<PrintJob>& job)>;

  static Printing& instance();
  static Printing* replace(Printing* printing);  // for tests; returns the one before

  virtual ~Printing() = default;
  virtual void start(Object* receiver, OnConfirmed confirmed);
};

}  // namespace sarvik
