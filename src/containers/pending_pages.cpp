/*
 * Builds the content of a stack's pages from markup when it is needed, and keeps what happens to
 * references until then. A page waits in pending_ with its descriptor, and build exchanges that
 * for real content or puts it back on failure. Relativizing and replacing go through history_,
 * which is replayed on each page once it is built.
 */
#include "containers/pending_pages.h"

#include "core/error.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboard/relativization/descriptor_hosts.h"
#include "dashboard/walks/parent_search.h"
#include "dashboard/walks/tree_walk.h"
#include "kvml/bindings/document_bindings.h"
#include "live/ords/relativizable_data_item.h"

namespace sarvik {

// --- building ---

bool PendingPages::buildSelectedPage() {
  const Ref<Component> page = stack_.selectedChild();
  // Off the stage nothing is built, and a page that has left pending_ is not built again.
  if (!page || !stack_.stage() || !pending_.contains(page)) return false;
  IKVMLRuntime* runtime = KVMLRuntimeManager::instance().getRuntimeForObject(&stack_);
  return runtime && build(*page, *runtime);
}

void PendingPages::createAllChildren() {
  if (!stack_.selectedChild() || !stack_.stage()) return;
  const Ref<IKVMLRuntime> runtime = KVMLRuntimeManager::instance().getRuntimeForObject(&stack_);
  if (!runtime) throw Error(QStringLiteral("Runtime not found"));
  // Goes through a copy, as building runs code that may change the children. Each page is looked
  // up again, since an earlier build may have dealt with it.
  for (const Ref<Node>& child : std::vector(stack_.children().content))
    if (auto* page = dynamic_cast<Component*>(child.get()); page && pending_.contains(page))
      build(*page, *runtime);
  stack_.invalidateLayout();
}

void PendingPages::createOutdatedPages(Container& top) {
  // The stacks are gathered and held first, because building changes the tree that is being
  // walked.
  std::vector<Ref<Node>> outdated;
  for (IKVMLCreationPolicy* policy : traverseAllChildren<IKVMLCreationPolicy>(&top))
    if (auto* pages = dynamic_cast<PendingPages*>(policy); pages && pages->history_.hasReplacements())
      outdated.emplace_back(&pages->stack_);

  bool hasCreated = false;
  for (const Ref<Node>& stack : outdated) {
    auto& pages = dynamic_cast<PendingPages&>(*stack);
    const size_t before = pages.pending_.size();
    pages.createAllChildren();
    // Only a shrinking number of pending pages counts as progress. Pages that fail stay pending
    // and cause no further round, so the recursion ends.
    hasCreated = hasCreated || pages.pending_.size() < before;
  }
  if (hasCreated) createOutdatedPages(top);  // there may be stacks in what came
}

// A page has either its content or its markup, never a part of both: else it would be built or saved twice.
bool PendingPages::build(Component& page, IKVMLRuntime& runtime) {
  const Ref<KVMLComponentDescriptor> descriptor = *pending_.find(&page);
  // What the page held before the build must survive a failure. Only children missing from this
  // list are removed again.
  const std::vector<Ref<Node>> before = page.children().content;
  auto* container = dynamic_cast<Container*>(&page);
  // Taken out before the build, so that a call from within it finds nothing pending for this page.
  pending_.remove(&page);
  if (guard(&page, [&] { runtime.createContentOf(page, *descriptor); })) {
    // References are put right before the bindings are evaluated, or these would first see the old
    // ones.
    if (container) introduce(*container);
    // Now, not in a moment: its first picture and its "creationComplete" behaviours need the bindings.
    runtime.bindings().update();
    page.invalidateSize();
    return true;
  }
  for (const Ref<Node>& child : std::vector(page.children().content))
    if (container && std::ranges::find(before, child) == before.end()) container->removeChild(child);
  // Back in the map, the page can be tried again later.
  pending_[&page] = descriptor;
  return false;
}

void PendingPages::introduce(Container& page) {
  const bool isWrapped = dynamic_cast<ISarvikComponentContainer*>(stack_.parent());
  if (auto* canvas = isWrapped ? nullptr : findParentOfType<IKvAbsoluteLayoutContainer>(&stack_))
    canvas->updateContainerTree(&page);
  // This page has already left pending_, so the flag tells whether others still wait for the
  // history.
  history_.replay(page, checkDefferedContentExists());
}

// --- references ---

void PendingPages::relativize(bool hostItemsOnly) {
  history_.relativize(hostItemsOnly, checkDefferedContentExists());
  // Besides the history, the hosts inside the waiting markup are relativized directly, against
  // this stack.
  for (const Ref<Object>& page : pending_.keys())
    RelativizationHelper::relativizeHostsInside(**pending_.find(page), stack_);
}

void PendingPages::unrelativize() {
  history_.unrelativize(checkDefferedContentExists());
}

bool PendingPages::findAndReplace(const QString& find, const QString& replacement, int operations) {
  history_.findAndReplace(find, replacement, operations, checkDefferedContentExists());
  return true;
}

// It stands for the references that nobody can list yet.
std::vector<Ref<RelativizableDataItem>> PendingPages::getRelativizableDataItems() {
  auto item = make<RelativizableDataItem>();
  item->setNavOrd(QStringLiteral("no ord"));
  item->setInstance(&stack_);
  item->setNavOrdField(" content"_n);
  return {item};
}

}  // namespace sarvik
