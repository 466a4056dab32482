#pragma once

#include "core/frames.h"
#include "dashboard/contracts/icomponent_query.h"
#include "dashboard/contracts/ideclares_axes.h"
#include "dashboard/metadata/property_descriptor.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "sheets/model/table_data.h"

namespace sarvik {

// What feeds a widget from one sheet of a table: a table series or a table query.
class TableFeed : public IFedByTable {
 public:
  KvTableData* table() const { return table_; }
  int sheetid() const { return sheetid_; }
  KvTableSheet* sheet() const { return table_ ? table_->sheet(sheetid_) : nullptr; }
  const QString& rField() const { return rField_; }  // the column of a bubble's radius
  const DeclaredAxis& xAxis() const { return xAxis_; }
  const DeclaredAxis& yAxis() const { return yAxis_; }
  Object* tableHolder() const override;
  QString tableEnumeration() const override { return tableEnumeration_; }

  // Of a value or a sample that was made from a row; none for everything else.
  static const TableFeed* of(const Object& item);
  static Ref<Object> rowOf(const Object& item);  // also none when the sheet no longer has it

 protected:
  virtual bool canRefill() const = 0;
  virtual QStringList readColumns() const = 0;  // besides `rField`
  virtual void refill() = 0;
  bool concerns(const TableChangeEvent& event) const;

  Ref<KvTableData> table_;
  int sheetid_ = 0;
  QString rField_;
  DeclaredAxis xAxis_, yAxis_;
  WeakRef<Object> targetProperty_;
  QString tableEnumeration_;
};

// Makes a class such a feed. However many settings and cells change within a frame, refill() is called once,
// on the next one.
template <class Base>
class WithTableFeed : public Base, public TableFeed {
 public:
  void setTable(const Ref<KvTableData>& table);
  void setSheetid(int index) { setThenRefill(sheetid_, index, "sheetid"_n); }
  void setRField(const QString& column) { setThenRefill(rField_, column, "rField"_n); }
  void setXAxisType(const QString& type) { setThenRefill(xAxis_.type, type, "xAxisType"_n); }
  void setYAxisType(const QString& type) { setThenRefill(yAxis_.type, type, "yAxisType"_n); }
  void setXAxisName(const QString& name) { setThenRefill(xAxis_.name, name, "xAxisName"_n); }
  void setYAxisName(const QString& name) { setThenRefill(yAxis_.name, name, "yAxisName"_n); }
  void setXAxisCreationType(const QString& type) {
    setThenRefill(xAxis_.creationType, type, "xAxisCreationType"_n);
  }
  void setYAxisCreationType(const QString& type) {
    setThenRefill(yAxis_.creationType, type, "yAxisCreationType"_n);
  }
  void setTargetProperty(Object* holder) { targetProperty_ = holder; }
  void setTableEnumeration(const QString& text) { tableEnumeration_ = text; }
  void setPropertyDescriptor(const PropertyDescriptor* descriptor);
  // Once both are set, in either order, `table` is bound to that member of the target.
  void setTarget(Object* target);
  void setTableField(const QString& member);

  // Shows the same sheet on axes of the same kinds and names, which the chart has already.
  void continueFrom(const TableFeed& other);
  void requestRefill();

  template <class Builder>
  static void addFeedMembers(Builder& builder);

 protected:
  template <class T>
  void setThenRefill(T& member, const T& value, Name property) {
    this->assign(member, value, property, [this] { requestRefill(); });
  }

 private:
  void tableChanged(TableChangeEvent& event) {
    if (concerns(event)) requestRefill();
  }
  void bindTableToTarget();

  WeakRef<Object> target_;
  QString tableField_;
  bool refillPending_ = false;
};

template <class Base>
template <class Builder>
void WithTableFeed<Base>::addFeedMembers(Builder& builder) {
  using Feed = WithTableFeed;
  const auto x = [](QString DeclaredAxis::*text) {
    return [text](const Feed& f) { return f.xAxis().*text; };
  };
  const auto y = [](QString DeclaredAxis::*text) {
    return [text](const Feed& f) { return f.yAxis().*text; };
  };
  builder.property("rField", &Feed::rField, &Feed::setRField)
      .property("xAxisType", x(&DeclaredAxis::type), &Feed::setXAxisType)
      .property("yAxisType", y(&DeclaredAxis::type), &Feed::setYAxisType)
      .property("xAxisName", x(&DeclaredAxis::name), &Feed::setXAxisName)
      .property("yAxisName", y(&DeclaredAxis::name), &Feed::setYAxisName)
      .property("xAxisCreationType", x(&DeclaredAxis::creationType), &Feed::setXAxisCreationType)
      .property("yAxisCreationType", y(&DeclaredAxis::creationType), &Feed::setYAxisCreationType)
      .property("sheetid", &Feed::sheetid, &Feed::setSheetid)
      .property("tableEnumeration", &Feed::tableEnumeration, &Feed::setTableEnumeration)
      .property("table", &Feed::table, &Feed::setTable)
      .property("targetProperty", &Feed::tableHolder, &Feed::setTargetProperty)
      .bindingOnly()
      .writeOnly("propertyDescriptor", &Feed::setPropertyDescriptor)
      .writeOnly("target", &Feed::setTarget)
      .transient()  // the binding of `table` is saved, and half of the pair would undo it
      .writeOnly("tableField", &Feed::setTableField)
      .transient();
}

template <class Base>
void WithTableFeed<Base>::setTable(const Ref<KvTableData>& table) {
  const Listener listener(this, &WithTableFeed::tableChanged);
  if (table_ && table_ != table) table_->removeEventListener("changed"_n, listener);
  this->assign(table_, table, "table"_n, [&] {
    if (!table_) return;
    table_->addEventListener("changed"_n, listener);
    if (table_->parent()) targetProperty_ = table_->parent();
    requestRefill();
  });
}

template <class Base>
void WithTableFeed<Base>::setPropertyDescriptor(const PropertyDescriptor* descriptor) {
  if (descriptor) tableEnumeration_ = descriptor->enumeration();
}

template <class Base>
void WithTableFeed<Base>::setTarget(Object* target) {
  target_ = target;
  bindTableToTarget();
}

template <class Base>
void WithTableFeed<Base>::setTableField(const QString& member) {
  tableField_ = member;
  bindTableToTarget();
}

template <class Base>
void WithTableFeed<Base>::bindTableToTarget() {
  if (!target_ || tableField_.isEmpty()) return setTable(nullptr);
  const Ref<Object> target = std::exchange(target_, nullptr).get();
  KVMLBindingUtils::bindProperty(this, "table"_n, target, Name(std::exchange(tableField_, {})));
}

template <class Base>
void WithTableFeed<Base>::continueFrom(const TableFeed& other) {
  xAxis_ = other.xAxis();
  yAxis_ = other.yAxis();
  xAxis_.creationType = yAxis_.creationType = QStringLiteral("exist");
  sheetid_ = other.sheetid();
  rField_ = other.rField();
  tableEnumeration_ = other.tableEnumeration();
  if (Object* holder = other.tableHolder())
    KVMLBindingUtils::bindProperty(this, "table"_n, holder, "value"_n);
  else
    setTable(other.table());
}

template <class Base>
void WithTableFeed<Base>::requestRefill() {
  if (!canRefill() || std::exchange(refillPending_, true)) return;
  callLater(this, [this] {
    refillPending_ = false;
    if (canRefill()) refill();
  });
}

// A cell as charts read it: not-a-number, or no date, when it holds none.
double numberInCell(const Value& cell);
Date dateInCell(const Value& cell);

}  // namespace sarvik
