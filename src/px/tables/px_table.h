#pragma once

#include "px/bindings/px_child_binding.h"
#include "px/widgets/px_widget.h"
#include "toolkit/grid/data_grid.h"

namespace sarvik {

// Filled by a data grid. It accepts the attributes of a station's tables and ignores them.
class PxTable : public PxWidget {
  KV_OBJECT(PxTable)

 public:
  PxTable() { addChrome(content_); }
  void registerSetters() override;

  DataGrid* content() const { return content_; }

 protected:
  void measure() override { setMeasured(content_->measuredWidth(), content_->measuredHeight()); }
  void updateDisplay(QSizeF size) override;

 private:
  Ref<DataGrid> content_ = make<DataGrid>();
};

// Shows the result of a station's query, and is high enough for all its rows.
class PxBoundTable : public PxTable {
  KV_OBJECT(PxBoundTable)

 public:
  PxBoundTable() { setPercentWidth(100); }

  void sendRequest(const QString& ord);  // only the answer to the latest counts

 private:
  void fill(const Record* result);

  uint32_t question_ = 0;
};

// Names the query of the bound table that it stands in.
class PxTableBinding : public PxChildBinding {
  KV_OBJECT(PxTableBinding)

 protected:
  void handOver(const QString& absoluteOrd) override;
};

}  // namespace sarvik
