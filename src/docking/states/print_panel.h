#pragma once

#include "docking/panels/closable_panel.h"

namespace sarvik {

class PrintJob;

// Holds the content of its origin at the size of a page, for the moment that it takes to print it.
class PrintPanel : public ClosablePanel {
  KV_OBJECT(PrintPanel)

 public:
  using ClosablePanel::ClosablePanel;
  int panelType() const override { return PanelType::Print; }

  void setOrigin(ClosablePanel* origin) { origin_ = origin; }
  void startPrint(std::shared_ptr<PrintJob> job);  // restores afterwards, whatever becomes of the job
  void restorePanel();

 private:
  void printPage(PrintJob& job);

  Ref<ClosablePanel> origin_;
};

}  // namespace sarvik
