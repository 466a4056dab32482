#pragma once

#include "dashboard/contracts/ineed_clear.h"
#include "px/stage/px_stage_container.h"
#include "stage/loading/document_loader.h"

namespace sarvik {

// The stage inside a PxIncludeComponent, with a busy indicator while it loads.
class PxIncludeStage : public PxStageContainer, public virtual INeedClear {
  KV_OBJECT(PxIncludeStage)

 public:
  PxIncludeStage();

  BaseLoadingAnimation* indicator() const { return busy_->indicator(); }

  bool clearAll() override;  // ends its life
  bool isClean() const override { return isClean_; }

 protected:
  void loadStarted() override { busy_->showIndicator(); }
  void loadEnded() override { busy_->hideIndicator(); }
  void updateDisplay(QSizeF size) override;

 private:
  Ref<DocumentLoader> busy_ = make<DocumentLoader>(*this);  // fetches nothing, but shows the indicator
  bool isClean_ = false;
};

}  // namespace sarvik
