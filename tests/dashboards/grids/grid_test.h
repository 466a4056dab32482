#pragma once

#include "../dashboard_test.h"
#include "toolkit/grid/data_grid.h"
#include "toolkit/grid/data_grid_item_renderer.h"

namespace sarvik {

class GridTest : public DashboardTest {
 protected:
  // A widget in its wrapper, "wrapper", which fills most of the screen.
  void showPlaced(const QString& inside) {
    show(storedDashboard(R"(<components:SarvikComponentContainer id="wrapper" width="1200" height="600">)" +
                         inside + "</components:SarvikComponentContainer>"));
  }

  static DataGridItemRenderer& cellOf(const ListRow& row, int column) {
    return dynamic_cast<DataGridItemRenderer&>(*row.cell(column));
  }
  static QString textsOf(const ListRow& row) {
    QStringList texts;
    for (int column = 0; column < row.cellCount(); ++column)
      if (row.cell(column)) texts += cellOf(row, column).textField().text();
    return texts.join('|');
  }
  // What is on the screen: the header, then the rows.
  QStringList linesOf(const DataGrid& grid) {
    frame();
    frame();
    QStringList lines{textsOf(*grid.header())};
    for (const Ref<ListRow>& row : grid.rows()) lines += textsOf(*row);
    return lines;
  }
};

}  // namespace sarvik
