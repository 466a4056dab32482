#pragma once

#include "canvas/wrapper/component_container.h"
#include "platform/workbook.h"

namespace sarvik {

// Makes sheets of the data behind components, as they are now. It asks no host for anything.
class DataSheets {
 public:
  explicit DataSheets(IExcelFileGenerator& workbook) : workbook_(workbook) {}

  // A sheet of its histories, of its current values, or both; a single value waits for the last sheet.
  void add(SarvikComponentContainer& component);
  // With "Misc..", or with "No data" when there is nothing at all: then it returns false.
  bool finish();

 private:
  void createHistoricSheet(const SarvikComponentContainer& component);
  void createRealtimeSheet(const SarvikComponentContainer& component);
  void createMiscSheet();
  void createEmptySheet() { workbook_.addSheet("No data"); }

  IExcelFileGenerator& workbook_;
  std::vector<IExcelFileGenerator::Row> miscRows_;
};

}  // namespace sarvik
