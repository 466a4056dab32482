#pragma once

#include "core/hook.h"
#include "core/watch.h"
#include "dashboard/contracts/ikvml_include.h"
#include "stage/graphics/px_include_stage.h"
#include "stage/includes/include_overlay.h"

namespace sarvik {

inline Hook<void(const QString& preselected, std::function<void(const QString& ord)> chosen)> chooseGraphic(
    "chooseGraphic");

// Shows a graphic of the user's station inside a dashboard.
class PxIncludeComponent : public Canvas, public virtual IKVMLInclude, public virtual INeedClear {
  KV_OBJECT(PxIncludeComponent)
  KV_MEMBER_THEN(bool, scaleToFit, setScaleToFit, invalidateProperties, false)
  KV_MEMBER(bool, firstTimeOnStage, setFirstTimeOnStage, true)

 public:
  PxIncludeComponent();

  const QString& ord() const { return ord_; }  // follows links and steps back, once they are loaded
  void setOrd(const QString& ord);
  void setForceReload(const Value&);
  // True goes one graphic back, once a frame at most, and reads true until the next one.
  bool loadPreviousOrd() const { return isGoingBack_; }
  void setLoadPreviousOrd(bool goBack);
  bool keepScollbarStyle() const { return false; }

  PxIncludeStage* stageContainer() const { return stage_; }  // none before it is first on the display
  IncludeOverlay* overlay() const { return overlay_; }
  void ensureOverlayOnTop();
  void openPxFile();

  bool clearAll() override;
  bool isClean() const override { return isClean_; }

 protected:
  void createChildren() override;
  void commitProperties() override;

 private:
  void graphicLoaded();

  Ref<PxIncludeStage> stage_;
  Ref<IncludeOverlay> overlay_;
  Subscription applicationMode_;
  QString ord_;
  bool ordChanged_ = false;
  bool isGoingBack_ = false;
  bool isClean_ = false;
};

}  // namespace sarvik
