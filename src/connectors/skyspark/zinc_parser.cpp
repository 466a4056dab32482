#include "connectors/skyspark/zinc_parser.h"

#include <QSet>

#include "connectors/skyspark/zinc_scanner.h"
#include "core/error.h"

namespace sarvik {

namespace {

// Four characters of Base64 a period: two numbers of twelve bits.
QString decodePeriods(const QString& text) {
  static constexpr QStringView b64Dict = u"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  auto digit = [&text](qsizetype at) { return std::max<qsizetype>(b64Dict.indexOf(text[at]), 0); };
  auto number = [&digit](qsizetype at) { return QString::number(digit(at) * 64 + digit(at + 1)); };
  QStringList periods;
  for (qsizetype at = 0; at + 4 <= text.size(); at += 4) periods += number(at) + u' ' + number(at + 2);
  return periods.join(u',');
}

class GridReader {
 public:
  explicit GridReader(SGrid& grid)
      : grid_(grid),
        scanner_(grid.raw),
        registry_(grid.host.isEmpty() ? nullptr : &RecordMananger::getInstance(grid.host)) {}

  void read() {
    grid_.meta = readMeta();
    scanner_.skipLineEnd();
    grid_.cols = readColumns();
    std::vector<Ref<SRecord>> rows;
    while (scanner_.skipLineEnd()) rows.push_back(withPeriods(shared(readRow())));
    grid_.rows = std::move(rows);
    addColumnOfPeriods();
    if (!grid_.meta.tags.find("err"_n)) return;
    const IZincData* reason = grid_.meta.tags.find("dis"_n);
    grid_.error = reason ? reason->toString() : QStringLiteral("The server reports an error");
  }

 private:
  SMeta readMeta() {
    if (!scanner_.skip(u"ver:") || !scanner_.isAt(u'"')) throw Error(QStringLiteral("invalid format"));
    const QString version = scanner_.readLiteral();
    SMeta meta;
    meta.tags = scanner_.readTags();
    meta.tags.set("ver"_n, std::make_shared<SStr>(version));
    return meta;
  }

  std::vector<SMeta> readColumns() {
    std::vector<SMeta> columns;
    do {
      SMeta& column = columns.emplace_back();
      column.name = scanner_.readId();
      column.display = scanner_.readDisplay();
      column.tags = scanner_.readTags();
      auto* ref = dynamic_cast<const SRef*>(column.tags.find("id"_n));
      if (ref && column.display.isNull()) column.display = ref->disp();
    } while (scanner_.skip(u','));
    return columns;
  }

  Ref<SRecord> readRow() {
    auto row = make<SRecord>();
    row->cells().reserve(std::min<size_t>(grid_.cols.size(), 16));
    for (size_t column = 0; column == 0 || scanner_.skip(u','); ++column) {
      if (scanner_.isAtTokenEnd()) continue;
      if (column >= grid_.cols.size()) throw Error(QStringLiteral("more cells than columns"));
      row->cells().set(grid_.cols[column].name, scanner_.readCell());
    }
    row->setInited();
    return row;
  }

  // A second row of one id stays by itself, or both would show the cells of the later one.
  Ref<SRecord> shared(const Ref<SRecord>& row) {
    const QString id = registry_ ? row->getId() : QString();
    if (id.isEmpty()) return row;
    if (SRecord* kept = registry_->getRecord(id)) {
      if (entered_.contains(kept)) return row;
      for (const SMeta& column : grid_.cols)
        if (!row->cells().find(column.name)) kept->cells().remove(column.name);
      kept->cells().remove("periods_decoded"_n);
    }
    Ref<SRecord> record = registry_->addRecord(id, *row);
    entered_.insert(record);
    return record;
  }

  static Ref<SRecord> withPeriods(Ref<SRecord> record) {
    ZincTags& cells = record->cells();
    if (cells.find("spark"_n) && cells.find("periods"_n))
      cells.set("periods_decoded"_n,
                std::make_shared<SStr>(decodePeriods(record->getPropString("periods"_n))));
    return record;
  }

  void addColumnOfPeriods() {
    std::vector<SMeta>& columns = grid_.cols;
    const auto periods = std::ranges::find(columns, "periods"_n, &SMeta::name);
    if (periods != columns.end() && std::ranges::count(columns, "spark"_n, &SMeta::name) > 0)
      columns.emplace(periods + 1)->name = "periods_decoded"_n;
  }

  SGrid& grid_;
  ZincScanner scanner_;
  RecordMananger* const registry_;
  QSet<const SRecord*> entered_;
};

}  // namespace

SGrid ZincParser::readGrid(const QString& text, const QString& host) {
  SGrid grid(host);
  grid.raw = text;
  try {
    GridReader(grid).read();
  } catch (const Error& error) {
    grid.error = error.text();
  }
  return grid;
}

}  // namespace sarvik
