#pragma once

#include "behaviours/chains/base_behavior_action.h"
#include "connectors/skyspark/skyspark_authenticator.h"
#include "core/xml.h"
#include "dashboard/documents/document_password.h"
#include "runtime/settings/settings.h"

namespace sarvik {

// Opens a web page or, as a command, sends a request and keeps the beginning of the reply. Addresses that are
// neither http nor https do nothing: they come from documents, and must not reach the device's files.
class OpenWebAction : public BaseBehaviorAction {
  KV_OBJECT(OpenWebAction)
  KV_MEMBER(QString, url, setUrl, SarvikSettings::defaultWebPage)
  KV_MEMBER(QString, browserTarget, setBrowserTarget, QStringLiteral("_blank"))  // the browser has the say
  KV_MEMBER(bool, openInBrowserTab, setOpenInBrowserTab, false)
  KV_MEMBER(bool, isCommand, setIsCommand, false)
  KV_MEMBER(QString, returnValue, setReturnValue, "")
  KV_MEMBER(QString, auth, setAuth, QStringLiteral("none"))  // "razorudAX", "skyspark"
  KV_MEMBER(QString, usr, setUsr, "")

 public:
  // In its protected form.
  QString pwd() const { return password_.stored(DocumentPassword::namedAddress(*this, "url"_n)); }
  void setPwd(const QString& password) { password_ = DocumentPassword(password); }

  void execute(Event* event, bool revertable = false) override;
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;

 private:
  void sendCommand();
  Ref<Xml> loginOptions() const;
  void openPage(const Xml* options);
  void loggedIn() { openPage(nullptr); }

  DocumentPassword password_{QStringLiteral("")};
  Ref<SkysparkAuthenticator> authenticator_;
};

}  // namespace sarvik
