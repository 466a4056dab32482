/*
 * Opens a web address in one of three ways. A command sends a request and keeps the start of the
 * reply, "skyspark" logs in first and opens the page on the login event, and any other auth opens
 * the page at once. The password stays wrapped until a login needs its plain form for the address.
 */
#include "behaviours/actions/open_web_action.h"

#include <QDebug>

#include "core/class_info.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "platform/addresses.h"
#include "platform/system.h"

namespace sarvik {

KV_REGISTER(OpenWebAction, BaseBehaviorAction, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "OpenWebAction")
    .feature(ActionName{"Open Web"})
    .member("returnValue")
    .transient()
    .property("pwd", &OpenWebAction::pwd, &OpenWebAction::setPwd)
    .with(DocumentPassword::Holder{"url"})
    .silent();

void OpenWebAction::execute(Event*, bool) {
  if (!isWebAddress(url_)) {
    qWarning() << "Open Web: only http and https addresses are opened";
    return;
  }
  if (isCommand_) return sendCommand();
  if (auth_ != u"skyspark") return openPage(loginOptions());
  // Made once and kept, so that the listener is added once and a repeated execute does not open
  // the page several times for one login.
  if (!authenticator_) {
    authenticator_ = make<SkysparkAuthenticator>();
    authenticator_->addEventListener("login"_n, Listener(this, &OpenWebAction::loggedIn));
  }
  authenticator_->login(url_, usr_, password_.plainFor(url_));
}

// The request ends as soon as enough has come, however much more the host would send.
void OpenWebAction::sendCommand() {
  // A character takes at most four bytes in UTF-8, so 4 * 1001 = 4,004 bytes hold the 1,000 that
  // are kept, even if the last one is cut.
  constexpr int keptCharacters = 1000, enoughBytes = 4 * (keptCharacters + 1);
  // Shared by the callbacks, which run after this function has returned. The call is held weakly
  // because its own callbacks hold this.
  struct Reading {
    HttpResponse reply;
    WeakRef<HttpCall> call;
  };
  const auto reading = std::make_shared<Reading>();
  const auto keep = [this, reading] {
    // An error status leaves the earlier value as it was.
    if (reading->reply.status < 400) setReturnValue(reading->reply.text().left(keptCharacters) + "");
  };
  HttpClient::Watcher watcher;
  watcher.headers = [reading](const HttpResponse& head) { reading->reply = head; };
  watcher.data = [reading, keep](const QByteArray& piece) {
    // One large piece adds no more than 4,004 bytes, which bounds the body.
    reading->reply.body += piece.left(enoughBytes);
    if (reading->reply.body.size() < enoughBytes) return;
    keep();
    if (reading->call) reading->call->cancel();
  };
  reading->call = HttpClient::instance().send(
      {.address = url_, .useCache = false, .purpose = HttpRequest::Purpose::Command}, this,
      [keep](const HttpResponse& end) {
        // Short replies never reach the limit above and are kept here, from the pieces gathered so
        // far.
        if (end.isSuccess()) keep();
      },
      watcher);
}

Ref<Xml> OpenWebAction::loginOptions() const {
  if (auth_ == u"none") return nullptr;
  auto item = make<Xml>("item");
  item->setAttribute("auth", auth_);
  // User and password go along only if the manager logs in to pages itself; otherwise the options
  // name just the kind of login.
  if (auth_ == u"razorudAX" && NavigationManagerAdapter::navigationManager()->logsInToPages()) {
    item->setAttribute("usr", usr_);
    item->setAttribute("pwd", password_.plainFor(url_));
  }
  return item;
}

void OpenWebAction::openPage(const Xml* options) {
  if (!isWebAddress(url_)) return;  // it may have changed during a login
  if (openInBrowserTab_) {
    System::instance().openInBrowser(url_);
    return;
  }
  auto& navigation = NavigationManagerAdapter::instance();
  const Ref<Container> shown = navigation.loadResource(url_, QStringLiteral("Web"), options);
  if (shown && navigation.sarvikDocumentNavigator())
    navigation.sarvikDocumentNavigator()->setSelectedChild(shown);
}

Ref<BaseBehaviorAction> OpenWebAction::clone(Object*, Object*) const {
  auto copy = make<OpenWebAction>();
  copy->setUrl(url_);
  copy->setBrowserTarget(browserTarget_);
  copy->setOpenInBrowserTab(openInBrowserTab_);
  copy->setIsCommand(isCommand_);
  copy->setAuth(auth_);
  copy->setUsr(usr_);
  // Copied as an object, since pwd() would give the protected form. The reply and the
  // authenticator stay behind.
  copy->password_ = password_;
  return copy;
}

}  // namespace sarvik
