#pragma once

#include "environment/navigation/istage_container.h"
#include "live/ords/runtime_context.h"

namespace sarvik {

// The stage of the dashboards. It is told a host and an ord or a file, and fetches and shows the document
// with the next commit; a load waits until the stage is complete and knows its host.
class SarvikStageContainer : public ISarvikStageContainer {
  KV_OBJECT(SarvikStageContainer)

 public:
  SarvikStageContainer();

  QString host() const override { return context_->host(); }
  void setHost(const QString& host) override;
  QString ord() const override { return context_->currentFullNavOrd(); }
  void setOrd(const QString& ord) override;
  const QString& file() const { return context_->currentFilePath(); }
  void setFile(const QString& file) override { context_->setCurrentFilePath(file); }
  void invalidateFile() override;
  Ref<Object> propertyBox() override;
  void clearStageContainer() override { clearStage(); }

  void stageClearAll() override;
  void stageRestoreAll() override;

 protected:
  void commitProperties() override;

 private:
  void completed();
  void load(const QString& address);
  void loaded(const QString& markup, const QString& file, const QString& label);

  Ref<SarvikRuntimeContext> context_ = make<SarvikRuntimeContext>();
  bool isComplete_ = false;
  bool ordChanged_ = false;
  bool fileChanged_ = false;
};

}  // namespace sarvik
