/*
 * Supplies the clipboard with stages, serialized text and navigation. createStage() builds a stage
 * whose context takes host, ord and file path from the context of the given runtime, the two write
 * methods run a fresh serializer over a runtime, and the last two hand over to the navigation
 * adapter. Nothing is kept between calls.
 */
#include "stage/loading/product_documents.h"

#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/users/user_manager.h"
#include "live/ords/runtime_context_manager.h"
#include "stage/loading/deserializer.h"
#include "stage/loading/stage_common_context.h"
#include "stage/writing/serializer.h"

namespace sarvik {

namespace {

class HiddenStage : public StageContainer {
 public:
  explicit HiddenStage(const SarvikRuntimeContext* model) {
    equipForDashboards(*this);
    setAsync(false);
    const auto context = make<SarvikStageCommonContext>();
    // Without a model the host of the user manager stands in, cut down to server and port; a
    // model's host is taken as it is.
    context->setHost(model ? model->host() : trimmedHost(UserManager::instance().host()));
    if (model) {
      context->setDataHost(model->dataHost());
      context->setCurrentFullNavOrd(model->currentFullNavOrd());
      context->setCurrentFilePath(model->currentFilePath());
    }
    context->registerFor(runtime());
  }

  // Undoes the registration that the constructor made for this runtime.
  void stageClearAll() override { SarvikStageCommonContext::clearFor(runtime()); }
};

}  // namespace

Ref<StageContainer> ProductDocuments::createStage(IKVMLRuntime* other) {
  const IKVMLRuntimeContext* context =
      other ? SarvikRuntimeContextManager::instance().getContextForRuntime(other) : nullptr;
  // No runtime, or a context of another type, ends as null here, and the stage then falls back on
  // the user's host.
  return make<HiddenStage>(dynamic_cast<const SarvikRuntimeContext*>(context));
}

QString ProductDocuments::writeContainer(IKVMLRuntime& runtime, Container& container) {
  return SarvikSerializer().serialize2(runtime, container);
}

QString ProductDocuments::writeDashboard(IKVMLRuntime& runtime) {
  SarvikSerializer writer;
  return runtime.serialize(&writer);
}

Ref<StageContainer> ProductDocuments::shownDashboard() {
  const Ref<ISarvikDocumentNavigator>& navigator =
      NavigationManagerAdapter::instance().sarvikDocumentNavigator();
  return navigator ? navigator->sarvikStageContainer() : nullptr;
}

Ref<StageContainer> ProductDocuments::openLocalDashboard(const QString& markup, const QString& name) {
  return NavigationManagerAdapter::loadLocalDashboard(markup, name);
}

}  // namespace sarvik
