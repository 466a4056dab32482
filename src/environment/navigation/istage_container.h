#pragma once

#include "core/hook.h"
#include "core/record.h"
#include "dashboard/documents/canvas_registry.h"
#include "kvml/stage_container.h"

namespace sarvik {

// The stage that dashboards are shown on, as those know it who only lead there: SarvikStageContainer.
class ISarvikStageContainer : public StageContainer {
  KV_OBJECT(ISarvikStageContainer)
  // Written into the text properties of every dashboard that is shown, until they are replaced.
  KV_MEMBER(Ref<Record>, pendingProperties, setPendingProperties)
  KV_MEMBER(bool, protectStage, setProtectStage)  // it cannot be cleared meanwhile

 public:
  virtual QString host() const = 0;
  virtual void setHost(const QString& host) = 0;  // of a web address only server and port
  virtual QString ord() const = 0;
  virtual void setOrd(const QString& ord) = 0;  // loads its dashboard soon
  virtual void reloadDashboard() = 0;
  virtual void updateLabelFromOrd() = 0;
  virtual QString getURLLink() const = 0;  // that opens the shown dashboard in a viewer
  virtual bool allowContextMenuInViewer() const = 0;
  virtual QString file() const = 0;
  virtual void setFile(const QString& file) = 0;
  virtual void invalidateFile() = 0;       // loads the dashboard of the file soon
  virtual Ref<Object> propertyBox() = 0;   // the dashboard's own properties; made at first use
  virtual void clearStageContainer() = 0;  // the document, with all docks; host and ord stay

  KvAbsoluteLayoutContainerRegistry& absoluteLayoutRegistry() { return canvases_; }

 private:
  KvAbsoluteLayoutContainerRegistry canvases_;
};

inline Hook<Ref<ISarvikStageContainer>()> makeStage("makeStage");
inline Hook<Ref<Container>()> makeCanvas("makeCanvas");  // the root canvas of a new dashboard

}  // namespace sarvik
