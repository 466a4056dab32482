/*
 * Asks the user, then turns one sheet of the bound table into CSV text and hands it to the file
 * dialog. The answer comes after execute() has returned, so execute() and download() each look the
 * sheet up anew through sheet() instead of passing a pointer along. If the sheet is gone by then,
 * nothing happens.
 */
#include "dialogs/exports/actions/download_table_action.h"

#include "dashboard/documents/binding_utils.h"
#include "dialogs/exports/base/pdf_save_dialog.h"
#include "live/contracts/while_alive.h"
#include "sheets/queries/sheet_csv.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

KV_REGISTER(DownloadTableAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "DownloadTableAction")
    .feature(ActionName{"Download Table"})
    .property("table", &DownloadTableAction::table,
              [](DownloadTableAction& self, const Value& table) {
                // A simple value is passed over and leaves the table that is already set.
                if (!table.isSimple()) self.setTable(table.as<KvTableData>());
              })
    .bindingOnly();

// A document may bind it to the property that holds the table; that binding stays, and brings the next one.
void DownloadTableAction::setTable(KvTableData* table) {
  assign(table_, table, "table"_n, [&] {
    const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(this, "table"_n);
    // A binding that already yields this table is left alone; with none, or one that yields
    // another table, checkSetBinding() is called.
    if (!binding || binding->sourceValue().object() != table)
      SarvikBindingUtils::checkSetBinding(this, "table"_n, table);
  });
}

KvTableSheet* DownloadTableAction::sheet() const {
  // With a length of 3, ids 0 to 2 give a sheet; id 3 gives null, and so does a table that has
  // gone.
  return table_ && sheetId_ < uint32_t(table_->length()) ? table_->sheet(int(sheetId_)) : nullptr;
}

void DownloadTableAction::execute(Event*, bool) {
  if (!sheet()) return;
  Alert::show({.text = "Do you want to save the table sheet:\n" + sheet()->sheetName(),
               .title = "Download Tale",
               .choices = {{Alert::Answer::Ok}, {Alert::Answer::Cancel}}},
              whileAlive(this, [this](Alert::Answer answer) {
                if (answer == Alert::Answer::Ok) download();
              }));
}

void DownloadTableAction::download() const {
  if (!sheet()) return;
  const QString text =
      encodeCSV(*sheet(), saveFormula_ ? ComputedColumns::LeftOut : ComputedColumns::Included);
  // A sheet without a name leaves just ".csv", and offerFile() then puts a stem before it.
  offerFile(sheet()->sheetName() + ".csv", text.toUtf8());
}

void DownloadTableAction::clear() {
  KVMLBindingUtils::unbindProperty(this, "table"_n);
}

Ref<BaseBehaviorAction> DownloadTableAction::clone(Object*, Object*) const {
  auto copy = make<DownloadTableAction>();
  copy->setTable(table_);
  copy->setSheetId(sheetId_);
  copy->setSaveFormula(saveFormula_);
  return copy;
}

}  // namespace sarvik
