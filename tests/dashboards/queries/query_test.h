/*
 * Gives the query tests a stored dashboard whose only table sheet is filled by the query under
 * test. A test calls showQuery with the markup of a query, changes it with set and reads the sheet
 * back as texts joined by commas.
 */
#pragma once

#include "dashboards/dashboard_test.h"
#include "rig/group_markup.h"
#include "sheets/model/table_data.h"

namespace sarvik {

// A group with a table whose one sheet is filled by a query.
struct TableQueryTest : DashboardTest {
  using Trouble = host::Trouble;

  static QString tableProperty(const QString& sheet) {
    return markup::property("table", "TableDataEditor", R"(id="holder")",
                            "<dynamicProperty:value><datatypes:KvTableData><datatypes:KvTableSheet>" + sheet +
                                "</datatypes:KvTableSheet></datatypes:KvTableData></dynamicProperty:value>");
  }
  void showQuery(const QString& query) {
    const QString table = tableProperty("<datatypes:query>" + query + "</datatypes:query>");
    show(storedDashboard(markup::group(R"(id="group")", markup::properties(table))));
    wait(2000);
  }
  KvTableSheet& sheet() const { return find<KvTableSheet>(sheetPath); }
  Object& query() const { return find<Object>(queryPath); }
  // The wait is in milliseconds. With 0 the next change is made before the query can act on this
  // one.
  void set(Name member, const Value& value, double thenWait = 2000) {
    query().set(member, value);
    wait(thenWait);
  }
  QString columns() const {
    QStringList names;
    for (Name name : sheet().columnNames()) names += name.text();
    return names.join(u',');
  }
  // Commas inside a cell are not escaped, so "A,B,New, one" stands for three rows.
  static QString cells(const ObservableList& rows, Name column) {
    QStringList texts;
    for (const Value& row : rows.toArray()) texts += fromValue<QString>(row.object()->get(column));
    return texts.join(u',');
  }
  QString cells(Name column) const { return cells(*sheet().rows(), column); }
  int rowCount() const { return sheet().rows()->length(); }

  // Must stay declared before queryPath, which is built from it. A test may point queryPath
  // elsewhere, and set then follows.
  const QString sheetPath = "group.dynamicProperties.0.value.0";
  QString queryPath = sheetPath + ".query";
};

}  // namespace sarvik
