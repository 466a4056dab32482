#pragma once

#include "controls/frames/iframe.h"
#include "core/watch.h"
#include "dashboard/documents/document_credentials.h"
#include "live/contracts/irelativizable.h"

namespace sarvik {

class ClosablePanel;
class TitleChangingEvent;

// The portlet: the web frame that dashboards place. Its source may be an ord, and it has a user name and a
// password for the page's domain.
//
// Where the domain has accepted a login before, the portlet uses that one. It stays with AutoLoginManager: no
// member shows it, and no document stores it.
class DockableIFrame : public IFrame, public IRelativizable {
  KV_OBJECT(DockableIFrame)
  KV_MEMBER(bool, displayAsPassword, setDisplayAsPassword, true)

 public:
  DockableIFrame();

  void setSource(const QString& address) override;
  bool isNativeDomain() const;

  const QString& username() const { return credentials_.username(); }
  void setUsername(const QString& name) { changeCredentials(&DocumentCredentials::setUsername, name); }
  const QString& password() const { return credentials_.shownPassword(); }
  void setPassword(const QString& password) {
    changeCredentials(&DocumentCredentials::setPassword, password);
  }
  void setAuth(const QString& token) override;
  const QString& shownToken() const { return credentials_.shownToken(); }
  void setAutoLoginType(const QString& type) override;
  // What documents get.
  QString storedPassword() const {
    return credentials_.storedPassword(DocumentPassword::namedAddress(*this, "source"_n));
  }
  const QString& storedAutoLoginType() const { return ownLoginType_; }

  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly) override;
  void unrelativize() override { renameSource(actualSource()); }
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  bool needsLogin() const override;
  QString loginToken() const override;
  void addMediators() override;
  bool updatedShouldShowInBackground() const override;

 private:
  void changeCredentials(void (DocumentCredentials::*set)(const QString&), const QString& value);
  void chooseLogin(const QString& address);
  QString storedForm(QString address);
  QString resolved(const QString& stored);

  void enteredStage();
  void watchPanel(ClosablePanel* panel);
  void leftStage() { watchPanel(nullptr); }
  void titleChanging(TitleChangingEvent& event);
  void useTitle(const QString& title, const QString& use);

  DocumentCredentials credentials_;
  QString ownLoginType_ = AT_NONE;
  bool borrowsLogin_ = false;
  Subscription place_;
  WeakRef<ClosablePanel> panel_;
};

}  // namespace sarvik
