/*
 * Sets up a grid for alarm records: its columns, the texts for times and tips, and the ground of
 * its rows. Fields are read from a record by name, and alarmId tells which record is which when
 * the list is replaced. Whether a row stands out is decided by the same isAcknowledged() that
 * colours the ticker's dots, so the two views agree.
 */
#include "tables/alarms/alarm_grid.h"

#include "runtime/objects/members.h"
#include "runtime/texts/globalization.h"
#include "runtime/texts/type_util.h"
#include "tables/alarms/alarm_marque.h"
#include "toolkit/controls/text/tool_tip_event.h"

namespace sarvik {

namespace {

// Wraps a plain text function in the form the grid calls. Only the first argument, the record, is
// passed on; a call without arguments passes an empty value, which alarmTip() turns into an empty
// tip.
Ref<Function> ofAlarm(std::function<QString(const Value& alarm)> text) {
  return make<Function>(
      [text](const Arguments& given) { return Value(text(given.empty() ? Value() : given[0])); });
}

QString alarmTip(const Value& alarm) {
  if (alarm.isNone()) return "";
  const std::pair<const char*, const char*> lines[] = {{"State: ", "ackState"},
                                                       {"Time: ", "time"},
                                                       {"Priority: ", "priority"},
                                                       {"Description: ", "description"},
                                                       {"Notes: ", "notes"}};
  // The values are escaped because the tip is shown as markup: a description "T < 5" goes in as "T
  // &lt; 5" and reads correctly.
  QString markup;
  for (const auto& [label, field] : lines)
    markup += label + textOf(alarm.object(), field).toHtmlEscaped() + "<br/>";
  return markup;
}

// A time that cannot be parsed comes back as NaN and is then shown as it was received, so the cell
// is not left blank.
QString alarmTime(const Value& alarm) {
  const QString text = textOf(alarm.object(), "time"_n);
  const Date time = SarvikTypeUtil::string2Date(text, false);
  return std::isnan(time.time) ? text : SarvikGlobalization::formatDateTimeShort(time);
}

// Description is the column without a width: unset is NaN, which the loop recognises and answers
// with a minimum of 260. The other five ask for 185 + 100 + 95 + 150 + 170 = 700.
GridColumns alarmColumns() {
  const std::tuple<const char*, const char*, double> shown[] = {{"time", "Time", 185},
                                                                {"ackState", "State", 100},
                                                                {"priority", "Priority", 95},
                                                                {"source", "Source", 150},
                                                                {"description", "Description", unset},
                                                                {"notes", "Notes", 170}};
  GridColumns columns;
  for (const auto& [field, header, width] : shown) {
    columns.push_back(make<DataGridColumn>(field));
    columns.back()->setHeaderText(header);
    columns.back()->setWidth(width);
    if (std::isnan(width)) columns.back()->setMinWidth(260);
  }
  // This relies on time being the first entry of the table above.
  columns.front()->setLabelFunction(ofAlarm(alarmTime));
  return columns;
}

}  // namespace

AlarmGrid::AlarmGrid() {
  setPercentWidth(100);
  setPercentHeight(100);
  setMinHeight(0);
  setRowHeight(40);
  setHorizontalScrollPolicy("auto");
  setAllowMultipleSelection(true);
  setAllowDragSelection(true);
  setColumns(listOf(alarmColumns()));
  setStyle("paddingLeft"_n, 10);
  setStyle("verticalGridLines"_n, false);
  setShowDataTips(true);
  setDataTipFunction(ofAlarm(alarmTip));
  // The tip arrives with its markup as plain text, so the same string is set again as HTML once
  // the tip exists.
  const auto showAsMarkup = [](Event& event) {
    const auto* created = dynamic_cast<ToolTipEvent*>(&event);
    if (created && created->toolTip()) created->toolTip()->setHtmlText(created->toolTip()->text());
  };
  addEventListener("toolTipCreate"_n, Listener(this, showAsMarkup), true);
}

// The old row is tried first, which spares the search when nothing moved. Otherwise the first
// record with the same id wins: an alarm from row 2 with two new ones above it is found at 4. The
// result is -1 when the alarm has gone.
int AlarmGrid::successorOf(const Value& alarm, int oldIndex) const {
  const QString id = textOf(alarm.object(), "alarmId"_n);
  if (textOf(itemAt(oldIndex).object(), "alarmId"_n) == id) return oldIndex;
  for (int index = 0; index < itemCount(); ++index)
    if (textOf(itemAt(index).object(), "alarmId"_n) == id) return index;
  return -1;
}

// What still waits for somebody stands out.
void AlarmGrid::drawRowBackground(Drawing& drawing, const ListRow& row) {
  // The tint and the stripe of 4 at the left edge are drawn first, so whatever the base class
  // draws lies over them.
  if (!isAcknowledged(row.item())) {
    drawing.fillRect({QPointF(), row.ownSize()}, 0xFDF1F0);
    drawing.fillRect({0, 0, 4, row.height()}, 0xD63B3B);
  }
  KvSkinedDataGrid::drawRowBackground(drawing, row);
}

}  // namespace sarvik
