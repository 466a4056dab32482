/*
 * Applies changes to the relativizable objects of a document: making references relative or
 * absolute, replacing text in them, or listing them. Each function first gathers the objects in
 * one walk and then works through that list, so a change cannot disturb the walk, and the
 * references held keep the objects alive meanwhile. The walk stops at parts that manage their own
 * references, unless the caller asks to go everywhere.
 */
#include "dashboard/relativization/relativization_helper.h"

#include "core/error.h"
#include "dashboard/contracts/irelativizable_container.h"
#include "dashboard/walks/tree_walk.h"
#include "kvml/kvml_runtime_manager.h"
#include "live/definitions/data_definition.h"

namespace sarvik::RelativizationHelper {

namespace {

// A part of the document that keeps its references to itself, as long as the walk did not begin with it.
bool isApart(Object& object, const ObjectWalk::Way& way) {
  // An include is apart even where the walk begins; a container is so only when it has a holder on
  // the way and an ord of its own.
  if (dynamic_cast<IKVMLInclude*>(&object)) return true;
  const auto* container = dynamic_cast<IRelativizableContainer*>(&object);
  return container && way.holder && !container->componentOrd().isEmpty();
}

std::vector<Ref<Object>> relativizableItems(Container* container, bool everywhere = false) {
  std::vector<Ref<Object>> items;
  const auto enter = [&](Object& object, const ObjectWalk::Way& way) {
    // The object is collected before the walk decides whether to go inside, so an include or a
    // container with its own ord is still changed itself, while its contents are not.
    if (dynamic_cast<IRelativizable*>(&object)) items.emplace_back(&object);
    return everywhere || !isApart(object, way);
  };
  walkObjects(container, {.enter = enter, .insideOnly = !isDocumentStage(container)});
  return items;
}

// An error of one object leaves the others as they should be.
template <class Change>
void changeAll(Container* container, const Change& change) {
  auto& manager = KVMLRuntimeManager::instance();
  // Must live until the loop has ended: it sets the container's runtime as the default for objects
  // that are attached to none.
  const KVMLRuntimeManager::DefaultRuntime documentOfDetachedObjects(manager.getRuntimeForObject(container));
  for (const auto& item : relativizableItems(container))
    guard(item, [&] { change(dynamic_cast<IRelativizable&>(*item)); });
}

}  // namespace

void relativize(Container* container, bool hostItemsOnly) {
  changeAll(container, [hostItemsOnly](IRelativizable& item) { item.relativize(hostItemsOnly); });
}

void unrelativize(Container* container) {
  changeAll(container, [](IRelativizable& item) { item.unrelativize(); });
}

std::vector<Ref<Object>> findAndReplace(Container* container, const QString& find, const QString& replacement,
                                        int operations) {
  std::vector<Ref<Object>> changed;
  for (const auto& item : relativizableItems(container))
    if (dynamic_cast<IRelativizable&>(*item).findAndReplace(find, replacement, operations))
      changed.push_back(item);
  // Definitions are updated in a second pass, when the replacing is finished for all items, so
  // that none is updated while others still hold the old text.
  for (const auto& item : changed)
    if (auto* definition = dynamic_cast<SarvikDataDefinition*>(item.get()))
      definition->updateDataDefinition();
  return changed;
}

std::vector<Ref<RelativizableDataItem>> getAllRelativizableDataItems(Container* container,
                                                                     bool intoIncludes) {
  std::vector<Ref<RelativizableDataItem>> all;
  // The flag lifts the limit altogether: containers with an ord of their own are entered too, not
  // just includes.
  for (const auto& item : relativizableItems(container, intoIncludes)) {
    auto references = dynamic_cast<IRelativizable&>(*item).getRelativizableDataItems();
    all.insert(all.end(), references.begin(), references.end());
  }
  return all;
}

}  // namespace sarvik::RelativizationHelper
