#pragma once

#include "core/hook.h"
#include "kvml/stage_container.h"

namespace sarvik {

// The product's documents, as far as copying needs them.
class ClipboardDocuments {
 public:
  virtual ~ClipboardDocuments() = default;

  // An empty stage off the display that reads at once what the product writes. Its context, which goes with
  // stageClearAll(), is like that of the other document, or that of the user when there is none.
  virtual Ref<StageContainer> createStage(IKVMLRuntime* other) = 0;
  // The container as a document of its own, with the objects beside it that its bindings need. An Error when
  // it fails.
  virtual QString writeContainer(IKVMLRuntime& runtime, Container& container) = 0;

  virtual Ref<StageContainer> shownDashboard() = 0;
  virtual QString writeDashboard(IKVMLRuntime& runtime) = 0;
  virtual Ref<StageContainer> openLocalDashboard(const QString& markup, const QString& name) = 0;
};

inline Hook<std::unique_ptr<ClipboardDocuments>()> clipboardDocuments("clipboardDocuments");

}  // namespace sarvik
