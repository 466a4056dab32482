#pragma once

#include "controls/frame_watchers/mediator_contracts.h"
#include "core/watch.h"
#include "dashboard/contracts/ikvml_include.h"
#include "dashboard/contracts/istage_navigator.h"
#include "dashboard/documents/document_credentials.h"
#include "live/contracts/irelativizable.h"
#include "stage/includes/appliance_login.h"
#include "stage/includes/include_overlay.h"
#include "stage/includes/include_stage.h"
#include "stage/navigation_history.h"

namespace sarvik {

class DragEvent;

// Shows another document inside a dashboard, but never one of those that it stands in.
class KVMLInclude : public Canvas,
                    public virtual IKVMLInclude,
                    public virtual INeedClear,
                    public virtual IStageNavigator,
                    public virtual IRelativizable,
                    public INoFrameInside {
  KV_OBJECT(KVMLInclude)

 public:
  enum class AutoLogin : uint8_t { None, Station, Appliance };

  KV_MEMBER_THEN(QString, ord, setOrd, checkOrdSoon)  // relative to the dashboard, absolute, or a web address
  KV_MEMBER(bool, loadOnShow, setLoadOnShow)
  KV_MEMBER_THEN(bool, keepScollbarStyle, setKeepScollbarStyle, scrollStyleChanged, true)
  KV_MEMBER_THEN(AutoLogin, autoLoginType, setAutoLoginType, checkOrdSoon)
  KV_MEMBER(bool, displayAsPassword, setDisplayAsPassword, true)
  KV_MEMBER(bool, skipOrdCheck, setSkipOrdCheck)
  KV_MEMBER(bool, firstTimeOnStage, setFirstTimeOnStage, true)
  KV_MEMBER_THEN(Ref<ObservableList>, dynamicProperties, setDynamicProperties, pushDynamicPropertiesToParent)

 public:
  static constexpr int deepest = 8;  // includes within each other, also with skipOrdCheck

  KVMLInclude();

  QString absoluteNodeOrd() const;
  // The one that the document gave, also where it is not shown: on another dashboard it may be.
  const QString& ordToSave() const { return ord_.isEmpty() ? refusedOrd_ : ord_; }
  void setForceReload(const Value&) { checkOrdSoon(); }
  // None before it is first on the display.
  KVMLIncludeStage* modelContainer() const override { return stage_; }
  KVMLIncludeOverlay* overlay() const { return overlay_; }

  // Password and token read in their protected form if they came in it, and while a document is written.
  QString username() const { return credentials_.username(); }
  void setUsername(const QString& name) { changeCredentials(&DocumentCredentials::setUsername, name); }
  QString password() const;
  void setPassword(const QString& password) {
    changeCredentials(&DocumentCredentials::setPassword, password);
  }
  QString auth() const;
  void setAuth(const QString& token);

  void pushDynamicPropertiesToParent();
  bool testNotInternalScope(const IDynamicProperty* property) const override;
  void ensureOverlayOnTop();
  void openKVMLFile();

  void navTo(const QString& ord, const Ref<Record>& parameters = {}) override;  // which are not used
  void navBack() override { goThroughHistory(-1); }
  void navForward() override { goThroughHistory(1); }

  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override { setOrd(absoluteNodeOrd()); }
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

  bool clearAll() override;
  bool isClean() const override { return isClean_; }

 protected:
  void createChildren() override;
  void commitProperties() override;

 private:
  void changeCredentials(void (DocumentCredentials::*set)(const QString&), const QString& value);
  void checkOrdSoon();
  void scrollStyleChanged();
  bool acceptOrd();
  void refuseOrd(const QString& message);
  void loadOnceShown();
  void load();
  void logInToStation(const QString& ord) const;
  void goThroughHistory(int steps);
  void dragEntered(DragEvent& event);
  void dropped(DragEvent& event);

  Ref<KVMLIncludeStage> stage_;
  Ref<KVMLIncludeOverlay> overlay_;
  Subscription applicationMode_;
  DocumentCredentials credentials_;
  Ref<ApplianceLogin> applianceLogin_;
  NavigationHistory history_;
  QString acceptedOrd_;
  QString refusedOrd_;
  bool waitsToBeShown_ = false;
  bool wantsOrdCheck_ = false;
  bool isClean_ = false;
};
KV_ENUM(KVMLInclude::AutoLogin, "none", "razorudAX", "Cobbrel");

}  // namespace sarvik
