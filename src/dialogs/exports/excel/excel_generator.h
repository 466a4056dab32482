#pragma once

#include "dialogs/exports/base/dashboard_export.h"
#include "dialogs/exports/excel/data_sheets.h"

namespace sarvik {

// Writes the data behind the components of a dashboard as a workbook. It waits half a minute at most for them
// to load, and says so when that was not enough.
class SarvikExcelGenerator : public DashboardExport {
 public:
  SarvikExcelGenerator(Container& targetCanvas, bool kvmlInclude);

  void close() override;

 protected:
  void begin() override;

 private:
  static std::shared_ptr<IExcelFileGenerator> createGenerator();
  void enumerateDataProviders();
  bool checkDataLoaded() const;
  void awaitData();
  void showLoadingIndicator(bool shown);
  void doStart();
  void addSheets();
  void writeFile();
  void followWriting();

  bool kvmlInclude_;
  bool isIndicating_ = false;
  int tryCount_ = 0;
  QString warning_;
  std::vector<WeakRef<Object>> allDataProviders_;
  std::vector<WeakRef<SarvikComponentContainer>> components_;
  size_t handled_ = 0;
  // Shared with the thread that writes it.
  std::shared_ptr<IExcelFileGenerator> generator_ = createGenerator();
  DataSheets sheets_{*generator_};
};

}  // namespace sarvik
