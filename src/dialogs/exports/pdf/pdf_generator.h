#pragma once

#include "dialogs/exports/base/dashboard_export.h"
#include "environment/preferences/pdf_settings_model.h"
#include "toolkit/pdf/pdf_document.h"
#include "toolkit/pdf/pdf_table.h"

namespace sarvik {

class DockablePanel;

// Writes a dashboard as a report: a page for each tab of each panel, tables for point lists and history
// tables, or all of it on one page. It does not wait for data.
class PDFGenerator : public DashboardExport {
 public:
  PDFGenerator(Container& targetCanvas, const Ref<PdfSettingsModel>& settings);

  void close() override;

 protected:
  void begin() override;

 private:
  // All pages are known before the first is written, since each says how many there are.
  struct Page {
    WeakRef<Container> tab{};  // none also for the whole canvas
    QString title{};
    bool hasTitle = false;
    bool isWhole = false;
    std::shared_ptr<PdfTable> table{};
    size_t firstRow = 0;
  };
  struct Turn {
    WeakRef<Component> from, to;
    QPointF placeBefore;  // of `to`, which gets one when it is first shown
  };

  void planPages();
  void planTab(Container& tab, const DockablePanel& panel);
  QRectF roomOf(const Page& page) const;
  bool turnTo(Container& tab);
  void writePages();
  void writePage(const Page& page);
  void writePicture(const Page& page);

  Ref<PdfSettingsModel> settings_;
  QString title_;
  PdfDocument pdf_;
  std::vector<Page> pages_;
  size_t written_ = 0;
  bool hasTurned_ = false;  // to the tab of the next page
  std::vector<Turn> turns_;
};

// Its label, else the title of its first panel, else the product's name.
QString reportTitle(Container& canvas);

}  // namespace sarvik
