#pragma once

#include "core/observable_list.h"
#include "dashboard/contracts/ineed_clear.h"
#include "script/script.h"

namespace sarvik {

class KvTableData;
class KvTableSheet;
class TableChangeEvent;

// A column of a sheet: plain values, the results of a formula, or a copy of a column of another sheet, taken
// row by row or joined on a key.
class KvTableColumn : public Object, public virtual INeedClear {
  KV_OBJECT(KvTableColumn)

  KV_MEMBER(QString, name, setName, "")  // under which rows hold its cells; see rename()
  KV_MEMBER(QString, dis, setDis)        // shown in headers
  KV_MEMBER(Ref<Object>, meta, setMeta)
  KV_MEMBER_THEN(int, sourceSheetId, setSourceSheetId, updateColumn)
  KV_MEMBER_THEN(bool, useJoin, setUseJoin, joinChanged)
  KV_MEMBER_THEN(QString, sourceIndex, setSourceIndex, updateColumn)  // the key column there
  KV_MEMBER_THEN(QString, targetIndex, setTargetIndex, updateColumn)  // the key column here
  KV_MEMBER(bool, selected, setSelected)
  KV_MEMBER(WeakRef<Object>, parent, setParent)  // the list of columns
  KV_MEMBER_THEN(bool, update, setUpdate, updateWritten)

 public:
  enum class Type : uint8_t { String, Number, Formula, Binding };

  KvTableColumn() = default;
  explicit KvTableColumn(const QString& name, Type type = Type::String) : name_(name), type_(type) {}
  static Ref<ObservableList> listOf(const QStringList& names);  // string columns, for a sheet to take
  Ref<KvTableColumn> copy() const;

  Type type() const { return type_; }
  void setType(Type type);
  bool readOnly() const { return type_ != Type::String; }
  bool isComputed() const { return type_ == Type::Formula || type_ == Type::Binding; }
  KvTableSheet* sheet() const;

  // Both read as unset unless it is a formula column. A text that can't be read leaves the program as it is.
  QString script() const { return type_ == Type::Formula ? script_ : QString(); }
  void setScript(const QString& text);
  bool useNumericFormula() const { return type_ == Type::Formula && useNumericFormula_; }
  void setUseNumericFormula(bool numeric);
  const Script& program() const { return program_; }

  KvTableData* sourceTable() const;  // not kept alive: tables may read each other
  void setSourceTable(KvTableData* table);
  const QString& sourceColumn() const { return sourceColumn_; }
  void setSourceColumn(const QString& name);  // made safe
  void updateColumn();                        // copies from the source on the next frame
  void clearColumnBinding();

  void rename(const QString& name);  // with its cells; outside a sheet the name stays
  QString getToolTip() const;
  static QString getTypeName(const QString& type);  // in the user's language

  bool clearAll() override;
  bool isClean() const override { return clean_; }
  QString toText() const override { return QStringLiteral("Column: ") + name_; }

 private:
  void reportChanged();
  void joinChanged();
  void updateWritten();
  void sourceChanged(TableChangeEvent& event);
  void copyFromSource();

  Type type_ = Type::String;
  QString script_ = QStringLiteral("");
  Script program_;
  bool useNumericFormula_ = false;
  WeakRef<Object> sourceTable_;
  QString sourceColumn_;
  bool copyQueued_ = false;
  bool clean_ = false;
};
KV_ENUM(KvTableColumn::Type, "string", "number", "formula", "binding");

// A leading digit, and all that is no ASCII letter or digit, becomes "_": "1st value" is "_st_value".
QString safeFieldName(QString name);

}  // namespace sarvik
