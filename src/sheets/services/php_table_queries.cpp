/*
 * Fills sheets with the XML answers of a PHP data service. The shared doPoll() sends the
 * question() of the concrete query and hands the answer to its fill(), which turns elements into
 * read-only rows and columns. Hierarchy and value queries make columns of whatever child elements
 * they meet, while the history query has two fixed ones.
 */
#include "sheets/services/php_table_queries.h"

#include "connectors/script/php_data_api.h"
#include "core/class_info.h"
#include "runtime/dates/date_range_util.h"
#include "runtime/texts/string_util.h"
#include "sheets/model/table_column.h"

namespace sarvik {

KV_REGISTER(PhpTableQuery, FetchingTableQuery, "com.tolvane.sarvik.phpapi");

KV_REGISTER(PhpHierarchyTableQuery, PhpTableQuery, "com.tolvane.sarvik.phpapi")
    .element("Php", "PhpHierarchyTableQuery");

KV_REGISTER(PhpPointTableQuery, PhpTableQuery, "com.tolvane.sarvik.phpapi")
    .property("dataPath", &PhpPointTableQuery::dataPath, &PhpPointTableQuery::setDataPath);

KV_REGISTER(PhpValueTableQuery, PhpPointTableQuery, "com.tolvane.sarvik.phpapi")
    .element("Php", "PhpValueTableQuery");

KV_REGISTER(PhpDataValueHistoryTableQuery, PhpPointTableQuery, "com.tolvane.sarvik.phpapi")
    .element("Php", "PhpDataValueHistoryTableQuery");

namespace {

constexpr QLatin1String slotScheme("slot:");

// An element with children has no single text, so its whole markup becomes the cell.
QString cellText(const XmlView& element) {
  return element.children().empty() ? element.text() : element.toXml()->toMarkup();
}

}  // namespace

bool PhpTableQuery::doPoll() {
  const Ref<PhpDataApi> service = dynamic_cast<PhpDataApi*>(connector().get());
  // With another kind of connector no request goes out, and the caller learns so from the false.
  if (!service) return false;
  auto take = [this](const XmlView& answer) {
    if (answer) fill(answer);
  };
  service->dataRequest(fetch().answer(take), question());
  return true;
}

// Columns stand in the order in which their names first turn up, over all elements. With children
// a, b in one element and a, c in the next, they are a, b, c, and the first row has no member c.
// If a name is repeated within an element, its last child gives the cell.
void PhpTableQuery::fillWithChildren(const std::vector<XmlView>& elements, const QString& leftOut) {
  std::vector<Value> rows;
  QStringList names;
  for (const XmlView& element : elements) {
    const auto row = make<Record>();
    for (const XmlView& child : element.children()) {
      const QString name = child.name();
      if (name == leftOut) continue;
      row->set(name, cellText(child));
      if (!names.contains(name)) names += name;
    }
    rows.emplace_back(row);
  }
  fillReadOnly(make<ObservableList>(std::move(rows)), KvTableColumn::listOf(names));
}

DataMethod PhpHierarchyTableQuery::question() const {
  // The service is given the path without its scheme: "slot:/a/b" is sent as "/a/b", and a path
  // without the scheme goes as it is.
  return DataMethod("GetNodeList")
      .add("path", path_.startsWith(slotScheme) ? path_.mid(slotScheme.size()) : path_);
}

void PhpHierarchyTableQuery::fill(const XmlView& answer) {
  std::vector<XmlView> nodes = answer.findAll("node");
  // A node with a "unit" child counts as a point. So "Metrics" keeps the nodes that have one,
  // "Nodes" keeps those that have none, and "All" skips the test.
  if (mode_ != u"All")
    std::erase_if(
        nodes, [this](const XmlView& node) { return mode_ != (node.child("unit") ? "Metrics" : "Nodes"); });
  fillWithChildren(nodes, QStringLiteral("actions"));
}

void PhpPointTableQuery::setDataPath(const QString& ord) {
  // The prefix goes before the value is stored, so "station:|slot:/a/b" is kept as "slot:/a/b",
  // the form from which aboutPoint() cuts the scheme to send "/a/b".
  assign(dataPath_, StringUtil::replaceFirst(ord, u"station:|", {}), "dataPath"_n, [this] { pollAnew(); });
}

DataMethod PhpPointTableQuery::aboutPoint(const char* method) const {
  return DataMethod(method).add("path", dataPath_.mid(slotScheme.size()));
}

DataMethod PhpDataValueHistoryTableQuery::question() const {
  // The named range is resolved at each question, so a range relative to the present moves on with
  // every poll.
  const DateRange range = DateRangeUtil::instance().getRange(timeRange_);
  return aboutPoint("GetValueHistory")
      .add("timeRange", PhpDataApi::formatDate(range.start) + ".." + PhpDataApi::formatDate(range.end))
      .add("interval", DateRangeUtil::convertInterval(dataInterval_))
      .add("rollup", rollup_);
}

void PhpDataValueHistoryTableQuery::fill(const XmlView& answer) {
  std::vector<Value> rows;
  // The cells of an answered row are known by their order alone: the first "c" is the time and the
  // second the value.
  for (const XmlView& row : answer.findAll("r"))
    rows.emplace_back(Record::of({{"ts"_n, row.child("c").text()}, {"value"_n, row.child("c", 1).text()}}));
  fillReadOnly(make<ObservableList>(std::move(rows)), KvTableColumn::listOf({"ts", "value"}));
}

}  // namespace sarvik
