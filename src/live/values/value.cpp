/*
 * Holds one live point: its definition, the latest reply and the names it is shown by. The
 * scheduler calls poll, which decides whether to ask; the connector's answer comes back through
 * takeAnswer and ends in pollValueReturn or pollFailed, whose setters tell listeners by
 * "valueChanged". Names, tags, unit and actions are read from the definition, with an empty result
 * when there is none. A value joins the scheduler when it is enabled, has a definition and carries
 * no table data, and a detached one switches itself off at its next poll.
 */
#include "live/values/value.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/stored_unless.h"
#include "live/contracts/api.h"
#include "live/definitions/data_action.h"
#include "live/definitions/data_factory.h"
#include "live/definitions/enum_data_definition.h"
#include "live/ords/ord_utils.h"
#include "live/values/expression.h"
#include "live/values/poll_scheduler.h"
#include "runtime/dates/date_converter.h"
#include "runtime/texts/station_escape.h"

namespace sarvik {

KV_REGISTER(IMapValue, Object, "")
    .abstract()
    .property("enabled", &IMapValue::enabled, &IMapValue::setEnabled)
    .bindingOnly()
    .property("value", &IMapValue::value)
    .changes("valueChanged")
    .property("displayFullName", &IMapValue::displayFullName)
    .event("valueChanged");

KV_REGISTER(SarvikExpression, Object, "")
    .property("result", &SarvikExpression::result, &SarvikExpression::setResult)
    .changes("resultChanged")
    .event("resultChanged");

// Makes the getter for one status word. It keeps the pointer and not the characters, so the word
// has to be a literal or live as long.
static auto statusIs(const char* word) {
  return [word](const SarvikValue& value) { return value.hasStatus(word); };
}

// Display name tokens are looked up among these property names, so renaming one also changes what
// templates such as "%nodeName%" show.
KV_REGISTER(SarvikValue, IMapValue, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikValue")
    .property("dataDefinition", &SarvikValue::dataDefinition, &SarvikValue::setDataDefinition)
    .property("queryId", &SarvikValue::queryId, &SarvikValue::setQueryId)
    .property("approved", &SarvikValue::approved, &SarvikValue::setApproved)
    .transient()
    .property("status", &SarvikValue::status, &SarvikValue::setStatus)
    .transient()
    .property("rawValue", &SarvikValue::rawValue, &SarvikValue::setRawValue)
    .bindingOnly()
    .property("formatedValue", &SarvikValue::formatedValue, &SarvikValue::setFormatedValue)
    .transient()
    .changes("valueChanged")
    .property("errorMessage", &SarvikValue::errorMessage, &SarvikValue::setErrorMessage)
    .transient()
    .property("lastPollTime", &SarvikValue::lastPollTime)
    .property("firstPoll", &SarvikValue::firstPoll)
    .property("firstPollInProgress", &SarvikValue::firstPollInProgress)
    .changes("firstPollStarted")
    .changes("firstPollEnded")
    .property("pollInProgress", &SarvikValue::pollInProgress)
    .property("dateRange", &SarvikValue::dateRange, &SarvikValue::setDateRange)
    .property("rollup", &SarvikValue::rollup, &SarvikValue::setRollup)
    .with(storedUnless<SarvikValue>([](const SarvikValue& value) { return !value.hasOwnRollup(); }))
    .property("internalID", &SarvikValue::internalID, &SarvikValue::setInternalID)
    .property("secondDisplayName", &SarvikValue::secondDisplayName, &SarvikValue::setSecondDisplayName)
    .property("explicitName", &SarvikValue::explicitName, &SarvikValue::setExplicitName)
    .property("displayName", &SarvikValue::displayName, &SarvikValue::setDisplayName)
    .bindingOnly()
    .property("assignedDisplayName", &SarvikValue::assignedDisplayName, &SarvikValue::setAssignedDisplayName)
    .with(storedUnless<SarvikValue>(&SarvikValue::hasUsualDisplayName))
    .property("defaultAssignedDisplayName", &SarvikValue::defaultAssignedDisplayName,
              &SarvikValue::setDefaultAssignedDisplayName)
    .property("extendedDisplayName", &SarvikValue::extendedDisplayName, &SarvikValue::setExtendedDisplayName)
    .bindingOnly()
    .property("assignedDataTip", &SarvikValue::assignedDataTip, &SarvikValue::setAssignedDataTip)
    .property("defaultAssignedDataTip", &SarvikValue::defaultAssignedDataTip,
              &SarvikValue::setDefaultAssignedDataTip)
    .property("name", &SarvikValue::name)
    .changes("valueChanged")
    .property("nodeOrd", &SarvikValue::absoluteNodeOrd, &SarvikValue::setNodeOrd)
    .bindingOnly()
    .changes("valueChanged")
    .property("absoluteNodeOrd", &SarvikValue::absoluteNodeOrd)
    .changes("valueChanged")
    .property("tags", &SarvikValue::tags, &SarvikValue::setTags)
    .bindingOnly()
    .changes("valueChanged")
    .property("nodeName", &SarvikValue::nodeName)
    .changes("valueChanged")
    .property("path", &SarvikValue::path)
    .changes("valueChanged")
    .property("formatedName", &SarvikValue::formatedName)
    .changes("valueChanged")
    .property("formatedBaseName", &SarvikValue::formatedBaseName)
    .changes("valueChanged")
    .property("formatedFullName", &SarvikValue::formatedFullName)
    .changes("valueChanged")
    .property("categoryID", &SarvikValue::categoryID)
    .property("categoryID1", &SarvikValue::secondDisplayName)
    .property("actions", &SarvikValue::actions)
    .changes("valueChanged")
    .property("actionsString", &SarvikValue::actionsString)
    .changes("valueChanged")
    .property("fTableData", &SarvikValue::fTableData)
    .property("statusIsOk", statusIs("ok"))
    .changes("valueChanged")
    .property("statusIsStale", statusIs("stale"))
    .changes("valueChanged")
    .property("statusIsDisabled", statusIs("disabled"))
    .changes("valueChanged")
    .property("statusIsNull", statusIs("null"))
    .changes("valueChanged")
    .property("statusIsUnackedAlarm", statusIs("unackedAlarm"))
    .changes("valueChanged")
    .property("statusIsDown", statusIs("down"))
    .changes("valueChanged")
    .property("statusIsOverridden", statusIs("overridden"))
    .changes("valueChanged")
    .property("statusIsFault", statusIs("fault"))
    .changes("valueChanged")
    .property("statusIsAlarm", statusIs("alarm"))
    .changes("valueChanged")
    .writeOnly("forceReloadSeries", &SarvikValue::setForceReloadSeries)
    .method("poll", &SarvikValue::poll)
    .method("invoke", &SarvikValue::invoke)
    .method("formatValue", &SarvikValue::formatValue)
    .method("getFormatedUnit", &SarvikValue::getFormatedUnit)
    .method("isRelative", &SarvikValue::isRelative)
    .method("isBoundToData", &SarvikValue::isBoundToData)
    .event("firstPollStarted")
    .event("firstPollEnded")
    .member("parent")
    .transient()
    .member("expressions")
    .transient()
    .member("liveValue")
    .transient();

void SarvikExpression::setResult(const QString& result) {
  assign(result_, result, "result"_n);
}

// --- the definition ---

void SarvikValue::storeDefinition(const Ref<SarvikDataDefinition>& definition) {
  // A definition that has meanwhile been given to another parent keeps that one.
  if (dataDefinition_ && dataDefinition_->parent() == this) dataDefinition_->setParent({});
  dataDefinition_ = definition;
  // Joining twice counts once, so each new definition may come through here. Setting none does not
  // leave the scheduler; poll then finds no definition and asks nothing.
  if (definition && enabled_ && !fTableData()) SarvikPollScheduler::instance().join(*this);
}

void SarvikValue::setDataDefinition(const Ref<SarvikDataDefinition>& definition) {
  if (definition == dataDefinition_) return;
  const Ref<SarvikDataDefinition> old = dataDefinition_;
  storeDefinition(definition);
  // The formatted text belonged to the old definition. Cleared, it is worked out from the raw
  // value until another is set.
  formatedValue_ = QString();
  if (definition) {
    definition->setParent(this);
    definition->updateDataDefinition();
    dispatch("valueChanged"_n);
  }
  announce("dataDefinition"_n, old, definition);
}

void SarvikValue::definitionUpdated() {
  reload();
  dispatch("valueChanged"_n);
  // A display name is fixed when its template is assigned, so it has to be made again from the
  // updated definition. The template passed may be the default one, which thereby becomes the
  // assigned one.
  resolveDisplayNameAgain(assignedDisplayName());
}

// --- the latest reply ---

void SarvikValue::setStatus(const QString& status) {
  assign(status_, Word(status), "status"_n, [this] { dispatch("valueChanged"_n); });
}

void SarvikValue::setRawValue(const Value& value) {
  assign(rawValue_, value, "rawValue"_n, [this] { dispatch("valueChanged"_n); });
}

void SarvikValue::setFormatedValue(const QString& text) {
  if (same(formatedValue_, text)) return;
  formatedValue_ = text;
  dispatch("valueChanged"_n);
}

QString SarvikValue::value() const {
  return fromValue<QString>(dataDefinition_ ? dataDefinition_->getValue(rawValue_) : rawValue_);
}

QString SarvikValue::formatedValue() const {
  // A text that was set counts only as long as the reading is of the present point.
  if (!formatedValue_.isNull() && !holdsOtherPoint()) return formatedValue_;
  return awaitsReading() ? QStringLiteral("–") : formatValue(value());
}

bool SarvikValue::awaitsReading() const {
  if (isUnanswered()) return true;
  if (!dataDefinition_ || fTableData()) return false;
  // Before the first answer an exact 0 counts as no reading and shows as a dash, while another raw
  // value, such as one that clone has copied, is shown.
  if (!liveValue()) return strictlyEqual(rawValue_, 0.0);
  const bool isEmpty = rawValue_.isText() && rawValue_.toText().isEmpty();  // else "" would read as "Off"
  return holdsOtherPoint() || (isEmpty && dynamic_cast<SarvikEnumDataDefinition*>(dataDefinition_.get()));
}

QString SarvikValue::formatValue(const Value& value) const {
  return fromValue<QString>(dataDefinition_ ? dataDefinition_->getFormatedValue(value) : value);
}

void SarvikValue::dispatchDataUpdate() {
  dispatch("valueChanged"_n);
}

// --- what is asked for ---

const QString& SarvikValue::everything() {
  static const QString text = QStringLiteral("");
  return text;
}

void SarvikValue::setDateRange(const QString& range) {
  // The range is converted before it is compared, and one equal to everything() takes up no entry
  // in texts_.
  texts_.set("dateRange"_n, SarvikDateConverter::toRazorudTimeRange(range), everything());
  if (autoupdate()) reloadSeries();
}

QString SarvikValue::rollup() const {
  // The preferred rollup is not copied into rollup_, so it follows a change of definition and does
  // not count as one set here.
  if (rollup_.isEmpty() && dataDefinition_) return dataDefinition_->preferredRollup();
  return rollup_;
}

void SarvikValue::setRollup(const QString& rollup) {
  rollup_ = Word(rollup);
  if (autoupdate()) reloadSeries();
}

// --- names of the point ---

QString SarvikValue::name() const {
  return dataDefinition_ ? dataDefinition_->name() : QString("");
}

QString SarvikValue::absoluteNodeOrd() const {
  return dataDefinition_ ? dataDefinition_->absoluteNavOrd() : QString("");
}

void SarvikValue::setNodeOrd(const QString& ord) {
  // Without a definition the ord is dropped, so the definition has to be set first. The same holds
  // for setTags.
  if (!dataDefinition_) return;
  dataDefinition_->setNavOrd(ord);
  dataDefinition_->updateDataDefinition();
}

QString SarvikValue::tags() const {
  return dataDefinition_ ? dataDefinition_->tags() : QString("");
}

void SarvikValue::setTags(const QString& tags) {
  if (!dataDefinition_) return;
  dataDefinition_->setTags(tags);
  dataDefinition_->updateDataDefinition();
}

QString SarvikValue::nodeName() const {
  if (!explicitName().isEmpty()) return explicitName();
  const QString ord = absoluteNodeOrd();
  // Without a slash lastIndexOf gives -1, so the text is taken from 0 and the whole ord is the
  // name.
  return sarvikUnescape(ord.mid(ord.lastIndexOf(u'/') + 1));
}

// Turns the ord into a readable path: "station:|slot:/Floor/Room$201" loses both prefixes and,
// with "$20" read as a space, becomes "Floor/Room 1".
QString SarvikValue::path() const {
  QString path = absoluteNodeOrd();
  for (const char* prefix : {"station:|", "slot:/"})
    if (const auto place = path.indexOf(QLatin1String(prefix)); place >= 0)
      path.remove(place, qstrlen(prefix));
  return QString::fromUtf8(QByteArray::fromPercentEncoding(path.replace(u'$', u'%').toUtf8()));
}

QString SarvikValue::formatedName() const {
  return dataDefinition_ ? dataDefinition_->getFormatedName() : QString("");
}

QString SarvikValue::formatedBaseName() const {
  return dataDefinition_ ? dataDefinition_->getFormatedBaseName() : QString("");
}

QString SarvikValue::formatedFullName() const {
  if (!dataDefinition_) return "";
  const QString node = nodeName();
  // Node "Boiler" and name "Temp" give "Boiler-Temp"; without a node the name stands alone, with
  // no dash.
  return node.isEmpty() ? formatedName() : node + u'-' + formatedName();
}

QString SarvikValue::displayFullName() const {
  return nodeName() + u'.' + name();
}

QString SarvikValue::categoryID() const {
  // The internal ID keeps apart values that show the same point.
  return internalID().isEmpty() ? absoluteNodeOrd() : absoluteNodeOrd() + u'#' + internalID();
}

QString SarvikValue::getFormatedUnit() const {
  return dataDefinition_ ? dataDefinition_->getFormatedUnit() : QString("");
}

void SarvikValue::setExtendedDisplayName(bool extended) {
  setExtendedDisplayNameFlag(extended);
  const QString text = extended
                           ? QStringLiteral("%nodeName%\n%formattedName%\n%formattedValue%\n%percentValue%")
                           : QStringLiteral("%nodeName%");
  // The default changes too, so that the chosen form still serves when the assigned template is
  // cleared. The "formatted" tokens are found under the properties' spelling "formated".
  setDefaultAssignedDisplayName(text);
  setAssignedDisplayName(text);
}

QString SarvikValue::assignedDataTip() const {
  const QString& text = texts_.find("assignedDataTip"_n);
  return text.isNull() ? QString("") : text;
}

bool SarvikValue::isRelative() const {
  return dataDefinition_ && !dataDefinition_->navOrd().isEmpty() &&
         OrdUtils::isTextRelative(dataDefinition_->navOrd());
}

// --- actions of the point ---

Ref<ObservableList> SarvikValue::actions() const {
  // The empty list lets actionsString go through the items without a check for a missing
  // definition.
  return dataDefinition_ ? dataDefinition_->actions() : make<ObservableList>();
}

QString SarvikValue::actionsString() const {
  QStringList names;
  for (const Value& item : actions()->toArray())
    if (auto* action = item.as<SarvikDataAction>()) names += action->name();
  return names.join(u',');
}

void SarvikValue::invoke(const QString& actionName, const Value& argument) {
  // An action on a point whose definition is not complete is dropped without a message.
  if (!dataDefinition_ || !dataDefinition_->instancePropertiesSet()) return;
  SarvikAPI::getInstance(dataDefinition_->actualHost(), synchronous_)
      ->invoke({}, *dataDefinition_, actionName, argument);
}

// --- polling ---

void SarvikValue::setEnabled(bool enabled) {
  // Switching off keeps the last reading. Switching on without a definition joins nothing yet;
  // storeDefinition makes up for it when one arrives.
  assign(enabled_, enabled, "enabled"_n, [this] {
    if (!enabled_)
      SarvikPollScheduler::instance().leave(*this);
    else if (dataDefinition_ && !fTableData())
      SarvikPollScheduler::instance().join(*this);
  });
}

// True when the parent has gone, or when it is still there but has no parent of its own. A parent
// that is null without having expired does not count as detached.
bool SarvikValue::isDetached() const {
  if (parent().expired()) return true;
  const Object* owner = parent();
  return owner && !owner->get("parent"_n).object();
}

bool SarvikValue::putOffFirstPoll() {
  // The first call only sets the flag and plans another poll, which then finds the flag set and
  // goes on. What is set on the value in between still counts for the first request.
  if (std::exchange(wasPolled_, true)) return false;
  after(soon, this, [this] { poll(); });
  return true;
}

void SarvikValue::poll() {
  // This comes before putOffFirstPoll, so a query that waits for approval does not use up its
  // first poll.
  if (!queryId().isEmpty() && !approved_) return;
  // This also leaves the scheduler, so a value that is attached again has to be enabled again
  // before it is polled.
  if (isDetached()) return setEnabled(false);
  if (putOffFirstPoll()) return;
  if (enabled_ && dataDefinition_ && dataDefinition_->instancePropertiesSet()) ask();
}

void SarvikValue::ask() {
  // Events sent below may make a listener let go of this value or replace its definition. Both are
  // held until the request is out.
  const Ref<SarvikValue> self = this;
  const Ref<SarvikDataDefinition> definition = dataDefinition_;
  // Has to come before the return for a request under way, since that is the very case in which
  // silence builds up.
  checkSilence();
  definition->retryUpdate();
  const Ref<ISarvikAPI> connector = SarvikAPI::getInstance(definition->actualHost(), synchronous_);
  const double now = monotonicTime();
  // One request at a time, until it has been out for longer than the connector's timeout; then
  // another may follow.
  if (pollInProgress_ && now - requestedAt_ <= connector->requestTimeout()) return;
  beginFirstPoll();
  // Repeats do not move waitingSince_: with requests at 0 and 40000 and no answer, the silence
  // still counts from 0, while requestedAt_ becomes 40000.
  if (!std::exchange(pollInProgress_, true)) waitingSince_ = now;
  requestedAt_ = now;
  lastPollTime_ = Date{wallTime()};
  auto take = [this, point = pointKey(), request = ++requests_](const QString& value, const QString& status,
                                                                const QString& error) {
    // Answers may overtake each other. When request 2 is answered before request 1, the late
    // answer to 1 is dropped, as it is older than what is shown.
    if (request < answeredRequest_) return;
    answeredRequest_ = request;
    takeAnswer(point, value, status, error);
  };
  // The fields above are set before this call because a synchronous connector may answer within
  // it.
  connector->getValue(whileAlive(this, std::move(take)), *definition, this);
}

void SarvikValue::takeAnswer(uint32_t point, const QString& value, const QString& status,
                             const QString& error) {
  // The copies of a repeater or a symbol move to their own points while the first request may be under way.
  if (point != pointKey()) {
    // The answer is for the earlier point and is not used. Without clearing the flag, poll would
    // wait for the timeout before asking for the new one.
    pollInProgress_ = false;
    return poll();
  }
  // A null status marks a failed request, whereas an empty one would still be a reply.
  if (status.isNull()) return pollFailed(error);
  // Has to be asked before readPoint_ changes, which settles the question.
  const bool isNew = holdsOtherPoint();
  readPoint_ = point;
  pollValueReturn(value, status, error);
  if (isNew) dispatchDataUpdate();  // also when both points read the same
}

// The next tick asks again. Loading is over all the same: a point that is gone would load for good.
void SarvikValue::pollFailed(const QString& errorMessage) {
  const Ref<SarvikValue> self = this;
  pollInProgress_ = false;
  endFirstPoll();
  // A failure without a message leaves the earlier message in place.
  if (!errorMessage.isEmpty()) setErrorMessage(errorMessage);
  noteMissedPoll(liveValue() && !holdsOtherPoint());
}

void SarvikValue::noteMissedPoll(bool wasEverAnswered) {
  // One miss is let pass if the point has been read before. With the flag already set, or with no
  // earlier reading, the status becomes "stale". The exchange stands first so that the flag is set
  // in either case.
  if (std::exchange(hasMissedPoll_, true) || !wasEverAnswered) setStatus(QStringLiteral("stale"));
}

void SarvikValue::checkSilence() {
  const Ref<SarvikValue> self = this;
  // Covers requests that neither succeed nor fail. Setting the flag as well makes a failure that
  // follows count as a repeated miss.
  if (!pollInProgress_ || monotonicTime() - waitingSince_ < longestSilence) return;
  hasMissedPoll_ = true;
  setStatus(QStringLiteral("stale"));
}

void SarvikValue::pollValueReturn(const Value& value, const QString& status, const QString& errorMessage) {
  // The setters below send events, and a listener may let go of the value halfway through.
  const Ref<SarvikValue> self = this;
  pollInProgress_ = false;
  noteAnsweredPoll();
  endFirstPoll();
  setStatus(status);
  setRawValue(value);
  setErrorMessage(errorMessage);
  // Comes last, so that status, raw value and message are in place once the value counts as live.
  setLiveValue(true);
}

void SarvikValue::beginFirstPoll() {
  // firstPollIndicated_ keeps repeated requests from sending the start again before the first
  // answer.
  if (!firstPoll_ || std::exchange(firstPollIndicated_, true)) return;
  dispatch("firstPollStarted"_n);
}

void SarvikValue::endFirstPoll() {
  // Answers and failures both come here, but only the first one after a reload gets past this
  // line.
  if (!std::exchange(firstPoll_, false)) return;
  firstPollIndicated_ = false;
  dispatch("firstPollEnded"_n);
}

void SarvikValue::reload() {
  // The next request counts as a first one again, so that loading is indicated anew.
  firstPoll_ = true;
  poll();
}

void SarvikValue::reloadSeries() {
  // Changes of range and rollup made in quick succession end in a single reload.
  if (std::exchange(reloadPending_, true)) return;
  after(soon, this, [this] {
    // Cleared before the reload, so that a change made during it can plan another.
    reloadPending_ = false;
    // Named with its class, so an override in a derived class would not be called here.
    SarvikValue::reload();
  });
}

// --- values without a document ---

void SarvikValue::subscribeToData(const QString& host, const QString& ord, const QString& data,
                                  std::function<void(SarvikValue&)> onUpdate) {
  synchronous_ = true;
  // Without an ord the node is the data path less its last step: "Floor/Room/temp" gives
  // "Floor/Room". A path without a slash is taken whole, since left(-1) returns the entire text.
  const QString node = ord.isEmpty() ? data.left(data.lastIndexOf(u'/')) : ord;
  auto follow = [this, host, node, data](const Ref<SarvikDataDefinition>& definition) {
    definition->setHost(host);
    definition->setNavOrd(node);
    definition->setData(data);
    // Stores without setDataDefinition, so the definition gets no parent and no event is sent.
    storeDefinition(definition);
  };
  // A bare definition serves at once, and the one from the server replaces it if the answer yields
  // one. Host, node and data are set on both.
  follow(make<SarvikDataDefinition>());
  SarvikAPI::getInstance(host, true)
      ->getSelfDataDefinitionXML(
          whileAlive(this,
                     [follow](const Ref<Object>& answer) {
                       if (const auto definition = SarvikDataFactory::fromAnswer(answer)) follow(definition);
                     }),
          data);
  if (onUpdate)
    addEventListener("valueChanged"_n,
                     Listener(nullptr, [this, onUpdate = std::move(onUpdate)](Event&) { onUpdate(*this); }));
  // On a value not polled before, this only plans the request, which goes out after this method
  // has returned.
  poll();
}

Ref<IMapValue> SarvikValue::clone(Object* parent) const {
  auto copy = make<SarvikValue>();
  copy->setParent(parent ? parent : this->parent().get());
  // The definition is cloned because it has a single parent; sharing it would take it away from
  // the original.
  if (dataDefinition_) copy->setDataDefinition(dataDefinition_->clone());
  // Follows the definition, which puts an enabled copy on the scheduler; a copy of a disabled
  // value leaves it again here.
  copy->setEnabled(enabled_);
  // Gives the copy something to show until its own first answer. It is not marked as live.
  copy->setRawValue(rawValue_);
  return copy;
}

}  // namespace sarvik
