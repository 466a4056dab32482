#include "dialogs/points/data_action_action.h"

#include "core/class_info.h"
#include "core/list_of.h"
#include "dialogs/points/data_action_menu.h"
#include "live/values/value.h"
#include "runtime/objects/list_items.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

KV_REGISTER(DataActionAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "DataActionAction")
    .feature(ActionName{"Data Action"})
    .member("actions")
    .bindingOnly()
    .property("dataDefinition", &DataActionAction::dataDefinition, &DataActionAction::setDataDefinition)
    .property("action", &DataActionAction::action, &DataActionAction::setAction)
    .property("dataOrd", &DataActionAction::dataOrd, &DataActionAction::setDataOrd)
    .bindingOnly();

QString nodeOfDataOrd(const QString& ord) {
  const qsizetype slash = ord.lastIndexOf(u'/');
  return slash < 0 || slash + 1 == ord.size() ? ord : ord.left(slash);
}

DataActionAction::DataActionAction() = default;

DataActionAction::~DataActionAction() {
  DataActionAction::clear();
}

// --- the point ---

void DataActionAction::setDataDefinition(const Ref<SarvikDataDefinition>& definition) {
  if (definition == dataDefinition_) return;
  const Listener loaded(this, &DataActionAction::definitionLoaded);
  if (dataDefinition_) {
    dataDefinition_->removeEventListener("dataDefinitionUpdated"_n, loaded);
    if (dataDefinition_->parent() == this) dataDefinition_->setParent(nullptr);
    if (action_ && action_->dataDefinition() == dataDefinition_) action_->setDataDefinition(nullptr);
  }
  available_.clear();
  assign(dataDefinition_, definition, "dataDefinition"_n, [&] {
    if (!dataDefinition_) return;
    // A live value that shares it hears of its updates as its parent.
    if (!dynamic_cast<SarvikValue*>(dataDefinition_->parent().get())) dataDefinition_->setParent(this);
    dataDefinition_->addEventListener("dataDefinitionUpdated"_n, loaded);
    if (dataDefinition_->actions()->length() > 0) return definitionLoaded();
    callLater(this, [this] { reloadDefinition(); });
  });
}

// Outside of a dashboard a point without a host has nobody to ask.
void DataActionAction::reloadDefinition() {
  const Ref<SarvikDataDefinition> point = dataDefinition_;
  if (!point) return;
  if (point->actualHost().isNull()) {
    point->resetCtx();
    point->ctx();
  }
  if (!point->actualHost().isNull()) point->updateDataDefinition();
}

void DataActionAction::definitionLoaded() {
  const Ref<DataActionAction> kept = this;
  setDataDefinition(dataDefinition_->refreshDataDefintionType());
  if (!dataDefinition_) return;
  available_.clear();
  for (const Value& item : dataDefinition_->actions()->toArray())
    if (auto* offered = item.as<SarvikDataAction>()) {
      available_ += offered->name();
      offered->setParent(this);
    }
  setActions(dataDefinition_->actions());
}

void DataActionAction::setAction(const Ref<SarvikDataAction>& action) {
  assign(action_, action, "action"_n, [this] {
    if (action_) action_->setParent(this);
  });
}

void DataActionAction::setDataOrd(const QString& ord) {
  const Ref<SarvikDataDefinition> point = dataDefinition_;
  if (!point || ord.isNull() || ord == point->data()) return;
  point->setData(ord);
  point->setNavOrd(nodeOfDataOrd(ord));
  reloadDefinition();
}

// --- running ---

void DataActionAction::execute(Event* event, bool) {
  const Ref<DataActionAction> kept = this;
  clear();
  if (!dataDefinition_) return;
  // The host may have been away when the dashboard was opened.
  if (available_.isEmpty() && !dataDefinition_->updateInProgress()) return reloadDefinition();
  if (action_) return runChosen(event);
  std::vector<Value> offered;
  for (const Value& item : itemsOf(actions_))
    if (auto* action = item.as<SarvikDataAction>(); action && available_.contains(action->name())) {
      action->setDataDefinition(dataDefinition_);
      offered.push_back(item);
    }
  offer(std::move(offered), event);
}

void DataActionAction::runChosen(const Event* event) {
  const Ref<SarvikDataAction> action = action_;
  if (!available_.contains(action->name())) return;
  if (!action->dataDefinition()) action->setDataDefinition(dataDefinition_);
  if (!action->parameterType().isEmpty() && paremeter_.isNull()) return offer({action}, event);
  action->invoke({}, argument(), action->useDuration() ? QString::number(duration_) : QString());
}

Value DataActionAction::argument() const {
  const QString type = action_ ? action_->parameterType() : QString();
  if (type == u"boolean" && paremeter_.isEmpty()) return "false";
  if (type.indexOf(u'|') <= 0 || !paremeter_.contains(u'|')) return toValue(paremeter_);
  const QStringList pieces = paremeter_.split(u'|');
  return listOf(pieces);
}

void DataActionAction::offer(std::vector<Value> actions, const Event* event) {
  const auto* press = dynamic_cast<const PointerEvent*>(event);
  auto* target = dynamic_cast<Component*>(eventTarget_.get());
  if (actions.empty() || !press || !target || !target->stage()) return;
  menu_ = make<SarvikDataActionMenu>();
  menu_->setDataProvider(make<ObservableList>(std::move(actions)));
  menu_->show(*target, press->stagePoint);
}

void DataActionAction::clear() {
  if (const Ref<SarvikDataActionMenu> menu = std::exchange(menu_, nullptr)) menu->close();
}

Ref<BaseBehaviorAction> DataActionAction::clone(Object*, Object*) const {
  auto copy = make<DataActionAction>();
  if (action_) copy->setAction(action_->clone());
  if (actions_) copy->setActions(make<ObservableList>());
  for (const Value& item : itemsOf(actions_))
    if (const auto* action = item.as<SarvikDataAction>()) copy->actions_->addItem(action->clone());
  if (dataDefinition_) copy->setDataDefinition(dataDefinition_->clone());
  copy->setParemeter(paremeter_);
  copy->setDuration(duration_);
  copy->setBindDuration(bindDuration_);
  copy->setBindDataOrd(bindDataOrd_);
  return copy;
}

}  // namespace sarvik
