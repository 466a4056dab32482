/*
 * Runs a drill-down as a state machine that its owner drives: a changed setting puts the state
 * back, enter() tells the owner, and the owner's next commit() starts the load that the state asks
 * for. With an empty unit the parent definition is completed first, from its first child; then
 * walkLevels() gathers the values below it. Connector callbacks carry the number in load_ under
 * which they were made, so answers to a superseded load are dropped. One timer, timeOut_, serves
 * both as the time limit of a load and as the delay before a retry.
 */
#include "live/walks/drill_down_loader.h"

#include "core/class_info.h"
#include "core/rest.h"
#include "live/contracts/ienergy_manager_api.h"
#include "live/definitions/data_factory.h"
#include "live/nodes/tree_node.h"
#include "live/values/value_series.h"
#include "live/walks/level_walk.h"
#include "runtime/timing/time_tracer.h"

namespace sarvik {

namespace {

constexpr double pauseAfterFailure = 60'000;  // a screen on a wall has nobody to ask again

Ref<ISarvikAPI> secondConnectorOf(const SarvikDataDefinition& definition) {
  return SarvikAPI::getInstance(definition.actualHost(), true);
}

void takeWhatIsMissing(SarvikDataDefinition& target, const SarvikDataDefinition& source) {
  for (const Property* property : SarvikDataDefinition::staticClass().properties()) {
    // Writes only where the target has nothing and the source has something, so what the parent
    // already says wins over the child.
    if (!property->read || !property->write || !property->read(target).isNone()) continue;
    if (const Value value = property->read(source); !value.isNone()) property->write(target, value);
  }
}

}  // namespace

// --- settings ---

void DrillDownLoader::setParent(const Ref<SarvikDataDefinition>& definition) {
  if (parent_) parent_->removeEventListener("dataDefinitionUpdated"_n, parentUpdated_);
  parent_ = definition;
  if (!parent_) {
    // No load to give up and nothing to report. Otherwise the load fails, and as parent_ is null
    // by now, enter() plans no retry.
    if (state_ == State::NotInitialized) return;
    cancel();
    return enter(State::LoadingFailed);
  }
  parent_->setParent(&owner_);
  parent_->addEventListener("dataDefinitionUpdated"_n, parentUpdated_);
  // node_ and tags_ outlive a definition, so one that arrives later gets them too; while they are
  // empty, it keeps its own.
  if (!node_.isEmpty()) parent_->setNavOrd(node_);
  if (!tags_.isEmpty()) parent_->setTags(tags_);
  reset();
}

void DrillDownLoader::setLevel(int level) {
  level_ = isDrillDownLevel(level) ? level : 1;
  if (level_ == level) reset();
}

void DrillDownLoader::setNode(const QString& ord) {
  trace("set overridenParentNode. Value = " + ord);
  node_ = ord;
  if (ord.isEmpty() || !parent_) return;
  parent_->setNavOrd(ord);
  reset();
}

void DrillDownLoader::setTags(const QString& tags) {
  trace("set overridenParentTags. Value = " + tags);
  tags_ = tags;
  if (tags.isEmpty() || !parent_) return;
  parent_->setTags(tags);
  reset();
}

// --- states ---

QString DrillDownLoader::stateText() const {
  return toValue(state_).toText();
}

void DrillDownLoader::trace(const QString& step) const {
  TimeTracer::instance().trace0("  CALL " + owner_.toText() + ": " + step);
}

void DrillDownLoader::enter(State state) {
  timeOut_.cancel();
  state_ = state;
  if (state == State::LoadingFailed && parent_)
    timeOut_ = Rest::after(pauseAfterFailure, &owner_, [this] { reset(); });
  changed_();
}

void DrillDownLoader::reset() {
  ++load_;
  enter(State::NotInitialized);
}

void DrillDownLoader::reloadAnew() {
  // With the unit gone, the next commit() begins at the parent definition instead of going
  // straight to the children.
  if (const Ref<SarvikDataDefinition> parent = parent_) parent->setUnit({});
  reset();
}

void DrillDownLoader::cancel() {
  ++load_;
  timeOut_.cancel();
  dropChildren();
  state_ = State::NotInitialized;
}

bool DrillDownLoader::commit(bool mayBegin, Kind kind) {
  trace("commitProperties. State = " + stateText());
  // Sets state_ directly, since enter() would call the owner back in the middle of its commit. A
  // state that is already loading is kept, and its load begins anew under a new number.
  if (state_ == State::NotInitialized && mayBegin && parent_)
    state_ = parent_->unit().isEmpty() ? State::ParentDefinitionLoading : State::ChildNodesLoading;
  if (!isLoading()) return false;
  if (state_ == State::ParentDefinitionLoading)
    loadParentDefinition();
  else
    loadChildren(kind);
  return true;
}

// --- loads ---

template <class Call>
auto DrillDownLoader::whileCurrent(Call call) {
  // Takes the number at the time of this call, so beginLoad() has to come first. A time-out leaves
  // load_ alone, which lets a late answer through until a reset or a new load.
  return whileAlive(&owner_, [this, load = load_, call](const auto&... answer) {
    if (load == load_) call(answer...);
  });
}

void DrillDownLoader::beginLoad(double timeLimit) {
  ++load_;
  limitTime(timeLimit);
}

void DrillDownLoader::limitTime(double milliseconds) {
  timeOut_.cancel();
  timeOut_ = after(milliseconds, &owner_, [this] {
    trace("dataLoadingTimeoutHandler");
    enter(State::LoadingFailed);
  });
}

void DrillDownLoader::loadParentDefinition() {
  trace("loadParentDefinition");
  beginLoad(PARENT_DATA_DEFINITION_LOADING_TIMEOUT);
  const Ref<SarvikDataDefinition> parent = parent_;
  secondConnectorOf(*parent)->getFirstChildByData(
      whileCurrent([this](const Ref<SarvikTreeNode>& node) { askForDefinition(node); }), *parent);
}

void DrillDownLoader::askForDefinition(const SarvikTreeNode* firstChild) {
  if (!firstChild) return enter(State::LoadingFailed);
  // The second question of the same load: the time starts again, the number stays.
  limitTime(PARENT_DATA_DEFINITION_LOADING_TIMEOUT);
  const auto definition = make<SarvikDataDefinition>();
  definition->setParent(&owner_);  // the way to the context
  definition->setHost(parent_->actualHost());
  definition->setNavOrd(firstChild->navOrd());
  definition->setData(parent_->data());
  definition->setTags(parent_->tags());
  definition->setName(parent_->name());
  secondConnectorOf(*parent_)->getDataDefinitionXML(
      whileCurrent([this](const Ref<Xml>& element) { takeDefinition(element); }), *definition);
}

void DrillDownLoader::takeDefinition(const Xml* element) {
  const Ref<SarvikDataDefinition> parent = parent_;
  const uint32_t load = load_;
  // The answer is not looked at here, so a null one leads on as well. A parent named "kWh" gets
  // that as unit and description, an unnamed one "kW".
  if (isOnEnergyManager(*parent)) {
    parent->setUnit(parent->name().isEmpty() ? QStringLiteral("kW") : parent->name());
    parent->setUnitDescription(parent->unit());
  } else if (element) {
    takeWhatIsMissing(*parent, *SarvikDataFactory::fromXML(*element));
  } else {
    dropChildren();
    return enter(State::LoadingFailed);
  }
  // Goes on even if the unit is still empty. commit() looks at the unit only in "Not initialized",
  // so this cannot loop.
  if (load == load_) enter(State::ChildNodesLoading);  // else a binding has changed the settings meanwhile
}

void DrillDownLoader::loadChildren(Kind kind) {
  trace("getChildrenDataDefinitions");
  dropChildren();
  // One limit for the whole walk, however many questions it takes.
  beginLoad(CHILD_NODES_LOADING_TIMEOUT);
  const Ref<ISarvikAPI> connector = secondConnectorOf(*parent_);
  const Ref<SarvikValue> start =
      kind == Kind::Series ? Ref<SarvikValue>(make<SarvikValueSeries>()) : make<SarvikValue>();
  start->setEnabled(false);
  start->setDataDefinition(parent_->clone());
  if (level_ == 0) start->setEnabled(true);
  // walkLevels() treats a failed question like one without children; this flag tells them apart at
  // the end. If one of three parents fails and the others have children, those are delivered, but
  // an empty result after a failure is a failed load.
  const auto hasFailed = std::make_shared<bool>(false);
  auto ask = [connector, hasFailed](const Value& item, const ISarvikAPI::ListReply& reply) {
    auto* value = item.as<SarvikValue>();
    if (!value) return reply(nullptr);
    auto take = [reply, hasFailed](const Ref<ObservableList>& children) {
      if (!children) *hasFailed = true;
      reply(children);
    };
    connector->getDrillDownData(take, *value);
  };
  auto done = [this, hasFailed](const std::vector<Value>& children) {
    if (children.empty() && *hasFailed) return enter(State::LoadingFailed);
    takeChildren(children);
  };
  // Once the load is superseded, `ask` no longer replies, which ends the walk, and `done` is held
  // back too.
  walkLevels(start, level_, whileCurrent(ask), whileCurrent(done));
}

void DrillDownLoader::takeChildren(const std::vector<Value>& children) {
  // Values without a definition are left out, so "Data loaded" can come with no children at all.
  for (const Value& child : children)
    if (auto* value = child.as<SarvikValue>(); value && value->dataDefinition())
      children_.emplace_back(value);
  enter(State::DataLoaded);
}

}  // namespace sarvik
