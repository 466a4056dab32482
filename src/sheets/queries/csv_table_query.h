#pragma once

#include <QMap>

#include "sheets/model/table_sheet.h"
#include "sheets/queries/fetching_table_query.h"

namespace sarvik {

// Fills its sheet from a CSV file of the server and writes it back, on request or a second after the last
// edit. Saving goes before loading, and nothing is saved unless the latest load has succeeded.
class CsvTableQuery : public FetchingTableQuery, public virtual IDefaultColumnValues {
  KV_OBJECT(CsvTableQuery)

  KV_MEMBER_THEN(bool, saveOnChange, setSaveOnChange, forgetEdits)
  KV_MEMBER(bool, saved, setSaved)  // the latest load or upload has succeeded
  KV_MEMBER_THEN(bool, save, setSave, saveWritten)
  KV_MEMBER(int, rowIndexToRemove, setRowIndexToRemove, -1)  // outside the rows: the last one

 public:
  static constexpr double autosaveDelay = 1000;

  const QString& path() const { return path_; }
  void setPath(const QString& ord);  // read at the next poll; a save before it makes a copy there
  ObservableList* defaultColumnValues() const override { return defaultColumnValues_; }
  void setDefaultColumnValues(const Value& values) override;
  ObservableList* columns() const override { return sheet() ? sheet()->columns() : nullptr; }

  // Triggers: true acts, and they always read false.
  void setAddRow(bool now);
  void setRemoveRow(bool now);
  void setClearRows(bool now);

  void setParent(Object* sheet) override;
  bool poll(bool force = false) override;
  bool keepsSheetEditable() const override { return true; }
  QString toText() const override { return QStringLiteral("File Table Query"); }

 private:
  // The upload that is under way, and what waits for it.
  struct Upload {
    QMap<QString, QByteArray> waiting;  // the latest text for each file
    Ref<Object> query;                  // lives until these are sent
    bool isPollDue = false;
  };

  bool hasQuestion() const override { return true; }  // a bound path comes just after the sheet
  bool doPoll() override;
  void pollCallBack(const FileContent& content);
  bool isWholeFile(const FileContent& content) const;

  void followRows();
  void sheetChanged(PropertyChangeEvent& event);
  void rowsChanged(CollectionEvent& event);
  void noteEdit();
  void forgetEdits() { autosave_.cancel(); }
  void saveEdits();

  void saveWritten();
  void saveNow();
  void upload(const QString& ord, const QByteArray& text);
  void uploadEnded(const QString& ord, bool succeeded);

  Ref<ISarvikAPI> host_;  // of the latest load: a dashboard that is being left has no context any more
  QString path_;
  QString heldPath_;         // of the file that the sheet stands for; null after a failed load
  QString heldText_;         // what was last read or written; null once the rows are others
  bool hasAllCells_ = true;  // none stood beyond the last column of the file
  bool isMisread_ = false;   // the latest load failed or lost something: a save is refused aloud
  Ref<ObservableList> defaultColumnValues_;
  WeakRef<ObservableList> followedRows_;
  PendingCall autosave_;
  std::optional<Upload> upload_;
};

}  // namespace sarvik
