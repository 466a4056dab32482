#pragma once

#include "live/values/value_collection.h"
#include "tables/columns/header_styling.h"
#include "tables/columns/kv_data_grid_column.h"
#include "toolkit/grid/kv_skined_data_grid.h"

namespace sarvik {

// The point list: groups of live values, with "" for a value that a group lacks. The first data provider that
// it is given holds the groups; from then on `dataProvider` reads as the rows that are made of them, anew
// whenever a value changes.
class KvValueList : public WithHeaderStyling<KvSkinedDataGrid> {
  KV_OBJECT(KvValueList)

 public:
  static constexpr const char* MULTICOLUMN = "multiColumn";  // a row for each group
  static constexpr const char* TWOCOLUMN = "twoColumn";      // a heading for each, and a row for each value
  static constexpr const char* SWAPXY = "swapXY";            // a column for each

  KvValueList();

  static Ref<KvDataGridColumn> makeColumn(const QString& dataField, const QString& headerText);

  const QString& columnMode() const { return columnMode_; }
  void setColumnMode(const QString& mode);
  ObservableList* rawData() const { return rawData_; }
  void setRawData(const Value& groups);
  // The columns of the mode "multiColumn".
  Ref<List> rawColumns() const { return listOf(rawColumns_); }
  void setRawColumns(const Ref<List>& columns);
  const GridColumns& configuredColumns() const { return rawColumns_; }
  bool showsColumnsOfItsMode() const;
  void setColumns(const Ref<List>& columns) override;
  void setDataProvider(const Value& groups) override;
  void invalidateData();

 protected:
  void commitProperties() override;
  void drawRowBackground(Drawing& drawing, const ListRow& row) override;
  int successorOf(const Value& row, int oldIndex) const override;
  void itemsChanged(CollectionEvent& event) override;

 private:
  using Groups = std::vector<Ref<SarvikValueCollection>>;

  void rebuild();
  void showGroupsAsColumns(const Groups& groups);
  void followValuesOf(const Groups& groups);

  QString columnMode_ = QString::fromLatin1(MULTICOLUMN);
  Ref<ObservableList> rawData_;
  Ref<ObservableList> builtRows_;
  GridColumns rawColumns_;
  GridColumns twoColumns_;
  std::vector<WeakRef<Object>> followed_;
  bool rowsAreDue_ = false;
};

}  // namespace sarvik
