#pragma once

#include "kvml/stage_container.h"
#include "px/px_events.h"
#include "px/stage/px_content_loader.h"

namespace sarvik {

// Where a graphic comes from, and those whose loads began before it.
class DefaultPxContextImpl : public Object, public IPxContext {
 public:
  const QString& host() const override { return host_; }
  QString currentOrd() const override { return currentOrd_; }
  QStringList history() const override { return history_; }

 private:
  friend class PxStageContainer;

  QString host_;
  QString currentOrd_;
  QStringList history_;
};

// Shows one station graphic at a time and follows its links. The old graphic stays until the answer to the
// latest load has come; "ordChanged" follows unless that cannot be read. A stage never shows a graphic that
// it stands in.
class PxStageContainer : public StageContainer {
  KV_OBJECT(PxStageContainer)

 public:
  static constexpr int deepest = 8;  // graphics within each other

  PxStageContainer();
  ~PxStageContainer() override;

  const IPxContext& pxContext() const { return *context_; }
  const QString& host() const { return context_->host(); }
  void setHost(const QString& host);  // loads nothing by itself
  QString ord() const { return context_->currentOrd(); }
  void setOrd(const QString& ord);  // loaded in the next commit that has a host
  void setContentLoader(Ref<IPxContentLoader> loader);
  const QString& pxSource() const { return pxSource_; }
  bool scaleToFit() const { return scaleToFit_; }
  void setScaleToFit(bool fit);  // all canvas panes keep their ratio and fill their room

  void loadPreviousOrd();
  void deserializePx(const QString& markup);
  void clearStage() override;
  void withdrawBindings();  // the graphic stays, as its document has it before any value arrives

 protected:
  virtual void loadStarted() {}
  virtual void loadEnded() {}  // in whatever way
  void shutDown();             // for good: no graphic, no answers, no links

  void createChildren() override;
  void commitProperties() override;
  QString errorTitle() const override { return QStringLiteral("This graphic cannot be shown"); }

 private:
  void load();
  QString reasonToRefuse() const;
  void completeLoad(const QString& markup, const QString& failure);
  void followLink(ReloadPxContentEvent& event);
  void applyScaleToFit();

  Ref<DefaultPxContextImpl> context_ = make<DefaultPxContextImpl>();
  Ref<IPxContentLoader> contentLoader_ = make<DefaultPxContentLoader>();
  QString pxSource_ = QStringLiteral("");
  uint32_t question_ = 0;  // which answer is awaited
  bool ordChanged_ = false;
  bool scaleToFit_ = false;
};

}  // namespace sarvik
