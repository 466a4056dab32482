#pragma once

#include "connectors/script/file_service_api.h"
#include "live/contracts/ilogin_connector.h"

namespace sarvik {

// A host that runs the file scripts behind a login. It is also the base of connectors that have their own
// live data and leave their files here.
class PhpSarvikApi : public FileServiceApi, public ILoginConnector {
 public:
  explicit PhpSarvikApi(const QString& host, bool secure = false) : FileServiceApi(host, secure) {}

  // --- login ---
  void setCredentials(const QString& user, const QString& password) override;
  bool loginReady() const override { return loginReady_; }
  bool loginFail() const override { return loginFail_; }
  QString loginFailReason() const override { return loginFailReason_; }
  const HttpResponse* loginFailRequest() const override {
    return failedRequest_ ? &*failedRequest_ : nullptr;
  }
  void setViewerMode(bool on) override { viewerMode_ = on; }
  void openSession() override;
  // Lasts until the next openSession().
  void logout(const QString& ord = {}, Record* parameters = nullptr) override;

  void getUser(UserReply reply, const QString& login = "") override;  // waits for the login
  void getDocumentTree(ListReply reply, const Value& parent, const QString& tags,
                       const QString& documentFilter = "kvml", const QString& viewFilter = "",
                       const QString& fileFilter = "", bool showDocuments = true,
                       bool recurse = true) override;
  QString getViewerUrl(const QString& fileOrd, const QString& navOrd) const override;

 protected:
  QString fileScript() const override { return assetUrl_; }
  QString fileAddress(const QString& path) const override;
  QString scriptAddress(const QString& address) const;  // a relative one is the host's

  // How the host took a request for a session.
  struct SignIn {
    bool isGranted = false;
    bool isRefused = false;  // the host has said no; else it may just be out of order
    bool isShown = true;     // a failure is shown here
    QString reason;
    QString user;
    QString session;
  };
  using SignInReply = std::function<void(const SignIn&)>;
  virtual void signIn(SignInReply reply);
  virtual void useSession(const QString&) {}
  virtual void showRefusal() const;
  void renewSession(Renewed then) override;

  // Every login begins as if there had been none. What belongs to it is sent with sendForLogin(), whose
  // returns a later login does not hear.
  void beginLogin();
  void sendForLogin(const HttpRequest& request, HttpClient::Done done);
  Object* currentLogin() const { return login_; }
  void completeLogin();  // also answers who asked for users before
  void failLogin(const QString& reason = {});
  std::vector<std::pair<QString, QString>> credentials() const;  // as form fields; none without a user

  QString assetUrl_ = scriptAddress("file.php");
  QString viewerUrl_ = scriptAddress("view.php");
  QString logoutUrl_ = scriptAddress("logout.php");
  QString indexUrl_ = scriptAddress("index.php");
  QString dataUrl_ = scriptAddress("data.php");
  QString userUrl_ = scriptAddress("data.php");
  QString sessionUrl_ = scriptAddress("session.php");
  QString dbUrl_ = scriptAddress("db.php");
  QString scheduleUrl_;
  bool viewerMode_ = false;
  bool dynamicFile_ = false;  // files are read through the file script
  QString loginUsername_;     // as the host confirmed it
  std::vector<std::pair<UserReply, QString>> pendingGetUser_;

 private:
  void finishRenewal(const SignIn& reply);

  QString user_;
  QString password_;
  bool loginReady_ = false;
  bool loginFail_ = false;
  QString loginFailReason_;
  std::optional<HttpResponse> failedRequest_;  // the latest of the login, if it failed
  Ref<Object> login_;
  SessionRenewal renewal_;
};

}  // namespace sarvik
