/*
 * Collects the renderer containers below a container and rewrites their markup in time slices,
 * with pauses that let the program go on in between. The list still to do travels from slice to
 * slice inside the delayed call, together with a reference that keeps the document alive.
 */
#include "dashboard/relativization/renderer_hosts.h"

#include "core/error.h"
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/contracts/irenderer_container.h"
#include "dashboard/relativization/relativization_helper.h"
#include "dashboard/walks/tree_walk.h"
#include "kvml/kvml_runtime_manager.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

namespace {

constexpr double sliceTime = 1000, pause = 200;  // milliseconds

void fixHosts(IRendererContainer& container, IKVMLRuntime& document) {
  const Value markup = container.kvItemRenderer();
  if (!markup.isText() || markup.toText().isEmpty()) return;
  container.setKvItemRenderer(
      SarvikClipboard::instance().rewrite(markup.toText(), document, [](Container& stage) {
        // All is made absolute first, so that only the host part ends up relative, whatever the
        // markup held before.
        RelativizationHelper::unrelativize(&stage);
        RelativizationHelper::relativize(&stage, true);
      }));
}

void fixSlice(std::vector<Ref<Object>> open, const Ref<IKVMLRuntime>& document) {
  const double start = monotonicTime();
  // The clock is read between containers only, so one slow rewrite can run past the 1000 ms.
  while (!open.empty() && monotonicTime() - start <= sliceTime) {
    const Ref<Object> next = std::move(open.back());
    open.pop_back();
    guard(next, [&] { fixHosts(dynamic_cast<IRendererContainer&>(*next), *document); });
  }
  if (!open.empty())
    after(pause, nullptr, [open = std::move(open), document] { fixSlice(open, document); });
  else
    Alert::show({.text = QStringLiteral("Renderers hosts have been fixed!")});
}

}  // namespace

void fixRenderersHosts(Container& container) {
  if (const Ref<IKVMLRuntime> document = KVMLRuntimeManager::instance().getRuntimeForObject(&container))
    fixSlice(traverseAllEntities<IRendererContainer>(&container), document);
}

}  // namespace sarvik
