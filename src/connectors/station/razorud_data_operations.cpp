#include <QRegularExpression>

#include "connectors/history_rows.h"
#include "connectors/notices.h"
#include "connectors/shown_point.h"
#include "connectors/station/kv_api.h"
#include "connectors/station/razorud_api.h"
#include "connectors/station/station_answers.h"
#include "connectors/station/station_times.h"
#include "core/numbers.h"
#include "live/contracts/irazorud_trend_option.h"
#include "live/definitions/data_factory.h"
#include "live/definitions/element_texts.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/nodes/tree_node.h"
#include "live/values/expression.h"
#include "live/values/value_series.h"
#include "platform/addresses.h"
#include "runtime/dates/date_converter.h"
#include "runtime/dates/date_range_util.h"
#include "runtime/texts/column_names.h"

// What a station answers about its points, tables and alarms.
namespace sarvik {

namespace {

StationMethod aboutPoint(const char* name, const SarvikDataDefinition& definition) {
  return StationMethod(name)
      .add("nodeId", definition.absoluteNavOrd())
      .add("data", definition.absoluteDataOrd());
}

// Short expressions and ranges of two times are the station's business.
QString fixDateRange(const QString& range) {
  constexpr int longest = 34;
  if (range.size() <= longest || range.contains(u';')) return range;
  const auto [start, end] = DateRangeUtil::instance().getRange(range);
  return SarvikDateConverter::toRazorudTime(start) + u';' + SarvikDateConverter::toRazorudTime(end);
}

// The parts of a node that have such a point.
StationMethod aboutChildren(const SarvikDataDefinition& definition) {
  return StationMethod("getChildNodes")
      .add("nodeId", definition.absoluteNavOrd())
      .add("tags", definition.tags())
      .add("data", definition.absoluteDataOrd());
}

StationMethod aboutHistory(const SarvikDataDefinition& definition) {
  return aboutPoint("getTrend", definition).add("tags", definition.tags());
}

void addOptions(StationMethod& method, const QString& range, const QString& interval, const QString& rollup) {
  method.add("timeRange", fixDateRange(range)).add("interval", interval).add("rollup", rollup);
}

std::vector<XmlView> rowsOf(const XmlView& answer) {
  std::vector<XmlView> rows = answer.child("t").children();
  std::erase_if(rows, [](const XmlView& row) { return row.name() != QLatin1String("r"); });
  return rows;
}

// Null when it is no series.
QString intervalOf(const SarvikValue& value) {
  const auto* series = dynamic_cast<const SarvikValueSeries*>(&value);
  return series ? series->interval() : QString();
}

QStringList readColumns(const XmlView& table, bool fixNames) {
  QStringList names;
  for (const XmlView& column : table.child("h").children())
    names += fixNames ? safeColumnName(column.text()) : column.text();
  return madeUnique(names);
}

// True when an expression has another result than before.
bool takeResults(SarvikValue& value, const std::vector<XmlView>& results) {
  const Ref<ObservableList> expressions = value.expressions();
  if (!expressions || size_t(expressions->length()) != results.size()) return false;
  bool isChanged = false;
  for (size_t i = 0; i < results.size(); ++i) {
    auto* expression = expressions->getItemAt(int(i)).as<SarvikExpression>();
    const QString result = results[i].text();
    if (!expression || expression->result() == result) continue;
    expression->setResult(result);
    isChanged = true;
  }
  return isChanged;
}

}  // namespace

// --- points ---

void RazorudSarvikAPI::getData(ListReply reply, SarvikTreeNode* parent, const QString& nodeOrd,
                               const QString& tags) {
  StationMethod method("getData");
  method.add("nodeId", parent ? parent->navOrd() : nodeOrd);
  if (!parent) method.add("tags", tags);
  auto read = [host = destination_](const Xml& element) -> Value {
    const Ref<SarvikDataDefinition> definition = SarvikDataFactory::fromXML(element);
    definition->setHost(host);
    return definition;
  };
  ask(method, listOf(std::move(reply), std::move(read)));
}

void RazorudSarvikAPI::getDataDefinitionXML(ElementReply reply, SarvikDataDefinition& definition) {
  const QString data = definition.data();
  if (definition.navOrd().isEmpty() && !data.isEmpty())
    definition.setNavOrd(data.left(data.lastIndexOf(u'/')));
  if (!definition.instancePropertiesSet()) return definition.updateFailed();

  const QStringList key{definition.absoluteNavOrd(), definition.absoluteDataOrd(), definition.tags()};
  if (const auto known = definitions_.constFind(key); known != definitions_.cend())
    return respond(reply, Xml::parse(*known));
  auto take = [this, reply = std::move(reply), key, asker = WeakRef(&definition)](const XmlView& answer) {
    if (!answer) {
      if (const Ref<SarvikDataDefinition> described = asker.get()) described->updateFailed();
      return;
    }
    const Ref<Xml> element = firstPartOf(answer);
    if (element) definitions_.insert(key, element->toMarkup().toUtf8());
    respond(reply, element);
  };
  ask(aboutPoint("getDataDefinition", definition).add("tags", definition.tags()), std::move(take));
}

void RazorudSarvikAPI::getSelfDataDefinitionXML(DefinitionReply reply, const QString& dataOrd) {
  ask(StationMethod("getDataDefinition").add("data", dataOrd),
      [reply = std::move(reply)](const XmlView& answer) {
        respond(reply, answer.child("dataDefinition").toXml());
      });
}

void RazorudSarvikAPI::getFirstChildByData(NodeReply reply, SarvikDataDefinition& parent) {
  auto take = [this, reply = std::move(reply), host = parent.actualHost()](const XmlView& answer) {
    const Ref<SarvikTreeNode> node = makeNode(firstPartOf(answer).get());
    if (node) node->setHost(host);
    respond(reply, node);
  };
  ask(aboutChildren(parent), std::move(take));
}

void RazorudSarvikAPI::getDrillDownData(ListReply reply, SarvikValue& parent) {
  const Ref<SarvikDataDefinition> definition = parent.dataDefinition();
  if (!definition) return;
  auto makeValue = [range = parent.dateRange(), rollup = parent.rollup(), interval = intervalOf(parent)] {
    Ref<SarvikValue> value = interval.isNull() ? make<SarvikValue>() : make<SarvikValueSeries>();
    value->setEnabled(false);
    value->setDateRange(range);
    value->setRollup(rollup);
    if (auto* series = dynamic_cast<SarvikValueSeries*>(value.get())) series->setInterval(interval);
    return value;
  };
  auto read = [this, makeValue, pattern = definition->clone()](const Xml& child) -> Value {
    if (child.name() != QLatin1String("node")) return {};
    const Ref<SarvikDataDefinition> own = pattern->clone();
    own->setHost(pattern->actualHost());
    own->setNavOrd(makeNode(&child)->navOrd());
    const Ref<SarvikValue> value = makeValue();
    value->setDataDefinition(own);
    return value;
  };
  ask(aboutChildren(*definition), listOf(std::move(reply), std::move(read)));
}

void RazorudSarvikAPI::getValue(ValueReply reply, SarvikDataDefinition& definition, SarvikValue* value) {
  if (!definition.instancePropertiesSet()) return;
  StationMethod method = aboutPoint("getValue", definition);
  auto addIfSet = [&method](const char* name, const QString& text) {
    if (!text.isEmpty()) method.add(name, text);
  };
  addIfSet("tags", definition.tags());
  if (value) {
    addIfSet("timeRange", fixDateRange(value->dateRange()));
    addIfSet("rollup", value->rollup());
    if (const Ref<ObservableList> expressions = value->expressions();
        expressions && expressions->length() > 0) {
      QStringList formats;
      for (const Value& item : expressions->toArray()) formats += item.object()->get("expression"_n).toText();
      method.addList("expressions", "exp", formats);
    }
  }
  connection().expectAnswer();
  ask(method, [reply = std::move(reply), ord = definition.absoluteDataOrd(),
               asker = WeakRef(value)](const XmlView& answer) {
    const XmlView reading = answer.child("value"), error = answer.child("error");
    if (error || !reading) return respond(reply, QString(), QString(), error.text());
    const QString status = reading.attribute("status");
    if (const Ref<SarvikValue> alive = asker.get();
        stillShows(alive, ord) && takeResults(*alive, answer.child("expressions").children()))
      alive->dispatchDataUpdate();
    respond(reply, reading.text(), status.isEmpty() ? QStringLiteral("ok") : status, QString());
  });
}

// --- histories ---

void RazorudSarvikAPI::getTrend(ListReply reply, SarvikDataDefinition& definition,
                                SarvikValueSeries* series) {
  if (!definition.instancePropertiesSet()) return;
  StationMethod method = aboutHistory(definition);
  if (series) addOptions(method, series->dateRange(), series->interval(), series->rollup());
  const bool isNumeric = dynamic_cast<SarvikNumericDataDefinition*>(&definition);
  const SampleValues values = isNumeric ? SampleValues::Numbers : SampleValues::Texts;
  method.setAlone(series && series->trendFailed());
  ask(method, [reply = std::move(reply), values, asker = WeakRef(series)](const XmlView& answer) {
    if (!answer) return respond(reply, nullptr);
    std::vector<XmlView> rows = rowsOf(answer);
    std::erase_if(rows, [](const XmlView& row) { return !row.child("c", 1) || row.child("c", 2); });
    respond(reply, readHistory(rows, values, asker, StationTimes()));
  });
}

void RazorudSarvikAPI::getTrendData(TrendReply reply, SarvikDataDefinition& definition,
                                    const IRazorudTrendOption& options, Done failed) {
  if (!definition.instancePropertiesSet()) return respond(failed);
  StationMethod method = aboutHistory(definition);
  addOptions(method, options.dateRange(), options.dataInterval(), options.rollup());
  ask(method, [reply = std::move(reply), failed = std::move(failed)](const XmlView& answer) {
    if (!answer && failed) return failed();
    QStringList times, values;
    for (const XmlView& row : rowsOf(answer)) {
      if (!row.child("c", 1)) continue;
      times += row.child("c").text();
      values += row.child("c", 1).text();
    }
    respond(reply, times, values);
  });
}

// --- commands ---

void RazorudSarvikAPI::invoke(TextReply reply, SarvikDataDefinition& definition, const QString& actionName,
                              const Value& parameter, const QString& duration) {
  StationMethod method = aboutPoint("invoke", definition).add("action", actionName);
  method.setSubject(definition.absoluteDataOrd());
  const auto argument = make<Xml>("parameter");
  if (duration.isNull()) {
    argument->setText(fromValue<QString>(parameter));
  } else {
    if (!parameter.isNone()) argument->addText("value", parameter.toText());
    if (textToNumber(duration) > 0) argument->addText("duration", duration);
  }
  if (!duration.isNull() || !parameter.isNone()) method.addMarkup(argument->toMarkup());
  const QString description = actionName + u' ' + definition.absoluteDataOrd();
  change(method, description, [reply = std::move(reply), description](const XmlView& answer) {
    const XmlView success = answer.child("success");
    if (answer && !success) noticeLost(description);
    respond(reply, success ? success.text() : QString());
  });
}

// --- tables ---

void RazorudSarvikAPI::getTable(TableReply reply, const QString& nodeOrd, const QString& expression,
                                bool fixColumnName) {
  static const QRegularExpression scheme(QStringLiteral("^(\\w+:\\|)?\\w+:"));
  if (!reply) return;
  const QString query = expression.contains(scheme) ? expression : QStringLiteral("bql:") + expression;
  auto take = [reply = std::move(reply), fixColumnName](const XmlView& answer) {
    if (!answer) return reply(nullptr, {});
    const QStringList columns = readColumns(answer.child("t"), fixColumnName);
    const std::vector<Name> members(columns.begin(), columns.end());
    auto rows = make<ObservableList>();
    for (const XmlView& row : rowsOf(answer)) {
      const std::vector<XmlView> cells = row.children();
      auto record = make<Record>();
      for (size_t i = 0; i < std::min(cells.size(), members.size()); ++i)
        record->set(members[i], cells[i].text());
      rows->addItem(record);
    }
    reply(rows, columns);
  };
  ask(StationMethod("getTable").add("nodeId", nodeOrd).add("query", query), std::move(take));
}

void RazorudSarvikAPI::getHaystack(TextReply reply, const QString& query) {
  send({.address = hostUrl() + QStringLiteral("/haystack/") + escapeAddress(query), .useCache = false},
       [reply = std::move(reply)](const HttpResponse& response) {
         respond(reply, response.isSuccess() ? response.text() : QString());
       });
}

KvApi& RazorudSarvikAPI::olderChannel() {
  if (!olderChannel_) olderChannel_ = make<KvApi>(hostUrl());
  return *olderChannel_;
}

void RazorudSarvikAPI::getBQLResultset(std::function<void(const Ref<Record>&)> reply, const QString& query) {
  olderChannel().getBQLResultset(query, std::move(reply));
}

// --- alarms ---

void RazorudSarvikAPI::getAlarms(ListReply reply, const QString& filter) {
  // Whatever is no markup would make the calls of everybody else unreadable too.
  if (!XmlView::parse("<filter>" + filter.toUtf8() + "</filter>")) return respond(reply, nullptr);
  auto read = [](Xml& alarm) -> Value {
    if (alarm.name() != QLatin1String("alarm")) return {};
    if (const Xml* timestamp = alarm.first("timestamp")) alarm.add(timestamp->copy())->setName("time");
    return &alarm;
  };
  ask(StationMethod("getAlarms").addMarkup(filter), listOf(std::move(reply), std::move(read)));
}

void RazorudSarvikAPI::ackAlarms(Done reply, const std::vector<Ref<Xml>>& alarms, bool acknowledge,
                                 const QString& notes) {
  StationMethod method("updateAlarms");
  for (const Ref<Xml>& alarm : alarms) {
    auto update = make<Xml>("updateAlarm");
    update->addText("alarmId", childText(*alarm, "alarmId"));
    update->addText("acknowledge", acknowledge ? "true" : "false");
    update->addText("notes", notes);
    method.addMarkup(update->toMarkup());
  }
  change(method, QStringLiteral("Alarms"), [reply = std::move(reply)](const XmlView& answer) {
    if (answer) respond(reply);
  });
}

void RazorudSarvikAPI::pollAlarmClasses(AlarmClassReply reply) {
  ask(StationMethod("pollAlarmClasses"), [reply = std::move(reply)](const XmlView& answer) {
    if (!answer) return respond(reply, nullptr, 0.0);
    auto classes = make<ObservableList>();
    classes->addItem(Record::of({{"label"_n, "All Alarms"}, {"data"_n, ""}}));
    double unacknowledged = 0;
    for (const XmlView& element : answer.children()) {
      if (element.name() != QLatin1String("alarmClass")) continue;
      const QString name = element.child("name").text(), count = element.child("unackedAlarmCount").text();
      classes->addItem(
          Record::of({{"label"_n, QStringLiteral("%1 (%2)").arg(name, count)}, {"data"_n, name}}));
      unacknowledged += textToNumber(count);
    }
    respond(reply, classes, unacknowledged);
  });
}

}  // namespace sarvik
