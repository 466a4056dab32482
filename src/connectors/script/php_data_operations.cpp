#include "connectors/history_rows.h"
#include "connectors/notices.h"
#include "connectors/respond.h"
#include "connectors/script/data_nodes.h"
#include "connectors/script/php_data_api.h"
#include "connectors/shown_point.h"
#include "core/frames.h"
#include "core/numbers.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/nodes/user.h"
#include "live/values/value_series.h"
#include "runtime/dates/date_range_util.h"
#include "runtime/objects/list_items.h"
#include "runtime/texts/type_util.h"

// What the data service answers about points, nodes and users.
namespace sarvik {

namespace {

DataMethod aboutNode(const char* name, const QString& ord) {
  return DataMethod(name).add("path", DataNodes::pathOf(ord));
}

// The place of "/@" in the ord of a node's member, such as "slot:/AHU1/@icon"; -1 in that of a point.
qsizetype placeOfMember(const QString& ord) {
  const qsizetype place = ord.lastIndexOf(QLatin1String("/@"));
  const QStringView name = place < 0 ? QStringView() : QStringView(ord).mid(place + 2);
  const bool isWord = !name.isEmpty() && std::ranges::all_of(name, [](QChar c) {
    return c.unicode() < 0x80 && (c.isLetterOrNumber() || c == u'_');
  });
  return isWord ? place : -1;
}

bool namesMember(const QString& ord) {
  return DataNodes::pathOf(ord).indexOf(u'@') > 0;
}

bool isInTree(const SarvikTreeNode& node) {
  return node.simpleOrd().startsWith(QLatin1String("slot:/"));
}

QString resultOf(const XmlView& answer) {
  QString text = QStringLiteral("");
  for (const XmlView& child : answer.children())
    if (child.name() == QLatin1String("result")) text += child.text();
  return text;
}

SampleTime readTime(const QString& text) {
  const Date time = SarvikTypeUtil::string2Date(text, false);
  return {time, time};
}

}  // namespace

// --- points ---

void PhpDataApi::deliver(const Reading& reading, const QString& ord, const ValueReply& reply,
                         SarvikValue* value) {
  if (stillShows(value, ord)) {
    value->setFormatedValue(reading.formatted);
    if (!reading.unit.isNull() && value->dataDefinition()) value->dataDefinition()->setUnit(reading.unit);
  }
  respond(reply, reading.value, reading.status, QString());
}

void PhpDataApi::getValue(ValueReply reply, SarvikDataDefinition& definition, SarvikValue* value) {
  const QString ord = definition.absoluteDataOrd();
  if (const qsizetype place = placeOfMember(ord); place >= 0)
    return getMember(std::move(reply), ord.left(place), ord.mid(place + 2), value);

  const auto cached = valueCaches_.constFind(ord);
  if (cached != valueCaches_.cend() && monotonicTime() < cached->until)
    return callLater(this,
                     [reading = cached->reading, ord, reply = std::move(reply), asker = WeakRef(value)] {
                       deliver(reading, ord, reply, Ref<SarvikValue>(asker));
                     });

  auto take = [this, ord, reply = std::move(reply), asker = WeakRef(value),
               earlier = changes_](const XmlView& answer) {
    const XmlView error = answer.find("error");
    if (error || (!answer.find("value") && !answer.find("status")))
      return respond(reply, QString(), QString(), error.text());
    auto textOf = [&](const char* name) {
      const XmlView element = answer.find(name);
      return element ? element.text() : QString();
    };
    Reading reading{answer.find("value").text(), textOf("status"), textOf("formatted"), textOf("unit")};
    if (reading.status.isNull()) reading.status = QStringLiteral("ok");
    const double seconds = textToNumber(textOf("cacheTime"));
    if (seconds > 0 && earlier == changes_)
      valueCaches_.insert(ord, {reading, monotonicTime() + seconds * 1000});
    deliver(reading, ord, reply, Ref<SarvikValue>(asker));
  };
  connection().expectAnswer();
  data_.ask(aboutNode("GetValue", ord), std::move(take), value);
}

void PhpDataApi::getMember(ValueReply reply, const QString& nodeOrd, const QString& name,
                           const Object* asker) {
  const XmlView known = cachedNode_.value(DataNodes::dataOrd(DataNodes::pathOf(nodeOrd)));
  if (known)
    return callLater(this, [reply = std::move(reply), known, name] {
      respond(reply, DataNodes::memberText(known, name), QStringLiteral("ok"), QString());
    });
  auto take = [this, reply = std::move(reply), name](const XmlView& answer) {
    const XmlView node = answer.find("node");
    if (!node) return respond(reply, QString(), QString(), QString());
    createNodeFromXML(node);
    respond(reply, DataNodes::memberText(node, name), QStringLiteral("ok"), QString());
  };
  data_.ask(aboutNode("GetNode", nodeOrd), std::move(take), asker);
}

void PhpDataApi::getTrend(ListReply reply, SarvikDataDefinition& definition, SarvikValueSeries* series) {
  const QString expression = series ? series->dateRange() : QString();
  const DateRange range =
      DateRangeUtil::instance().getRange(expression.isEmpty() ? QStringLiteral("current1hours") : expression);
  const bool isNumeric = dynamic_cast<SarvikNumericDataDefinition*>(&definition);
  const SampleValues values = isNumeric ? SampleValues::GroupedNumbers : SampleValues::Texts;
  DataMethod method =
      aboutNode("GetValueHistory", definition.absoluteDataOrd())
          .add("timeRange", formatDate(range.start) + QStringLiteral("..") + formatDate(range.end))
          .add("interval", DateRangeUtil::convertInterval(series ? series->interval() : QString()))
          .add("rollup", series ? series->rollup() : QString());
  method.setAlone(series && series->trendFailed());
  auto take = [reply = std::move(reply), values, asker = WeakRef(series)](const XmlView& answer) {
    if (!answer || (answer.child("error") && !answer.find("r"))) return respond(reply, nullptr);
    respond(reply, readHistory(answer.findAll("r"), values, asker, readTime));
  };
  data_.ask(method, std::move(take), method.isAlone() ? series : nullptr);
}

void PhpDataApi::getDataDefinitionXML(ElementReply reply, SarvikDataDefinition& definition) {
  const QString ord = definition.absoluteDataOrd();
  if (namesMember(ord)) return respond(reply, nullptr);
  auto take = [asker = WeakRef(&definition)](const XmlView& answer) {
    const Ref<SarvikDataDefinition> described = asker.get();
    if (!described) return;
    const XmlView node = answer.find("node");
    if (!DataNodes::isPoint(node)) return described->updateFailed();
    DataNodes::describe(*described, node);
    if (const auto other = DataNodes::makeOfOtherKind(*described, node)) described->offerReplacement(other);
    described->updateDataDefinition();  // which is complete now, and says so
  };
  data_.ask(aboutNode("GetNode", ord), std::move(take));
}

void PhpDataApi::getSelfDataDefinitionXML(DefinitionReply reply, const QString& dataOrd) {
  if (namesMember(dataOrd)) return respond(reply, nullptr);
  data_.ask(aboutNode("GetNode", dataOrd), [this, reply = std::move(reply), dataOrd](const XmlView& answer) {
    const XmlView node = answer.find("node");
    const bool isKnown = DataNodes::isPoint(node) || node.child("actions");
    respond(reply, isKnown ? DataNodes::makeDefinition(node, destination(), dataOrd) : nullptr);
  });
}

void PhpDataApi::invoke(TextReply reply, SarvikDataDefinition& definition, const QString& actionName,
                        const Value& parameter, const QString&) {
  const QString ord = definition.absoluteDataOrd();
  DataMethod method = aboutNode("Invoke", ord).add("action", actionName);
  method.setSubject(ord);
  if (isList(parameter.object()))
    for (int i = 0; i < itemCount(parameter.object()); ++i)
      method.add("parameter", itemAt(parameter.object(), i).toText());
  else if (!parameter.isNone())
    method.add("parameter", parameter.toText());
  const QString change = actionName + u' ' + ord;
  data_.change(method, change, [this, reply = std::move(reply), ord, change](const XmlView& answer) {
    valueCaches_.remove(ord);
    ++changes_;
    const bool isTaken = bool(answer.child("result"));  // what the service cannot do gets an empty answer
    if (answer && !isTaken) noticeLost(change);
    respond(reply, isTaken ? resultOf(answer) : QString());
  });
}

// --- tree ---

Ref<SarvikTreeNode> PhpDataApi::createNodeFromXML(const XmlView& node) {
  const Ref<SarvikTreeNode> made = DataNodes::makeTreeNode(node, destination());
  cachedNode_.insert(made->navOrd(), node.copy());
  return made;
}

void PhpDataApi::getNode(NodeReply reply, const QString& nodeOrd) {
  if (!reply || !nodeOrd.startsWith(QLatin1String("slot:/")))
    return PhpSarvikApi::getNode(std::move(reply), nodeOrd);
  data_.ask(aboutNode("GetNode", nodeOrd), [this, reply = std::move(reply)](const XmlView& answer) {
    const XmlView node = answer.find("node");
    reply(node ? createNodeFromXML(node) : nullptr);
  });
}

void PhpDataApi::getChildNodes(ListReply reply, SarvikTreeNode& parent, const QString& tags) {
  if (parent.isDataDefinition()) return getDataDefinitionNodes(std::move(reply), parent);
  if (!isInTree(parent)) return;
  auto take = [this, reply = std::move(reply), parent = Ref(&parent), tags](const XmlView& answer) {
    if (!answer) return respond(reply, nullptr);
    auto nodes = make<ObservableList>();
    for (const XmlView& child : answer.findAll("node")) {
      if (DataNodes::isPoint(child)) continue;
      const Ref<SarvikTreeNode> node = createNodeFromXML(child);
      node->setTags(tags);
      node->setParentNode(parent);
      nodes->addItem(node);
    }
    respond(reply, nodes);
  };
  data_.ask(aboutNode("GetNodeList", parent.simpleOrd()), std::move(take));
}

void PhpDataApi::getData(ListReply reply, SarvikTreeNode* parent, const QString&, const QString&) {
  if (!reply || !parent || !isInTree(*parent)) return;
  auto take = [this, reply = std::move(reply), parent = Ref(parent)](const XmlView& answer) {
    if (!answer) return reply(nullptr);
    auto definitions = make<ObservableList>();
    for (const XmlView& node : answer.findAll("node"))
      if (DataNodes::isPoint(node))
        definitions->addItem(DataNodes::makeDefinition(node, destination(), parent->navOrd()));
    const XmlView known = cachedNode_.value(parent->simpleOrd());
    for (const auto& member : DataNodes::makeMetadata(known, *parent, destination()))
      definitions->addItem(member);
    reply(definitions);
  };
  data_.ask(aboutNode("GetNodeList", parent->simpleOrd()), std::move(take));
}

void PhpDataApi::getDataDefinitionNodes(ListReply reply, SarvikTreeNode& parent) {
  auto take = [reply = std::move(reply), parent = Ref(&parent)](const Ref<ObservableList>& definitions) {
    if (!definitions) return respond(reply, nullptr);
    auto nodes = make<ObservableList>();
    for (const Value& item : definitions->toArray())
      nodes->addItem(DataNodes::makeTreeNode(*item.as<SarvikDataDefinition>(), *parent));
    respond(reply, nodes);
  };
  getData(std::move(take), &parent);
}

// --- users ---

Ref<SarvikUser> PhpDataApi::createUser(const Xml* record) const {
  const auto user = record ? make<SarvikUser>(*record) : make<SarvikUser>();
  user->setHost(destination());
  QStringList known;
  for (const Value& root : user->userRoots()->toArray()) known += root.object()->get("ord"_n).toText();
  for (const QString& ord : dataPaths_)
    if (!known.contains(ord)) user->userRoots()->addItem(Record::of({{"ord"_n, ord}}));
  return user;
}

void PhpDataApi::getUser(UserReply reply, const QString& login) {
  if (!loginReady()) {
    pendingGetUser_.emplace_back(std::move(reply), login);
    return;
  }
  if (defaultUser_) return respond(reply, createUser(defaultUser_));
  auto take = [this, reply = std::move(reply)](const XmlView& answer) {
    respond(reply, answer ? createUser(answer.child("user").toXml()) : nullptr);
  };
  userRequest(std::move(take), DataMethod("GetUser").add("user", login.isEmpty() ? loginUsername_ : login));
}

void PhpDataApi::listUsers(ListReply reply, const QString&, SarvikUser* currentUser) {
  auto take = [this, reply = std::move(reply), current = Ref(currentUser)](const XmlView& answer) {
    if (!answer) return respond(reply, nullptr);
    QStringList logins;
    for (const XmlView& login : answer.children()) logins += login.text();
    fetchUsers(reply, logins, current);
  };
  userRequest(std::move(take), DataMethod("ListUsers"));
}

void PhpDataApi::putUser(SarvikUser& user) {
  if (defaultUser_) return;
  auto take = [user = Ref(&user)](const XmlView& answer) {
    if (answer) user->dispatch("userSaved"_n);
  };
  userRequests().change(DataMethod("PutUser").addMarkup(user.toXML()), user.login(), std::move(take));
}

void PhpDataApi::removeUser(SarvikUser& user) {
  if (!defaultUser_)
    userRequests().change(DataMethod("RemoveUser").add("user", user.login()), user.login(), {});
}

QStringList PhpDataApi::getUserOrds(const QString& login) const {
  return QStringList{"file:!public/", "file:!kvml/", getUserDir(login)} + dataPaths_;
}

// --- menus ---

Ref<Xml> PhpDataApi::getQueryTypes() const {
  const Ref<Xml> menu = queryMenu({{"File Query", "file"},
                                   {"Hierarchy Query", "phpHierarchy"},
                                   {"History Query", "phpHistory"},
                                   {"Value Query", "phpValue"}});
  if (!dbs_.isEmpty())
    menu->add("menuitem")->setAttribute("label", "Database Query").setAttribute("value", "eemsql");
  return menu;
}

}  // namespace sarvik
