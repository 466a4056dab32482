#pragma once

#include "kvml/stage_container.h"

namespace sarvik {

// The product's documents, as far as copying needs them. The stage of dashboards puts its own in place.
class ClipboardDocuments {
 public:
  virtual ~ClipboardDocuments() = default;

  // An empty stage off the display that reads at once what the product writes. Its context, which goes with
  // stageClearAll(), is like that of the other document, or that of the user when there is none.
  virtual Ref<StageContainer> createStage(IKVMLRuntime* other);
  // The container as a document of its own, with the objects beside it that its bindings need. An Error when
  // it fails.
  virtual QString writeContainer(IKVMLRuntime& runtime, Container& container);

  virtual Ref<StageContainer> shownDashboard() { return nullptr; }
  virtual QString writeDashboard(IKVMLRuntime& runtime) { return runtime.serialize(); }
  virtual Ref<StageContainer> openLocalDashboard(const QString& /*markup*/, const QString& /*name*/) {
    return nullptr;
  }
};

}  // namespace sarvik
