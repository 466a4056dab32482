#include "stage/graphics/px_include_stage.h"

#include "core/class_info.h"
#include "live/ords/runtime_context_manager.h"
#include "stage/loading/deserializer.h"

namespace sarvik {

KV_REGISTER(PxIncludeStage, PxStageContainer, "com.tolvane.sarvik.components").implements<INeedClear>();

PxIncludeStage::PxIncludeStage() {
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  runtime()->setBindingObjectTraverseFunction(traverseAllObjects);
}

void PxIncludeStage::updateDisplay(QSizeF size) {
  PxStageContainer::updateDisplay(size);
  busy_->fitIndicator(size);
}

bool PxIncludeStage::clearAll() {
  shutDown();
  SarvikRuntimeContextManager::instance().clearContextForRuntime(runtime());
  isClean_ = true;
  return true;
}

}  // namespace sarvik
