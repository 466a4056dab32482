/*
 * Pages through a table: it picks one sheet of the input, puts the rows of the current page into a
 * new table and counts rows and pages. A write to an input only marks the output stale and puts
 * the work off, so that several writes end in one pass, which sets the totals, then the output,
 * then sends onUpdate. The page triggers take the same path, and judge whether a turn is possible
 * by the totals of the last pass.
 */
#include <cmath>

#include "core/list.h"
#include "core/record.h"
#include "media/catalogue/widget_contract.h"
#include "media/indicators/indicator_art.h"
#include "toolkit/clips/clip.h"

namespace sarvik {

// The second sheet spans 6 to 32 across and 10 to 44 down, so the three lines from 12 to 26 lie
// inside it.
static void paintPages(QPainter& painter, int) {
  using namespace IndicatorArt;
  painter.setPen(pen(mark, 1.5));
  painter.setBrush(toColor(face));
  for (QPointF corner : {QPointF(16, 4), QPointF(6, 10)})
    painter.drawRoundedRect({corner, QSizeF(26, 34)}, 3, 3);
  painter.setPen(pen(blue, 2));
  for (int y : {19, 27, 35}) painter.drawLine(12, y, 26, y);
}

static Ref<List> tableOfOneSheet(const QString& name, const Value& columns, const Ref<List>& rows) {
  return make<List>(
      std::vector<Value>{Record::of({{"sheetName"_n, name}, {"columns"_n, columns}, {"rows"_n, rows}})});
}

// Cuts one page of rows out of a sheet of its input table. The writes of one frame make one update.
class pageSymbol : public Clip {
  KV_OBJECT(pageSymbol)
  KV_MEMBER_THEN(Ref<List>, inputTable, setInputTable, updateOutputTable)
  KV_MEMBER_THEN(double, sheetId, setSheetId, updateOutputTable, 0)
  KV_MEMBER_THEN(double, rowNumber, setRowNumber, updateOutputTable, 10)
  KV_MEMBER_THEN(double, pageNumber, setPageNumber, updateOutputTable, 0)
  KV_MEMBER(double, totalRows, setTotalRows, 0)
  KV_MEMBER(double, totalPages, setTotalPages, 0)
  KV_MEMBER(Ref<List>, outputTable, setOutputTable)
  KV_MEMBER_THEN(bool, firstPageTrg, setFirstPageTrg, turnToFirst, false)
  KV_MEMBER_THEN(bool, prevPageTrg, setPrevPageTrg, turnBack, false)
  KV_MEMBER_THEN(bool, nextPageTrg, setNextPageTrg, turnOn, false)
  KV_MEMBER_THEN(bool, lastPageTrg, setLastPageTrg, turnToLast, false)

 public:
  pageSymbol() : Clip({48, 48}, 1, paintPages) {}

 private:
  // A trigger acts only when set to true and when the turn stays in range. With 3 pages the last
  // is page 2, where turnOn does nothing because 2 + 1 < 3 fails.
  void turnToFirst() { turnIf(firstPageTrg_ && totalPages_ > 0, 0); }
  void turnBack() { turnIf(prevPageTrg_ && pageNumber_ >= 1, pageNumber_ - 1); }
  void turnOn() { turnIf(nextPageTrg_ && pageNumber_ + 1 < totalPages_, pageNumber_ + 1); }
  void turnToLast() { turnIf(lastPageTrg_ && totalPages_ > 0, totalPages_ - 1); }
  void turnIf(bool isWanted, double page) {
    if (!isWanted) return;
    // Asked for here as well as through the page number, so that a wanted turn leads to a pass
    // even when the number stays the same.
    updateOutputTable();
    setPageNumber(page);
  }

  void updateOutputTable() {
    // The exchange gives back the old flag, so only the first request queues a pass and later ones
    // join it.
    if (!std::exchange(isStale_, true)) callLater([this] { doUpdateOutputTable(); });
  }

  Ref<Object> inputSheet() const {
    const bool exists = inputTable_ && sheetId_ >= 0 && sheetId_ < double(inputTable_->size());
    // The index must be whole and in range: 1.5, -1 and NaN all give no sheet.
    return exists && sheetId_ == std::trunc(sheetId_) ? (*inputTable_)[size_t(sheetId_)].object() : nullptr;
  }

  Ref<List> pageOf(const List& rows) const {
    const auto within = [&](double place) {
      // Clamps before the cast, since converting a double that size_t cannot hold is undefined.
      // NaN and negative places become 0.
      return place > 0 ? size_t(std::min(place, double(rows.size()))) : 0;
    };
    // With 25 rows, 10 to a page, page 2 starts at 20 and its end is cut from 30 to 25, which
    // leaves five rows. A page past the end is empty.
    const double start = std::trunc(rowNumber_ * pageNumber_);
    auto page = make<List>();
    for (size_t row = within(start); row < within(start + rowNumber_); ++row) page->add(rows[row]);
    return page;
  }

  void doUpdateOutputTable() {
    // Keeps the block alive while the setters and the event run the code of listeners. The flag
    // falls first, so that a write they make queues another pass.
    const Ref<Object> self(this);
    isStale_ = false;
    const Ref<Object> sheet = inputSheet();
    const Ref<List> rows = sheet ? sheet->get("rows"_n).as<List>() : nullptr;
    setTotalRows(rows ? double(rows->size()) : 0);
    // Reads the total set just before: 25 rows by 10 make 3 pages. A page size of 0 or less gives
    // no pages instead of a division by zero.
    setTotalPages(rowNumber_ > 0 ? std::ceil(totalRows_ / rowNumber_) : 0);
    // Without rows the event is sent once, on the change to the empty table, and not again while
    // it stays. A sheet whose row list is empty still gets a new table and an event.
    if (!rows && outputTable_ == emptyTable_) return;
    setOutputTable(rows ? tableOfOneSheet("Sheet Page", sheet->get("columns"_n), pageOf(*rows))
                        : emptyTable_);
    dispatch("onUpdate"_n);
  }

  // One object for the life of the block, which lets the pass recognise it in the output.
  const Ref<List> emptyTable_ = tableOfOneSheet("Empty Sheet", make<List>(), make<List>());
  bool isStale_ = false;
};

// The page number is neither readonly nor writeonly, because the host and the triggers both set
// it.
KV_REGISTER(pageSymbol, Clip, "").event("onUpdate").include(declares(R"(
  <feature name="nonVisual"/>
  <property displayName="Input" variable="inputTable" type="table" writeonly="true" category="Data Paging"/>
  <property displayName="Sheet ID" variable="sheetId" type="number" writeonly="true"
            tooltip="Zero based sheet index"/>
  <property displayName="Total Rows" variable="totalRows" type="number" readonly="true" watchOnProperty="true"/>
  <property displayName="Output" variable="outputTable" type="table" readonly="true"/>
  <property displayName="Page Size" variable="rowNumber" type="number" tooltip="Number of rows desired per page"/>
  <property displayName="Current Page" variable="pageNumber" type="number" watchOnProperty="true"
            tooltip="Zero based page index"/>
  <property displayName="Total Pages" variable="totalPages" type="number" readonly="true" watchOnProperty="true"/>
  <property displayName="First Page" variable="firstPageTrg" type="trigger"/>
  <property displayName="Previous Page" variable="prevPageTrg" type="trigger"/>
  <property displayName="Next Page" variable="nextPageTrg" type="trigger"/>
  <property displayName="Last Page" variable="lastPageTrg" type="trigger"/>
  <event type="onUpdate"/>)"));

}  // namespace sarvik
