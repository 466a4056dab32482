#include "connectors/script/php_api.h"

#include "connectors/notices.h"
#include "connectors/respond.h"
#include "connectors/script/template_user.h"
#include "connectors/session_signs.h"
#include "live/nodes/tree_node.h"
#include "live/nodes/user.h"
#include "platform/addresses.h"
#include "platform/page_bridge.h"
#include "runtime/application_mode.h"

namespace sarvik {

// --- addresses ---

QString PhpSarvikApi::scriptAddress(const QString& address) const {
  return address.startsWith(QLatin1String("http")) ? address : hostUrl() + u'/' + address;
}

QString PhpSarvikApi::fileAddress(const QString& path) const {
  if (!dynamicFile_) return FileServiceApi::fileAddress(path);
  return assetUrl_ + QStringLiteral("?op=get&path=") + escapePath(path);
}

QString PhpSarvikApi::getViewerUrl(const QString& fileOrd, const QString&) const {
  if (fileOrd.isEmpty()) return "";
  return viewerUrl_ + QStringLiteral("?kvml=") + escapeComponent(pathOf(fixPath(fileOrd)));
}

// --- login ---

void PhpSarvikApi::setCredentials(const QString& user, const QString& password) {
  user_ = user;
  password_ = password;
}

std::vector<std::pair<QString, QString>> PhpSarvikApi::credentials() const {
  if (user_.isEmpty()) return {};
  return {{"username", user_}, {"password", password_}};
}

void PhpSarvikApi::beginLogin() {
  login_ = make<Object>();
  loginReady_ = loginFail_ = false;
  loginFailReason_ = loginUsername_ = QString();
  std::exchange(renewal_, {}).end(false);
}

void PhpSarvikApi::sendForLogin(const HttpRequest& request, HttpClient::Done done) {
  HttpClient::instance().send(request, login_, [this, done = std::move(done)](const HttpResponse& response) {
    failedRequest_ = response.isSuccess() ? std::nullopt : std::optional(response);
    done(response);
  });
}

void PhpSarvikApi::completeLogin() {
  loginReady_ = true;
  for (const auto& [reply, login] : std::exchange(pendingGetUser_, {})) getUser(reply, login);
}

void PhpSarvikApi::failLogin(const QString& reason) {
  loginFailReason_ = reason;
  loginReady_ = false;
  loginFail_ = true;
}

void PhpSarvikApi::openSession() {
  beginLogin();
  signIn([this](const SignIn& reply) {
    loginUsername_ = reply.user;
    if (reply.isGranted) return completeLogin();
    failLogin();
    if (!viewerMode_ && !isViewerMode()) showRefusal();
  });
}

void PhpSarvikApi::signIn(SignInReply reply) {
  HttpRequest request{.address = hostUrl() + QStringLiteral("/login.php"),
                      .method = HttpRequest::Method::Post,
                      .form = credentials()};
  request.form.emplace_back("authenticate", "true");
  sendForLogin(request, [reply = std::move(reply)](const HttpResponse& response) {
    const QString text = response.isSuccess() ? response.text() : QString();
    const QStringList words = text.split(u' ');
    if (words.size() == 2 && words[0] == QLatin1String("login") && !words[1].isEmpty())
      return reply({.isGranted = true, .user = words[1]});
    const bool isPlainNo = !text.trimmed().isEmpty() && !text.contains(u'<');
    reply({.isRefused = isPlainNo || refusesLogin(response)});
  });
}

void PhpSarvikApi::showRefusal() const {
  Notices::instance().alert("Authentication Failed", "Error");
}

void PhpSarvikApi::renewSession(Renewed then) {
  if (!loginReady_) return then(false);
  if (renewal_.join(std::move(then))) signIn([this](const SignIn& reply) { finishRenewal(reply); });
}

// A refusal is final, since hosts lock an account whose password is wrong too often.
void PhpSarvikApi::finishRenewal(const SignIn& reply) {
  const Ref<PhpSarvikApi> self = this;
  if (!loginReady_) return renewal_.end(false);  // the user has logged out meanwhile
  if (reply.isRefused) {
    connection().noteRefusal();
    failLogin(reply.reason);
    showRefusal();
  } else if (reply.isGranted) {
    useSession(reply.session);
  }
  renewal_.end(loginReady_ && reply.isGranted);
}

void PhpSarvikApi::logout(const QString&, Record*) {
  loginReady_ = false;
  connection().reset();
  PageBridge::instance().leaveTo(logoutUrl_);
}

// --- users and folders ---

void PhpSarvikApi::getUser(UserReply reply, const QString& login) {
  if (!loginReady_) {
    pendingGetUser_.emplace_back(std::move(reply), login);
    return;
  }
  const QString name = login.isEmpty() ? loginUsername_ : login;
  const bool isAdministrator = name == QLatin1String("kvAdmin");
  const Ref<Xml> record = templateUser(name);
  if (isAdministrator) {
    addUserRoots(*record, {"file:!public/", "file:!kvml/", "file:!usr/", "file:!modules/", "file:!packs/",
                           "file:!core/"});
  } else {
    if (name == TemplateUserSettings::instance().publicFolderLogin) addUserRoots(*record, {"file:!public/"});
    addUserRoots(*record, {getUserDir(name)});
    setChildText(*record, "defaultPwmPath", getUserDir(name) + QStringLiteral("modules/"));
  }
  auto user = make<SarvikUser>(*record);
  user->setHost(destination());
  if (isAdministrator) user->setSuperUser(true);
  respond(reply, user);
}

void PhpSarvikApi::getDocumentTree(ListReply reply, const Value& parent, const QString& tags,
                                   const QString& documentFilter, const QString& viewFilter,
                                   const QString& fileFilter, bool showDocuments, bool recurse) {
  auto* node = parent.as<SarvikTreeNode>();
  if (node && node->simpleOrd().startsWith(QLatin1String("slot:/")))
    getChildNodes(std::move(reply), *node, tags);
  else
    FileServiceApi::getDocumentTree(std::move(reply), parent, tags, documentFilter, viewFilter, fileFilter,
                                    showDocuments, recurse);
}

}  // namespace sarvik
