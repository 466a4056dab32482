/*
 * Keeps the state that dashboard containers share and turns changes to it into effects on the
 * host. Setters store a value, announce it and, for filters and the script, only leave a request.
 * commitFilters() and commitScriptProperties() serve these requests later, so several changes cost
 * one update. The script runner and the collections are made on first use. Mask partners are held
 * weakly, and stage, list and parent events arrive through receiver objects whose release ends the
 * listening. finishClearing() undoes these effects, after which both commit steps do nothing.
 */
#include "canvas/machinery/container_machinery.h"

#include <algorithm>

#include "canvas/machinery/container_script.h"
#include "core/error.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/palette/widget_chooser.h"
#include "inspector/facade/property_inspector_manager.h"
#include "toolkit/stage.h"

namespace sarvik {

ContainerMachinery::ContainerMachinery() = default;
ContainerMachinery::~ContainerMachinery() = default;

void ContainerMachinery::finishClearing() {
  // Without this reset a pending request would outlive the clearing. markClean() comes last, and
  // from then on the commit steps and setBindableMousePosition() refuse to start anything.
  filtersChanged_ = false;
  host().setFilters({});
  cleanMask();
  pointerListener_ = nullptr;
  if (runner_) runner_->takeBackReferences();
  markClean();
}

// --- the script ---

ContainerScript& ContainerMachinery::runner() {
  if (!runner_) runner_ = make<ContainerScript>(host(), *this);
  return *runner_;
}

void ContainerMachinery::setScript(const QString& text) {
  // An empty text asks for no run. A request made earlier is dropped by commit() if the text is
  // empty by then.
  if (change(script_, text, "script"_n) && !text.isEmpty()) runner().requestRun();
}

void ContainerMachinery::setExecuteOnChange(bool execute) {
  // Turning it off takes the same path: commit() stops the old listening and starts anew only if
  // the flag is set at that moment.
  if (change(executeOnChange_, execute, "executeOnChange"_n)) runner().requestListening();
}

void ContainerMachinery::setExecuteTrigger(bool) {
  runner().requestRun();
}

void ContainerMachinery::setDynamicProperties(const Ref<ObservableList>& properties) {
  PropertyMachinery::setDynamicProperties(properties);
  if (executeOnChange_) runner().requestListening();
}

void ContainerMachinery::refreshPI() {
  PropertyInspectorManager::refreshShownInspector();
}

void ContainerMachinery::commitScriptProperties() {
  // The local reference keeps the runner alive until commit() returns, even if the script makes
  // the container go away.
  if (const Ref<ContainerScript> runner = runner_; runner && !isClean()) runner->commit();
}

void ContainerMachinery::removeDynPropertiesListeners() {
  if (runner_) runner_->stopListening();
}

// --- behaviours, filters, transform ---

SarvikBehaviorCollection* ContainerMachinery::sarvikBehaviors() const {
  if (behaviors_) return *behaviors_;
  behaviors_ = make<SarvikBehaviorCollection>();
  retargetBehaviors();
  return *behaviors_;
}

void ContainerMachinery::setSarvikBehaviors(SarvikBehaviorCollection* behaviors) {
  const Ref<SarvikBehaviorCollection> old = std::exchange(behaviors_, behaviors).value_or(nullptr);
  if (behaviors == old) return;
  if (old) old->setTarget(nullptr);
  retargetBehaviors();
  announceMember("sarvikBehaviors"_n, old, behaviors);
}

void ContainerMachinery::retargetBehaviors() const {
  const Ref<SarvikBehaviorCollection> behaviors = behaviors_.value_or(nullptr);
  if (!behaviors) return;
  behaviors->setTarget(chart());
  if (!behaviors->parent()) behaviors->setParent(&host());
}

bool ContainerMachinery::checkSelected(Event* event) {
  // One event may be passed in repeatedly but toggles once. From unselected, event A gives true, A
  // again stays true, and a new event B gives false. A null event only reads the state.
  if (event && event != lastSelectEvent_) {
    lastSelectEvent_ = event;
    setSelected(!selected_);
  }
  return selected_;
}

SarvikFilterCollection* ContainerMachinery::sarvikFilters() const {
  if (filters_) return *filters_;
  filters_ = make<SarvikFilterCollection>();
  (*filters_)->setParent(&host());
  return *filters_;
}

void ContainerMachinery::setSarvikFilters(SarvikFilterCollection* filters) {
  const Ref<SarvikFilterCollection> old = std::exchange(filters_, filters).value_or(nullptr);
  if (filters == old) return;
  if (old) old->setParent(nullptr);
  if (filters) filters->setParent(&host());
  updateFilters();
  announceMember("sarvikFilters"_n, old, filters);
}

void ContainerMachinery::updateFilters() {
  filtersChanged_ = true;
  host().invalidateProperties();
}

void ContainerMachinery::commitFilters() {
  if (!std::exchange(filtersChanged_, false) || isClean()) return;
  const Ref<SarvikFilterCollection> own = filters_.value_or(nullptr);
  const Ref<TransformProxy> transform = transform_.value_or(nullptr);
  auto filters = own ? own->toFilterArray() : std::vector<Ref<Filter>>();
  // The colour matrix goes ahead of the container's own filters: two of its own give matrix,
  // first, second. With neither, the empty array is still set and takes off the former filters.
  if (transform && transform->colorMatrixFilter())
    filters.emplace(filters.begin(), transform->colorMatrixFilter());
  host().setFilters(std::move(filters));
}

TransformProxy* ContainerMachinery::transformProxy() const {
  if (transform_) return *transform_;
  transform_ = make<TransformProxy>();
  (*transform_)->setTarget(&host());
  return *transform_;
}

void ContainerMachinery::setTransformProxy(TransformProxy* proxy) {
  const Ref<TransformProxy> old = std::exchange(transform_, proxy).value_or(nullptr);
  if (proxy == old) return;
  if (old) old->setTarget(nullptr);
  if (proxy) proxy->setTarget(&host());
  // A former proxy may have left its colour matrix among the host's filters, so its going needs a
  // rebuild too.
  if (old || (proxy && proxy->colorMatrixFilter())) updateFilters();
  announceMember("transformProxy"_n, old, proxy);
}

// --- masks ---

ISarvikContainer* ContainerMachinery::maskComp() const {
  return dynamic_cast<ISarvikContainer*>(mask_.get());
}

ISarvikContainer* ContainerMachinery::maskTarget() const {
  return dynamic_cast<ISarvikContainer*>(masked_.get());
}

// Painting one of two nested containers through the other would never end.
Container* ContainerMachinery::acceptedPartner(ISarvikContainer* other) const {
  auto* partner = dynamic_cast<Container*>(other);
  if (!partner || !(partner->contains(&host()) || host().contains(partner))) return partner;
  reportError(&host(), QStringLiteral("No mask link with %1: one holds the other").arg(partner->describe()));
  return nullptr;
}

void ContainerMachinery::setMaskComp(ISarvikContainer* mask) {
  if (mask == maskComp()) return;
  const Ref<Container> old = mask_.get();
  const Ref<Container> partner = acceptedPartner(mask);
  // Runs also when the partner was refused, so a refused mask leaves the container with no mask at
  // all.
  cleanMask();
  if (partner) {
    // The partner's setMaskTarget() runs its own cleanMask(), so a container that it masked until
    // now loses its mask here.
    mask->setMaskTarget(this);
    mask_ = partner;
    SarvikBindingUtils::checkSetBinding(&host(), "maskComp"_n, partner);
    host().setCacheAsBitmap(true);
    partner->setCacheAsBitmap(true);
    host().setMask(partner);
  }
  if (partner != old) announceMember("maskComp"_n, old, partner);
}

void ContainerMachinery::setMaskTarget(ISarvikContainer* masked) {
  if (masked == maskTarget()) return;
  const Ref<Container> old = masked_.get();
  const Ref<Container> partner = acceptedPartner(masked);
  cleanMask();
  masked_ = partner;
  if (partner != old) announceMember("maskTarget"_n, old, partner);
}

void ContainerMachinery::cleanMask() {
  ISarvikContainer* mask = maskComp();
  ISarvikContainer* masked = maskTarget();
  // A destroyed partner reads as null but still counts as a link, so that the host's mask and
  // bitmap caching are reset.
  const bool wasLinked = mask || masked || mask_.expired() || masked_.expired();
  // Both ends are forgotten before the partners are called, because they call back. If A is masked
  // by B, A clears and calls B.setMaskTarget(nullptr); B then finds that A.maskComp() is no longer
  // B and stops. With the fields still set, the two would call each other without end.
  mask_ = masked_ = nullptr;
  if (!wasLinked) return;
  host().setMask(nullptr);
  host().setCacheAsBitmap(false);
  if (mask) {
    SarvikBindingUtils::unbindProperty(&host(), "maskComp"_n);
    mask->setMaskTarget(nullptr);
  }
  if (masked && masked->maskComp() == this) masked->setMaskComp(nullptr);
}

// --- the pointer ---

void ContainerMachinery::setBindableMousePosition(const QString& mode) {
  if (!change(pointerMode_, mode, "bindableMousePosition"_n)) return;
  // Ends the old listening whatever the new mode is; modes other than the two below leave nothing
  // listening.
  pointerListener_ = nullptr;
  if (isClean() || (mode != u"all" && mode != u"boundary")) return;
  pointerListener_ = make<Object>();
  Stage::instance().addEventListener("mouseMove"_n,
                                     {pointerListener_, [this](Event&) { updateMousePosition(); }});
}

void ContainerMachinery::updateMousePosition() {
  if (!pointerListener_) return;
  const Ref<Container> kept = &host();
  QPointF point = kept->globalToLocal(Stage::instance().pointer());
  if (pointerMode_ == u"boundary") {
    // At a width of 200, a local x of 230 becomes 200 and -15 becomes 0. The lower bound is
    // applied last, so a negative size yields 0.
    point.setX(std::max(0.0, std::min(point.x(), kept->width())));
    point.setY(std::max(0.0, std::min(point.y(), kept->height())));
  }
  setBindableMouseX(point.x());
  setBindableMouseY(point.y());
}

void ContainerMachinery::setBindableMouseX(double x) {
  if (acceptsPointerCoordinate(x)) change(pointerX_, x, "bindableMouseX"_n);
}

void ContainerMachinery::setBindableMouseY(double y) {
  if (acceptsPointerCoordinate(y)) change(pointerY_, y, "bindableMouseY"_n);
}

// --- visibility ---

void ContainerMachinery::setKvVisible(bool visible) {
  if (visible == kvVisible_) return;
  kvVisible_ = visible;
  const bool wasShown = host().visible();
  // Hiding notes what was shown. If `visible` is set to false meanwhile, that replaces the note,
  // and the container stays hidden when kvVisible returns.
  if (!visible) rememberedVisible_ = wasShown;
  // Naming Node passes by the override in WithMachinery. With kvVisible_ already false, that
  // override would only overwrite the remembered value and hide nothing.
  host().Node::showSilently(visible && rememberedVisible_);
  if (host().visible() != wasShown) announceMember("visible"_n, wasShown, !wasShown);
  host().dispatch("kvVisibleChanged"_n);
  announceMember("kvVisible"_n, !visible, visible);
}

bool ContainerMachinery::isVisibleOverruled() const {
  return !kvVisible_ && rememberedVisible_ && !SarvikBindingUtils::getBindingDescriptor(&host(), "visible"_n);
}

bool ContainerMachinery::keepsVisibilityForLater(bool visible) {
  if (!kvVisible_) rememberedVisible_ = visible;
  return !kvVisible_;
}

// --- for the editor ---

void ContainerMachinery::setCommonLocked(bool locked) {
  if (locked == commonLocked_) return;
  commonLocked_ = locked;
  host().dispatch("updateQuilletModel"_n);
  host().dispatch("commonLockedChanged"_n);
  announceMember("commonLocked"_n, !locked, locked);
}

void ContainerMachinery::setSnappingPoints(const Ref<ObservableList>& points) {
  if (!change(snappingPoints_, points, "snappingPoints"_n)) return;
  snappingListener_ = points ? make<Object>() : nullptr;
  if (!points) return;
  points->addEventListener("collectionChange"_n,
                           {snappingListener_, [this](Event& event) {
                              snappingPointsChanged(dynamic_cast<CollectionEvent&>(event));
                            }});
}

void ContainerMachinery::snappingPointsChanged(const CollectionEvent& event) {
  if (event.kind() != CollectionEvent::Kind::Remove || widgetUid().isEmpty()) return;
  if (IXMLWidgetChooser* palette = getWidgetChooser(host()))
    palette->updateLinksAfterDeletion(widgetUid(), event.position());
}

// --- among its siblings ---

int ContainerMachinery::indexPosition() const {
  const auto* parent = dynamic_cast<const Container*>(host().parent());
  return parent ? parent->getChildIndex(&host()) : -1;
}

// Only a container whose index somebody watches listens: a thousand siblings would else hear of each other.
void ContainerMachinery::watchSiblings() {
  // The flag must be set before hostParentChanged() runs, which would otherwise return at once.
  // Later watchers find it set and add nothing.
  if (!std::exchange(isIndexWatched_, true)) hostParentChanged();
}

void ContainerMachinery::hostParentChanged() {
  if (!isIndexWatched_) return;
  Component* parent = host().parent();
  // Replacing the receiver ends the listening on the former parent, so a container that moves
  // hears of its present siblings alone.
  siblingListener_ = parent && followsChildrenOf(*parent) ? make<Object>() : nullptr;
  if (!siblingListener_) return;
  const Listener tell(siblingListener_, [this](Event&) { host().dispatch("indexPositionChanged"_n); });
  parent->addEventListener("childAdd"_n, tell);
  parent->addEventListener("childRemove"_n, tell);
}

}  // namespace sarvik
