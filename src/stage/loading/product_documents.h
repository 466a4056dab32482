/*
 * Declares the clipboard's document operations as overrides, which hand over to a stage, the
 * serializer and the navigation adapter, and holds no state of its own.
 */
#pragma once

#include "dashboard/clipboard/clipboard_documents.h"

namespace sarvik {

// How the clipboard reads, writes and opens dashboards.
class ProductDocuments : public ClipboardDocuments {
 public:
  Ref<StageContainer> createStage(IKVMLRuntime* other) override;
  QString writeContainer(IKVMLRuntime& runtime, Container& container) override;
  Ref<StageContainer> shownDashboard() override;
  QString writeDashboard(IKVMLRuntime& runtime) override;
  Ref<StageContainer> openLocalDashboard(const QString& markup, const QString& name) override;
};

}  // namespace sarvik
