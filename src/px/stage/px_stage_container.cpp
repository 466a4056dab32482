/*
 * Loads a graphic by host and ord and builds it on a stage with a runtime and a context of its
 * own. A new ord waits until a commit finds both a host and a loader; load then fetches the markup
 * and completeLoad builds it, reports failures and tells of the change. Answers carry the number
 * of their question and count only while question_ still has it. Stages can be nested, so
 * clearing, scaling and the check for endless inclusion deal with inner or outer stages too.
 */
#include "px/stage/px_stage_container.h"

#include <QDebug>

#include "core/class_info.h"
#include "kvml/kvml_events.h"
#include "kvml/kvml_runtime_manager.h"
#include "live/contracts/while_alive.h"
#include "px/bindings/ord_value_listener.h"
#include "px/panes/placing/px_scroll_pane.h"
#include "px/panes/px_canvas_pane.h"
#include "px/reader/px_deserializer.h"
#include "px/shapes/px_shape_base.h"

namespace sarvik {

KV_REGISTER(PxStageContainer, StageContainer, "com.tolvane.px.stage")
    .property("host", &PxStageContainer::host, &PxStageContainer::setHost)
    .property("ord", &PxStageContainer::ord, &PxStageContainer::setOrd)
    .changes("ordChanged")
    .property("scaleToFit", &PxStageContainer::scaleToFit, &PxStageContainer::setScaleToFit)
    .property("pxSource", &PxStageContainer::pxSource)
    .method("loadPreviousOrd", &PxStageContainer::loadPreviousOrd)
    .method("deserializePx", &PxStageContainer::deserializePx)
    .event("ordChanged");

// The same for all ways to write it.
static QString plainOrd(QString ord) {
  // "station:|slot:/a|view:Graphic" and "slot:/a" both give "slot:/a".
  return ord.remove(DefaultPxContentLoader::view)
      .remove(QLatin1String("local:|"))
      .remove(QLatin1String("station:|"));
}

// With the stages of included graphics, but not what those show.
static std::vector<Ref<Node>> nodesOfGraphic(const PxStageContainer& stage) {
  std::vector<Ref<Node>> nodes = stage.children().content;
  // The list grows while it is walked, level by level, so it needs an index: inserting would
  // invalidate iterators. The Refs keep the nodes alive while callers take the graphic apart.
  for (size_t index = 0; index < nodes.size(); ++index) {
    if (dynamic_cast<PxStageContainer*>(nodes[index].get())) continue;
    const Node::Children& below = nodes[index]->children();
    for (const auto* layer : {&below.content, &below.above})
      nodes.insert(nodes.end(), layer->begin(), layer->end());
  }
  return nodes;
}

static Ref<List> bindingsOf(const Node& node) {
  if (const auto* widget = dynamic_cast<const PxWidget*>(&node)) return widget->ordValueListeners();
  if (const auto* shape = dynamic_cast<const PxShapeBase*>(&node)) return shape->ordValueListeners();
  return nullptr;
}

PxStageContainer::PxStageContainer() {
  // completeLoad reads renderError() straight after the markup is set, so the graphic must be
  // built by then.
  setAsync(false);
  setDeserializer(make<PxDeserializer>());
  PxContextManager::instance().registerContextForRuntime(context_, runtime());
}

PxStageContainer::~PxStageContainer() {
  PxContextManager::instance().clearContextForRuntime(runtime());
}

void PxStageContainer::createChildren() {
  StageContainer::createChildren();
  KvEventDispatcher::instance().addEventListener("reloadPxContent"_n, {this, &PxStageContainer::followLink});
}

// The dashboard's sweep holds what was removed for a while: it must not poll meanwhile.
void PxStageContainer::clearStage() {
  // Before the base clears the stage, as the nodes are found through its children. Nested stages
  // shut down their own graphics.
  for (const Ref<Node>& node : nodesOfGraphic(*this)) {
    IOrdValueListener::detach(bindingsOf(*node));
    if (auto* nested = dynamic_cast<PxStageContainer*>(node.get())) nested->shutDown();
  }
  StageContainer::clearStage();
}

void PxStageContainer::withdrawBindings() {
  for (const Ref<Node>& node : nodesOfGraphic(*this))
    if (const Ref<List> bindings = bindingsOf(*node))
      for (const Value& item : std::vector(bindings->items()))
        if (auto* binding = item.as<OrdValueListener>()) binding->withdraw();
}

void PxStageContainer::shutDown() {
  // The new number makes an answer still under way stale, and without a loader no later commit can
  // start a load.
  ++question_;
  contentLoader_ = nullptr;
  KvEventDispatcher::instance().removeEventListener("reloadPxContent"_n,
                                                    {this, &PxStageContainer::followLink});
  loadEnded();
  clearStage();
  PxContextManager::instance().clearContextForRuntime(runtime());
  KVMLRuntimeManager::instance().unregisterRuntime(runtime());
}

// --- which graphic ---

void PxStageContainer::setHost(const QString& host) {
  // A new host does not reload the graphic shown; it lets an ord that is still waiting be loaded.
  assign(context_->host_, host, "host"_n, [this] { invalidateProperties(); });
}

void PxStageContainer::setOrd(const QString& ord) {
  if (ord == context_->currentOrd_) return;
  context_->currentOrd_ = ord;
  // Drops the answer for the former ord at once, even if the new load has to wait.
  ++question_;
  ordChanged_ = true;
  invalidateProperties();
}

void PxStageContainer::setContentLoader(Ref<IPxContentLoader> loader) {
  contentLoader_ = std::move(loader);
  invalidateProperties();
}

void PxStageContainer::followLink(ReloadPxContentEvent& event) {
  // The dispatcher is shared by all stages, so each picks out the links of its own runtime.
  if (event.runtime() == runtime()) setOrd(event.contentOrd());
}

// Loading the earlier one enters it again.
void PxStageContainer::loadPreviousOrd() {
  QStringList& history = context_->history_;
  // With A and B in the history and B shown, B is dropped and A taken out; load then enters A
  // again. With A alone, the stage becomes empty.
  if (!history.isEmpty()) history.removeLast();
  setOrd(history.isEmpty() ? QStringLiteral("") : history.takeLast());
}

// --- loading ---

void PxStageContainer::commitProperties() {
  StageContainer::commitProperties();
  // The flag is tested last, so it stays up until there are a host and a loader.
  if (!host().isEmpty() && contentLoader_ && std::exchange(ordChanged_, false)) load();
}

void PxStageContainer::load() {
  const auto complete = [this, question = ++question_](const QString& markup, const QString& failure) {
    if (question == question_) completeLoad(markup, failure);
  };
  loadStarted();
  // Put off, so that the stage is not rebuilt in the middle of its commit. An empty ord does not
  // enter the history.
  if (ord().isEmpty()) return callLater([complete] { complete({}, {}); });
  context_->history_ += ord();
  if (const QString reason = reasonToRefuse(); !reason.isNull())
    return callLater([complete, reason] { complete({}, reason); });
  const QString failure =
      QStringLiteral("The graphic \"%1\" could not be loaded from %2.").arg(ord(), host());
  // Keeps the loader alive during the call, even if the stage is given another meanwhile.
  const Ref<IPxContentLoader> loader = contentLoader_;
  loader->loadPxContent(*context_, ord(), whileAlive(this, [complete, failure](const QString& markup) {
    complete(markup, markup.isEmpty() ? failure : QString());
  }));
}

// A null text means go ahead. The ords are compared in plain form, and the same ord on another
// host is no repetition.
QString PxStageContainer::reasonToRefuse() const {
  int depth = 0;
  for (const Component* above = parent(); above; above = above->parent()) {
    const auto* outer = dynamic_cast<const PxStageContainer*>(above);
    if (!outer) continue;
    if (outer->host() == host() && plainOrd(outer->ord()) == plainOrd(ord()))
      return QStringLiteral("The graphic \"%1\" includes itself.").arg(ord());
    if (++depth >= deepest)
      return QStringLiteral("The graphic \"%1\" lies within too many others.").arg(ord());
  }
  return {};
}

void PxStageContainer::completeLoad(const QString& markup, const QString& failure) {
  // Listeners may let go of the stage while it is being rebuilt; this holds it to the end.
  const Ref<PxStageContainer> self = this;
  loadEnded();
  assign(pxSource_, markup.isNull() ? QStringLiteral("") : markup, "pxSource"_n);
  deserializePx(markup);
  // Asked before the failure is shown, which would count as a render error: a failed fetch still
  // tells that the ord changed, while markup that could not be read does not.
  const bool wasRead = renderError().isNull();
  if (!failure.isNull()) showRenderError(failure);
  if (!renderError().isNull()) qWarning().noquote() << "Px graphic" << ord() + ':' << renderError();
  if (wasRead) dispatch("ordChanged"_n);
}

void PxStageContainer::deserializePx(const QString& markup) {
  const Ref<PxStageContainer> self = this;
  setMxml(markup);
  // The descriptors would keep brushes and bindings beyond the life of their widgets.
  if (KVMLDeserializerResult* result = runtime()->deserializationResult())
    result->rootVisualComponentDescriptor = nullptr;
  if (scaleToFit_) applyScaleToFit();
}

// --- scale to fit ---

void PxStageContainer::setScaleToFit(bool fit) {
  assign(scaleToFit_, fit, "scaleToFit"_n);
  applyScaleToFit();
}

void PxStageContainer::applyScaleToFit() {
  for (const Ref<Node>& node : nodesOfGraphic(*this)) {
    if (auto* canvas = dynamic_cast<PxCanvasPane*>(node.get())) canvas->setForceFitRatio(scaleToFit_);
    if (auto* scroller = dynamic_cast<PxScrollPane*>(node.get())) scroller->invalidateDisplay();
    // nodesOfGraphic stops at nested stages, so these pass the setting on to their own graphics.
    if (auto* nested = dynamic_cast<PxStageContainer*>(node.get())) nested->setScaleToFit(scaleToFit_);
  }
}

}  // namespace sarvik
