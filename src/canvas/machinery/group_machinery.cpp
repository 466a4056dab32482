#include "canvas/machinery/group_machinery.h"

#include "canvas/binders/logic_binder_base.h"
#include "canvas/properties/property_values.h"
#include "canvas/repeaters/container_repeater.h"
#include "canvas/repeaters/item_renderers.h"
#include "core/weak_table.h"
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/walks/parent_search.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "runtime/application_mode.h"
#include "runtime/objects/fake_length_collection.h"
#include "toolkit/input/pointer.h"

namespace sarvik {

namespace {

constexpr double timeOfAMove = 100;  // milliseconds off the stage that do not count as having left

WeakTable<bool>& symbolInstances() {
  static auto& instances = *new WeakTable<bool>;
  return instances;
}

}  // namespace

GroupMachinery::GroupMachinery() = default;
GroupMachinery::~GroupMachinery() = default;

ILogicBinder* GroupMachinery::binder() {
  if (!binder_) binder_ = make<LogicBinderBase>(*this);
  return binder_;
}

// One that does something when it is touched is a button, also between what it holds. Others let the pointer
// pass there.
bool GroupMachinery::isTouchedAt(QPointF local) const {
  return QRectF(QPointF(), host().ownSize()).contains(local) && awaitsPointer(host());
}

void GroupMachinery::onDragEnter(DragEvent& event) {
  binder()->defaultDragEnterHandler(event);
}

void GroupMachinery::onDrapDrop(DragEvent& event) {
  binder()->defaultDragDropHandler(event);
}

void GroupMachinery::setBindableMousePosition(const QString& mode) {
  // The base class would ignore an unchanged mode too, but the update below would still run. That
  // update supplies coordinates at once instead of at the next mouse move.
  if (same(mode, bindableMousePosition())) return;
  ContainerMachinery::setBindableMousePosition(mode);
  updateMousePosition();
}

void GroupMachinery::setGroupLocked(bool locked) {
  change(groupLocked_, locked, "groupLocked"_n);
}

// --- on and off the stage ---

void GroupMachinery::addedToStage() {
  offStageCheck_.cancel();
  if (symbolMode_ && !isClean()) symbolInstances()[&host()] = true;
}

void GroupMachinery::removedFromStage() {
  offStageCheck_.cancel();
  // Moving to another parent takes the group off the stage briefly. Back after 40 ms,
  // addedToStage() cancels the check; still away after 100 ms, it is cleared.
  offStageCheck_ = after(timeOfAMove, &host(), [this] {
    if (!host().stage()) clearAll();
  });
}

std::vector<Ref<Container>> GroupMachinery::instances(const ClassInfo& type) {
  std::vector<Ref<Container>> found;
  for (const auto& instance : symbolInstances().keys())
    if (instance->isA(type)) found.emplace_back(dynamic_cast<Container*>(instance.get()));
  return found;
}

bool GroupMachinery::clearAll() {
  if (isClean()) return true;
  // Listening ends first, so that taking down the tables and properties cannot ask for another
  // script run. finishClearing() stays last because it sets the clean mark, which makes a second
  // call return at once.
  removeDynPropertiesListeners();
  removeAllMaps();
  destroyOwnedTables();
  setSarvikBehaviors(nullptr);
  removeChangeWatcher();
  setQuery(nullptr);
  symbolInstances().remove(&host());
  if (repeater_) repeater_->stop();
  finishClearing();
  return true;
}

// --- the repeater ---

SarvikItemRendererClassFactory* GroupMachinery::itemRendererFactory() const {
  return repeater_ ? repeater_->factory() : nullptr;
}

void GroupMachinery::setKvItemRenderer(const Value& given) {
  // A missing value and null are treated as one, so going from one to the other announces nothing.
  const Value markup = given.isNone() ? Value(nullptr) : given;
  if (same(markup, markup_)) return;
  const Value old = std::exchange(markup_, markup);
  // From no markup to the empty text nothing changes, and the container's own children stay.
  if (markup_.toBoolean() || itemRendererFactory()) {
    // Emptying a markup that was in use also comes here, because the factory exists: the repeater
    // gets an empty text and double clicks are switched off.
    if (!repeater_) repeater_ = make<ContainerRepeater>(host(), *this);
    repeater_->setMarkup(markup_.toBoolean() ? markup_.toText() : QString());
    host().setDoubleClickEnabled(markup_.toBoolean());
  }
  announceMember("kvItemRenderer"_n, old, markup_);
}

void GroupMachinery::dataChanged() {
  if (host().data().as<ObservableList>()) refreshItemRenderers();
}

void GroupMachinery::refreshItemRenderers() {
  if (!repeater_) repeater_ = make<ContainerRepeater>(host(), *this);
  repeater_->refresh();
}

bool GroupMachinery::isRefreshing() const {
  return repeater_ && repeater_->isRefreshing();
}

void GroupMachinery::setQuery(ISarvikRepeaterQuery* query) {
  if (query == this->query()) return;
  if (ISarvikRepeaterQuery* former = this->query()) former->setRepeater(nullptr);
  // The new query is stored before it is told of its repeater, so that it finds itself in place if
  // it reads back. The former one was released above.
  const Ref<Object> old = std::exchange(query_, dynamic_cast<Object*>(query));
  if (query) query->setRepeater(this);
  announceMember("query"_n, old, query_);
}

// With a count of 3, switching this on makes 3 rows. Switching it on at 0 leaves the data alone,
// while setting the count to 0 afterwards empties the rows. A negative count is stored but makes
// none.
void GroupMachinery::setSimpleRepeater(bool simple) {
  if (change(simpleRepeater_, simple, "simpleRepeater"_n) && simple && numRepeaterChildren_ > 0)
    updateSimpleRepeater();
}

void GroupMachinery::setNumRepeaterChildren(int count) {
  if (change(numRepeaterChildren_, count, "numRepeaterChildren"_n) && simpleRepeater_ && count >= 0)
    updateSimpleRepeater();
}

void GroupMachinery::updateSimpleRepeater() {
  setData(make<FakeLengthCollection>(numRepeaterChildren_));
}

bool GroupMachinery::hasCountedRows() const {
  return host().data().as<FakeLengthCollection>();
}

void GroupMachinery::handDown(IDynamicProperty& property) {
  const Container* holder =
      itemRendererFactory() && (simpleRepeater_ || query_) ? repeaterContainer() : nullptr;
  if (!holder) return;
  // Walks a copy of the child list, because an updated property may add or remove children on the
  // way.
  for (const Ref<Node>& child : std::vector(holder->children().content))
    ModelContainerUtil::updateDynamicProperty(&property, dynamic_cast<IRepeaterChildRenderer*>(child.get()));
}

// --- editing the renderer ---

Ref<Object> GroupMachinery::getInitialItemRenderer() {
  return ModelContainerUtil::getInitialItemRenderer(this, host().data());
}

void GroupMachinery::updateProperties(IRepeaterChildRenderer& renderer, int row) {
  ModelContainerUtil::updateProperties(renderer, this, host().data(), row);
}

void GroupMachinery::editItemRenderer() {
  if (!itemRendererFactory() || !isEditMode()) return;
  auto* stage = findParentOrOwnerOfType<ISarvikStageContainer>(&host());
  // The stage is looked up first, so no copy is made without one. The editor gets a fresh copy
  // built from the markup, not one of the rows on screen.
  const Ref<Container> copy =
      stage ? SarvikClipboard::instance().duplicateContainer(markup_.toText()) : nullptr;
  if (!copy) return;
  if (auto* renderer = dynamic_cast<IRepeaterChildRenderer*>(copy.get())) updateProperties(*renderer);
  NavigationManagerAdapter::instance().editor().initRendererComponentEditor(
      *copy, host(), QStringLiteral("kvItemRenderer"), *stage);
}

}  // namespace sarvik
