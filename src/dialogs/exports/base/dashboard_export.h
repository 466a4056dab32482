#pragma once

#include "toolkit/controls/progress/progress_bar.h"
#include "toolkit/design/dialog.h"

namespace sarvik {

// Charts that are being filled over several frames get the rest now, and are drawn with it.
void completeCharts();

// One export of a dashboard, and the modal window that shows how far it is. It works in steps with frames
// between them. However it ends (done, cancelled, by an error, or because the dashboard has gone), it ends in
// close(), where a subclass puts back what it has changed.
class DashboardExport : public Dialog {
 public:
  void start();
  void close() override;

 protected:
  DashboardExport(const QString& title, Container& targetCanvas);

  virtual void begin() = 0;                                  // the first step
  Container* targetCanvas() const { return targetCanvas_; }  // during a step never none
  void continueAfter(double milliseconds, std::function<void()> step);
  void showProgress(const QString& text, double share);  // NaN: nobody knows how far
  void save(const QString& fileName, const QByteArray& bytes, const QString& warning = {});
  void fail(const QString& reason);

 private:
  bool showsItsDashboard() const;

  WeakRef<Container> targetCanvas_;
  WeakRef<Node> content_;
  bool hadContent_;
  Ref<ProgressBar> progress_;
  PendingCall nextStep_;
};

}  // namespace sarvik
