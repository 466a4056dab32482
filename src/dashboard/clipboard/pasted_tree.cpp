/*
 * Carries a pasted root from the stage that built it to the document where it is first placed. The
 * constructor detaches the root, takes over the stage's ids and unregisters its runtime. settle(),
 * called directly or by the root's addedToStage event, hands all this to the runtime of the new
 * parent and clears the stage. A null stage_ marks a tree that has settled or never had a root.
 */
#include "dashboard/clipboard/pasted_tree.h"

#include "core/error.h"
#include "dashboard/contracts/ikvml_include.h"
#include "dashboard/walks/object_walk.h"
#include "kvml/internal_document.h"
#include "kvml/kvml_runtime_manager.h"
#include "live/contracts/irelativizable.h"

namespace sarvik {

PastedTree::PastedTree(Ref<StageContainer> stage) : stage_(std::move(stage)) {
  if (stage_->numChildren() == 0) return;
  newRoot_ = dynamic_cast<Component*>(stage_->getChildAt(0));
  root_ = newRoot_;
  stage_->removeChild(newRoot_);
  KVMLRuntime& runtime = *stage_->runtime();
  // From now on the tree's place says which document it belongs to; while it has none that is its owner.
  newRoot_->setOwner(stage_);
  KVMLRuntimeManager::instance().unregisterRuntime(&runtime, true);
  for (const auto& [id, value] : runtime.internalDocument().entries())
    ids_.push_back({id, value.isObject() ? Value() : value, value.object()});
  runtime.internalDocument().clear();
  companions_ = runtime.takeRootObjects();
  root_->addEventListener("addedToStage"_n, {this, &PastedTree::settle});
}

void PastedTree::settle() {
  const Ref<Component> root = root_.get();
  if (!stage_ || !root) return;
  // Both checks come before any change, so after an Error a later call can still settle the tree.
  if (!root->parent()) throw Error(QStringLiteral("Invalid parent"));
  auto& manager = KVMLRuntimeManager::instance();
  const Ref<KVMLRuntime> runtime =
      dynamic_cast<KVMLRuntime*>(manager.getRuntimeForObject(root->parent(), false));
  if (!runtime) throw Error(QStringLiteral("Invalid runtime"));

  // Cleared before the steps below, so a nested call returns at once, while `former` keeps the
  // stage alive to the end.
  const Ref<StageContainer> former = std::exchange(stage_, nullptr);
  root->removeEventListener("addedToStage"_n, {this, &PastedTree::settle});
  // An owner set in the meantime is left alone.
  if (root->owner() == former.get()) root->setOwner(nullptr);
  moveIds(runtime->internalDocument());
  runtime->adopt(*former->runtime());
  manager.unregisterRuntime(former->runtime(), true);
  former->stageClearAll();

  std::vector<Ref<Object>> objects;
  const auto enter = [&](Object& object, const ObjectWalk::Way&) {
    objects.emplace_back(&object);
    return !dynamic_cast<IKVMLInclude*>(&object);
  };
  walkObjects(root, {.enter = enter, .insideOnly = true});
  // All objects are registered before the first is made relative, and the list holds them during
  // both loops.
  for (const auto& object : objects) manager.registerObjectWithRuntime(object, runtime);
  for (const auto& object : objects)
    if (auto* item = dynamic_cast<IRelativizable*>(object.get()))
      guard(object, [&] { item->relativize(true); });
}

// An id that the document has already stays with its object.
void PastedTree::moveIds(InternalDocument& document) {
  for (const Entry& entry : std::exchange(ids_, {}))
    if (!document.contains(entry.id) && !entry.object.expired())
      document.insert(entry.id, entry.object ? Value(entry.object) : entry.simple);
}

}  // namespace sarvik
